#pragma once

#include "engine/Std.h"

struct HttpRequest
{
    std::string address;                 // must begin with https://
    std::optional<std::string> body;     // text to send by POST; without a body, the request is a GET
    std::vector<std::string> headers;    // each as "name: value"
    bool followsRedirects = false;       // whether to follow redirects; those that don't lead to an https address fail

    // Called every frame with the fraction of the reply received so far, from 0 to 1. Never called if the server doesn't say how long the
    // reply is.
    std::function<void(float share)> onProgress;
};

struct HttpReply
{
    bool isSuccess = false;    // true if the server has replied with a status below 400
    int status = 0;            // the HTTP status; 0 if the server hasn't replied
    std::string body;
    std::string date;       // the Date header
    std::string failure;    // the reason if `isSuccess` is false
};

// HTTPS requests that don't block the game. `answer` is called once for each request, in a later frame, whether the request succeeds or
// fails. If the game quits first, `answer` isn't called. A task can wait for the answer with a Reply:
//
//     Reply<HttpReply> reply;
//     Http::Send({.address = "https://…"}, reply.Callback());
//     const HttpReply page = co_await reply;
class Http
{
public:
    static inline double timeOut = 7;    // the time limit for a whole request, in seconds

    static void Send(HttpRequest request, std::function<void(const HttpReply&)> answer);
    static int RunningCount();    // returns the number of requests that haven't been answered yet
};

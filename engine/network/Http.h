#pragma once

#include "engine/Std.h"

struct HttpRequest
{
    std::string address;                 // https only
    std::optional<std::string> body;     // with one it is a POST of plain text
    std::vector<std::string> headers;    // "name: value"
    bool followsRedirects = false;       // to other https addresses

    std::function<void(float share)> onProgress;    // each frame, once its length is known
};

struct HttpReply
{
    bool isSuccess = false;    // it came, with a status below 400
    int status = 0;
    std::string body;
    std::string date;       // the header of that name
    std::string failure;    // why there is none
};

// Requests go on beside the game and are looked after once a frame. Each is answered once, in a later frame.
class Http
{
public:
    static inline double timeOut = 7;    // seconds, for all of a request

    static void Send(HttpRequest request, std::function<void(const HttpReply&)> answer);
    static int RunningCount();
};

#pragma once

#include "game/backend/ResData.h"

#include <condition_variable>
#include <thread>

// A local server for tests, which uses the same protocol as the real one: it receives encrypted forms over HTTPS, and replies with JSON and
// a Date header. It stores accounts with their saves. Each account can claim rewards for three letters and a coupon. Tests can make
// requests fail. While the server exists, the game's settings point to it.
class LoopbackServer
{
public:
    LoopbackServer();
    ~LoopbackServer();

    // What goes wrong with a request.
    enum class Fault
    {
        None,
        Late,         // replies after 50 ms
        Never,        // handles the request, but never replies
        Status500,    // handles the request, but replies with the HTTP status 500
        CutBefore,    // closes the connection without handling the request
        CutAfter,     // handles the request, but closes the connection without a reply
        CutInside,    // closes the connection in the middle of the reply
        Garbage,      // replies with HTML instead of JSON, like the captive portal of a hotel's Wi-Fi
        NoDate,       // replies without a Date header
        BadDate       // replies with a Date header that can't be parsed
    };

    struct Request
    {
        std::string head;      // the request line and the headers
        int opcode = 0;        // identifies the requested operation
        int userIdx = 0;       // the account's index as sent by the game; -1 before signing in
        std::string params;    // JSON
    };

    struct Account
    {
        std::string userId, secretId;
        std::string save;                     // JSON; empty until the game sends a save
        std::set<int> posts;                  // ids of the letters whose reward was claimed
        std::set<std::string> coupons;        // the coupons already used
        SaveSaveUserInfoResData saveReply;    // what the server replies when the game sends a save
    };

    void Simulate(Fault fault, int times = 1);                                      // simulates this fault for the next `times` requests
    void Answer(std::string json);                                                  // replies to the next request with this text
    void SetSaveReply(const std::string& userId, SaveSaveUserInfoResData reply);    // sets the reply to all future saves from this account
    std::vector<Request> Requests() const;                                          // returns all requests so far
    Account AccountOf(const std::string& userId) const;                             // returns an empty account if the user id is unknown

    std::string address;
    std::filesystem::path authority;    // the file with the server's certificate, which the game trusts

private:
    struct Reply
    {
        std::string json;
        std::string cookie;
    };

    void Listen();
    void Serve(int connection);
    Fault NextFault();
    Reply Handle(const std::string& head, std::string_view body);
    Reply Login(const JsonValue& params);
    std::string HandleForAccount(const Request& request, Account& account) const;
    Account* FindAccount(const Request& request);    // returns nullptr if the request's session doesn't belong to its userIdx
    void Wait(double seconds);                       // returns early if the server stops

    struct Tls;
    std::unique_ptr<Tls> _tls;
    int _socket = -1;
    std::thread _listener;

    mutable std::mutex _mutex;    // protects everything below
    std::condition_variable _stop;
    bool _isStopping = false;
    std::deque<Fault> _faults;           // one for each of the next requests
    std::deque<std::string> _answers;    // set by Answer()
    std::vector<Request> _requests;
    std::vector<Account> _accounts;
    std::map<std::string, size_t> _sessions;    // the account's index for each session cookie
};

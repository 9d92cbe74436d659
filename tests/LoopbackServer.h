#pragma once

#include "game/backend/ResData.h"

#include <condition_variable>
#include <thread>

// A server on this machine that speaks as the real one does: HTTPS, sealed forms in, plain JSON and the date out. It keeps accounts with
// their saves, posts and coupons, and misbehaves when a test wants it to. While it stands, the game's settings lead to it.
class LoopbackServer
{
public:
    LoopbackServer();
    ~LoopbackServer();

    enum class Fault
    {
        None,
        Late,     // answers after a while
        Never,    // hears, and says nothing
        Status500,
        CutBefore,    // closes the line without having done anything
        CutAfter,     // does what it is asked for, and closes the line without an answer
        CutInside,    // in the middle of its answer
        Garbage,
        NoDate,
        BadDate
    };

    struct Request
    {
        std::string head;    // the request line and the headers
        int opcode = 0;
        int userIdx = 0;
        std::string params;
    };

    struct Account
    {
        std::string userId, secretId;
        std::string save;
        std::set<int> posts;    // the received ones
        std::set<std::string> coupons;
        SaveSaveUserInfoResData verdict;    // on its saves
    };

    void Simulate(Fault fault, int times = 1);    // on the next requests
    void Answer(std::string json);                // in place of its own next answer
    void SetSaveReply(const std::string& userId, SaveSaveUserInfoResData verdict);
    std::vector<Request> Requests() const;
    Account AccountOf(const std::string& userId) const;

    std::string address;
    std::filesystem::path authority;    // the certificate that it shows

private:
    struct Reply
    {
        std::string json;
        std::string cookie;
    };

    void Listen();
    void Serve(int line);
    Fault NextFault();
    Reply Obey(const std::string& head, std::string_view body);
    Reply Login(const JsonValue& params);
    std::string Work(const Request& request, Account& account) const;
    Account* Find(const Request& request);
    void Rest(double seconds);

    struct Secret;
    std::unique_ptr<Secret> _secret;    // key and certificate
    int _entrance = -1;
    std::thread _listener;

    mutable std::mutex _mutex;
    std::condition_variable _end;
    bool _isOver = false;
    std::deque<Fault> _faults;
    std::deque<std::string> _answers;
    std::vector<Request> _heard;
    std::vector<Account> _accounts;
    std::map<std::string, size_t> _sessions;    // cookies and their accounts
};

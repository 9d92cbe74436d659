#include "tests/LoopbackServer.h"

#include "engine/base/Settings.h"
#include "engine/storage/Rijndael.h"
#include "game/core/RewardType.h"

#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>
#include <csignal>

namespace
{
constexpr int Gems = 50;                // the reward for each letter and for the coupon
constexpr std::array Posts{1, 2, 3};    // ids of the letters in each account's mailbox
constexpr std::string_view Coupon = "MOONBEAN";

// Returns the current time in HTTP format, such as "Tue, 05 Jan 2021 03:04:05 GMT".
std::string Date()
{
    const time_t now = time(nullptr);
    tm utc{};
    gmtime_r(&now, &utc);
    std::array<char, 40> text{};
    return {text.data(), strftime(text.data(), text.size(), "%a, %d %b %Y %H:%M:%S GMT", &utc)};
}

// Decodes percent-encoded text.
std::string Unescape(std::string_view text)
{
    std::string plain;
    for (size_t index = 0; index < text.size(); ++index)
        if (text[index] == '%' && index + 2 < text.size())
        {
            plain += static_cast<char>(std::stoi(std::string(text.substr(index + 1, 2)), nullptr, 16));
            index += 2;
        }
        else
            plain += text[index];
    return plain;
}

// Returns the text between `start` and `end`, or an empty string if there is no `start`.
std::string Between(std::string_view text, std::string_view start, std::string_view end)
{
    const size_t index = text.find(start);
    if (index == text.npos)
        return {};
    text.remove_prefix(index + start.size());
    return std::string(text.substr(0, text.find(end)));
}

RewardInfo GemReward()
{
    return {.RewardType = RewardType::Cash, .RewardValue = std::to_string(Gems), .RewardCount = 1};
}

template <class T>
std::string ToServerJson(const T& result)
{
    return ToJson(result, JsonForm::Server);
}
}

// The server's private key and self-signed certificate.
struct LoopbackServer::Tls
{
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    SSL_CTX* context = SSL_CTX_new(TLS_server_method());

    Tls()
    {
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        X509_set_version(certificate, 2);
        X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 86400);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_EXTENSION* host = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
        X509_add_ext(certificate, host, -1);
        X509_EXTENSION_free(host);
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX_use_certificate(context, certificate);
        SSL_CTX_use_PrivateKey(context, key);
    }

    ~Tls()
    {
        SSL_CTX_free(context);
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
};

LoopbackServer::LoopbackServer() : _tls(std::make_unique<Tls>())
{
    std::signal(SIGPIPE, SIG_IGN);
    _socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in endpoint{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof endpoint;
    if (bind(_socket, reinterpret_cast<sockaddr*>(&endpoint), size) != 0 || listen(_socket, 64) != 0 ||
        getsockname(_socket, reinterpret_cast<sockaddr*>(&endpoint), &size) != 0)
        throw std::runtime_error("LoopbackServer: can't listen on a local port");

    address = "https://localhost:" + std::to_string(ntohs(endpoint.sin_port));
    authority = std::filesystem::temp_directory_path() / ("velume-authority-" + std::to_string(ntohs(endpoint.sin_port)) + ".pem");
    FILE* file = fopen(authority.c_str(), "w");
    PEM_write_X509(file, _tls->certificate);
    fclose(file);

    Settings::Set("network.host", address);
    Settings::Set("network.storage", address);
    Settings::Set("network.authority", authority);
    _listener = std::thread([this] { Listen(); });
}

LoopbackServer::~LoopbackServer()
{
    {
        const std::lock_guard lock(_mutex);
        _isStopping = true;
    }
    _stop.notify_all();
    shutdown(_socket, SHUT_RDWR);
    _listener.join();
    close(_socket);
    std::filesystem::remove(authority);
    for (const char* name : {"network.host", "network.storage", "network.authority"})
        Settings::Set(name, "");
}

void LoopbackServer::Simulate(Fault fault, int times)
{
    const std::lock_guard lock(_mutex);
    _faults.insert(_faults.end(), times, fault);
}

void LoopbackServer::Answer(std::string json)
{
    const std::lock_guard lock(_mutex);
    _answers.push_back(std::move(json));
}

void LoopbackServer::SetSaveReply(const std::string& userId, SaveSaveUserInfoResData reply)
{
    const std::lock_guard lock(_mutex);
    const auto account = std::ranges::find(_accounts, userId, &Account::userId);
    if (account != _accounts.end())
        account->saveReply = std::move(reply);
}

std::vector<LoopbackServer::Request> LoopbackServer::Requests() const
{
    const std::lock_guard lock(_mutex);
    return _requests;
}

LoopbackServer::Account LoopbackServer::AccountOf(const std::string& userId) const
{
    const std::lock_guard lock(_mutex);
    const auto account = std::ranges::find(_accounts, userId, &Account::userId);
    return account == _accounts.end() ? Account() : *account;
}

// --- the connection ---

void LoopbackServer::Listen()
{
    std::vector<std::thread> connections;
    while (true)
    {
        const int connection = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC);
        if (connection < 0)
            break;
        connections.emplace_back([this, connection] { Serve(connection); });
    }
    for (std::thread& connection : connections)
        connection.join();
}

void LoopbackServer::Serve(int connection)
{
    const timeval timeOut{.tv_sec = 5, .tv_usec = 0};
    setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &timeOut, sizeof timeOut);
    SSL* ssl = SSL_new(_tls->context);
    SSL_set_fd(ssl, connection);

    std::string received;
    size_t headSize = received.npos, size = 0;
    for (bool isOpen = SSL_accept(ssl) == 1; isOpen && (headSize == received.npos || received.size() < headSize + 4 + size);)
    {
        std::array<char, 16384> part;
        const int count = SSL_read(ssl, part.data(), part.size());
        isOpen = count > 0;
        received.append(part.data(), std::max(count, 0));
        headSize = received.find("\r\n\r\n");
        const std::string length = Between(received, "Content-Length: ", "\r\n");
        size = length.empty() ? 0 : std::stoul(length);
    }

    if (headSize != received.npos && received.size() >= headSize + 4 + size)
    {
        const Fault fault = NextFault();
        const Reply reply =
            fault == Fault::CutBefore ? Reply() : Handle(received.substr(0, headSize), std::string_view(received).substr(headSize + 4));
        if (fault == Fault::Late)
            Wait(0.05);
        if (fault == Fault::Never)
            Wait(60);

        const std::string json = fault == Fault::Garbage ? "<html>Please log in to this hotel's network" : reply.json;
        std::string answer = fault == Fault::Status500 ? "HTTP/1.1 500 Internal Server Error\r\n" : "HTTP/1.1 200 OK\r\n";
        if (fault != Fault::NoDate)
            answer += "Date: " + (fault == Fault::BadDate ? "yesterday" : Date()) + "\r\n";
        if (!reply.cookie.empty())
            answer += "Set-Cookie: session=" + reply.cookie + "; Secure; HttpOnly\r\n";
        answer += "Content-Length: " + std::to_string(json.size()) + "\r\nConnection: close\r\n\r\n" + json;
        if (fault == Fault::CutInside)
            answer.resize(answer.size() - json.size() / 2 - 1);
        if (fault != Fault::CutBefore && fault != Fault::CutAfter && fault != Fault::Never)
            SSL_write(ssl, answer.data(), static_cast<int>(answer.size()));
    }
    SSL_shutdown(ssl);
    SSL_free(ssl);
    close(connection);
}

void LoopbackServer::Wait(double seconds)
{
    std::unique_lock lock(_mutex);
    _stop.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return _isStopping; });
}

LoopbackServer::Fault LoopbackServer::NextFault()
{
    const std::lock_guard lock(_mutex);
    if (_faults.empty())
        return Fault::None;
    const Fault fault = _faults.front();
    _faults.pop_front();
    return fault;
}

// --- the replies ---

LoopbackServer::Reply LoopbackServer::Handle(const std::string& head, std::string_view body)
{
    static const Rijndael cipher("60517092856150723920571860954716", "5061957208164950");
    const std::string form = cipher.Decrypt(FromBase64(body).value_or("")).value_or("");

    const std::lock_guard lock(_mutex);
    Request& request = _requests.emplace_back(Request{.head = head});
    if (!form.empty())
    {
        request.opcode = std::stoi(Between(form, "opcode=", "&"));
        request.userIdx = std::stoi(Between(form, "&userIdx=", "&"));
        request.params = Unescape(Between(form, "&params=", "&"));
    }
    if (!_answers.empty())
    {
        const std::string answer = _answers.front();
        _answers.pop_front();
        return {answer, {}};
    }
    if (head.starts_with("GET /public/velume.conf "))
        return {R"({"live_version_aos":"0.0.1","post_box_reward_id":3,"cs_url":"https://help.example"})", {}};

    const JsonValue params = JsonValue::Parse(request.params).value_or(JsonValue());
    if (request.opcode == 13)
        return Login(params);
    Account* account = FindAccount(request);
    return {account ? HandleForAccount(request, *account) : R"({"Status":1})", {}};
}

// Signs in to an account, creating it first if it doesn't exist. Only the installation that created an account knows its secret id, so
// nobody else can sign in, even with the right user id.
LoopbackServer::Reply LoopbackServer::Login(const JsonValue& params)
{
    const std::string userId = params["userId"].Text(), secretId = params["secretId"].Text();
    auto account = std::ranges::find(_accounts, userId, &Account::userId);
    if (account == _accounts.end())
        account = _accounts.insert(account, Account{.userId = userId, .secretId = secretId});
    if (userId.empty() || account->secretId != secretId)
        return {ToServerJson(LoginResData{-1, ResultStatus::Failed}), {}};

    const auto index = static_cast<size_t>(account - _accounts.begin());
    const std::string cookie = std::to_string(std::random_device()()) + "-" + std::to_string(_sessions.size());
    _sessions[cookie] = index;
    return {ToServerJson(LoginResData{static_cast<int>(index)}), cookie};
}

LoopbackServer::Account* LoopbackServer::FindAccount(const Request& request)
{
    const auto session = _sessions.find(Between(request.head, "session=", "\r\n"));
    const bool isOwn = session != _sessions.end() && static_cast<int>(session->second) == request.userIdx;
    return isOwn ? &_accounts[session->second] : nullptr;
}

std::string LoopbackServer::HandleForAccount(const Request& request, Account& account) const
{
    const JsonValue params = JsonValue::Parse(request.params).value_or(JsonValue());
    switch (request.opcode)
    {
    case 2:
        return ToServerJson(GetRewardResData{});
    case 4:
    {
        GetPostBoxResData result;
        for (const int post : Posts)
            if (!account.posts.contains(post))
                result.PostList.push_back({post, {{"*", "A letter"}}, {GemReward()}});
        return ToServerJson(result);
    }
    case 5:
    {
        const int post = static_cast<int>(params["postId"].Integer());
        const bool isThere = std::ranges::find(Posts, post) != Posts.end() && account.posts.insert(post).second;
        return ToServerJson(SetReceivePostResData{isThere ? ResultStatus::Success : ResultStatus::Failed});
    }
    case 8:
    {
        if (params["couponCode"].Text() != Coupon)
            return ToServerJson(GetCouponRewardResData{.Status = ResultStatus::InvalidCoupon});
        if (!account.coupons.insert(std::string(Coupon)).second)
            return ToServerJson(GetCouponRewardResData{.Status = ResultStatus::UsedCoupon});
        return ToServerJson(GetCouponRewardResData{.CouponId = 7, .RewardList = {GemReward()}});
    }
    case 9:
        return ToServerJson(GetDailyHoroscopeResData{{{"love", "work", "health", "travel", "luck", "mood"}}});
    case 11:
        return ToServerJson(UseAdSkipTicketResData{params["hasTicket"].Integer() > 0 ? ResultStatus::Success : ResultStatus::Failed});
    case 12:
        return ToServerJson(GetSubscriptionShopItemInfoResData{});
    case 14:
        account.save = request.params;
        return ToServerJson(account.saveReply);
    default:
        return R"({"Status":1})";
    }
}

#include "engine/network/Http.h"

#include "engine/base/Clock.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/base/Settings.h"
#include "engine/objects/World.h"

#include <curl/curl.h>
#include <dlfcn.h>
#include <csignal>

namespace
{
// The functions of libcurl. The library is loaded on the first request, because most sessions never contact a server. libcurl needs 23
// other libraries, and loading them all with the program would take up a fifth of the startup time.
class Curl
{
    void* _library = dlopen("libcurl.so.4", RTLD_NOW);

    template <class Function>
    Function Find(const char* name) const
    {
        if (void* found = _library ? dlsym(_library, name) : nullptr)
            return reinterpret_cast<Function>(found);
        throw std::runtime_error(dlerror());
    }

#define FROM_LIBRARY(name) decltype(&::name) name = Find<decltype(&::name)>(#name);

protected:
    FROM_LIBRARY(curl_easy_cleanup)
    FROM_LIBRARY(curl_easy_getinfo)
    FROM_LIBRARY(curl_easy_init)
    FROM_LIBRARY(curl_easy_setopt)
    FROM_LIBRARY(curl_easy_strerror)
    FROM_LIBRARY(curl_multi_add_handle)
    FROM_LIBRARY(curl_multi_cleanup)
    FROM_LIBRARY(curl_multi_info_read)
    FROM_LIBRARY(curl_multi_init)
    FROM_LIBRARY(curl_multi_perform)
    FROM_LIBRARY(curl_multi_poll)
    FROM_LIBRARY(curl_multi_remove_handle)
    FROM_LIBRARY(curl_share_cleanup)
    FROM_LIBRARY(curl_share_init)
    FROM_LIBRARY(curl_share_setopt)
    FROM_LIBRARY(curl_slist_append)
    FROM_LIBRARY(curl_slist_free_all)
#undef FROM_LIBRARY
};

// A running request, and the part of its reply that has arrived so far.
struct Exchange
{
    HttpRequest request;
    std::function<void(const HttpReply&)> answer;
    HttpReply reply;
    curl_slist* headers = nullptr;
    std::array<char, CURL_ERROR_SIZE> failure{};
};

size_t ReceiveBody(char* data, size_t, size_t size, void* target)
{
    static_cast<Exchange*>(target)->reply.body.append(data, size);
    return size;
}

size_t ReceiveHeader(char* data, size_t, size_t size, void* target)
{
    const std::string_view header(data, size);
    constexpr std::string_view name = "date:";
    const bool isDate = size > name.size() && std::ranges::equal(header.substr(0, name.size()), name,
                                                                 [](char sign, char wanted) { return std::tolower(sign) == wanted; });
    if (isDate)
    {
        const size_t first = std::min(header.find_first_not_of(' ', name.size()), size);
        const size_t last = header.find_last_not_of("\r\n ");
        static_cast<Exchange*>(target)->reply.date = header.substr(first, last + 1 - first);
    }
    return size;
}

// All running requests. When the game quits, they are cancelled, and `answer` isn't called.
class Exchanges : Curl
{
public:
    ~Exchanges()
    {
        for (auto& [handle, exchange] : _running)
            Drop(handle, *exchange);
        if (_multi)
            curl_multi_cleanup(_multi);
        curl_share_cleanup(_cookies);
    }

    void Add(HttpRequest request, std::function<void(const HttpReply&)> answer)
    {
        if (!_multi)
        {
            std::signal(SIGPIPE, SIG_IGN);    // otherwise, sending on a closed connection would kill the process
            _multi = curl_multi_init();
            _cookies = curl_share_init();
            curl_share_setopt(_cookies, CURLSHOPT_SHARE, CURL_LOCK_DATA_COOKIE);
        }

        auto exchange = std::make_unique<Exchange>();
        exchange->request = std::move(request);
        exchange->answer = std::move(answer);
        for (const std::string& header : exchange->request.headers)
            exchange->headers = curl_slist_append(exchange->headers, header.c_str());
        // Send large bodies without first waiting for the server's consent.
        exchange->headers = curl_slist_append(exchange->headers, "Expect:");

        CURL* handle = curl_easy_init();
        curl_easy_setopt(handle, CURLOPT_URL, exchange->request.address.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "https");
        curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "https");
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, exchange->request.followsRedirects ? 1L : 0L);
        curl_easy_setopt(handle, CURLOPT_SHARE, _cookies);
        curl_easy_setopt(handle, CURLOPT_COOKIEFILE, "");
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(Http::timeOut * 1000));
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);    // otherwise, ending a request could block the game during its DNS lookup
        curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, exchange->failure.data());
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &ReceiveBody);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, exchange.get());
        curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, &ReceiveHeader);
        curl_easy_setopt(handle, CURLOPT_HEADERDATA, exchange.get());
        if (const std::string authority = Settings::Get("network.authority"); !authority.empty())
            curl_easy_setopt(handle, CURLOPT_CAINFO, authority.c_str());
        if (exchange->request.body)
        {
            exchange->headers = curl_slist_append(exchange->headers, "Content-Type: text/plain");
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, static_cast<long>(exchange->request.body->size()));
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, exchange->request.body->data());
        }
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, exchange->headers);
        curl_multi_add_handle(_multi, handle);
        _running.emplace(handle, std::move(exchange));
    }

    void Step()
    {
        if (_running.empty())
            return;
        // In a simulation, frames follow each other without a pause. Wait up to 2 ms in each, so that the server has time to reply.
        if (Clock::IsSimulated())
            curl_multi_poll(_multi, nullptr, 0, 2, nullptr);

        int count = 0;
        curl_multi_perform(_multi, &count);
        for (const auto& [handle, exchange] : _running)
            ReportProgress(handle, *exchange);
        while (CURLMsg* message = curl_multi_info_read(_multi, &count))
        {
            CURL* handle = message->easy_handle;
            const CURLcode result = message->data.result;
            const auto found = _running.find(handle);
            const std::unique_ptr<Exchange> exchange = std::move(found->second);
            _running.erase(found);

            HttpReply& reply = exchange->reply;
            long status = 0;
            curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
            reply.status = static_cast<int>(status);
            reply.isSuccess = result == CURLE_OK && status < 400;
            if (result != CURLE_OK)
                reply.failure = exchange->failure[0] ? exchange->failure.data() : curl_easy_strerror(result);
            else if (status >= 400)
                reply.failure = "HTTP status " + std::to_string(status);
            Drop(handle, *exchange);
            World::Guard([&] { exchange->answer(reply); });
        }
    }

    int Count() const { return static_cast<int>(_running.size()); }

private:
    void ReportProgress(CURL* handle, const Exchange& exchange) const
    {
        curl_off_t length = 0, received = 0;
        if (!exchange.request.onProgress || curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length) != CURLE_OK ||
            length <= 0)
            return;
        curl_easy_getinfo(handle, CURLINFO_SIZE_DOWNLOAD_T, &received);
        World::Guard([&] { exchange.request.onProgress(static_cast<float>(received) / static_cast<float>(length)); });
    }

    void Drop(CURL* handle, Exchange& exchange)
    {
        curl_multi_remove_handle(_multi, handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(exchange.headers);
    }

    CURLM* _multi = nullptr;
    CURLSH* _cookies = nullptr;    // shared by all requests until the game quits, so that a server recognises the session
    std::map<CURL*, std::unique_ptr<Exchange>> _running;
};

ResetOnRestart<std::unique_ptr<Exchanges>> exchanges;
}

void Http::Send(HttpRequest request, std::function<void(const HttpReply&)> answer)
{
    [[maybe_unused]] static const bool isHooked = []
    {
        World::AddHook(World::Pass::Input,
                       []
                       {
                           if (*exchanges)
                               (*exchanges)->Step();
                       });
        return true;
    }();
    if (!*exchanges)
        *exchanges = std::make_unique<Exchanges>();
    (*exchanges)->Add(std::move(request), std::move(answer));
}

int Http::RunningCount()
{
    return *exchanges ? (*exchanges)->Count() : 0;
}

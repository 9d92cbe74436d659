#pragma once

#include "engine/tasks/Reply.h"
#include "game/backend/IMyServerImpl.h"

// Gives access to the server: an AzureServer, or a FakeServer if the settings name no real server. This is how a task sends a request and
// waits for the answer:
//
//     const auto login = co_await Ask(&IMyServerImpl::Login, secretId);
//     if (login.ErrorCode != NetErrorCode::Success) …
class MyNetManager
{
public:
    static IMyServerImpl& Server();

    // Tests can set this function to provide a server of their own. It takes effect the next time the game starts.
    static std::function<std::unique_ptr<IMyServerImpl>()> makeServer;

    // These lists are part of the protocol: requests send a language or a zodiac sign as its index in the list.
    static const std::vector<std::pair<std::string, std::string>>& ServerLangCodeMap();    // language and code, like "German" and "de"
    static const std::vector<std::string>& ZodiacList();

    static std::string GetServerLocaleCode();              // code of the player's language; "*" if the server doesn't know it
    static LaunchingConfig GetDefaultLaunchingConfig();    // has no notices, letters or events

    static constexpr double TimeOut = 15;    // seconds until an unanswered request counts as failed
};

// Returns a Reply for a request whose callback is a NetCallback<T>. If no answer arrives within TimeOut, the value of the Reply is a
// failure.
template <class T>
Reply<NetResult<T>> ReplyFor(const NetCallback<T>*)
{
    return Reply<NetResult<T>>({.ErrorCode = NetErrorCode::Failed}, MyNetManager::TimeOut);
}

// Sends a request. The caller awaits the returned Reply, whose value is a NetResult.
template <class... Parameters, class... Arguments>
auto Ask(void (IMyServerImpl::*call)(Parameters...), Arguments&&... arguments)
{
    using Callback = std::tuple_element_t<sizeof...(Arguments), std::tuple<Parameters...>>;
    auto reply = ReplyFor(static_cast<const Callback*>(nullptr));
    (MyNetManager::Server().*call)(std::forward<Arguments>(arguments)..., reply.Callback());
    return reply;
}

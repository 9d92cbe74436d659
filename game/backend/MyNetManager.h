#pragma once

#include "engine/tasks/Reply.h"
#include "game/backend/IMyServerImpl.h"

// The way to the server. Without a host in the settings it is the one inside the game. A task asks it:
//
//     const auto login = co_await Ask(&IMyServerImpl::Login, secretId);
//     if (login.ErrorCode != NetErrorCode::Success) …
class MyNetManager
{
public:
    static IMyServerImpl& Server();

    // Another server in place of both, from the next run on: for tests.
    static std::function<std::unique_ptr<IMyServerImpl>()> makeServer;

    // The protocol's lists: a language's or constellation's place in them is its number there.
    static const std::vector<std::pair<std::string, std::string>>& ServerLangCodeMap();    // languages and their codes
    static const std::vector<std::string>& ZodiacList();

    static std::string GetServerLocaleCode();    // of the player's language; "*" for one that the server doesn't know
    static LaunchingConfig GetDefaultLaunchingConfig();

    static constexpr double TimeOut = 15;    // seconds; who hasn't answered by then has failed
};

template <class T>
Reply<NetResult<T>> ReplyFor(const NetCallback<T>*)
{
    return Reply<NetResult<T>>({.ErrorCode = NetErrorCode::Failed}, MyNetManager::TimeOut);
}

template <class... Parameters, class... Arguments>
auto Ask(void (IMyServerImpl::*call)(Parameters...), Arguments&&... arguments)
{
    using Callback = std::tuple_element_t<sizeof...(Arguments), std::tuple<Parameters...>>;
    auto reply = ReplyFor(static_cast<const Callback*>(nullptr));
    (MyNetManager::Server().*call)(std::forward<Arguments>(arguments)..., reply.Callback());
    return reply;
}

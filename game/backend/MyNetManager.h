#pragma once

#include "game/backend/IMyServerImpl.h"

// The way to the server. Without a host in the settings it is the one inside the game.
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
};

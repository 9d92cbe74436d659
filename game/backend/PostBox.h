#pragma once

#include "game/backend/ResData.h"

// The player's letters from the game's operators. The server accepts only one claim for each letter. PostBox makes sure that the player
// gets the rewards exactly once, even if the connection breaks or the game is killed before the server's answer arrives.
class PostBox
{
public:
    // Passes the letters with uncollected rewards to `answer`. Without a connection, passes an error and no letters.
    static void Fetch(std::function<void(NetErrorCode, std::vector<PostInfo>)> answer);

    enum class Claimed
    {
        Granted,
        NotConnected,    // the player can try again
        Refused          // the server has no such letter for this player
    };

    // Collects the rewards of a letter. `grant` must add them to the save, which is stored immediately afterwards.
    static void Claim(const PostInfo& post, std::function<void()> grant, std::function<void(Claimed)> answer);

    static std::string GetTitle(const PostInfo& post);
};

#pragma once

#include "game/backend/ResData.h"

// The player's letters from the operators. The server gives each out once; here it is seen to that the player gets it once, also when the
// line is cut or the game is killed between the server's mark and the gift.
class PostBox
{
public:
    // The waiting posts; none without a connection.
    static void Fetch(std::function<void(NetErrorCode, std::vector<PostInfo>)> answer);

    enum class Claimed
    {
        Granted,
        NotConnected,    // it waits for another try
        Refused          // there is no such post for this player any more
    };

    // `grant` puts the post's rewards into the player's record, which is stored right after.
    static void Claim(const PostInfo& post, std::function<void()> grant, std::function<void(Claimed)> answer);

    static std::string GetTitle(const PostInfo& post);
};

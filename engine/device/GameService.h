#pragma once

#include "engine/Std.h"

// The platform's game service: sign-in, and saved games that are available on all of the player's devices. A desktop has no such service,
// so the account is local, and saved games are files in the profile. Tests can delay the answers or make the service fail.
class GameService
{
public:
    bool refusesSignIn = false;
    bool failsSavedGames = false;
    double delay = 0;    // seconds until each answer; with 0, the answer comes in the next frame

    // These functions open the platform's own screens. They do nothing on a desktop, which has no such screens.
    std::function<void()> showAchievements = [] {};
    std::function<void()> showLeaderboard = [] {};

    struct Player
    {
        std::string id, name;
    };

    // The answer to Read.
    struct SavedGame
    {
        enum class Answer
        {
            Text,     // `text` is the saved game
            None,     // no saved game has this name
            Failed    // the service couldn't find out, so there may be a saved game
        };

        Answer answer = Answer::Failed;
        std::string text;
    };

    static GameService& Current();    // returns the singleton, which is reset when the game restarts

    void SignIn(std::function<void(bool isSuccess)> answer);

    void SignOut() { _player.reset(); }

    const std::optional<Player>& SignedIn() const { return _player; }

    void Read(const std::string& name, std::function<void(const SavedGame&)> answer);
    void Write(const std::string& name, const std::string& text, std::function<void(bool isSuccess)> answer);
    void Delete(const std::string& name, std::function<void(bool isSuccess)> answer);

private:
    void Later(std::function<void()> call) const;

    std::optional<Player> _player;
};

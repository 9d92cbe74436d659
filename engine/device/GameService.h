#pragma once

#include "engine/Std.h"

// The platform's game service: who plays, and saved games that follow the player from device to device.
// On a desktop a local profile plays it, with saved games in a folder; tests make it late, refuse or fail.
class GameService
{
public:
    bool refusesSignIn = false;
    bool failsSavedGames = false;
    double delay = 0;    // seconds until it answers

    // Screens of its own, which a desktop lacks
    std::function<void()> showAchievements = [] {};
    std::function<void()> showLeaderboard = [] {};

    struct Player
    {
        std::string id, name;
    };

    // What a saved game holds, "there is none", or neither because the service could not tell.
    struct SavedGame
    {
        enum class Answer
        {
            Text,
            None,
            Failed
        };

        Answer answer = Answer::Failed;
        std::string text;
    };

    static GameService& Current();    // new in each run of the game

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

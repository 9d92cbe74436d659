#include "engine/app/App.h"
#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/base/Settings.h"
#include "engine/input/Screen.h"
#include "engine/layout/Layout.h"
#include "engine/motion/StateMachine.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Window.h"
#include "engine/text/Texts.h"
#include "engine/ui/Canvas.h"
#include "game/devtools/SaveCommand.h"

#include <fstream>
#include <iostream>

namespace
{
constexpr std::string_view firstScene = "scTitle";

// "--name value" on the command line
class Options
{
public:
    explicit Options(std::span<const std::string_view> words) : _words(words) {}

    bool Has(std::string_view name) const { return std::ranges::find(_words, name) != _words.end(); }

    std::string Get(std::string_view name, std::string_view otherwise = {}) const
    {
        const auto found = std::ranges::find(_words, name);
        return std::string(found == _words.end() || found + 1 == _words.end() ? otherwise : *(found + 1));
    }

private:
    std::span<const std::string_view> _words;
};

int CheckContent()
{
    const std::vector<LayoutProblem> problems = Layout::CheckAll();
    for (const LayoutProblem& problem : problems)
        std::cerr << problem.file << ".xml:" << problem.line << ": " << problem.message << '\n';
    const std::vector<std::string> motionProblems = StateMachine::CheckAll();
    for (const std::string& problem : motionProblems)
        std::cerr << problem << '\n';
    return problems.empty() && motionProblems.empty() ? 0 : 1;
}

// From a file, or from what is typed; on a new profile, or on the one that "--profile" names.
int PlayHeadless(const Options& options)
{
    const std::string file = options.Get("--headless"), profile = options.Get("--profile");
    if (file.empty() || file.starts_with("--"))
        return PlayScript(std::cin, std::cout, profile);

    std::ifstream script(file);
    if (!script)
        std::cerr << "There is no script " << file << '\n';
    return script ? PlayScript(script, std::cout, profile) : 1;
}

// Moves the main camera: "14 10.5 -21.5" is its place, and behind that may stand how far it looks down and to the right, in degrees.
void Look(const std::string& from)
{
    Vector3 place(0);
    Vector3 angles(12, 0, 0);
    if (std::sscanf(from.c_str(), "%f %f %f %f %f", &place.x, &place.y, &place.z, &angles.x, &angles.y) < 3 || !Camera::Main())
        return;
    Camera::Main()->Owner()->SetPosition(place);
    Camera::Main()->Owner()->SetAngles(angles);
}

// A picture of a scene as a player sees it:
//     --after 12                      seconds of play
//     --open PopupRewardInfo          with that popup
//     --tap homeButton,Friends        after these taps, a second after each, or as "homeButton,0.2" says
//     --from "14 10.5 -21.5 12 0"     with the camera there, see Look
//     --profile DIR                   of that player's game
//     --at "2027-01-15 21:00"         on that evening, universal time
int Shoot(const std::string& file, const Options& options)
{
    const std::string size = options.Get("--size", "1080x1920"), popup = options.Get("--open");
    int width = 0, height = 0;
    DateTime now;
    std::sscanf(options.Get("--at", "2026-12-24 20:00").c_str(), "%d-%d-%d %d:%d", &now.Year, &now.Month, &now.Day, &now.Hour, &now.Minute);
    if (std::sscanf(size.c_str(), "%dx%d", &width, &height) != 2 || !Picture::Open())
        return 1;

    Screen::Resize(width, height);
    Picture::SetDrawing(false);
    HeadlessPlayer player(options.Get("--scene", firstScene), now.ToTicks(), options.Get("--profile"));
    player.Advance(std::atof(options.Get("--after", "3").c_str()));
    if (!popup.empty())
    {
        const auto* canvas = FindComponent<Canvas>();
        if (!Layout::Create(popup, canvas ? canvas->Owner() : World::Create("Canvas")->AddComponent<Canvas>()->Owner()))
            return 1;
        player.Advance(1);
    }
    std::istringstream taps(options.Get("--tap"));
    double wait = 0;
    for (std::string thing; std::getline(taps, thing, ',');)
    {
        if (ParseValue(thing, wait))
            continue;
        player.Advance(wait);
        player.WaitUntil([&] { return player.Sees(thing) || FindObject(thing); });
        player.Tap(thing);
        wait = 1;
    }
    player.Advance(wait);
    Look(options.Get("--from"));
    Picture::SetDrawing(true);
    player.Advance(1.0 / HeadlessPlayer::FramesPerSecond);
    const DrawCount drawn = DrawCount::Take();
    MyDebug::Log("> Shoot: " + std::to_string(drawn.calls) + " drawing calls, " + std::to_string(drawn.triangles) + " triangles");
    return Picture::Take().WritePng(file) ? 0 : 1;
}

int Play(const Options& options, std::span<const std::string_view> words)
{
    const std::filesystem::path profile = options.Get("--profile", App::OwnProfile().native());
    if (const auto save = std::ranges::find(words, "--save"); save != words.end())
        return SaveCommand(profile, {save + 1, words.end()}, std::cout);
    return Window::Play(profile, options.Get("--scene", firstScene));
}

// "--language de" or "de_DE": as on a device that speaks it, there.
void SpeakAsDevice(const std::string& locale)
{
    Texts::SetDeviceLocales({locale});
    setenv("LANG", locale.c_str(), 1);    // a window asks the system
    if (locale.size() >= 5)
        Settings::Set("device.country", locale.substr(3, 2));
}

int Run(std::span<const std::string_view> words)
{
    const Options options(words);
    if (options.Has("--language"))
        SpeakAsDevice(options.Get("--language"));
    if (options.Has("--check-content"))
        return CheckContent();
    if (options.Has("--shot"))
        return Shoot(options.Get("--shot", "shot.png"), options);
    if (options.Has("--headless"))
        return PlayHeadless(options);
    MyDebug::SetEnabled(options.Has("--log"));    // players don't read it
    return Play(options, words);
}
}

int main(int count, char** arguments)
{
    const std::vector<std::string_view> words(arguments + 1, arguments + count);
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    try
    {
        return Run(words);
    }
    catch (const std::runtime_error& error)    // the profile is in use or can't be, or a tap finds nothing
    {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

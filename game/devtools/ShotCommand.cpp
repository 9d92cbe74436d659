#include "game/devtools/ShotCommand.h"

#include "engine/app/HeadlessPlayer.h"
#include "engine/base/MyDebug.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/ui/Canvas.h"

namespace
{
void Look(const std::string& from)
{
    Vector3 place(0);
    Vector3 angles(12, 0, 0);
    if (std::sscanf(from.c_str(), "%f %f %f %f %f", &place.x, &place.y, &place.z, &angles.x, &angles.y) < 3 || !Camera::Main())
        return;
    Camera::Main()->Owner()->SetPosition(place);
    Camera::Main()->Owner()->SetAngles(angles);
}

// Not on the screen, where a hidden thing could not be tapped yet
bool IsInWorld(const std::string& thing)
{
    const Object* object = FindObject(thing);
    return object && object->GetComponentInChildren<Collider>();
}
}

int ShotCommand(const Options& options, std::string_view firstScene)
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
        player.WaitUntil([&] { return player.Sees(thing) || IsInWorld(thing); });
        player.Tap(thing);
        wait = 1;
    }
    player.Advance(wait);
    Look(options.Get("--from"));
    Picture::SetDrawing(true);
    player.Advance(1.0 / HeadlessPlayer::FramesPerSecond);
    const DrawCount drawn = DrawCount::Take();
    MyDebug::Log("> Shoot: " + std::to_string(drawn.calls) + " drawing calls, " + std::to_string(drawn.triangles) + " triangles");
    return Picture::Take().WritePng(options.Get("--shot", "shot.png")) ? 0 : 1;
}

#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

// The line above the garden in which something is told, one thing after the other. It waits while a popup, a guide or a cinematic has the player's eye.
//
//     HudBanner::Tell({.kind = HudBanner::Kind::Points, .icon = "img_event_get_01", .text = Text("…"), .gain = "+20"});
class HudBanner : public Component
{
public:
    enum class Kind    // what comes first
    {
        Points,
        Season,
        News
    };

    struct Message
    {
        Kind kind{};
        std::string icon, text;
        std::string gain;    // what the player got by it
        double seconds = 4;
    };

    Ref<Object> pivot;
    Ref<Sprite> iconSprite;
    Ref<Label> descLabel, gainLabel;

    static void Tell(Message message);
    static void Hide();    // and forgets what was still to tell
    static bool IsTelling();
    static void StepAside(bool isAside);    // for what the player unfolds

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Task _tell();

    static inline Ref<HudBanner> _instance;
    std::vector<Message> _messages;    // still to tell
};

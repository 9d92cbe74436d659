/*
 * Shows the animated root while a task waits for the animations to end, then swaps in the static
 * one.
 */
#include "game/devtools/unused/SimpleSwitchingStaticBatch.h"

#include "engine/layout/Layout.h"

LAYOUT(SimpleSwitchingStaticBatch, _staticRoot, _nonStaticRoot, _childAnimationList, SetActive);

void SimpleSwitchingStaticBatch::SetActive(bool enable)
{
    // Stops a wait left from an earlier call, which could otherwise show the static root after
    // both had been hidden.
    _lastEnableHandle.Kill();
    if (enable)
        _lastEnableHandle = Run(_enable());
    else
        for (const Ref<Object>& root : {_staticRoot, _nonStaticRoot})
            root->SetActive(false);
}

Task SimpleSwitchingStaticBatch::_enable()
{
    _nonStaticRoot->SetActive(true);
    // With an empty list, the condition holds at once.
    co_await Until([this] { return std::ranges::all_of(_childAnimationList, [](const auto& animation) { return animation->IsDone(); }); });
    _nonStaticRoot->SetActive(false);
    _staticRoot->SetActive(true);
}

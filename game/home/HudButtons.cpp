#include "game/home/HudButtons.h"

#include "engine/layout/Layout.h"
#include "game/ui/PopupManager.h"

LAYOUT(HudButtons, zone, layout, pitch, columns, gap, closesUp, isNewestFirst, waits, unfolds, comesFrom);

namespace
{
const HudEntry* EntryOf(const Ref<HudButton>& button)
{
    return button->Entry();
}
}

void HudButtons::OnEnable()
{
    _isNew = true;
    Refresh();
}

void HudButtons::OnUpdate()
{
    Refresh();
}

void HudButtons::OnDisable()
{
    for (const Ref<HudButton>& button : std::exchange(_buttons, {}))
        if (button)
            button->DestroyMe();
}

int HudButtons::Refresh()
{
    const std::vector<const HudEntry*> shown = HudEntry::Shown(zone);
    std::erase_if(_buttons,
                  [&](const Ref<HudButton>& button)
                  {
                      const bool isOver = std::ranges::find(shown, button->Entry()) == shown.end();
                      if (isOver)
                          button->Disappear();
                      return isOver;
                  });
    const bool canAdd = !waits || !PopupManager::instance || PopupManager::instance->IsRootPopup();
    for (const HudEntry* entry : shown)
        if (canAdd && std::ranges::find(_buttons, entry, EntryOf) == _buttons.end())
            Create(*entry);
    Place();
    _isNew = false;
    return static_cast<int>(_buttons.size());
}

void HudButtons::Create(const HudEntry& entry)
{
    auto* button = Layout::Create(entry.layout.empty() ? layout : entry.layout, Owner())->GetComponent<HudButton>();
    button->Init(entry);
    if (unfolds)
        button->GlideTo(Vector2(0));
    else if (!_isNew && comesFrom != Vector2(0))
        button->GlideTo(comesFrom);
    else if (!_isNew)
        button->Appear();
    const auto later =
        std::ranges::find_if(_buttons, [&](const Ref<HudButton>& other) { return isNewestFirst || other->Entry()->order > entry.order; });
    _buttons.insert(later, button);
}

void HudButtons::Place()
{
    float x = 0;
    int count = 0;
    for (const Ref<HudButton>& button : _buttons)
    {
        const int index = closesUp ? count : button->Entry()->order;
        const Vector2 cell = columns > 0 ? Vector2(index % columns, index / columns) : Vector2(index);
        button->GlideTo(gap > 0 ? Vector2(x, 0) : pitch * cell);
        x += button->GetComponent<Widget>()->Size().x + gap;
        ++count;
    }
}

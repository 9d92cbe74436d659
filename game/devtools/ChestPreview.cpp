#include "game/shop/PopupChestOpen.h"
#include "game/ui/PopupManager.h"

// Opens a chest one second after `--open`, just as the series of screenshots starts, to capture the chest's animation. Run it with:
// ./play --shot look.png --scene scStars --after 14 --series 0.15 --open ChestPreview
class ChestPreview : public Component
{
public:
    ChestType type = ChestType::PremiumChest;

protected:
    void OnStart() override
    {
        Invoke(1, [this] { PopupManager::instance->ShowPopup<PopupChestOpen>(type); });
    }
};

LAYOUT(ChestPreview, type);

#include "engine/ui/TextField.h"
#include "game/core/MyUtils.h"
#include "game/devtools/Workshop.h"
#include "game/ui/PopupManager.h"

// A popup that shows the MD5 hash of the typed text, and that of the same text with "?" in place of each non-ASCII character.
class PopupDigest : public Popup
{
public:
    Ref<TextField> input;
    Ref<Label> hashLabel, sumLabel;

    void Init() { OnChange(); }

    void OnChange()
    {
        hashLabel->SetText(MyUtils::GetMD5Hash(input->value));
        sumLabel->SetText(MyUtils::GetMD5Sum(input->value));
    }
};

LAYOUT(PopupDigest, input, hashLabel, sumLabel, OnChange);

static const bool isRegistered = Workshop::Add({Workshop::Page::Unused, "Digests", PopupManager::ShowByButton<PopupDigest>});

#include "game/sky/PopupConstellationDesc.h"

#include "engine/text/Texts.h"
#include "game/core/MyUtils.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupMsgBox.h"

LAYOUT(PopupConstellationDesc, imgSprite, markSprite, titleLabel, descLabel, OnWikiButtonClick);

void PopupConstellationDesc::Init(const std::string& id)
{
    _id = id;
    imgSprite->sprite = id + "_Sign";
    markSprite->sprite = id + "_Mark";
    titleLabel->SetTerm("StarName2/" + id);
    descLabel->SetTerm("StarDesc/" + id);
}

void PopupConstellationDesc::OnWikiButtonClick()
{
    SoundManager::PlayButton();
    OpenArticle(_id);
}

// In the encyclopedia of the player's language
void PopupConstellationDesc::OpenArticle(const std::string& id)
{
    PopupManager::instance->ShowPopup<PopupMsgBox>(MsgBoxTitleType::Notice, Text("UIMenu/Star_Browser"), PopupMsgBoxType::twoButton)
        ->WhenClosed(
            [id](bool isSure)
            {
                if (isSure)
                    MyUtils::MoveToUrl("https://" + Text("StarWiki/BaseUrl") + "/" + MyUtils::EscapeForUrl(Text("StarWiki/" + id)));
            });
}

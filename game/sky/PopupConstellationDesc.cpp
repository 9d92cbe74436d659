#include "game/sky/PopupConstellationDesc.h"

#include "engine/base/Settings.h"
#include "game/backend/MyNetManager.h"
#include "game/core/MyUtils.h"
#include "game/ui/SoundManager.h"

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

void PopupConstellationDesc::OpenArticle(const std::string& id)
{
    MyUtils::MoveToUrl(
        Format(Settings::Get("page.article"), MyNetManager::GetServerLocaleCode(), MyUtils::EscapeForUrl(Text("StarName2/" + id))));
}

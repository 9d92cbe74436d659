#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/backend/ResData.h"
#include "game/ui/Popup.h"

// The player's mailbox. Each letter has a button that collects its rewards.
class PopupMailBox : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<MySuperScrollListWrapper> wrapper;
    Ref<Label> emptyLabelObj;
    Ref<Object> loadingPivot, emptyPivot;

    void Init();
    void Remove(int postId);    // call this after a letter's rewards have been collected, or if the server doesn't know the letter

private:
    void Show(NetErrorCode error, std::vector<PostInfo> posts);
    void ShowEmpty(std::string_view term);

    std::vector<PostInfo> _postInfoList;
};

// One letter in PopupMailBox.
class PostListItem : public Component
{
public:
    Ref<Label> descLabel;
    Ref<Widget> rewardItems;

    void Init(const PostInfo& info);
    void OnGetButtonClick();

private:
    PostInfo _postInfo;
};

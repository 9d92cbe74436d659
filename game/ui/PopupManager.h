#pragma once

#include "game/ui/Popup.h"
#include "game/ui/SoundManager.h"

// Opens the popups, keeps them in a stack, and hears the back key.
//
//     PopupManager::instance->ShowPopup<PopupMission>([](bool isOk) { … });
//
// takes what PopupMission::Init takes, in the same order.
class PopupManager : public Component
{
public:
    static Ref<PopupManager> instance;

    template <class P, class... Arguments>
    P* ShowPopup(Arguments... arguments)
    {
        return ShowPopupAs<P>(P::Opening, std::move(arguments)...);
    }

    // The same, opened in another way than its kind usually is.
    template <class P, class... Arguments>
    P* ShowPopupAs(const PopupOpening& opening, Arguments... arguments)
    {
        P* popup = ::Create<P>(PopupPivot());
        Place(popup->Owner(), opening);
        popup->Init(Answer(opening, popup, std::move(arguments))...);
        return popup;
    }

    void ShowPopupMsgBox(const std::string& desc, PopupCallback callback = {});    // a notice with one button
    void ShowPopupInternetNotCoonnected();

    // Popups that are open
    int PopupStackCount();

    bool IsRootPopup() { return PopupStackCount() == 0; }    // none is

    bool IsExistInPopupStack(const Object* go);
    Object* Top();
    void ClearPopupStack();
    void SetActiveAllPopup(bool value);

    // Waiting for the server or the platform. Several requests show one cover, one call hides it.
    void ShowLoading();
    void HideLoading();

    bool IsLoading() const { return _loadingObj.operator bool(); }

    // How popups move
    void ApplyPopupScaleEff(Object* go);
    void ApplyPopupScaleEff_Ex(Object* go);
    void ApplyPopupScaleEff_Notice(Object* go);
    void ShowMoveNoticePopup(Object* go);
    void HideMovePopupEx(Object* go);    // makes room for a sub-popup
    void ShowMovePopupEx(Object* go);    // and comes back
    void HideMovePopup(Object* go);      // at once
    void ShowMovePopup(Object* go);

    // The back key does nothing while a cinematic plays or one of these holds: a step of the tutorial, a film.
    void HoldBackKeyWhile(std::function<bool()> condition);
    // What it does when no popup is open. Without one, nothing.
    void WhenBackWithoutPopup(Component* listener, std::function<void()> call);
    // Saves, then asks whether to leave the game.
    void AskToQuit();

    // Where the lists were scrolled to when they were last closed; -1 for never.
    float LastConstellationProgressValue = -1;
    float LastPlanetProgressValue = -1;
    float LastAnimalProgressValue = -1;
    float LastAreaProgressValue = -1;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Entry
    {
        Ref<Object> go;
        bool hidesWorld = false;
    };

    // The caller's callback is heard after the popup has left the stack; all other arguments pass as they are.
    template <class Argument>
    auto Answer(const PopupOpening& opening, Popup* popup, Argument argument)
    {
        if constexpr (std::is_same_v<Argument, std::nullptr_t> ||
                      (std::is_convertible_v<Argument, PopupCallback> && !std::is_convertible_v<Argument, std::function<void()>>))
            return Answered(opening, popup->Owner(), PopupCallback(std::move(argument)));
        else
            return argument;
    }

    PopupCallback Answered(const PopupOpening& opening, Object* go, PopupCallback callback);
    Object* PopupPivot();
    void Place(Object* go, const PopupOpening& opening);
    void Remove(const Object* go);
    void OnBackKey();
    bool IsBackKeyHeld() const;
    void StackChanged();

    std::vector<Entry> _popupStack;
    Ref<Object> _popupPivotTr;
    Ref<Object> _loadingObj;
    double _slidesUntil = 0;    // touches and the back key wait for popups that slide
    std::vector<std::function<bool()>> _holds;
    Ref<Component> _backListener;
    std::function<void()> _back;
};

// Behind a popup: darkens the game, and a tap on it closes the popup.
class PopupBg : public Component
{
public:
    bool IsParentPopup = false;    // only while no other popup lies above

    void OnBackgroundButtonClick();
};

// Blocks everything and shows nothing, until its owner closes it.
class PopupBlock : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::None};
    static Ref<PopupBlock> instance;

    void Init(PopupCallback callback);
};

#pragma once

#include "game/camera/CameraMode.h"
#include "game/core/OwnedRecords.h"
#include "game/core/Singletons.h"
#include "game/sky/ConstellationController.h"
#include "game/sky/PlanetRenderer.h"
#include "game/sky/SkyView.h"

// The 88 constellations by their standard abbreviations.
ENUM(ConstellationIdType, None, And, Ant, Aps, Aql, Aqr, Ara, Ari, Aur, Boo, CMa, CMi, CVn, Cae, Cam, Cap, Car, Cas, Cen, Cep, Cet, Cha,
     Cir, Cnc, Col, Com, CrA, CrB, Crt, Cru, Crv, Cyg, Del, Dor, Dra, Equ, Eri, For, Gem, Gru, Her, Hor, Hya, Hyi, Ind, LMi, Lac, Leo, Lep,
     Lib, Lup, Lyn, Lyr, Men, Mic, Mon, Mus, Nor, Oct, Oph, Ori, Pav, Peg, Per, Phe, Pic, PsA, Psc, Pup, Pyx, Ret, Scl, Sco, Sct, Ser, Sex,
     Sge, Sgr, Tau, Tel, TrA, Tri, Tuc, UMa, UMi, Vel, Vir, Vol, Vul)

// Controls what is visible in the sky: the lines, pictures and names of constellations, the planets, and the star names. Call
// UpdateAllConstellation(true, false) in every frame in which the camera or the sky has turned.
class ConstellationManager : public DestroyableSingleton<ConstellationManager>
{
public:
    // Whether pictures, lines, names and planets should be visible. SetArtInContellation, SetLineInConstellation, SetLabelInConstellation
    // and SetPlanetVisible change these fields and update the sky. After changing a field directly, call UpdateAllConstellation or, for the
    // planets, SetPlanetVisible.
    bool isArtVisible = false;
    bool isLineVisible = false;
    bool isLabelVisible = false;
    bool isPlanetVisible = false;
    bool isAllMode = false;                             // whether unopened constellations are visible, too; set by ChangeViewConstellations
    ConstellationIdType filterConstellationIdType{};    // if not None, only this constellation may be visible

    float normalAngle = 110;           // how far from the centre of the view constellations are shown, as a SkyView::angle
    float observAngle = 80;            // the same in observation mode
    bool isObservationMode = false;    // whether the camera is looking up at the sky; set by MyCameraController

    // All 88 constellations have an object in the sky. But unless isAllMode is set, only those that the player has opened show their lines,
    // picture and name. If `have` is true, GetConstellationObject returns nullptr for a constellation that the player hasn't opened.
    void AddContellationInfo(const std::string& key, ConstellationController* constellation);
    void AddHaveConstellation(const std::string& key);
    ConstellationController* GetConstellationObject(std::string_view key, bool have) const;
    Object* GetConstellationTransform(std::string_view key) const;    // nullptr unless the player has opened the constellation

    // Call this before the sky turns to the constellation `key`. Hides all other constellations until ClearTarget is called. The
    // constellation itself appears at the end of the turn.
    void SetTargetConstellation(std::string_view key);
    void ClearTarget();
    void TargetClear();    // forgets the target without updating the sky; usually, call ClearTarget instead

    // Shows and hides constellations and star names to match the camera's current view. Pass false as `isRotate` when a turn to a target
    // constellation has ended, so that the constellation appears. `isForce` also updates the opacity of the pictures.
    void UpdateAllConstellation(bool isRotate, bool isForce);
    void SetArtInContellation(bool enable);
    void SetLineInConstellation(bool enable);
    void SetLabelInConstellation(bool enable);

    // CameraMode::Constellation shows all constellations and planets; any other mode shows only those that the player has opened.
    void ChangeViewConstellations(CameraMode mode);

    // The four visibility settings. To change them temporarily, store the result of WhatIsWanted first, and pass it to Show afterwards.
    struct Wanted
    {
        bool isArt = false, isLine = false, isLabel = false, isPlanet = false;

        bool operator==(const Wanted&) const = default;
    };

    Wanted WhatIsWanted() const { return {isArtVisible, isLineVisible, isLabelVisible, isPlanetVisible}; }

    void Show(const Wanted& wanted);

    // These functions also apply to the Sun and the Moon. SetupPlanet and SetShowPlanetFilter only take effect the next time
    // SetPlanetVisible is called.
    void AddPlanet(PlanetRenderer* planet);
    Object* GetPlanetTransform(std::string_view planetId) const;
    void SetupPlanet(const std::vector<GotPlanetInfo>& planetInfoList);    // sets which planets the player has opened
    void SetShowPlanetFilter(std::string_view planetId);                   // shows only this planet; an empty id shows all opened ones
    void SetPlanetVisible(bool enable);

    // In each constellation in view, PlayAllTwinkleLoop makes a random star twinkle every `delay` seconds. It does nothing unless
    // SetTwinkleLoop(true) has been called first. SetTwinkleLoop(false) ends the loop.
    void SetTwinkleLoop(bool isEnable);
    void PlayAllTwinkleLoop(float delay);

    SkyView View() const;

protected:
    void OnStart() override;

private:
    struct Entry
    {
        ConstellationIdType id{};
        Ref<ConstellationController> constellation;
        bool isOpened = false;    // whether the player has opened the constellation
    };

    bool IsWanted(ConstellationIdType id) const
    {
        return filterConstellationIdType == ConstellationIdType::None || filterConstellationIdType == id;
    }

    void ShowInConstellations(bool enable, void (ConstellationController::*show)(bool));
    void ShowPlanet(PlanetRenderer& planet);
    Task _lazySetup();
    Task _twinkleLoop(float delay);

    std::map<std::string, Entry, std::less<>> _constellationDic;    // by abbreviation, such as "Ori"
    std::vector<Ref<PlanetRenderer>> _planetList;
    Ref<ConstellationController> _targetConsObj;    // see SetTargetConstellation; empty if there is no target
    PlanetIdType _openedPlanetIdMask = PlanetIdType::Moon;
    PlanetIdType _filterPlanetIdMask = PlanetIdType::None;    // if set, only these planets are shown; if None, all that have been opened
    bool _isTwinkleLoopEnable = false;
};

#pragma once

#include "game/camera/CameraMode.h"
#include "game/core/OwnedRecords.h"
#include "game/core/Singletons.h"
#include "game/sky/ConstellationController.h"
#include "game/sky/PlanetRenderer.h"
#include "game/sky/SkyView.h"

// The figures by their short names.
ENUM(ConstellationIdType, None, And, Ant, Aps, Aql, Aqr, Ara, Ari, Aur, Boo, CMa, CMi, CVn, Cae, Cam, Cap, Car, Cas, Cen, Cep, Cet, Cha,
     Cir, Cnc, Col, Com, CrA, CrB, Crt, Cru, Crv, Cyg, Del, Dor, Dra, Equ, Eri, For, Gem, Gru, Her, Hor, Hya, Hyi, Ind, LMi, Lac, Leo, Lep,
     Lib, Lup, Lyn, Lyr, Men, Mic, Mon, Mus, Nor, Oct, Oph, Ori, Pav, Peg, Per, Phe, Pic, PsA, Psc, Pup, Pyx, Ret, Scl, Sco, Sct, Ser, Sex,
     Sge, Sgr, Tau, Tel, TrA, Tri, Tuc, UMa, UMi, Vel, Vir, Vol, Vul)

// Knows what the sky shows: the figures that the player has opened, or all of them, each with its lines, picture and name; the planets; the
// names of the stars. Call UpdateAllConstellation(true, false) after the camera or the sky has turned.
class ConstellationManager : public DestroyableSingleton<ConstellationManager>
{
public:
    // What is wanted. The Set… operations show it at once; the next update does otherwise.
    bool isArtVisible = false;
    bool isLineVisible = false;
    bool isLabelVisible = false;
    bool isPlanetVisible = false;
    bool isAllMode = false;                             // also of figures that the player has not opened; see ChangeViewConstellations
    ConstellationIdType filterConstellationIdType{};    // the only one to show; None shows all

    float normalAngle = 110;    // how much of the sky counts as seen, see SkyView
    float observAngle = 80;
    bool isObservationMode = false;    // the camera looks up at the sky; it says so here

    // Figures. All hang in the sky; those that the player has opened have lines, a picture and a name.
    void AddContellationInfo(const std::string& key, ConstellationController* constellation);
    void AddHaveConstellation(const std::string& key);
    ConstellationController* GetConstellationObject(std::string_view key, bool have) const;
    Object* GetConstellationTransform(std::string_view key) const;    // of an opened one

    // The one that the sky turns to: the others hide meanwhile.
    void SetTargetConstellation(std::string_view key);
    void ClearTarget();
    void TargetClear();    // without showing it

    void UpdateAllConstellation(bool isRotate, bool isForce);
    void SetArtInContellation(bool enable);
    void SetLineInConstellation(bool enable);
    void SetLabelInConstellation(bool enable);
    void ChangeViewConstellations(CameraMode mode);    // Constellation shows all figures and planets

    // All that is wanted, so that whoever shows something else for a while can give it back.
    struct Wanted
    {
        bool isArt = false, isLine = false, isLabel = false, isPlanet = false;

        bool operator==(const Wanted&) const = default;
    };

    Wanted WhatIsWanted() const { return {isArtVisible, isLineVisible, isLabelVisible, isPlanetVisible}; }

    void Show(const Wanted& wanted);

    // Planets, the Sun and the Moon
    void AddPlanet(PlanetRenderer* planet);
    Object* GetPlanetTransform(std::string_view planetId) const;
    void SetupPlanet(const std::vector<GotPlanetInfo>& planetInfoList);    // which ones the player has opened
    void SetShowPlanetFilter(std::string_view planetId);                   // the only one to show; none for those opened
    void SetPlanetVisible(bool enable);

    // Now and then a star of each figure flares up.
    void SetTwinkleLoop(bool isEnable);
    void PlayAllTwinkleLoop(float delay);

    SkyView View() const;

protected:
    void OnStart() override;

private:
    struct Figure
    {
        ConstellationIdType id{};
        Ref<ConstellationController> constellation;
        bool isOpened = false;
    };

    bool IsWanted(ConstellationIdType id) const
    {
        return filterConstellationIdType == ConstellationIdType::None || filterConstellationIdType == id;
    }

    void ShowInFigures(bool enable, void (ConstellationController::*show)(bool));
    void ShowPlanet(PlanetRenderer& planet);
    Task _lazySetup();
    Task _twinkleLoop(float delay);

    std::map<std::string, Figure, std::less<>> _constellationDic;
    std::vector<Ref<PlanetRenderer>> _planetList;
    Ref<ConstellationController> _targetConsObj;
    PlanetIdType _openedPlanetIdMask = PlanetIdType::Moon;
    PlanetIdType _filterPlanetIdMask = PlanetIdType::None;
    bool _isTwinkleLoopEnable = false;
};

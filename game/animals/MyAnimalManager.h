#pragma once

#include "game/animals/MyAnimal.h"

// The animals in the garden. Those of the record come with the scene; then the player calls some, puts them away and takes them out again.
class MyAnimalManager : public Component
{
public:
    static Ref<MyAnimalManager> instance;

    const std::vector<Ref<MyAnimal>>& AnimalList() const { return _animalList; }

    // Nothing when the rules refuse it; the player has paid when there is one.
    MyAnimal* SpawnAnimal(const AnimalInfo& info);      // from the sky
    MyAnimal* RespawnAnimal(const AnimalInfo& info);    // from home
    bool Keep(const std::string& animalId);             // sends one home, rather one that nobody needs at the moment

    void SetVisibleAllAnimal(bool isVisible);

    Object* GetSpawnPointTransform() const;    // where they land

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    MyAnimal* CreateAnimalObj(const AnimalInfo& info, int slot);
    Task _findGetHeartAnimal();
    void LetOneBringAHeart() const;

    std::vector<Ref<MyAnimal>> _animalList;
};

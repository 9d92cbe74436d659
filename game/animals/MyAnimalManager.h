#pragma once

#include "game/animals/MyAnimal.h"

// Manages the animals on the island. It creates the saved animals when the scene starts, and adds or removes animals when the player
// summons one, puts one away or takes one out again.
class MyAnimalManager : public Component
{
public:
    static Ref<MyAnimalManager> instance;

    const std::vector<Ref<MyAnimal>>& AnimalList() const { return _animalList; }

    // These functions return nullptr if AnimalRules doesn't allow another animal, for example because the island is full.
    MyAnimal* SpawnAnimal(const AnimalInfo& info);      // summons a new animal, which costs the player hearts
    MyAnimal* RespawnAnimal(const AnimalInfo& info);    // brings back an animal that was put away

    // Puts an animal of this kind away, preferably one that no feature holds (ActorHold). Returns false if there is none on the island.
    bool Keep(const std::string& animalId);

    void SetVisibleAllAnimal(bool isVisible);

    Object* GetSpawnPointTransform() const;    // marks the position where new animals appear

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    MyAnimal* CreateAnimalObj(const AnimalInfo& info, int slot);
    Task _findGetHeartAnimal();
    void ShowRandomHeartBubble() const;    // does nothing if enough animals have one already

    std::vector<Ref<MyAnimal>> _animalList;
};

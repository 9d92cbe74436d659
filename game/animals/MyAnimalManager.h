#pragma once

#include "game/animals/MyAnimal.h"

// Manages the animals on the island. It creates the saved animals when the scene starts. Later, it adds those that the player summons or
// brings back, and removes those that the player sends home.
class MyAnimalManager : public Component
{
public:
    static Ref<MyAnimalManager> instance;

    const std::vector<Ref<MyAnimal>>& AnimalList() const { return _animalList; }

    // These functions return nullptr if AnimalRules doesn't allow another animal, for example because the island is full.
    MyAnimal* SpawnAnimal(const AnimalInfo& info);      // summons a new animal, which costs the player hearts
    MyAnimal* RespawnAnimal(const AnimalInfo& info);    // brings back an animal that Keep() has removed

    // Removes an animal of this kind from the island. Prefers one that no feature, such as photo mode, is holding (see ActorHold). Returns
    // false if the island has no animal of this kind.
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

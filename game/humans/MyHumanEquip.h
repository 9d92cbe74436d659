#pragma once

#include "engine/motion/Animator.h"

enum class HumanEquipType;

// What somebody wears and holds, on their figure in the garden or in a popup. Clothes take the place of coat and trousers.
class MyHumanEquip : public Component
{
public:
    static MyHumanEquip* CreateFigure(const std::string& model, Object* place);    // somebody who can be dressed

    void SetEquip(HumanEquipType type, const std::string& equipId);    // "None" takes it off

    Object* Piece(HumanEquipType type) const;

    // The pieces' own clips: a pancake that flies, a fish that bites
    void SetMotion(std::string_view clip);    // "Action" or "Idle"
    void SetMotionSpeed(float speed);

private:
    Object* Wear(const std::string& model, Object* place);

    std::map<HumanEquipType, std::vector<Ref<Object>>> _pieces;
};

#pragma once

#include "engine/ui/ScrollView.h"

// Makes the ScrollView on the same object snap to its entries: when scrolling stops, the entry closest to the middle moves there.
class CenterOnChild : public Component
{
public:
    std::function<void(Object* entry)> onCenter;    // runs when another entry becomes the closest to the middle, even during scrolling

    Object* CenteredObject() const { return _centered.Get(); }    // returns the entry closest to the middle

    void Recenter();    // moves the closest entry to the middle; call this after the entries have changed
    void CenterOn(const Object* entry);

protected:
    void OnLateUpdate() override;

private:
    Object* Nearest() const;

    Ref<Object> _centered;
};

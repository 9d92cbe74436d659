#pragma once

#include "engine/ui/ScrollView.h"

// On a scroll view: whenever it comes to rest, the entry nearest to the middle of its window moves there.
class CenterOnChild : public Component
{
public:
    std::function<void(Object* entry)> onCenter;    // an entry has become the one in the middle

    Object* CenteredObject() const { return _centered.Get(); }

    void Recenter();    // after the entries have changed
    void CenterOn(const Object* entry);

protected:
    void OnLateUpdate() override;

private:
    Object* Nearest() const;

    Ref<Object> _centered;
};

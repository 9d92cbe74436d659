#include "engine/ui/CenterOnChild.h"

LAYOUT(CenterOnChild);

namespace
{
// Returns how far an entry must move to reach the middle of the view.
Vector2 ToMiddle(const ScrollView& view, const Object* entry)
{
    const Vector2 offset = view.ClipArea().Centre() - Vector2(view.Owner()->ToLocal(entry->Position()));
    return offset * Vector2(view.CanMoveHorizontally(), view.CanMoveVertically());
}
}

// Returns the entry closest to the middle. The entries are the children of the list or grid in the scroll view.
Object* CenterOnChild::Nearest() const
{
    const auto* view = GetComponent<ScrollView>();
    Object* nearest = nullptr;
    for (const Object* list : view->Owner()->Children())
        for (Object* entry : list->Children())
            if (entry->IsActiveInHierarchy() && (!nearest || glm::length(ToMiddle(*view, entry)) < glm::length(ToMiddle(*view, nearest))))
                nearest = entry;
    return nearest;
}

void CenterOnChild::Recenter()
{
    CenterOn(Nearest());
}

void CenterOnChild::CenterOn(const Object* entry)
{
    if (!entry)
        return;
    auto* view = GetComponent<ScrollView>();
    view->StopMomentum();
    view->ScrollBy(ToMiddle(*view, entry));
}

void CenterOnChild::OnLateUpdate()
{
    Object* nearest = Nearest();
    if (nearest && _centered != nearest)
    {
        _centered = nearest;
        if (onCenter)
            onCenter(nearest);
    }

    const auto* view = GetComponent<ScrollView>();
    if (nearest && !view->IsMoving() && glm::length(ToMiddle(*view, nearest)) > 1)
        CenterOn(nearest);
}

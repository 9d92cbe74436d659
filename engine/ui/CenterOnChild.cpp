#include "engine/ui/CenterOnChild.h"

LAYOUT(CenterOnChild);

namespace
{
Vector2 FromMiddle(const ScrollView& view, const Object* entry)
{
    return view.Window().Centre() - Vector2(view.Owner()->ToLocal(entry->Position()));
}
}

// The entries are the children of the list or grid in the scroll view.
Object* CenterOnChild::Nearest() const
{
    const auto* view = GetComponent<ScrollView>();
    Object* nearest = nullptr;
    for (const Object* list : view->Owner()->Children())
        for (Object* entry : list->Children())
            if (entry->IsActiveInHierarchy() &&
                (!nearest || glm::length(FromMiddle(*view, entry)) < glm::length(FromMiddle(*view, nearest))))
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
    _isCentering = true;
    view->StopMomentum();
    view->ScrollBy(FromMiddle(*view, entry) * Vector2(view->CanMoveHorizontally(), view->CanMoveVertically()));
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

    const bool isMoving = GetComponent<ScrollView>()->IsMoving();
    const bool hasStopped = std::exchange(_wasMoving, isMoving) && !isMoving;
    if (hasStopped && !std::exchange(_isCentering, false))    // at its ends the view may not go all the way
        CenterOn(nearest);
}

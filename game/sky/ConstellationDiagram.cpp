#include "game/sky/ConstellationDiagram.h"

#include "engine/ui/ConnectorLine.h"
#include "engine/ui/WidgetTween.h"
#include "game/tables/ConstellationsStarTable.h"
#include "game/tables/ConstellationsTable.h"
#include "game/tables/StarPosition2DTable.h"

LAYOUT(ConstellationDiagram, imgSprite, constellationView, starPivot);

void ConstellationDiagram::Show(const std::string& id)
{
    for (const Object* parent : {constellationView->Owner(), starPivot.Get()})
        for (Object* old : std::vector(parent->Children()))
            World::Destroy(old);
    _stars.clear();
    imgSprite->sprite = id + "_Art";
    const auto& links = ConstellationsStarTable::Instance()->GetConstellationsStarInfo(id).ConstellationsLinkList;
    for (const StarPosition2DTableInfo& star : StarPosition2DTable::Instance()->GetStarPosition2DTableList(id))
    {
        const Vector2 position(star.spriteX * width, star.spriteY * height);
        _stars[star.containIdx] = position;

        const auto link = std::ranges::find(links, star.containIdx, &UIStarInfo::Idx);
        const int size = link == links.end() ? 0 : link->Size;
        Object* marker = Layout::Create("FlatStar", starPivot.Get());
        marker->SetLocalPosition(Vector3(position, 0));
        marker->SetLocalScale(size == 1 ? 0.7f : size == 2 ? 1 : 1.25f);
    }
    Run(_drawLines(id));
}

// Draws the lines of one star per frame. Each star lists its connections to earlier stars, so the first star is skipped.
Task ConstellationDiagram::_drawLines(std::string id)
{
    const auto& links = ConstellationsStarTable::Instance()->GetConstellationsStarInfo(id).ConstellationsLinkList;
    const size_t count = std::min<size_t>(links.size(), ConstellationsTable::Instance()->GetConstellationsTableInfo(id).StarCount);
    for (size_t index = 1; index < count; ++index)
    {
        const UIStarInfo& star = links[index];
        for (const int partner : {star.Pair, star.Pair2})    // Pair2 is -1 if there is no second partner
            if (_stars.contains(star.Idx) && _stars.contains(partner))
                Join(_stars[partner], _stars[star.Idx]);
        co_await NextFrame();
    }
}

void ConstellationDiagram::Join(Vector2 from, Vector2 to)
{
    const Vector2 gap = glm::normalize(to - from) * 12.0f;    // space between the line and the star at each end
    auto* line = ::Create<ConnectorLine>(constellationView->Owner());
    line->thickness = 3;
    line->colour = Colour::Of("#9FB4FFD8");
    line->Join(from + gap, to - gap);
}

void ConstellationDiagram::Gleam()
{
    constexpr int flashGroup = 1;
    WidgetTween::PlayGroup(Owner(), flashGroup);
}

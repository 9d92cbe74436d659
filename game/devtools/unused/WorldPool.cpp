#include "game/devtools/unused/WorldPool.h"

LAYOUT(WorldPool);

Ref<WorldPool> WorldPool::instance;

void WorldPool::OnCreate()
{
    if (instance)
        return;
    instance = this;
    Owner()->KeepAcrossScenes();
}

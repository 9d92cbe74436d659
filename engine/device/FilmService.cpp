#include "engine/device/FilmService.h"

#include "engine/base/PerRun.h"

FilmService& FilmService::Current()
{
    static PerRun<FilmService> current;
    return *current;
}

void FilmService::Tell(Event event, const std::string& details) const
{
    if (listener)
        listener(event, details);
}

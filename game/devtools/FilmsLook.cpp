#include "game/films/FilmTheatre.h"
#include "game/ui/PopupManager.h"

// The island's films, one after the other: ./play --shot look.png --scene scStars --after 14 --open FilmsLook --series 1
class FilmsLook : public Component
{
protected:
    void OnStart() override { Run(_all()); }

private:
    Task _all()
    {
        for (int film = 1; film <= FilmTheatre::FilmCount; ++film)
            co_await Ask<FilmTheatre>(film);
    }
};

LAYOUT(FilmsLook);

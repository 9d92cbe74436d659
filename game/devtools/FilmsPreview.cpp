#include "game/ads/FilmPlayer.h"
#include "game/ui/PopupManager.h"

// The island's films, one after the other, the newest first: ./play --shot look.png --scene scStars --after 14 --open FilmsPreview --series 1
class FilmsPreview : public Component
{
protected:
    void OnStart() override { Run(_all()); }

private:
    Task _all()
    {
        for (int film = FilmPlayer::FilmCount; film > 0; --film)
            co_await Ask<FilmPlayer>(film);
    }
};

LAYOUT(FilmsPreview);

#include "game/ads/FilmPlayer.h"
#include "game/ui/PopupManager.h"

// Plays the films of all rewarded ads in a row, newest first, for screenshots. Run it with:
// ./play --shot look.png --scene scStars --after 14 --open FilmsPreview --series 1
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

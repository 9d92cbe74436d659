#include "game/ui/Flash.h"

LAYOUT(Flash, time);

void Flash::Play()
{
    _end.Kill();
    Owner()->SetActive(false);
    Owner()->SetActive(true);
    _end = Invoke(time, [this] { Owner()->SetActive(false); });
}

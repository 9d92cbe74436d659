#pragma once

#include "game/devtools/Options.h"

// Makes a picture of a scene as a player sees it, "--shot FILE --scene scStars --size 720x1280":
//     --after 12                      seconds of play
//     --open PopupRewardInfo          with that popup
//     --tool "Moment: a place opens"    with that tool of the workshop
//     --tap homeButton,Friends        after these taps, a second after each, or as "homeButton,0.2" says; "^900" moves the lists up
//     --from "14 10.5 -21.5 12 0"     with the camera there, and behind that how far it looks down and to the right, in degrees
//     --follow HumanCat1              with the camera always before that figure; "--from" is then counted from there
//     --series 0.2                    twelve pictures on one sheet, that many seconds apart: what moves must be seen moving
//     --filter Drawing_Paper,Edge_Neon    photos through these filters, or through "all", on one sheet and without the interface
//     --crop 400x300+340+800          only that part: width, height, and where it begins from the left and from above
//     --profile DIR                   of that player's game
//     --greet                         with the popups that greet whoever comes in
//     --at "2027-01-15 21:00"         on that evening, universal time
int ShotCommand(const Options& options, std::string_view firstScene);

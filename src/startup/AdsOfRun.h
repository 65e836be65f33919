// AdsOfRun.h: the ads that belong to no level or menu: when a run of the game may begin to show them, the banner's button, and the
// ad that greets a player who comes back.
#pragma once
#include "engine/routines/Routine.h"

namespace AdsOfRun {
// Remote settings say which ads there are. If they don't come in time, the stored ones count.
Routine CRWaitForSettings();
// As soon as there is a network, and nothing is loading.
Routine CRShowBannerButton();
Routine CRGreet(double secondsAway);
}  // namespace AdsOfRun

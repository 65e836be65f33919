// Club.h: sells the club, which is the game's subscription, and shows what its members get: a welcome gift when they join,
// and a gift each day. Whether the player is a member, and until when, SubScriptionManager knows.
//
// The welcome gift is given and saved with the purchase, as its PackSale; a daily gift, when it is shown: after joining or at home.
#pragma once
#include <string>

#include "engine/core/Event.h"

struct PackageInfo;

namespace Club {
// `onFail` comes if the player hasn't bought it, whatever the reason. `onEnd` comes when the welcome has been shown.
void Buy(const PackageInfo& pack, const std::string& location, Action<> onFail = {}, Action<> onEnd = {});
// GameIAP calls this when a membership was paid. The player's team is told of it.
void OnPaid(const PackageInfo& pack);
// Lets the home show each day's gift.
void HandInStep();
}  // namespace Club

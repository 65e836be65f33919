// Club.h: sells the club, and shows what comes with it. Who is a member, and until when: shop/store/SubScriptionManager.h.
//
// What comes with it is saved with what paid for it: the welcome with the purchase (its PackSale), each day's gift as it is shown at
// home.
#pragma once
#include <string>

#include "engine/core/Event.h"

struct PackageInfo;

namespace Club {
// `onFail`: not bought, whatever the reason. `onEnd` follows the welcome.
void Buy(const PackageInfo& pack, const std::string& location, Action<> onFail = {}, Action<> onEnd = {});
// The payment has come. His team hears of it.
void OnPaid(const PackageInfo& pack);
// The home shows each day's gift.
void HandInStep();
}  // namespace Club

// ChestRewardShow.h: a show of rewards from the opening of the popup to the last pack of cards. If there are many rewards, the
// popup opens several times.
#pragma once
#include "menus/rewards/BaseChestRewardPopup.h"

namespace ChestRewardShow {
// `below`: the menu at which the rewards were given. If the player has left it, nothing is shown. `coins` land in any case.
Routine CRRun(ChestReward reward, std::shared_ptr<CoinsOnTheWay> coins, Ref<BaseUIMenu> below);
}  // namespace ChestRewardShow

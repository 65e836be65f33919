// ConnectedReward.cpp: thanks the player for signing in to an account.
#include "online/accounts/ConnectedReward.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/api/OnlineManager.h"
#include "services/analytics/TrackingEnums.h"

Task<> GiveConnectedReward(OnlineManager& online) {
  constexpr int COINS = 10;
  if (online.Data.IsFirstTimeLoginSocial) co_return;
  // No co_await lies between the check above and this line, so a second call can't slip in and
  // give the coins twice.
  online.Data.IsFirstTimeLoginSocial = true;
  GivenRewards given = GivenRewards::Give({PrimitiveRewardInfo(ePrimitiveRewardType::Coin, COINS)}, eTLocationType::progression,
                                          eTEarnLocation::login_rewards);
  // Coins and flag are recorded before the wait, which can last long. The popup afterwards only
  // shows what was already given.
  online.Save();
  co_await Until([] { return MainMenu::IsHomeInFront() && !LoadingMenu::IsShowing(); });
  BaseChestRewardPopup::ShowGiven(given, {.textTitle = "ConnectedReward_Name"});
}

/*
 * Shows a reward in slices of at most MOST infos, one opening of the popup for each, and gathers
 * the claimed slices in one list for the packs of cards. After each opening it waits until no fly
 * popup is left. However the loop ends, the coins land first and `onEnd` runs last.
 */
#include "menus/rewards/ChestRewardShow.h"

#include <ranges>

#include "config/rewards/AddRewards.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/input/Input.h"
#include "framework/menus/BaseMenu.h"
#include "menus/rewards/FlyPopup.h"
#include "menus/rewards/RewardTurns.h"

// A touch ends all flights.
static Routine CRWaitForFlights() {
  while (FlyPopup::IsAnyShown()) {
    co_await NextFrame();
    if (Input::PointerDown()) FlyPopup::EndAll();
  }
}

Routine ChestRewardShow::CRRun(ChestReward reward, std::shared_ptr<CoinsOnTheWay> coins, Ref<BaseUIMenu> below) {
  while (FlyPopup::IsAnyShown()) co_await NextFrame();
  constexpr size_t MOST = BaseChestRewardPopup::MOST;
  const std::vector<PrimitiveRewardInfo> all = std::move(reward.infos);
  std::vector<PrimitiveRewardInfo> shown;
  bool isClaimed = false;
  for (size_t first = 0; first < all.size(); first += MOST) {
    auto part = all | std::views::drop(first) | std::views::take(MOST);
    reward.infos.assign(part.begin(), part.end());
    // Reset for each slice, so that a break at a later one also skips the packs at the end.
    isClaimed = false;
    const bool hasPlayerLeft = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu) != below;
    if (hasPlayerLeft) break;
    Ref<BaseChestRewardPopup> popup = dynamic_cast<BaseChestRewardPopup*>(BaseMenu::Show(BaseChestRewardPopup::identifier));
    if (!popup) break;
    popup->Begin(reward, coins);
    // If this number changes, the popup has been opened again for something else, and the wait
    // ends too.
    const int opening = popup->timesOpened;
    while (popup && popup->timesOpened == opening && popup->ActiveInTree()) co_await NextFrame();
    isClaimed = popup && popup->IsClaimed();
    co_await CRWaitForFlights();
    if (!isClaimed) break;  // Something else has closed the popup.
    AddRewards(shown, popup->Rewards());
  }
  if (isClaimed) co_await RewardTurns::CROpenPacks(shown);
  coins->Land();
  reward.onEnd();
}

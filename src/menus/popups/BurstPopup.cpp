/*
 * Hands the rewards of a burst to a popup as menu parameters, shows them as items and sends them
 * flying when the player closes it. `coins` also marks the popup as open: HandleSafeChoice or
 * OnDisable, whichever comes first, empties it, so they are passed on once.
 */
#include "menus/popups/BurstPopup.h"

#include "config/CoinsOnTheWay.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(BurstPopup, rewards)
METHODS_OF(BurstPopup, HandleSafeChoice)

void BurstPopup::Show(const char* identifier, const Burst& burst) {
  // Init reads these by index, so the order must match there.
  BaseMenu::Show(identifier, {burst.given.infos, burst.onClosed, burst.given.coins});
}

void BurstPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  auto list = initParams.Get<std::vector<PrimitiveRewardInfo>>(0);
  callback = initParams.Get<Action<>>(1);
  coins = initParams.Get<std::shared_ptr<CoinsOnTheWay>>(2);
  // Null means closing to HandleSafeChoice, so a popup without coins needs an empty object.
  if (!coins) coins = std::make_shared<CoinsOnTheWay>();
  GlobalRewards::UpdateRewardItemChest(list, arrayRewardItem, rewards, {});
  for (size_t i = 0; i < arrayRewardItem.size(); i++) arrayRewardItem[i]->SetUI(list[i]);
  rewards->SetActive(false);
  // One reward gives 2.25, three give 1.55, four or more 1.45.
  rewards->SetLocalScale(std::max(1.45f, 2.6f - 0.35f * list.size()));  // few are large
  Open();
}

void BurstPopup::Open() {
  rewards->SetActive(true);
  PlayOpenSound();
}

void BurstPopup::PlayOpenSound() { SoundController::I->PlaySound(eSoundInfoType::reward_get); }

void BurstPopup::HandleSafeChoice() {
  if (!coins) return;  // it is closing
  BaseMenu::Hide(UIIdentifier, {.onComplete = callback});
  for (const Ref<RewardItemBase>& item : arrayRewardItem)
    item->object->SetLocalScale(rewards->LocalScale());  // as large as they are seen
  GlobalRewards::ShowGiven(arrayRewardItem, std::exchange(coins, {}));
  rewards->SetActive(false);
}

// Closed by somebody else: what it was opened with still holds them.
void BurstPopup::OnDisable() {
  if (coins) std::exchange(coins, {})->Land();
}

// WelcomeBackRewardPopup.cpp: shows the gift, and gives it.
#include "offers/welcomeback/WelcomeBackRewardPopup.h"

#include "framework/menus/BaseMenu.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "offers/welcomeback/OfferWelcomeBackManager.h"

// Shows the gift on opening, but gives it only in OnContinue. Until then isFirstReward stays set,
// so the gift remains due.
FIELDS_OF(WelcomeBackRewardPopup, rewards)
METHODS_OF(WelcomeBackRewardPopup, OnContinue)

void WelcomeBackRewardPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  auto gift = PrimitiveRewardInfo::CheckListConvertToCoin(OfferWelcomeBackManager::GetWelcomeBackGift());
  rewards->SetActive(true);
  GlobalRewards::UpdateRewardItemChest(gift, items, rewards, {});
  // UpdateRewardItemChest comes first, since this loop needs an item for each reward.
  for (size_t i = 0; i < gift.size(); i++) items[i]->SetUI(gift[i]);
}

void WelcomeBackRewardPopup::OnContinue() {
  // A further tap while the popup closes has no effect.
  if (IsClosing()) return;
  GivenRewards given = OfferWelcomeBackManager::I->ClaimGift();
  BaseMenu::Hide(identifier);
  // Empty if the gift was claimed before; then there is nothing to show.
  if (!given.IsEmpty()) GlobalRewards::ShowGiven(items, given.coins);
  rewards->SetActive(false);
}

// GiftBestLevelPopup.cpp: gives the gift for a level, shows it, and lets it fly to the counters at home.
#include "liveops/levelgifts/GiftBestLevelPopup.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "liveops/levelgifts/GiftBestLevelManager.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/AvatarLevelItem.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"

// Claims the gift as soon as the popup opens, so that what comes afterwards is display alone. Init
// puts the gift's coins into `coins`, which holds them back from the home's counter.
// OnClaimButtonClick passes `coins` on to the flying items and clears it, and OnDisable drops it
// if the popup goes away without a tap.
FIELDS_OF(GiftBestLevelPopup, textLevel, textContent, rewards)
METHODS_OF(GiftBestLevelPopup, OnClaimButtonClick)

void GiftBestLevelPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const int level = initParams.Get(0, -1);
  const std::vector<PrimitiveRewardInfo> gift = GiftBestLevelManager::I->Claim(level);
  coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(gift));
  textLevel->SetText(std::to_string(level));
  textContent->SetTerm("LevelGiftsText_Name", {{"Level", std::to_string(level)}});
  rewards->SetActive(!gift.empty());
  GlobalRewards::UpdateRewardItemChest(gift, arrayRewardItem, rewards, {});
  // UpdateRewardItemChest must come first: the index needs at least one item in the array for each
  // part of the gift.
  for (size_t i = 0; i < gift.size(); i++) arrayRewardItem[i]->SetUI(gift[i]);
  CoreGameSoundExt::PlaySound("LevelClearReward");
}

void GiftBestLevelPopup::OnClaimButtonClick() {
  // Null `coins` means that a tap was already handled. A second tap during the hiding would
  // otherwise send the items off twice.
  const bool isClosing = !coins;
  if (isClosing) return;
  BaseMenu::Hide(identifier, {.onComplete = [] {
    // The home may be gone by the time the popup is hidden.
    if (AreaMenuMain::I) AreaMenuMain::I->scrollLevelController->avatarLevelItem->UpdateTitle();
  }});
  // The items leave their parent, which is scaled, and must stay as large as they are seen.
  for (const Ref<RewardItemBase>& item : arrayRewardItem) item->object->SetLocalScale(rewards->LocalScale());
  GlobalRewards::ShowGiven(arrayRewardItem, std::move(coins));
  coins = nullptr;
  rewards->SetActive(false);
}

void GiftBestLevelPopup::OnDisable() { coins = nullptr; }

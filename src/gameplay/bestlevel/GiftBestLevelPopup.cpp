// GiftBestLevelPopup.cpp: gives the gift for a level, shows it, and lets it fly to the counters at home.
#include "gameplay/bestlevel/GiftBestLevelPopup.h"

#include "config/CoinsOnTheWay.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/bestlevel/GiftBestLevelManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_ScrollLevelController.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/RewardItemBase.h"
#include "online/accounts/AvatarLevelItem.h"

FIELDS_OF(GiftBestLevelPopup, textLevel, textContent, rewards)
METHODS_OF(GiftBestLevelPopup, OnClaimButtonClick)

void GiftBestLevelPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  // Without a parameter the level is -1, for which Claim returns nothing, and the rewards stay
  // hidden.
  const int level = initParams.Get(0, -1);
  // The gift is paid out here, before the player taps. The button only closes the popup and shows
  // the items flying.
  const std::vector<PrimitiveRewardInfo> gift = GiftBestLevelManager::I->Claim(level);
  coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(gift));
  textLevel->SetText(std::to_string(level));
  textContent->SetTerm("LevelGiftsText_Name", {{"Level", std::to_string(level)}});
  rewards->SetActive(!gift.empty());
  GlobalRewards::UpdateRewardItemChest(gift, arrayRewardItem, rewards, {});
  // Relies on the call above to have filled arrayRewardItem with at least as many items as the
  // gift has.
  for (size_t i = 0; i < gift.size(); i++) arrayRewardItem[i]->SetUI(gift[i]);
  CoreGameSoundExt::PlaySound("LevelClearReward");
}

void GiftBestLevelPopup::OnClaimButtonClick() {
  // The coins double as the mark of an open popup: a second tap finds none and does nothing.
  const bool isClosing = !coins;
  if (isClosing) return;
  BaseMenu::Hide(identifier, {.onComplete = [] {
    // Looked up when the popup has gone, as the main menu may not exist by then.
    if (AreaMenuMain::I) AreaMenuMain::I->scrollLevelController->avatarLevelItem->UpdateTitle();
  }});
  // The items leave their parent, which is scaled, and must stay as large as they are seen.
  for (const Ref<RewardItemBase>& item : arrayRewardItem) item->object->SetLocalScale(rewards->LocalScale());
  GlobalRewards::ShowGiven(arrayRewardItem, std::move(coins));
  coins = nullptr;
  rewards->SetActive(false);
}

// Also covers a popup that goes away without a tap.
void GiftBestLevelPopup::OnDisable() { coins = nullptr; }

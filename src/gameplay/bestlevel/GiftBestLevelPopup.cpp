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
  int level = initParams.Get(0, -1);
  std::vector<PrimitiveRewardInfo> gift = GiftBestLevelManager::I->Claim(level);
  coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(gift));
  textLevel->SetText(std::to_string(level));
  textContent->SetTerm("LevelGiftsText_Name", {{"Level", std::to_string(level)}});
  rewards->SetActive(!gift.empty());
  GlobalRewards::UpdateRewardItemChest(gift, arrayRewardItem, rewards, {});
  for (size_t i = 0; i < gift.size(); i++) arrayRewardItem[i]->SetUI(gift[i]);
  CoreGameSoundExt::PlaySound("LevelClearReward");
}

void GiftBestLevelPopup::OnClaimButtonClick() {
  if (!coins) return;  // it is closing
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (AreaMenuMain::I) AreaMenuMain::I->scrollLevelController->avatarLevelItem->UpdateTitle();
  }});
  for (const Ref<RewardItemBase>& item : arrayRewardItem)
    item->object->SetLocalScale(rewards->LocalScale());  // as large as they are seen
  GlobalRewards::ShowGiven(arrayRewardItem, std::exchange(coins, {}));
  rewards->SetActive(false);
}

void GiftBestLevelPopup::OnDisable() { coins = nullptr; }

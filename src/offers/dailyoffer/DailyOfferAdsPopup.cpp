// DailyOfferAdsPopup.cpp: chooses today's reward, and counts the videos for it.
#include "offers/dailyoffer/DailyOfferAdsPopup.h"

#include "config/GlobalConstants.h"
#include "config/eButtonMainType.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "services/store/EvaluateUserManager.h"

FIELDS_OF(DailyOfferAdsPopup, rewards, ButtonWatchAds, TextAmount)
FIELDS_OF(DailyOfferAdsMain)
METHODS_OF(DailyOfferAdsPopup, BuyAds)

static PrimitiveRewardInfo TodaysReward() {
  int times = EvaluateUserManager::I->GetProgressDailyOfferAds().amountBonus;
  const BoosterDataSave* fewest = GameData::I->GetMinBoosterDataUnlocked();
  if (fewest && fewest->Amount < GlobalConstants::NumBoosterCheckDailyOfferAds)
    return PrimitiveRewardInfo(ConvertToPrimitiveType(fewest->Type), times * GlobalConstants::AmountBoosterClaimDailyOfferAds);
  return PrimitiveRewardInfo(ePrimitiveRewardType::Coin, times * GlobalConstants::AmountCoinClaimDailyOfferAds);
}

void DailyOfferAdsPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  reward = TodaysReward();
  GlobalRewards::UpdateRewardItemChest({reward}, items, rewards, {.keepsWidth = true, .offsetXSize = 36});
  items.at(0)->SetUI(reward);
  UpdateAmount();
}

// The next offer may be due by now. It has waited until the player has left this one.
void DailyOfferAdsPopup::Pop() {
  OfferPopup::Pop();
  Home::UpdateButton(eButtonMainType::OfferDailyAds);
}

void DailyOfferAdsPopup::UpdateAmount() {
  EvaluateUserManager::DailyOffer offer = EvaluateUserManager::I->GetProgressDailyOfferAds();
  TextAmount->SetValue("WATCH_NUM", std::to_string(offer.progress) + "/" + std::to_string(offer.price));
  ButtonWatchAds->SetActive(!EvaluateUserManager::I->HasClaimDailyOfferAds());
}

// A video counts even if the popup was closed while it played.
void DailyOfferAdsPopup::BuyAds() {
  auto answer = [popup = Ref<DailyOfferAdsPopup>(this), asked = reward](bool watched) {
    if (watched) OnWatched(popup, asked);
  };
  GameAds::ShowReward(Action<bool>(Do(GameAds::I.Get(), answer)), identifier, "DailyOfferAds");
}

void DailyOfferAdsPopup::OnWatched(DailyOfferAdsPopup* popup, const PrimitiveRewardInfo& asked) {
  EvaluateUserManager& player = *EvaluateUserManager::I;
  if (player.HasClaimDailyOfferAds()) return;
  bool isEarned = player.WatchDailyOfferAds();
  auto coins = std::make_shared<CoinsOnTheWay>();
  if (isEarned) {
    coins->Add(CoinsIn({asked}));
    PrimitiveRewardInfo::ClaimAll({asked}, eTLocationType::progression, eTEarnLocation::daily_offer_ads);
    Home::UpdateButton(eButtonMainType::OfferDailyAds);
  }
  if (!popup || !popup->ActiveInTree()) return;
  popup->UpdateAmount();
  if (isEarned) GlobalRewards::ShowGiven(popup->items, coins, Do(popup, [popup] { popup->Close(); }));
}

// ---- At home

bool DailyOfferAdsMain::CanShow() const {
  if (!GameRemoteConfig::I->UseDailyOffer()) return false;
  // The offer may take several videos. Those that were watched count as long as the player looks at it.
  const bool isPlayerWatching = BaseMenu::IsShow(DailyOfferAdsPopup::identifier);
  if (!isPlayerWatching) EvaluateUserManager::I->CheckDailyOfferAds();
  return !EvaluateUserManager::I->HasClaimDailyOfferAds();
}

void DailyOfferAdsMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(DailyOfferAdsPopup::identifier);
}

void DailyOfferAdsMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  const Action<> lookAgain = Do(this, [] { Home::UpdateButton(eButtonMainType::OfferDailyAds); });
  // This offer lasts until the next one comes, and without the server's time nobody knows when.
  if (FreeAgain::DAILY_OFFER.NeedsServer()) return timeBoard->SetUntilFree(FreeAgain::DAILY_OFFER, lookAgain);
  const DateTime end = EvaluateUserManager::I->GetDailyOfferTimeEnd();
  const bool isPlayerLate = end <= TimeOnline::DateUtcNow();  // The player still looks at the offer: see CanShow.
  timeBoard->SetTimeOnline(end, isPlayerLate ? Action<>() : lookAgain);
}

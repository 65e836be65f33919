// FreeCoinPopup.cpp: plays the videos, gives their coins, and decides who gets to see the button at home.
#include "offers/freecoin/FreeCoinPopup.h"

#include "config/CoinsOnTheWay.h"
#include "config/GlobalTexts.h"
#include "config/eButtonMainType.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/RemoteGates.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Random.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/Home.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/CoinFlyPopup.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"
#include "shop/store/EvaluateUserManager.h"

FIELDS_OF(FreeCoinPopup, fill, countText, waitText, watch, blocked, emblem)
FIELDS_OF(FreeCoinButtonMain)
METHODS_OF(FreeCoinPopup, OnWatch)

static int Watched() { return GameData::I->Data.NumCoinAds; }

static bool IsUnlocked() { return GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_FreeCoins - 1; }

bool FreeCoinPopup::IsAvailable() {
  constexpr float MOST_MONEY_PAID = 20;        // In the reference currency.
  constexpr int MOST_DAYS_WITHOUT_VIDEO = 4;
  const bool hasPaidLittle = EvaluateUserManager::I->TotalIAPValue() < MOST_MONEY_PAID;
  const bool likesVideos = GameData::I->Data.DayNotWatchFreeCoin < MOST_DAYS_WITHOUT_VIDEO;
  return IsUnlocked() && hasPaidLittle && likesVideos && Watched() < MAX_NUM_ADS;
}

void FreeCoinPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  ShowToday();
}

void FreeCoinPopup::ShowToday() {
  Tweens::Kill(fill.Get());
  fill->SetFill(float(Watched()) / MAX_NUM_ADS);
  UpdateUI();
}

void FreeCoinPopup::OnEnable() {
  OfferPopup::OnEnable();
  Listen(GameData::OnDayPlayedChanged, &FreeCoinPopup::ShowToday);
}

void FreeCoinPopup::UpdateUI() {
  countText->SetText(std::to_string(Watched()) + "/" + std::to_string(MAX_NUM_ADS));
  const bool isVideoLeft = Watched() < MAX_NUM_ADS;
  const bool mustWait = isVideoLeft && Clock::RealTime() - lastTimeClaim < WAIT;
  watch->SetActive(isVideoLeft && !mustWait);
  blocked->SetActive(mustWait);
  StopAllRoutines();
  if (mustWait) StartRoutine(CRCoolDown());
}

Routine FreeCoinPopup::CRCoolDown() {
  constexpr double SECONDS_BETWEEN_LOOKS = 0.25;
  const double end = lastTimeClaim + WAIT;
  while (Clock::RealTime() < end) {
    const int64_t shownSeconds = int64_t(std::ceil(end - Clock::RealTime()));
    waitText->SetText(GlobalTexts::GetTextFromTimeSpan(shownSeconds));
    co_await RealSeconds(SECONDS_BETWEEN_LOOKS);
  }
  UpdateUI();
}

// A video counts even if the popup was closed while it played. It also keeps its number, so the fifth one brings the chest
// even if it ends after midnight.
void FreeCoinPopup::OnWatch() {
  auto answer = [popup = Ref<FreeCoinPopup>(this), number = Watched() + 1, today = GameData::I->DayPlayed()](bool watched) {
    if (watched) OnWatched(popup, number, today);
  };
  GameAds::ShowReward(Action<bool>(Do(GameAds::I.Get(), answer)), "FreeCoinPopup", "FreeCoin");
}

static PrimitiveRewardInfo DrawChest() {
  using enum ePrimitiveRewardType;
  constexpr int PERCENT_OF_COINS = 70;
  if (Random::Game().Range(0, 101) <= PERCENT_OF_COINS) return PrimitiveRewardInfo(Coin, FreeCoinPopup::CHEST_COINS);
  return PrimitiveRewardInfo(Random::Game().Pick(std::vector{Bomb, Hammer, TNT, Clock}));
}

void FreeCoinPopup::OnWatched(FreeCoinPopup* popup, int number, int dayPlayed) {
  GameData& player = *GameData::I;
  if (number > MAX_NUM_ADS) return;
  if (dayPlayed == player.DayPlayed()) player.CountCoinAd();
  else player.SetDayNotWatchFreeCoin(0);
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(COINS);
  player.CoinEarn(COINS, eTLocationType::progression, eTEarnLocation::freecoin);
  GivenRewards chest;
  if (number == MAX_NUM_ADS) chest = GivenRewards::Give({DrawChest()}, eTLocationType::progression, eTEarnLocation::freecoin);
  Home::UpdateButton(eButtonMainType::FreeCoin);
  const bool isPopupOpen = popup && popup->ActiveInTree() && !popup->IsClosing();
  if (isPopupOpen) popup->ShowCoins(coins, chest);
}

// The player has the coins and the chest already. `chest` is empty if the video has brought none.
void FreeCoinPopup::ShowCoins(std::shared_ptr<CoinsOnTheWay> coins, const GivenRewards& chest) {
  constexpr float FILL_TIME = 0.5f;  // Seconds.
  lastTimeClaim = Clock::RealTime();
  Tweens::Value(fill.Get(), fill->fillAmount, float(Watched()) / MAX_NUM_ADS, FILL_TIME,
                [bar = fill](float now) { bar->SetFill(now); });
  UpdateUI();
  auto showChest = [this, chest] {
    if (chest.IsEmpty()) return;
    Close();
    BaseChestRewardPopup::ShowGiven(chest, {.chestType = eChestType::Chest08});
  };
  CoinFlyPopup::Show(
      {.StartPos = emblem->Position(), .OnFirstCoin = Do(this, [coins] { coins->Land(); }), .OnComplete = Do(this, showChest)});
}

// ---- At home

void FreeCoinButtonMain::Awake() {
  ButtonMainBase::Awake();
  Home::OnStartPass.Add(this, &FreeCoinButtonMain::CountDay);
}

// Counts today as a day without a video, until the player watches one. Days on which there was no video to watch don't
// count.
void FreeCoinButtonMain::CountDay() {
  constexpr const char* KEY_COUNTED_DAY = "FreeCoinDay";
  constexpr int NEVER = -1;
  const int today = GameData::I->DayPlayed();
  const int countedDay = Preferences::GetInt(KEY_COUNTED_DAY, NEVER);
  // Older versions of the game have counted other days, too. Their count begins anew.
  if (countedDay == NEVER) GameData::I->SetDayNotWatchFreeCoin(NEVER);
  if (countedDay == today || !CanShow() || !GameAds::CanShowReward()) return;
  Preferences::SetInt(KEY_COUNTED_DAY, today);
  GameData::I->SetDayNotWatchFreeCoin(GameData::I->Data.DayNotWatchFreeCoin + 1);
}

bool FreeCoinButtonMain::CanShow() const { return DeviceInfo::Online() && FreeCoinPopup::IsAvailable(); }

void FreeCoinButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(FreeCoinPopup::identifier);
}

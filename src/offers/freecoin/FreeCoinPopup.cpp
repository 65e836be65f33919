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
  constexpr float LITTLE = 20;  // in the reference currency
  constexpr int DAYS = 4;       // without one of its videos
  const GameData& player = *GameData::I;
  return IsUnlocked() && EvaluateUserManager::I->TotalIAPValue() < LITTLE && player.Data.DayNotWatchFreeCoin < DAYS &&
         Watched() < MAX_NUM_ADS;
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
  bool rests = Clock::RealTime() - lastTimeClaim < WAIT && Watched() < MAX_NUM_ADS;
  watch->SetActive(!rests && Watched() < MAX_NUM_ADS);
  blocked->SetActive(rests);
  StopAllRoutines();
  if (rests) StartRoutine(CRCoolDown());
}

Routine FreeCoinPopup::CRCoolDown() {
  for (double left = WAIT; left > 0; left = lastTimeClaim + WAIT - Clock::RealTime()) {
    waitText->SetText(
        GlobalTexts::GetTextFromTimeSpan(int64_t(std::ceil(std::min(left, lastTimeClaim + WAIT - Clock::RealTime())))));
    co_await RealSeconds(0.25);
  }
  UpdateUI();
}

// A video that was watched counts, also when the popup has gone. Midnight takes no chest from the fifth one.
void FreeCoinPopup::OnWatch() {
  auto answer = [popup = Ref<FreeCoinPopup>(this), number = Watched() + 1, today = GameData::I->DayPlayed()](bool watched) {
    if (watched) OnWatched(popup, number, today);
  };
  GameAds::ShowReward(Action<bool>(Do(GameAds::I.Get(), answer)), "FreeCoinPopup", "FreeCoin");
}

// Two of three chests hold coins, the others a booster.
static PrimitiveRewardInfo RollChest() {
  using enum ePrimitiveRewardType;
  if (Random::Game().Range(0, 101) <= 70) return PrimitiveRewardInfo(Coin, FreeCoinPopup::CHEST_COINS);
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
  if (number == MAX_NUM_ADS) chest = GivenRewards::Give({RollChest()}, eTLocationType::progression, eTEarnLocation::freecoin);
  Home::UpdateButton(eButtonMainType::FreeCoin);
  if (!popup || !popup->ActiveInTree() || popup->IsClosing()) return;

  popup->lastTimeClaim = Clock::RealTime();
  Tweens::Value(popup->fill.Get(), popup->fill->fillAmount, float(Watched()) / MAX_NUM_ADS, 0.5f,
                [fill = popup->fill](float now) { fill->SetFill(now); });
  popup->UpdateUI();
  auto showChest = [popup, chest] {
    if (chest.IsEmpty()) return;
    popup->Close();
    BaseChestRewardPopup::ShowGiven(chest, {.chestType = eChestType::Chest08});
  };
  CoinFlyPopup::Show({.StartPos = popup->emblem->Position(),
                      .OnFirstCoin = Do(popup, [coins] { coins->Land(); }),
                      .OnComplete = Do(popup, showChest)});
}

// ---- At home

void FreeCoinButtonMain::Awake() {
  ButtonMainBase::Awake();
  Home::OnStartPass.Add(this, &FreeCoinButtonMain::CountDay);
}

// Days on which he couldn't watch any don't count.
void FreeCoinButtonMain::CountDay() {
  constexpr const char* COUNTED = "FreeCoinDay";
  constexpr int NEVER = -1;
  int today = GameData::I->DayPlayed(), counted = Preferences::GetInt(COUNTED, NEVER);
  if (counted == NEVER) GameData::I->SetDayNotWatchFreeCoin(NEVER);  // older games have also counted days without videos
  if (counted == today || !CanShow() || !GameAds::CanShowReward()) return;
  Preferences::SetInt(COUNTED, today);
  GameData::I->SetDayNotWatchFreeCoin(GameData::I->Data.DayNotWatchFreeCoin + 1);
}

bool FreeCoinButtonMain::CanShow() const { return DeviceInfo::Online() && FreeCoinPopup::IsAvailable(); }

void FreeCoinButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(FreeCoinPopup::identifier);
}

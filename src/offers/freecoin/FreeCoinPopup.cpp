// FreeCoinPopup.cpp: shows the coins of the videos.
#include "offers/freecoin/FreeCoinPopup.h"

#include "config/GlobalTexts.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "player/GameData.h"
#include "sales/GameAds.h"

FIELDS_OF(FreeCoinPopup, fill, countText, waitText, watch, blocked, emblem)
FIELDS_OF(FreeCoinButtonMain)
METHODS_OF(FreeCoinPopup, OnWatch)

using FreeCoins::MAX_NUM_ADS, FreeCoins::Watched;

void FreeCoinPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  ShowToday();
}

// Sets the bar at once, for example to 0.4 after 2 of 5 videos. A tween that still runs is killed
// first, or it would go on to overwrite the new value.
void FreeCoinPopup::ShowToday() {
  Tweens::Kill(fill.Get());
  fill->SetFill(float(Watched()) / MAX_NUM_ADS);
  UpdateUI();
}

void FreeCoinPopup::OnEnable() {
  OfferPopup::OnEnable();
  // The day may change while the popup is open, and then the count, the bar and the buttons must
  // be drawn again.
  Listen(GameData::OnDayPlayedChanged, &FreeCoinPopup::ShowToday);
}

void FreeCoinPopup::UpdateUI() {
  countText->SetText(std::to_string(Watched()) + "/" + std::to_string(MAX_NUM_ADS));
  const bool isVideoLeft = Watched() < MAX_NUM_ADS;
  // After the last video neither button is seen. lastTimeClaim begins at -30, so even at clock
  // time 0 the first video needn't wait: 0 + 30 is not below 30.
  const bool mustWait = isVideoLeft && Clock::RealTime() - lastTimeClaim < WAIT;
  watch->SetActive(isVideoLeft && !mustWait);
  blocked->SetActive(mustWait);
  // Each update ends the old countdown before it may start another, so two never write to
  // waitText.
  crCoolDown.Stop();
  if (mustWait) crCoolDown = StartRoutine(CRCoolDown());
}

Routine FreeCoinPopup::CRCoolDown() {
  constexpr double SECONDS_BETWEEN_LOOKS = 0.25;
  const double end = lastTimeClaim + WAIT;
  while (Clock::RealTime() < end) {
    // Rounded up, so 0.2 seconds still read as 1.
    const int64_t shownSeconds = int64_t(std::ceil(end - Clock::RealTime()));
    waitText->SetText(GlobalTexts::GetTextFromTimeSpan(shownSeconds));
    co_await RealSeconds(SECONDS_BETWEEN_LOOKS);
  }
  // UpdateUI stops this very routine, so it must stay the last step.
  UpdateUI();
}

// A video counts even if the popup was closed while it played.
void FreeCoinPopup::OnWatch() {
  // The number and day are fixed before the video plays. The answer is bound to GameAds, not to
  // the popup, which may be gone by then.
  auto answer = [popup = Ref<FreeCoinPopup>(this), video = FreeCoins::Next()](bool isWatched) {
    if (!isWatched) return;
    const FreeCoins::Gift gift = FreeCoins::Give(video);
    const bool isPopupOpen = popup && popup->ActiveInTree() && !popup->IsClosing();
    // Give has already paid out, so a closed popup only skips the show. Without coins, nothing was
    // given.
    if (gift.coins && isPopupOpen) popup->ShowGift(gift);
  };
  GameAds::ShowReward(Action<bool>(Do(GameAds::I.Get(), answer)), "FreeCoinPopup", "FreeCoin");
}

// The player has the coins and the chest already.
void FreeCoinPopup::ShowGift(const FreeCoins::Gift& gift) {
  constexpr float FILL_TIME = 0.5f;  // Seconds.
  lastTimeClaim = Clock::RealTime();
  // Give has counted a video of today already, so after the third one the bar runs from 0.4 to
  // 0.6. UpdateUI leaves the bar alone and doesn't disturb this.
  Tweens::Value(fill.Get(), fill->fillAmount, float(Watched()) / MAX_NUM_ADS, FILL_TIME,
                [bar = fill](float now) { bar->SetFill(now); });
  UpdateUI();
  auto showChest = [this, chest = gift.chest] {
    // Before the last video the chest is empty, and the popup stays open for the next one.
    if (chest.IsEmpty()) return;
    Close();
    BaseChestRewardPopup::ShowGiven(chest, {.chestType = eChestType::Chest08});
  };
  CoinFlyPopup::Show({.StartPos = emblem->Position(),
                      .OnFirstCoin = Do(this, [coins = gift.coins] { coins->Land(); }),
                      .OnComplete = Do(this, showChest)});
}

// ---- At home

void FreeCoinButtonMain::Awake() {
  ButtonMainBase::Awake();
  // CountDay stores the day it counted, so further passes on that day add nothing.
  Home::OnStartPass.Add(this, &FreeCoinButtonMain::OnStartPass);
}

bool FreeCoinButtonMain::CanShow() const { return DeviceInfo::Online() && FreeCoins::IsAvailable(); }

void FreeCoinButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(FreeCoinPopup::identifier);
}

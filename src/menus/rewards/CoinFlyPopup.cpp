/*
 * Flies coins to a counter that is chosen once for each flight: the caller's, that of the main
 * menu, or the popup's own. Each landing plays a sound and animates the counter; the first runs
 * the flight's first step, and the last starts its end. Flights to the popup's own counter share
 * `flightsToOwnBar`: the first one sets the counter up, and it disappears after the last.
 */
#include "menus/rewards/CoinFlyPopup.h"

#include "engine/animation/Animator.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/StaysAt.h"
#include "level/effects/CoreGameSound.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/widgets/CoinBar.h"

FIELDS_OF(CoinFlyPopup, coinAnim, coinBar)

static constexpr const char* COIN_SOUND = "CommonGetCoin";

void CoinFlyPopup::Show(const CoinFlyAction& coins) {
  // Without coins there would be no landing to end the flight, so the popup stays closed and both
  // steps run at once.
  auto* popup = coins.ValCoinFly > 0 ? Open<CoinFlyPopup>(coins.isForceDisableBg) : nullptr;
  if (popup) popup->FlyCoins(coins);
  else Skip({coins.OnFirstCoin, coins.OnComplete});
}

void CoinFlyPopup::Awake() { ownPlace = coinBar->object->AnchoredPosition(); }

void CoinFlyPopup::OnEnable() {
  FlyPopup::OnEnable();
  // A flight cut short by closing may never reach the decrement in CRLeaveOwnBar, so each opening
  // counts from zero.
  flightsToOwnBar = 0;
  coinBar->SetActive(false);  // It appears only when coins fly to it.
}

CoinFlyPopup::Counter CoinFlyPopup::CounterFor(const CoinFlyAction& coins) const {
  if (coins.TargetCoinBar) return {coins.TargetCoinBar};
  const auto* mainMenu = dynamic_cast<MainMenu*>(CanvasManager::IsSpecificUIShown(MainMenu::identifier));
  if (!mainMenu || coins.isOwnCoinBar) return {coinBar};
  const Ref<CoinBar> mainBar = mainMenu->topPanel->CoinBarMain;
  return BGPopup::Covers() ? Counter{coinBar, mainBar} : Counter{mainBar};
}

void CoinFlyPopup::FlyCoins(const CoinFlyAction& coins) {
  const Counter counter = CounterFor(coins);
  const Ref<CoinBar> target = counter.bar;
  const bool isOwnBar = target == coinBar;
  if (isOwnBar) {
    if (flightsToOwnBar == 0) ShowOwnBar(counter.covered);
    flightsToOwnBar++;
  }

  constexpr float SECONDS_AFTER_LAST = 0.2f;
  // With maxCoin = 10, a ValCoinFly of 25 shows 10 pieces, and the last landing is i = 9.
  const int count = std::min(coins.ValCoinFly, maxCoin);
  FlightRef flight = Begin({coins.OnFirstCoin, coins.OnComplete});
  Fly(count, {coins.StartPos}, target->CoinPos(), coins.IsHalfCurve, Action<int>(Do(this, [=, this](int i) {
    if (isOwnBar) coinAnim->Play("Coin On", true);
    else if (target) target->Pulse();
    CoreGameSoundExt::PlayRising(COIN_SOUND);
    if (i == 0) flight->ReachFirst();
    const bool isLast = i == count - 1;
    if (!isLast) return;
    if (isOwnBar) StartRoutine(CRLeaveOwnBar(flight));
    else End(flight, SECONDS_AFTER_LAST);
  })));
}

void CoinFlyPopup::ShowOwnBar(const Ref<CoinBar>& covered) {
  coinBar->SetActive(true);
  coinBar->object->SetLocalScale(1);  // The clip "Coin Gone" has left it small.
  StaysAt::Free(coinBar->object);
  if (covered) coinBar->Cover(*covered);
  else coinBar->object->SetAnchoredPosition(ownPlace);
  coinAnim->Play("Coin Off", true);
}

// Waits until the counter has counted to its end. If no other coins fly to it, it disappears.
Routine CoinFlyPopup::CRLeaveOwnBar(FlightRef flight) {
  constexpr double SECONDS_TO_DISAPPEAR = 0.35;
  co_await Until([this] { return !coinBar->IsCounting(); });
  // If two flights overlap, the first to finish leaves 1 here, and the counter stays for the
  // other.
  flightsToOwnBar--;
  if (flightsToOwnBar == 0) coinAnim->Play("Coin Gone", true);
  // End closes the popup with its last flight, so it has to wait until the clip has played.
  co_await RealSeconds(SECONDS_TO_DISAPPEAR);
  End(flight);
}

void CoinFlyPopup::HideAndForceStopAnimFly() {
  CoreGameSoundExt::Stop(COIN_SOUND);
  HideQuietly(identifier);
}

/*
 * Lets coins fly to a counter: the one the caller names, the main menu's, or the popup's own bar.
 * FlyCoins picks the target and begins a flight, whose last coin ends it, for the own bar by way
 * of CRLeaveOwnBar. Flights may share that bar, so `flightsToOwnBar` counts them: the first one
 * sets it up and the last one to finish sends it away.
 */
#include "menus/popups/CoinFlyPopup.h"

#include "engine/animation/Animator.h"
#include "framework/ui/BGPopup.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/widgets/CoinBar.h"

FIELDS_OF(CoinFlyPopup, coinAnim, coinBar)

static constexpr const char* SOUND = "CommonGetCoin";

void CoinFlyPopup::Show(const CoinFlyAction& coins) {
  auto* popup = coins.ValCoinFly > 0 ? Open<CoinFlyPopup>(coins.isForceDisableBg) : nullptr;
  if (popup) popup->FlyCoins(coins);
  else Skip({coins.OnFirstCoin, coins.OnComplete});
}

void CoinFlyPopup::Awake() { ownPlace = coinBar->object->AnchoredPosition(); }

void CoinFlyPopup::OnEnable() {
  FlyPopup::OnEnable();
  flightsToOwnBar = 0;
  coinBar->SetActive(false);  // until coins fly to it; others may have another target
}

void CoinFlyPopup::FlyCoins(const CoinFlyAction& coins) {
  auto* home = dynamic_cast<MainMenu*>(CanvasManager::IsSpecificUIShown(MainMenu::identifier));
  Ref<CoinBar> purse = home && !coins.isOwnCoinBar ? home->topPanel->CoinBarMain : nullptr;
  bool isDim = purse && BGPopup::Covers();  // its own one shines in its place
  Ref<CoinBar> target = coins.TargetCoinBar ? coins.TargetCoinBar : purse && !isDim ? purse : coinBar;
  // The count rises only for flights to the own bar, since && stops before the increment
  // otherwise. Later flights leave the bar as it stands.
  if (target == coinBar && flightsToOwnBar++ == 0) {
    coinBar->SetActive(true);
    coinBar->object->SetLocalScale(1);  // its last end has left it small, which moves its coin
    StaysAt::Free(coinBar->object);
    if (isDim) coinBar->Cover(*purse);
    else coinBar->object->SetAnchoredPosition(ownPlace);
    coinAnim->Play("Coin Off", true);
  }

  // However large the amount, at most `maxCoin` coins fly, and the one with index count - 1 closes
  // the flight.
  int count = std::min(coins.ValCoinFly, maxCoin);
  FlightRef flight = Begin({coins.OnFirstCoin, coins.OnComplete});
  Fly(count, {coins.StartPos}, target->CoinPos(), coins.IsHalfCurve, Action<int>(Do(this, [=, this](int i) {
    if (target == coinBar) coinAnim->Play("Coin On", true);
    else if (target) target->Pulse();
    CoreGameSoundExt::PlayRising(SOUND);
    if (i == 0) flight->Reach(1);
    if (i < count - 1) return;
    if (target == coinBar) StartRoutine(CRLeaveOwnBar(flight));
    else End(flight, 0.2f);
  })));
}

// It counts to its end, and goes when no others fly to it.
Routine CoinFlyPopup::CRLeaveOwnBar(FlightRef flight) {
  constexpr double GONE = 0.35;  // seconds of the clip
  co_await Until([this] { return !coinBar->IsCounting(); });
  // Counted down only after the wait, so a flight that began meanwhile keeps the bar in view.
  if (--flightsToOwnBar == 0) coinAnim->Play("Coin Gone", true);
  co_await RealSeconds(GONE);
  End(flight);
}

void CoinFlyPopup::HideAndForceStopAnimFly() {
  CoreGameSoundExt::Stop(SOUND);
  BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

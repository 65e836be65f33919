/*
 * Lets a hammer fly to its target, alone or along with coins. Both Show methods open or reuse a
 * popup, begin a flight with the hammer's OnComplete as its step, and end that flight shortly
 * after HammerFlyItem reports the landing. If the popup can't open, the callbacks run at once, so
 * that callers never wait in vain.
 */
#include "menus/popups/HammerFlyPopup.h"

#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"

FIELDS_OF(HammerFlyItem, originalTransform, txtHammerAmount, Optional(hitFx), startScaleDuration, startScaleOvershoot, startScale,
          startScaleEase, endScale, pathAddHeight, moveDuration, moveEase, pathType)
FIELDS_OF(HammerFlyPopup, hammerTrans)
FIELDS_OF(CollectibleFlyPopup, hammerTrans)

void HammerFlyItem::Fly(const HammerFlyAction& hammer, Action<> onLanded) {
  // The same item serves each flight. The last one left it at the target with endScale, so its
  // place and size are set anew.
  SetActive(true);
  Tweens::Kill(object);
  object->SetLocalScale(1);
  object->SetPosition(originalTransform->Position());
  txtHammerAmount->SetText(std::to_string(hammer.HammerAmount));
  if (hitFx) hitFx->SetActive(false);

  Vec3 from = object->Position(), to = hammer.Target ? hammer.Target->Position() : from;
  // The top is halfway across and pathAddHeight above the higher end: from (-2, 1) to (4, 3) with
  // a height of 1 it is (1, 4). Without a target the hammer rises and comes back down in place.
  Vec3 top = {(from.x + to.x) / 2, std::max(from.y, to.y) + pathAddHeight, 0};
  // With the default durations the hammer grows for 0.25 s, rests for 0.2 s and flies for 1 s, so
  // it lands after 1.45 s.
  Tweens::Sequence()
      .SetTarget(object)
      .SetRealTime()
      .OnStart(hammer.OnStart)
      .Append(Tweens::Scale(object, startScale, startScaleDuration).SetEase(startScaleEase, startScaleOvershoot))
      .AppendInterval(0.2f)
      .Append(Tweens::Path(object, {top, to}, moveDuration, 10, pathType).SetEase(moveEase))
      .Join(Tweens::Scale(object, endScale, moveDuration).SetEase(eEase::InQuad))
      .OnComplete(Do(this, [=, this] {
    CoreGameSoundExt::PlaySound("CollectDaily");
    if (hitFx) {
      hitFx->SetPosition(hammer.FxParent ? hammer.FxParent->Position() : object->Position());
      hitFx->SetActive(true);
    }
    SetActive(false);
    onLanded();
  }));
}

void HammerFlyItem::OnDisable() { Tweens::Kill(object); }  // else it would land unseen, and be heard

void HammerFlyPopup::Show(const HammerFlyAction& hammer) {
  auto* popup = Open<HammerFlyPopup>(hammer.isForceDisableBg);
  if (!popup) return Skip({hammer.OnStart, hammer.OnComplete});
  FlightRef flight = popup->Begin({hammer.OnComplete});
  popup->hammerTrans->Fly(hammer, Do(popup, [=] {
    if (hammer.Target) Bump(hammer.Target);
    popup->End(flight, 0.25f);
  }));
}

// Once the popup is switched off, the item's OnDisable kills the tween, so onLanded doesn't run;
// FlyPopup still runs OnComplete a frame later.
void HammerFlyPopup::HideAndForceStopAnimFly() {
  BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

void CollectibleFlyPopup::Show(const CoinFlyAction& coins, const HammerFlyAction& hammer) {
  auto* popup = Open<CollectibleFlyPopup>(coins.isForceDisableBg || hammer.isForceDisableBg);
  if (!popup) return Skip({coins.OnFirstCoin, coins.OnComplete, hammer.OnStart, hammer.OnComplete});
  FlightRef flight = popup->Begin({hammer.OnComplete});
  popup->hammerTrans->Fly(hammer, Do(popup, [=] {
    if (hammer.Target) Bump(hammer.Target);
    popup->End(flight, 0.1f);
  }));
  // With no coins to fly, their callbacks run right away, while the hammer is still on its way.
  if (coins.ValCoinFly > 0) popup->FlyCoins(coins);
  else Skip({coins.OnFirstCoin, coins.OnComplete});
}

void CollectibleFlyPopup::HideAndForceStopAnimFly() {
  CoreGameSoundExt::Stop("CommonGetCoin");
  BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

/*
 * Lets one hammer fly in an arc to its target, alone or together with coins. Show opens the popup,
 * begins a flight and starts the hammer's tween; the landing bumps the target and ends the flight
 * a moment later. Together with coins there are two flights in one popup, which therefore stays
 * open until the later one has ended.
 */
#include "menus/rewards/HammerFlyPopup.h"

#include "engine/ui/Label.h"
#include "level/effects/CoreGameSound.h"

FIELDS_OF(HammerFlyItem, originalTransform, txtHammerAmount, Optional(hitFx), startScaleDuration, startScaleOvershoot, startScale,
          startScaleEase, endScale, pathAddHeight, moveDuration, moveEase, pathType)
FIELDS_OF(HammerFlyPopup, hammerTrans)
FIELDS_OF(CollectibleFlyPopup, hammerTrans)

void HammerFlyItem::Fly(const HammerFlyAction& hammer, Action<> onLanded) {
  SetActive(true);
  // The popup may still be open from an earlier hammer, whose tween would go on pulling at the
  // same object. Scale and place are then reset, since that tween has changed both.
  Tweens::Kill(object);
  object->SetLocalScale(1);
  object->SetPosition(originalTransform->Position());
  txtHammerAmount->SetText(std::to_string(hammer.HammerAmount));
  if (hitFx) hitFx->SetActive(false);

  constexpr float SECONDS_BEFORE_FLIGHT = 0.2f;
  constexpr int RESOLUTION = 10;  // of the arc
  // Without a target the hammer rises and comes down again where it started.
  const Vec3 from = object->Position(), to = hammer.Target ? hammer.Target->Position() : from;
  // From a height of 1 to one of 3, with pathAddHeight = 1, the top is at 4, halfway between the
  // two in x.
  const Vec3 top = {(from.x + to.x) / 2, std::max(from.y, to.y) + pathAddHeight, 0};
  Tweens::Sequence()
      .SetTarget(object)
      .SetRealTime()
      .OnStart(hammer.OnStart)
      .Append(Tweens::Scale(object, startScale, startScaleDuration).SetEase(startScaleEase, startScaleOvershoot))
      .AppendInterval(SECONDS_BEFORE_FLIGHT)
      .Append(Tweens::Path(object, {top, to}, moveDuration, RESOLUTION, pathType).SetEase(moveEase))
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

void HammerFlyItem::OnDisable() { Tweens::Kill(object); }  // Otherwise it would land unseen, but with its sound.

void HammerFlyPopup::Show(const HammerFlyAction& hammer) {
  auto* popup = Open<HammerFlyPopup>(hammer.isForceDisableBg);
  if (!popup) return Skip({hammer.OnStart, hammer.OnComplete});
  constexpr float SECONDS_AFTER_LANDING = 0.25f;
  // OnStart isn't a step of the flight: the tween runs it when it begins.
  FlightRef flight = popup->Begin({hammer.OnComplete});
  popup->hammerTrans->Fly(hammer, Do(popup, [=] {
    if (hammer.Target) Bump(hammer.Target);
    popup->End(flight, SECONDS_AFTER_LANDING);
  }));
}

void HammerFlyPopup::HideAndForceStopAnimFly() { HideQuietly(identifier); }

void CollectibleFlyPopup::Show(const CoinFlyAction& coins, const HammerFlyAction& hammer) {
  auto* popup = Open<CollectibleFlyPopup>(coins.isForceDisableBg || hammer.isForceDisableBg);
  if (!popup) return Skip({coins.OnFirstCoin, coins.OnComplete, hammer.OnStart, hammer.OnComplete});
  constexpr float SECONDS_AFTER_LANDING = 0.1f;
  FlightRef flight = popup->Begin({hammer.OnComplete});
  popup->hammerTrans->Fly(hammer, Do(popup, [=] {
    if (hammer.Target) Bump(hammer.Target);
    popup->End(flight, SECONDS_AFTER_LANDING);
  }));
  // FlyCoins begins a flight of its own, with the steps of the coins. It needs at least one coin,
  // because only a landing ends that flight.
  if (coins.ValCoinFly > 0) popup->FlyCoins(coins);
  else Skip({coins.OnFirstCoin, coins.OnComplete});
}

void CollectibleFlyPopup::HideAndForceStopAnimFly() {
  // Must be the same name as COIN_SOUND in CoinFlyPopup.cpp, or the sound of the coins would play
  // on.
  CoreGameSoundExt::Stop("CommonGetCoin");
  HideQuietly(identifier);
}

// CoinFlight.cpp: moves a coin, and gives it back to the screen.
#include "level/effects/CoinFlight.h"

#include "engine/core/Random.h"
#include "engine/tweens/Tween.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/LevelView.h"

// Sends a coin to the counter with tweens that overlap: it swells and shrinks back in half a
// second while it sways aside, and then shoots off. Begin looks up the counter once, before the
// flight. The sound, `onLanded` and the return of the coin follow in this order when it arrives.
static void Swell(Object* coin) {
  constexpr float SWOLLEN = 1.36f, SECONDS = 0.25f;
  coin->SetLocalScale(1);
  Tweens::Scale(coin, SWOLLEN, SECONDS).SetEase(eEase::Linear);
  Tweens::Scale(coin, 1, SECONDS).SetDelay(SECONDS).SetEase(eEase::Linear);
}

// Some way to the left or right of this place, and below it.
static Vec3 PlaceAside(Vec3 place) {
  Random& chance = Random::Game();
  const float distance = chance.Range(0.5f, 1.0f);
  const bool isLeft = chance.Range(-1.0f, 1.0f) < 0;
  const float fall = chance.Range(-1.0f, -0.5f);
  return place + Vec3(isLeft ? -distance : distance, fall, 0);
}

void CoinFlight::Begin(Vec3 from, Action<> onLanded) {
  LevelView& view = LevelView::Now();
  const Vec3 counter = view.CoinPosition();
  Object* coin = view.SpawnCoinFly();
  if (!coin) return onLanded();
  coin->SetPosition(from);
  Swell(coin);

  constexpr float SWAYING = 5, SHOOTING = 125;  // units a second
  // After 0.4 to 0.5 seconds the sway has covered some 2 to 2.5 units. It is killed when the shot
  // starts, or both would set the coin's position.
  const Tween sway = Tweens::Path(coin, {PlaceAside(from), counter}, SWAYING).SetSpeedBased().SetEase(eEase::Linear);
  Tweens::Move(coin, counter, SHOOTING)
      .SetSpeedBased()
      .SetEase(eEase::InQuad)
      .SetDelay(Random::Game().Range(0.4f, 0.5f))
      .OnStart(Do(coin, [sway] {
    sway.Kill();
  })).OnComplete(Do(coin, [kept = Ref<Object>(coin), onLanded] {
    CoreGameSoundExt::PlayRising("CommonGetCoin");
    onLanded();
    if (kept) LevelView::Now().DespawnCoinFly(kept);
  }));
}

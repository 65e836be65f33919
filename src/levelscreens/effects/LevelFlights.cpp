// LevelFlights.cpp: the ways of coins, of bombs, and of what charges them.
#include "levelscreens/effects/LevelFlights.h"

#include "engine/tweens/Tween.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/CoreGame.h"

// Flies charging lights and bombs over a level, and lends out coins that their taker moves. Coins
// and lights share a pool that Awake creates, so it must run before either is spawned, and Clear
// takes back both. Bombs come from the common effects pool instead, so Clear doesn't reach them.
// Lights and bombs go back to their pools when their tweens end.
FIELDS_OF(LevelFlights, coinTemplate, fillBoomPS1)

void LevelFlights::Awake() {
  pool = Pools::Create("Coins", object);
  coinTemplate->SetActive(false);
  fillBoomPS1->SetActive(false);
}

// ---- Coins

Object* LevelFlights::SpawnCoin() {
  Object* coin = pool->Spawn(coinTemplate.Get(), object);
  coin->SetActive(true);
  return coin;
}

void LevelFlights::DespawnCoin(Object* coin, Object* counter) {
  constexpr float START_SCALE = 1.35f, SECONDS = 0.25f;
  pool->Despawn(coin);
  // Coins can arrive faster than the counter shrinks back, so the running tween is stopped before
  // the scale jumps up again.
  Tweens::Kill(counter);
  counter->SetLocalScale(START_SCALE);
  Tweens::Scale(counter, 1, SECONDS).SetEase(eEase::OutBack);
}

// ---- The bomb

void LevelFlights::FlyCharge(Vec3 from, Vec3 button) {
  constexpr float SECONDS = 0.6f, BEND = 0.9f;
  Object* charge = pool->Spawn(fillBoomPS1.Get(), object);
  charge->SetActive(true);
  charge->SetPosition(from);
  const bool isFromLeft = from.x < 0;  // The curve leads over the middle of the screen.
  // The middle of the way is pushed 0.9 sideways. From (-2, 0) to a button at (0, -4), the curve
  // bends at (-0.1, -2).
  const Vec3 bend = (from + button) * 0.5f + Vec3(isFromLeft ? BEND : -BEND, 0, 0);
  Tweens::Path(charge, {bend, button}, SECONDS)
      .SetEase(eEase::InQuad)
      .OnComplete(Do(pool.Get(), [owner = pool.Get(), charge = Ref<Object>(charge)] {
    if (charge) owner->Despawn(charge);
  }));
}

void LevelFlights::FlyBomb(Vec3 button, const Object* gun, float angle, bool isBot, Action<> onComplete) {
  constexpr float SECONDS_TO_SWELL = 1 / 6.0f, SECONDS_OF_FLIGHT = 1 / 6.0f;
  constexpr float SWOLLEN = 1.35f, SMALL = 0.85f;
  constexpr float SUM_OF_HEIGHTS = 3;  // The computer's bomb comes from above, as far as the player's comes from below.
  const RollixFx& effects = RollixGlobalConfig::I->rollixFx;
  Vec3 start = button;
  // The height is mirrored about 1.5: a button at -4 gives a start at 7.
  if (isBot) start.y = SUM_OF_HEIGHTS - start.y;
  else if (effects.BombBoosterCreateFx) GamePoolManager::SpawnFx(effects.BombBoosterCreateFx, start);
  // Without a picture of the bomb there is no flight, but onComplete must still run, or the caller
  // would wait forever.
  if (!effects.FillBombFx) return onComplete();

  Object* bomb = GamePoolManager::SpawnFx(effects.FillBombFx, start);
  const float fullScale = bomb->LocalScale().x;
  Tweens::Scale(bomb, fullScale * SWOLLEN, SECONDS_TO_SWELL).SetEase(eEase::OutBack);
  Tweens::Scale(bomb, fullScale * SMALL, SECONDS_OF_FLIGHT).SetDelay(SECONDS_TO_SWELL);
  Tweens::Rotate(bomb, angle, SECONDS_OF_FLIGHT).SetDelay(SECONDS_TO_SWELL);
  auto fly = [bomb, start, gun = Ref<const Object>(gun)](float part) {
    if (!gun) return;
    const Vec2 way = gun->Position() - start;
    const Vec2 aside = Vec2(-way.y, way.x) * (way.x < 0 ? -1.0f : 1.0f);
    // `aside` is as long as the way and at right angles to it, and its sign above keeps it from
    // pointing down. part * (1 - part) is 0 at both ends and at most 1/4, so the bomb meets the
    // gun exactly. For a way of (0, 4) it is at (-1, 2) from its start halfway.
    bomb->SetPosition(start + Vec3(way * part + aside * (part * (1 - part))));
  };
  Tweens::Value(bomb, 0, 1, SECONDS_OF_FLIGHT, fly)
      .SetDelay(SECONDS_TO_SWELL)
      .SetEase(eEase::InOutSine)
      .OnComplete(Do(this, [bomb, onComplete] {
    GamePoolManager::FxPool()->Despawn(bomb);
    onComplete();
  }));
}

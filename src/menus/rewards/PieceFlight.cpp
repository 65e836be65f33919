/*
 * Sends `count` pooled copies of one template to a common target. Start sets up every piece at
 * once: it is placed and faded in, and gets a swing and a dive, whose delays alone put them in
 * sequence. The callbacks hold their own copies of the pool and of `onLanded`, so the PieceFlight
 * need not outlive the call to Start.
 */
#include "menus/rewards/PieceFlight.h"

#include "engine/core/Random.h"
#include "engine/scene/Pool.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(FlyConfig, randomX, randomY, moveToTargetEase, moveToTargetTime, moveDownSpeed, moveDownEase, targetScale)

static float RandomBetween(float a, float b) { return Random::Engine().Range(a, b); }
static float RandomBetween(Vec2 range) { return RandomBetween(range.x, range.y); }

static void FadeIn(Object* flying, float scale, float delay) {
  constexpr float SECONDS = 0.25f;
  flying->SetLocalScale(0.5f);
  Tweens::Scale(flying, scale, SECONDS).SetEase(eEase::Linear).SetDelay(delay).SetRealTime();
  auto* group = flying->Get<CanvasGroup>();
  if (!group) return;
  group->alpha = 0;
  // The group is a tween target of its own, so the Kill in Place, which names the piece, is
  // repeated for it.
  Tweens::Kill(group);
  Tweens::Fade(group, 1, SECONDS).SetEase(eEase::Linear).SetDelay(delay).SetRealTime();
}

void PieceFlight::Start() const {
  for (int i = 0; i < count; i++) {
    Object* flying = Place(i);
    // Piece 0 starts at once; piece 3 starts after 0.3 to 0.45 seconds.
    const float delay = (RandomBetween(0.05f, 0.1f) + 0.05f) * float(i);
    FadeIn(flying, config.targetScale, delay);
    Dive(flying, i, SwingOut(flying, i, delay));
  }
}

Object* PieceFlight::Place(int index) const {
  constexpr float SCATTER = 0.3f, SIZE_OF_PIECE = 60;  // Pieces start up to 0.3 of their size beside the common place.
  Object* flying = pool->Spawn(piece, pool->object);
  // A piece from the pool may still carry tweens of an earlier flight, which would pull it away
  // from its new place.
  Tweens::Kill(flying);
  const bool isScattered = starts.size() == 1;
  // `starts` must hold either one place or at least `count` of them.
  flying->SetPosition(starts[isScattered ? 0 : size_t(index)]);
  if (!isScattered) return flying;
  const float y = RandomBetween(-SCATTER, SCATTER) * SIZE_OF_PIECE;
  const float x = RandomBetween(-SCATTER, SCATTER) * SIZE_OF_PIECE;
  flying->SetLocalPosition(flying->LocalPosition() + Vec3(x, y, 0));
  return flying;
}

// Having swung out, the piece moves slowly towards its target, until it dives.
Tween PieceFlight::SwingOut(Object* flying, int index, float delay) const {
  const float side = index % 2 == 0 || isHalfCurve ? 1.0f : -1.0f;
  const float up = RandomBetween(config.randomY);
  const Vec3 farthest = flying->LocalPosition() + Vec3(side * RandomBetween(config.randomX), up, 0);
  const Vec3 target = pool->object->ToLocal(end);
  // As the tween is speed-based, the last argument is units a second, not a duration.
  return Tweens::PathLocal(flying, {farthest, target}, config.moveDownSpeed)
      .SetSpeedBased()
      .SetEase(config.moveDownEase)
      .SetDelay(delay)
      .SetRealTime();
}

// The pieces dive one after another. The more there are, the later the first one does.
void PieceFlight::Dive(Object* flying, int index, Tween swing) const {
  constexpr float SECONDS_UNTIL_DIVE = 0.5f, SECONDS_BETWEEN_DIVES = 0.07f, LATER_PER_PIECE = 0.035f;
  constexpr float LONGER_PER_PIECE = 0.015f;  // Later pieces dive a little more slowly.
  // Of 10 pieces the first dives after 0.5 + 0.035 * 9 = 0.815 seconds, the last 0.63 seconds
  // later.
  const float delay = SECONDS_UNTIL_DIVE + SECONDS_BETWEEN_DIVES * float(index) + LATER_PER_PIECE * float(count - 1);
  Tweens::Move(flying, end, config.moveToTargetTime + LONGER_PER_PIECE * float(index))
      .SetEase(config.moveToTargetEase)
      .SetDelay(delay)
      .SetRealTime()
      .OnStart(Do(pool, [swing] {
    // Swing and dive both move the piece, so the swing has to end when the dive starts.
    swing.Kill();
  })).OnComplete(Do(pool, [index, pool = pool, landed = Ref<Object>(flying), onLanded = onLanded] {
    // The piece may be gone by now; `onLanded` is called even so.
    if (landed) pool->Despawn(landed);
    onLanded(index);
  }));
}

// StoneBall.cpp: the sounds and the effect of stones, which they share.
#include "level/balls/StoneBall.h"

#include "engine/physics/Collider.h"
#include "engine/tweens/Tween.h"
#include "level/chain/ChainCreatures.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"

// Resets a pooled stone, and runs one rolling sound and one effect timer for all stones together.
// ChangeToRunState switches on the collider and adds the stone to the shared count, and StopSound
// or OnDisable takes it out again.
FIELDS_OF(StoneBall, collider2D)

void StoneBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  collider2D->SetEnabled(false);
  // A tween still running on the object could change the scale that is set next.
  Tweens::Kill(object);
  object->SetLocalScale(1.0f);
}

void StoneBall::ChangeToRunState() {
  collider2D->SetEnabled(true);
  PlaySound();
}

void StoneBall::PlaySound() {
  // Each stone counts once, however often this is called. With two stones rolling, the first to
  // stop leaves 1 and the loop goes on; the second leaves 0 and ends it.
  if (isSounding) return;
  isSounding = true;
  soundingStones++;
  if (soundingStones == 1) CoreGameSoundExt::PlaySoundLoopOne("RockBallRolling");
}

void StoneBall::StopSound() {
  if (!isSounding) return;
  isSounding = false;
  soundingStones--;
  if (soundingStones == 0 && CoreGameSound::IsInstanceValid()) CoreGameSoundExt::Stop("RockBallRolling");
}

void StoneBall::PlayEnterHoleSound() { CoreGameSoundExt::PlaySoundOne("OverTake2"); }
void StoneBall::OnDisable() { StopSound(); }

// When several stones go at once, only the first one shows its effect.
void StoneBall::ShowDestroyFX() {
  constexpr float SECONDS_BETWEEN = 0.25f;
  const float now = CoreGameTime::time();
  if (now - lastFxTime < SECONDS_BETWEEN) return;
  // Only a shown effect moves the time on: of stones at 10.0, 10.1 and 10.3 seconds, the first and
  // the last show theirs.
  lastFxTime = now;
  BaseAnimBall::ShowDestroyFX();
}

void StoneBall::OnTriggerEnter(Collider* other) {
  if (auto* head = other->GetInParents<DragonHead>()) head->Play("DragonHead_Stone");
}

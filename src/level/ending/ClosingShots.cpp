// ClosingShots.cpp: lets lights fly from the gun, and ends their sound.
#include "level/ending/ClosingShots.h"

#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

void ClosingShots::ShootFromEye(const RollixController& session, int eye, Object* target, float delay, float seconds,
                                Action<> arrived) {
  // The target's position is read once, at the call, so a light that waits out its delay still
  // flies to where the target was then.
  const Vec3 to = target->Position();
  const BaseGun* current = session.CurrentGun();
  if (current->rotateOnWin) {
    constexpr float SECONDS_TO_TURN = 0.1f;
    const Vec2 way = Vec2(to) - Vec2(current->object->Position());
    // The turn starts at once, without `delay`. An AngleOf of 90 gives a rotation of 0, and one of
    // 120 gives 30.
    Tweens::RotateWorld(current->object, AngleOf(way) - 90, SECONDS_TO_TURN);
  }
  const BaseGun* gun = session.BaseGun;
  const Vec3 from = gun->HasEyes() ? gun->GetEye(eye)->Position() : gun->object->Position();
  if (const Ref<Object>& original = RollixGlobalConfig::I->rollixFx.shootFx) {
    Object* shot = GamePoolManager::SpawnFx(original, from);
    Tweens::Move(shot, to, seconds).SetDelay(delay).SetEase(eEase::OutQuad).OnComplete(Do(shot, [shot] {
      if (auto* particles = shot->Get<ParticleSystem>()) particles->Stop();
    }));
  }
  // Runs apart from the light's own tween, so `arrived` comes even if no shootFx is set. With a
  // delay of 0.3 and a flight of 0.5 both end after 0.8 seconds.
  Tweens::DelayedCall(delay + seconds, std::move(arrived)).SetTarget(session.object);
}

void ClosingShots::EndRunOfNotes() {
  constexpr float SECONDS = 0.1f;
  CoreGameSound::I->Fade("endGameConvert", SECONDS);
}

void ClosingShots::EndRunOfNotesWith(const std::string& burstSound) {
  // Nothing waits for the fade here, so the burst is asked for while the notes die away.
  EndRunOfNotes();
  CoreGameSoundExt::PlaySound(burstSound);
}

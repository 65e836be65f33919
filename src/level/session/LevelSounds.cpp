// LevelSounds.cpp: the heartbeat near the hole, and when loops are silent.
#include "level/session/LevelSounds.h"

#include "engine/audio/AudioSource.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/RollixController.h"

void LevelSounds::Update(const RollixController& session, float frameSeconds) {
  BeatHeart(session.Danger(), frameSeconds);
  QuietLoops(session);
}

// All chains share one heart. The nearer the first of them is to its hole, the faster and louder it beats; only the first
// beat is as loud as the sound's file. `danger` is less than 0 if there is none.
void LevelSounds::BeatHeart(float danger, float frameSeconds) {
  static constexpr const char* BEAT = "Warning";
  constexpr float SLOW = 1.1f, FAST = 0.45f;  // seconds from beat to beat
  constexpr float SOFT = 0.45f, STRONG = 0.75f;  // volumes
  const bool isFirstBeat = !isHeartBeating;
  if (danger < 0) {
    if (isHeartBeating) CoreGameSoundExt::Stop(BEAT);
    isHeartBeating = false;
    return;
  }
  isHeartBeating = true;
  secondsSinceBeat += frameSeconds;
  if (!isFirstBeat && secondsSinceBeat < Lerp(SLOW, FAST, danger)) return;
  secondsSinceBeat = 0;
  AudioSource* beat = CoreGameSound::I->PlaySound(BEAT);
  if (!isFirstBeat) beat->SetVolume(beat->Volume() * Lerp(SOFT, STRONG, danger));
}

// A loop that the closing show begins after the level's end is heard until the windows that follow.
void LevelSounds::QuietLoops(const RollixController& session) {
  eLoops now = eLoops::Heard;
  if (session.isLevelLoaded()) {
    if (session.IsEnd()) now = eLoops::Over;
    if (RollixController::IsCovered()) now = eLoops::Covered;
  }
  const eLoops before = loops;
  loops = now;
  if (now > before) CoreGameSound::I->RestLoops();
  if (now < before && now == eLoops::Heard) CoreGameSound::I->WakeLoops();
}

/*
 * Limits how often a sound may begin and loads a slot's clip on first demand.
 */
#include "framework/sound/SoundInfo.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/data/Resources.h"

ENUM_NAMES(eSoundInfoType)
FIELDS_OF(SoundInfo, Clip, Volume)

bool SoundInfo::TakeTurn(float lockTime) {
  const double now = Clock::Time();
  // lastTurn starts far in the past, so the first call passes.
  if (now - lastTurn < double(lockTime)) return false;
  lastTurn = now;
  return true;
}

const Res<AudioClip>& SoundInfo::GetClip() {
  if (Clip || usualClip.empty()) return Clip;
  // Copied first, because the next line empties the field.
  const std::string name = usualClip;
  usualClip.clear();  // If there is no such file, it isn't looked for again.
  Clip = Resources::Load<AudioClip>(name);
  return Clip;
}

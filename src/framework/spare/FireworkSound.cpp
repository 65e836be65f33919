/*
 * Adds up frame times until the effect's start delay and duration have passed; hasPlayed then
 * stays true.
 */
#include "framework/spare/FireworkSound.h"

#include "engine/core/Clock.h"
#include "engine/render/ParticleSystem.h"

FIELDS_OF(FireworkSound)

void FireworkSound::Start() { delayTime = Get<ParticleSystem>()->duration + Get<ParticleSystem>()->startDelay; }

void FireworkSound::Update() {
  count += Clock::DeltaTime();
  hasPlayed |= count >= delayTime;
}

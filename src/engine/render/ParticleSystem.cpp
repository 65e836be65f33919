#include "engine/render/ParticleSystem.h"

#include "engine/core/Clock.h"

ENUM_NAMES(eEmitShape)
FIELDS_OF(ParticleBurst, time, count, cycles, interval)
FIELDS_OF(ParticleSystem, sprites, animate, duration, startDelay, looping, playOnEnable, realTime, worldSpace, rate, ratePerUnit,
          bursts, maxParticles, shape, shapeSize, direction, lifetime, speed, startSize, startAngle, spin, startColor, otherColor,
          gravity, drag, sizeOverLife, colorOverLife, faceDirection, stretch, trailTime, trailWidth)

static std::vector<ParticleSystem*> Reached(ParticleSystem* system, eReach reach) {
  if (reach == eReach::Alone) return {system};
  return system->object->GetAllInChildren<ParticleSystem>(true);
}

void ParticleSystem::Play(eReach reach) {
  for (ParticleSystem* system : Reached(this, reach)) {
    system->playing = true;
    system->time = 0;
    system->owed = 0;
  }
}

void ParticleSystem::Stop(eReach reach) {
  for (ParticleSystem* system : Reached(this, reach)) system->playing = false;
}

void ParticleSystem::Clear(eReach reach) {
  for (ParticleSystem* system : Reached(this, reach)) system->particles.Clear();
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  static uint32_t enabledCount = 0;
  particles.SetSeed(++enabledCount * 2654435761u);  // A prime spreads the seeds, so that no two systems look the same.
  if (playOnEnable) Play(eReach::Alone);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  Stop(eReach::Alone);
  Clear(eReach::Alone);
}

void ParticleSystem::Update() {
  constexpr float LONGEST_STEP = 0.1f;  // After a longer frame the particles go on a little late, rather than jump.
  const float seconds = std::min(LONGEST_STEP, realTime ? Clock::RealDeltaTime() : Clock::DeltaTime());
  if (seconds <= 0) return;
  const float scale = worldSpace ? std::sqrt(std::abs(object->World().Determinant())) : 1;
  particles.Move(seconds, scale);
  if (playing) Produce(seconds);
}

void ParticleSystem::Emit(int count) {
  if (worldSpace) particles.Emit(count, object->World(), object->Angle());
  else particles.Emit(count, Affine(), 0);
}

void ParticleSystem::Produce(float seconds) {
  // Whoever spawns an effect places it after it has been switched on, so the object's way begins only here.
  const bool hasJustStarted = time == 0;
  if (hasJustStarted) lastPlace = object->Position();
  const Vec2 way = Vec2(object->Position()) - lastPlace;
  lastPlace = object->Position();
  const float before = time - startDelay, now = before + seconds;
  time += seconds;
  if (now < 0) return;

  owed += rate * std::min(seconds, now) + ratePerUnit * way.Length();
  const size_t first = particles.Count();
  Emit(int(owed));
  owed -= std::floor(owed);
  if (worldSpace) particles.SpreadAlongWay(first, way);
  EmitBursts(before, now);
}

// Times count from the start of the round. At its end a looping system begins the next one.
void ParticleSystem::EmitBursts(float before, float now) {
  const bool isRoundOver = now >= duration;
  if (!isRoundOver) return Emit(CountBursts(before, now));
  constexpr float JUST_AFTER = 0.0001f;  // A burst at the very end still belongs to this round.
  Emit(CountBursts(before, duration + JUST_AFTER));
  playing = looping;
  if (!looping) return;
  Emit(CountBursts(0, now - duration));
  time = startDelay + now - duration;  // The next round has begun already.
}

// How many particles the bursts give from `start` on, before `end`.
int ParticleSystem::CountBursts(float start, float end) const {
  int count = 0;
  for (const ParticleBurst& burst : bursts)
    for (int i = 0; i < burst.cycles; i++) {
      const float due = burst.time + float(i) * burst.interval;
      if (due >= start && due < end) count += burst.count;
    }
  return count;
}

void ParticleSystem::Draw() { particles.Draw(worldSpace ? Affine() : object->World(), color, material.Get()); }

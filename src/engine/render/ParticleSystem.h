// ParticleSystem.h: many short-lived pictures, the particles: bursts, sparks, smoke, confetti. ParticleLook has all that
// designers can set.
#pragma once
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"

// Whether an order also reaches the particle systems on objects below.
enum class eReach : uint8_t { WithChildren, Alone };

class ParticleSystem : public Renderer, public ParticleLook {
  FIELDS(ParticleSystem)
  void Play(eReach reach = eReach::WithChildren);  // from the start
  // Makes no more particles. Those that are there live on.
  void Stop(eReach reach = eReach::WithChildren);
  void Clear(eReach reach = eReach::WithChildren);  // All particles are gone at once.
  // Makes particles now, as far as there is room.
  void Emit(int count);
  bool IsPlaying() const { return playing; }  // still makes particles
  bool IsAlive() const { return playing || Count() > 0; }
  int Count() const { return int(particles.Count()); }

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void Draw() override;

 private:
  void Produce(float seconds);
  void EmitBursts(float before, float now);
  int CountBursts(float start, float end) const;

  Particles particles{*this};
  bool playing = false;
  float time = 0;  // in seconds since Play, with the delay
  float owed = 0;  // The rates also give parts of particles: these are kept until they make a whole one.
  Vec2 lastPlace;  // of the object
};

// Particles.h: makes, moves and draws the particles of a ParticleSystem.
#pragma once
#include "engine/render/ParticleLook.h"

class Material;

class Particles {
 public:
  // `look` must outlive it, and may change at any time.
  explicit Particles(const ParticleLook& look) : look(look) {}
  // Particles have a source of chance of their own: how often things are drawn must not change the game's luck. Systems with
  // different numbers look different.
  void SetSeed(uint32_t number) { seed = number; }

  size_t Count() const { return all.size(); }
  void Clear() { all.clear(); }
  // Adds particles, as far as there is room. `place` and `angle` are those of the object, if particles stay behind when it
  // moves.
  void Emit(int count, const Affine& place, float angle);
  // Puts the particles from `first` on anywhere along the way on which the object has just come.
  void SpreadAlongWay(size_t first, Vec2 way);
  // `scale` is that of the space in which they fly.
  void Move(float seconds, float scale);
  // `place` takes them to the world.
  void Draw(const Affine& place, Color color, const Material* material) const;

 private:
  static constexpr int TRAIL_POINTS = 8;
  struct Particle {
    Vec2 position, velocity;
    float age, life;  // in seconds
    float size, angle, spin;
    Color color;
    int sprite;
    Vec2 trail[TRAIL_POINTS];  // where it was, newest first
    float trailAge;  // seconds since the newest of these

    float Part() const { return age / life; }  // of its life
    void StartTrail() { std::fill(trail, trail + TRAIL_POINTS, position); }
  };

  float Random(float low, float high);
  float Random(Vec2 range) { return Random(range.x, range.y); }
  Vec2 RandomStart(float angle);
  Particle Make(const Affine& place, float angle);
  void MoveTrail(Particle& particle, float seconds) const;
  Color ColorOf(const Particle& particle, Color color) const;
  float SizeOf(const Particle& particle) const;
  const Sprite* SpriteOf(const Particle& particle) const;
  void DrawTrails(const Affine& place, Color color, const Material* material) const;

  const ParticleLook& look;
  std::vector<Particle> all;
  uint32_t seed = 1;
};

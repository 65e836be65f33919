// ParticleSystem.h: many short-lived pictures: bursts, sparks, smoke, confetti. All of it is authored data.
//
// Pairs of numbers are the least and the most of what each particle gets by chance. Lists "over life" are spread evenly
// from a particle's birth to its end.
#pragma once
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

ENUM(eEmitShape, Point, Circle, Ring, Box)

struct ParticleBurst {
  FIELDS(ParticleBurst)
  float time = 0;       // since the start
  int count = 10;
  int cycles = 1;       // how often, every `interval` seconds
  float interval = 0.1f;
};

class ParticleSystem : public Renderer {
  FIELDS(ParticleSystem)
  std::vector<Res<Sprite>> sprites;   // one by chance, or all of them in turn over life
  bool animate = false;

  float duration = 1;
  float startDelay = 0;
  bool looping = false;
  bool playOnEnable = true;
  bool realTime = false;              // goes on while the game is paused
  bool worldSpace = true;             // particles stay behind when the object moves
  float rate = 0;                     // a second
  float ratePerUnit = 0;              // for each unit that the object moves
  std::vector<ParticleBurst> bursts;
  int maxParticles = 300;

  eEmitShape shape = eEmitShape::Point;
  Vec2 shapeSize = {1, 1};            // of the box; x: diameter of circle and ring
  Vec2 direction = {0, 360};          // degrees; circles and rings fly outward within it
  Vec2 lifetime = {1, 1};
  Vec2 speed = {1, 1};
  Vec2 startSize = {0.3f, 0.3f};
  Vec2 startAngle;
  Vec2 spin;                          // degrees a second
  Color startColor;
  Color otherColor = {0, 0, 0, 0};    // when visible: each gets a colour between the two

  Vec2 gravity;
  float drag = 0;                     // part of the speed lost a second
  std::vector<float> sizeOverLife;
  std::vector<Color> colorOverLife;
  bool faceDirection = false;         // the picture's right side points where it flies
  float stretch = 0;                  // makes it longer, by so many seconds of its flight
  float trailTime = 0;                // seconds of its way that each draws behind itself
  float trailWidth = 0.5f;            // of its size

  // With those on children as well, unless told otherwise.
  void Play(bool children = true);
  void Stop(bool children = true, bool clear = false);
  void Clear(bool children = true);
  void Emit(int count);
  bool IsPlaying() const { return playing; }                       // still makes particles
  bool IsAlive() const { return playing || !particles.empty(); }
  int Count() const { return int(particles.size()); }

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void Draw() override;

 private:
  static constexpr int TRAIL_POINTS = 8;
  struct Particle {
    Vec2 position, velocity;
    float age, life, size, angle, spin;
    Color color;
    int sprite;
    Vec2 trail[TRAIL_POINTS];  // newest first
    float trailAge;            // since the newest was taken
  };
  float Random(float low, float high);
  float Random(Vec2 range) { return Random(range.x, range.y); }
  void Produce(float seconds);
  void Burst(float start, float end);
  void Move(float seconds);
  void DrawTrails(const Affine& place);

  std::vector<Particle> particles;
  bool playing = false;
  float time = 0;      // since Play, with the delay
  float owed = 0;      // parts of particles that the rate has not yet made
  Vec2 lastPlace;
  uint32_t seed = 1;
};

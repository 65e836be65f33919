// ParticleSystem.h: many short-lived pictures, the particles: bursts, sparks, smoke, confetti. Designers author all of it as
// data.
//
// Where a field is a pair of numbers, each particle gets a number between the two by chance. Lists "over life" are spread evenly
// from a particle's birth to its end.
#pragma once
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

ENUM(eEmitShape, Point, Circle, Ring, Box)

// Many particles at one moment.
struct ParticleBurst {
  FIELDS(ParticleBurst)
  float time = 0;  // in seconds, since the start
  int count = 10;
  int cycles = 1;  // how often, every `interval` seconds
  float interval = 0.1f;
};

class ParticleSystem : public Renderer {
  FIELDS(ParticleSystem)
  std::vector<Res<Sprite>> sprites;  // Each particle has one of them by chance, or shows all in turn over its life (`animate`).
  bool animate = false;

  // ---- When particles are made. Times are in seconds.
  float duration = 1;
  float startDelay = 0;
  bool looping = false;
  bool playOnEnable = true;
  bool realTime = false;  // goes on while the game is paused
  float rate = 0;         // particles a second
  float ratePerUnit = 0;  // particles for each unit that the object moves
  std::vector<ParticleBurst> bursts;
  int maxParticles = 300;  // at the same time

  // ---- Where, and how they begin
  bool worldSpace = true;  // They stay behind when the object moves; else they move with it.
  eEmitShape shape = eEmitShape::Point;
  Vec2 shapeSize = {1, 1};        // of the box; x: diameter of circle and ring
  Vec2 direction = {0, 360};      // in degrees. From circles and rings, particles fly outward within it.
  Vec2 lifetime = {1, 1};         // in seconds
  Vec2 speed = {1, 1};            // in units a second
  Vec2 startSize = {0.3f, 0.3f};  // of the picture's longer side
  Vec2 startAngle;
  Vec2 spin;  // in degrees a second
  Color startColor;
  Color otherColor = {0, 0, 0, 0};  // If this can be seen, each particle has a color between the two.

  // ---- How they go on
  Vec2 gravity;    // in units a second, each second
  float drag = 0;  // the part of the speed that is lost each second
  std::vector<float> sizeOverLife;
  std::vector<Color> colorOverLife;
  bool faceDirection = false;  // The picture's right side points where the particle flies.
  float stretch = 0;           // makes pictures longer, by so many seconds of their flight
  float trailTime = 0;         // how many seconds of its way each particle draws behind itself
  float trailWidth = 0.5f;     // in parts of the particle's size

  // These three also reach the particle systems on objects below this one, unless `children` is false.
  void Play(bool children = true);  // from the start
  // Makes no more particles. Those that are there live on, unless `clear` is true.
  void Stop(bool children = true, bool clear = false);
  void Clear(bool children = true);  // All particles are gone at once.
  // Makes particles now, as far as there is room.
  void Emit(int count);
  bool IsPlaying() const { return playing; }  // still makes particles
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
    float age, life;  // in seconds
    float size, angle, spin;
    Color color;
    int sprite;
    Vec2 trail[TRAIL_POINTS];  // where it was, newest first
    float trailAge;            // seconds since the newest of these
  };

  float Random(float low, float high);
  float Random(Vec2 range) { return Random(range.x, range.y); }
  void Produce(float seconds);
  void SpreadAlongWay(size_t first, Vec2 way);
  int CountBursts(float start, float end) const;
  Vec2 StartWithinShape(float angle);
  Particle MakeParticle(const Affine& place, float turned);
  void Move(float seconds);
  void DrawTrails(const Affine& place);
  Color ColorOf(const Particle& particle) const;
  float SizeOf(const Particle& particle) const;

  std::vector<Particle> particles;
  bool playing = false;
  float time = 0;  // in seconds since Play, with the delay
  float owed = 0;  // The rates also give parts of particles: these are kept until they make a whole one.
  Vec2 lastPlace;  // of the object
  uint32_t seed = 1;
};

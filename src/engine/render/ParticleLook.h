// ParticleLook.h: how the particles of an effect come, look and move. Designers author all of it as data.
//
// Where a field is a pair of numbers, each particle gets a number between the two by chance. Lists "over life" are spread
// evenly from a particle's birth to its end.
#pragma once
#include "engine/pictures/Sprite.h"

ENUM(eEmitShape, Point, Circle, Ring, Box)

// Many particles at one moment.
struct ParticleBurst {
  FIELDS(ParticleBurst)
  float time = 0;  // in seconds, since the start
  int count = 10;
  int cycles = 1;  // how often, every `interval` seconds
  float interval = 0.1f;
};

struct ParticleLook {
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
};

/*
 * Keeps one flat list of particles and takes each from birth to removal. Emit draws a particle's
 * traits from the ranges in `look`, and SpreadAlongWay may then shift the newest ones; its index
 * holds only until the next Move, which erases the dead. Move ages the particles and steps their
 * flight. Drawing changes none of them: color and size follow from the part of life that has
 * passed. As `look` is read afresh each time, new curves, gravity or drag also reach particles
 * already in flight.
 */
#include "engine/render/Particles.h"

#include "engine/render/Batch.h"
#include "engine/render/LineShape.h"
#include "engine/render/Spread.h"

// The determinant is the factor for areas, so its root is a mean factor for lengths: stretched by
// 2 and 8, the scale is 4. A mirrored object has a negative one, hence the abs.
static float ScaleOf(const Affine& place) { return std::sqrt(std::abs(place.Determinant())); }

// ---- Birth

float Particles::Random(float low, float high) {
  // The unsigned product wraps at 32 bits, which is part of the sequence. The low bits of such a
  // sequence repeat soon, so only the upper 24 count, and a float holds these exactly.
  seed = seed * 1664525 + 1013904223;
  return low + (high - low) * float(seed >> 8) / float(1 << 24);
}

// `angle` is also the direction of flight, so on a ring or circle the particles start on the side
// to which they fly, away from the middle. `shapeSize.x` is the diameter.
Vec2 Particles::RandomStart(float angle) {
  const float radius = look.shapeSize.x / 2;
  switch (look.shape) {
    case eEmitShape::Point: return {};
    case eEmitShape::Ring: return Direction(angle) * radius;
    case eEmitShape::Circle: return Direction(angle) * (std::sqrt(Random(0, 1)) * radius);  // The root spreads them evenly.
    case eEmitShape::Box: {
      // Two declarations fix which number is drawn first. As arguments of one call, their order
      // would be up to the compiler.
      const float y = Random(-0.5f, 0.5f), x = Random(-0.5f, 0.5f);
      return Vec2(x, y) * look.shapeSize;
    }
  }
  return {};
}

Particles::Particle Particles::Make(const Affine& place, float angle) {
  // Chance is asked in this order. Another order would change how all effects look.
  const float direction = Random(look.direction);
  const Vec2 start = RandomStart(direction);
  const float speed = Random(look.speed);
  const float life = Random(look.lifetime);
  const float size = Random(look.startSize);
  const float startAngle = Random(look.startAngle);
  const float spin = Random(look.spin);
  const bool hasOtherColor = look.otherColor.a > 0;
  const float colorPart = hasOtherColor ? Random(0, 1) : 0;
  // With three sprites this lies from 0 to just below 3, and cutting it off gives 0, 1 or 2.
  const float spritePart = look.sprites.empty() ? 0 : Random(0, float(look.sprites.size()));

  constexpr float SHORTEST_LIFE = 0.01f;
  const float scale = ScaleOf(place);
  Particle particle{};
  particle.position = place.Apply(start);
  particle.velocity = Direction(direction + angle) * (speed * scale);
  // Part() divides by the life, so it must not be zero.
  particle.life = std::max(SHORTEST_LIFE, life);
  particle.size = size * scale;
  particle.angle = startAngle + angle;
  particle.spin = spin;
  particle.color = hasOtherColor ? Lerp(look.startColor, look.otherColor, colorPart) : look.startColor;
  particle.sprite = int(spritePart);
  // Needs the final position: all trail points begin there, so the trail has no length at first.
  particle.StartTrail();
  return particle;
}

void Particles::Emit(int count, const Affine& place, float angle) {
  // May be negative if `maxParticles` was lowered meanwhile; then the loop adds nothing. With 97
  // of 100 there, an order for 10 gives 3.
  const int room = look.maxParticles - int(all.size());
  for (int i = 0; i < std::min(count, room); i++) all.push_back(Make(place, angle));
}

// A fast object leaves its particles all along its way, not in heaps.
void Particles::SpreadAlongWay(size_t first, Vec2 way) {
  for (size_t i = first; i < all.size(); i++) {
    // The object is at the end of its way already, so particles are moved back by a random part of
    // it.
    all[i].position += way * -Random(0, 1);
    // Without this the trail would still start at the old place and draw a line from there.
    all[i].StartTrail();
  }
}

// ---- Life

void Particles::Move(float seconds, float scale) {
  const Vec2 pull = look.gravity * scale * seconds;
  // An exponential makes drag independent of the frame rate: two steps of 0.05 s keep as much
  // speed as one of 0.1 s. With a drag of 2, that is about 82 %.
  const float keptSpeed = look.drag > 0 ? std::exp(-look.drag * seconds) : 1;
  for (Particle& particle : all) {
    particle.age += seconds;
    particle.velocity = particle.velocity * keptSpeed + pull;
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
    if (look.trailTime > 0) MoveTrail(particle, seconds);
  }
  std::erase_if(all, [](const Particle& particle) { return particle.age >= particle.life; });
}

void Particles::MoveTrail(Particle& particle, float seconds) const {
  particle.trailAge += seconds;
  // A `trailTime` of 0.4 stores a point every 0.05 s at the soonest. One call stores one point at
  // most, so with long frames the trail covers more time.
  if (particle.trailAge < look.trailTime / TRAIL_POINTS) return;
  // Source and target overlap, so copying must start at the back. The oldest point drops out.
  std::copy_backward(particle.trail, particle.trail + TRAIL_POINTS - 1, particle.trail + TRAIL_POINTS);
  particle.trail[0] = particle.position;
  particle.trailAge = 0;
}

// ---- Drawing

Color Particles::ColorOf(const Particle& particle, Color color) const {
  return color * particle.color * Spread(look.colorOverLife, particle.Part(), Color());
}

float Particles::SizeOf(const Particle& particle) const { return particle.size * Spread(look.sizeOverLife, particle.Part(), 1.0f); }

// None if the list has a gap there.
const Sprite* Particles::SpriteOf(const Particle& particle) const {
  // Draw has made sure that there is at least one sprite; with none the index would be -1. The min
  // below also covers a list that got shorter after the particle's birth.
  const int count = int(look.sprites.size());
  const int wanted = look.animate ? int(particle.Part() * float(count)) : particle.sprite;
  return look.sprites[size_t(std::min(wanted, count - 1))].Get();
}

void Particles::Draw(const Affine& place, Color color, const Material* material) const {
  if (all.empty()) return;
  // Trails come first, so that they lie beneath the sprites, and they are drawn even if there are
  // no sprites.
  if (look.trailTime > 0) DrawTrails(place, color, material);
  if (look.sprites.empty()) return;
  const bool facesFlight = look.faceDirection || look.stretch > 0;
  for (const Particle& particle : all) {
    const Sprite* sprite = SpriteOf(particle);
    if (!sprite) continue;
    // Makes the sprite's longer side as long as the particle's size, and keeps its proportions.
    const float scale = SizeOf(particle) * sprite->pixelsPerUnit / std::max(sprite->size.x, sprite->size.y);
    Vec2 right = Direction(facesFlight ? AngleOf(particle.velocity) : particle.angle) * scale;
    const Vec2 up = {-right.y, right.x};
    // `up` was taken before this, so only the length along the flight grows. Speed 10, stretch 0.1
    // and size 0.5 give 1 + 10 * 0.1 / 0.5 = 3 times the length.
    if (look.stretch > 0) right = right * (1 + particle.velocity.Length() * look.stretch / std::max(particle.size, 1e-6f));
    const Affine inSystem{right.x, right.y, up.x, up.y, particle.position.x, particle.position.y};
    Batch::Draw(*sprite, place * inSystem, ColorOf(particle, color), material);
  }
}

void Particles::DrawTrails(const Affine& place, Color color, const Material* material) const {
  Mesh& mesh = Batch::Scratch();
  const LineStyle style{.roundness = 4};
  const float pixel = 1 / std::max(1e-6f, Batch::PixelsPerUnit() * ScaleOf(place));  // its size in the units of `place`
  for (const Particle& particle : all) {
    const float width = SizeOf(particle) * look.trailWidth;
    const Color start = ColorOf(particle, color);
    // The present position leads the line, so the trail stays attached to its particle between two
    // stored points.
    LinePoint line[TRAIL_POINTS + 1] = {{particle.position, width, start}};
    for (int i = 0; i < TRAIL_POINTS; i++) {
      // Falls from 7/8 at the newest stored point to 0 at the oldest.
      const float rest = 1 - float(i + 1) / TRAIL_POINTS;  // Trails get thinner and fainter.
      line[i + 1] = {particle.trail[i], width * rest, start.WithAlpha(start.a * rest)};
    }
    AddPlainLine(mesh, line, style, pixel);
  }
  Batch::Draw(mesh, place, nullptr, material);
}

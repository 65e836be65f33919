#include "engine/render/ParticleSystem.h"

#include "engine/core/Clock.h"
#include "engine/render/Batch.h"
#include "engine/render/LineShape.h"
#include "engine/render/Spread.h"

ENUM_NAMES(eEmitShape)
FIELDS_OF(ParticleBurst, time, count, cycles, interval)
FIELDS_OF(ParticleSystem, sprites, animate, duration, startDelay, looping, playOnEnable, realTime, worldSpace, rate, ratePerUnit,
          bursts, maxParticles, shape, shapeSize, direction, lifetime, speed, startSize, startAngle, spin, startColor, otherColor,
          gravity, drag, sizeOverLife, colorOverLife, faceDirection, stretch, trailTime, trailWidth)

namespace {
std::vector<ParticleSystem*> Chosen(ParticleSystem* system, bool withChildren) {
  if (!withChildren) return {system};
  return system->object->GetAllInChildren<ParticleSystem>(true);
}

float ScaleOf(const Affine& place) { return std::sqrt(std::abs(place.Determinant())); }
}  // namespace

// ---- Control

void ParticleSystem::Play(bool children) {
  for (ParticleSystem* system : Chosen(this, children)) {
    system->playing = true;
    system->time = 0;
    system->owed = 0;
  }
}

void ParticleSystem::Stop(bool children, bool clear) {
  for (ParticleSystem* system : Chosen(this, children)) {
    system->playing = false;
    if (clear) system->particles.clear();
  }
}

void ParticleSystem::Clear(bool children) {
  for (ParticleSystem* system : Chosen(this, children)) system->particles.clear();
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  static uint32_t enabledCount = 0;
  seed = ++enabledCount * 2654435761u;  // A prime spreads the seeds, so that no two systems look the same.
  if (playOnEnable) Play(false);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  Stop(false, true);
}

void ParticleSystem::Update() {
  constexpr float LONGEST_STEP = 0.1f;  // After a longer frame the particles go on a little late, rather than jump.
  const float seconds = std::min(LONGEST_STEP, realTime ? Clock::RealDeltaTime() : Clock::DeltaTime());
  if (seconds <= 0) return;
  Move(seconds);
  if (playing) Produce(seconds);
}

// ---- Birth

// Particles have a source of chance of their own: how often things are drawn must not change the game's luck.
float ParticleSystem::Random(float low, float high) {
  seed = seed * 1664525 + 1013904223;
  return low + (high - low) * float(seed >> 8) / float(1 << 24);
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
  const size_t first = particles.size();
  Emit(int(owed));
  owed -= std::floor(owed);
  if (worldSpace) SpreadAlongWay(first, way);

  const bool isRoundOver = now >= duration;
  if (!isRoundOver) return Emit(CountBursts(before, now));
  constexpr float JUST_AFTER = 0.0001f;  // A burst at the very end still belongs to this round.
  Emit(CountBursts(before, duration + JUST_AFTER));
  playing = looping;
  if (!looping) return;
  Emit(CountBursts(0, now - duration));
  time = startDelay + now - duration;  // The next round has begun already.
}

// A fast object leaves its particles all along its way, not in heaps.
void ParticleSystem::SpreadAlongWay(size_t first, Vec2 way) {
  for (size_t i = first; i < particles.size(); i++) {
    Particle& particle = particles[i];
    particle.position += way * -Random(0, 1);
    std::fill(particle.trail, particle.trail + TRAIL_POINTS, particle.position);
  }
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

void ParticleSystem::Emit(int count) {
  const int room = maxParticles - int(particles.size());
  const Affine place = worldSpace ? object->World() : Affine();
  const float turned = worldSpace ? object->Angle() : 0;
  for (int i = 0; i < std::min(count, room); i++) particles.push_back(MakeParticle(place, turned));
}

// The order of these lines is that in which chance is asked: another order would change how all effects look.
ParticleSystem::Particle ParticleSystem::MakeParticle(const Affine& place, float turned) {
  const float scale = ScaleOf(place);
  Particle particle{};
  const float angle = Random(direction);
  particle.position = place.Apply(StartWithinShape(angle));
  particle.velocity = Direction(angle + turned) * (Random(speed) * scale);
  particle.life = std::max(0.01f, Random(lifetime));
  particle.size = Random(startSize) * scale;
  particle.angle = Random(startAngle) + turned;
  particle.spin = Random(spin);
  particle.color = otherColor.a > 0 ? Lerp(startColor, otherColor, Random(0, 1)) : startColor;
  if (!sprites.empty()) particle.sprite = std::min(int(Random(0, float(sprites.size()))), int(sprites.size()) - 1);
  std::fill(particle.trail, particle.trail + TRAIL_POINTS, particle.position);
  return particle;
}

Vec2 ParticleSystem::StartWithinShape(float angle) {
  const float radius = shapeSize.x / 2;
  switch (shape) {
    case eEmitShape::Point: return {};
    case eEmitShape::Ring: return Direction(angle) * radius;
    case eEmitShape::Circle: return Direction(angle) * (std::sqrt(Random(0, 1)) * radius);  // The root spreads them evenly.
    case eEmitShape::Box: {
      const float y = Random(-0.5f, 0.5f), x = Random(-0.5f, 0.5f);
      return Vec2(x, y) * shapeSize;
    }
  }
  return {};
}

// ---- Life

void ParticleSystem::Move(float seconds) {
  const Vec2 pull = gravity * (worldSpace ? ScaleOf(object->World()) : 1) * seconds;
  const float keptSpeed = drag > 0 ? std::exp(-drag * seconds) : 1;
  for (Particle& particle : particles) {
    particle.age += seconds;
    particle.velocity = particle.velocity * keptSpeed + pull;
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
    particle.trailAge += seconds;
    const bool isTrailPointDue = trailTime > 0 && particle.trailAge >= trailTime / TRAIL_POINTS;
    if (!isTrailPointDue) continue;
    std::copy_backward(particle.trail, particle.trail + TRAIL_POINTS - 1, particle.trail + TRAIL_POINTS);
    particle.trail[0] = particle.position;
    particle.trailAge = 0;
  }
  std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

// ---- Drawing

Color ParticleSystem::ColorOf(const Particle& particle) const {
  return color * particle.color * Spread(colorOverLife, particle.age / particle.life, Color());
}

float ParticleSystem::SizeOf(const Particle& particle) const {
  return particle.size * Spread(sizeOverLife, particle.age / particle.life, 1.0f);
}

void ParticleSystem::Draw() {
  if (particles.empty()) return;
  const Affine place = worldSpace ? Affine() : object->World();
  if (trailTime > 0) DrawTrails(place);
  if (sprites.empty()) return;
  const int lastSprite = int(sprites.size()) - 1;
  for (const Particle& particle : particles) {
    const float life = particle.age / particle.life;
    const int number = animate ? std::min(int(life * float(sprites.size())), lastSprite) : particle.sprite;
    const Sprite* sprite = sprites[size_t(number)].Get();
    if (!sprite) continue;
    const float scale = SizeOf(particle) * sprite->pixelsPerUnit / std::max(sprite->size.x, sprite->size.y);
    const bool facesFlight = faceDirection || stretch > 0;
    Vec2 right = Direction(facesFlight ? AngleOf(particle.velocity) : particle.angle) * scale;
    const Vec2 up = {-right.y, right.x};
    if (stretch > 0) right = right * (1 + particle.velocity.Length() * stretch / std::max(particle.size, 1e-6f));
    const Affine inSystem{right.x, right.y, up.x, up.y, particle.position.x, particle.position.y};
    Batch::Draw(*sprite, place * inSystem, ColorOf(particle), material.Get());
  }
}

void ParticleSystem::DrawTrails(const Affine& place) {
  Mesh& mesh = Batch::Scratch();
  const LineStyle style{.roundness = 4};
  const float pixel = 1 / std::max(1e-6f, Batch::PixelsPerUnit() * ScaleOf(place));  // its size in the units of `place`
  for (const Particle& particle : particles) {
    const float width = SizeOf(particle) * trailWidth;
    const Color start = ColorOf(particle);
    LinePoint line[TRAIL_POINTS + 1] = {{particle.position, width, start}};
    for (int i = 0; i < TRAIL_POINTS; i++) {
      const float rest = 1 - float(i + 1) / TRAIL_POINTS;  // Trails get thinner and fainter.
      line[i + 1] = {particle.trail[i], width * rest, start.WithAlpha(start.a * rest)};
    }
    AddPlainLine(mesh, line, style, pixel);
  }
  Batch::Draw(mesh, place, nullptr, material.Get());
}

#include "engine/render/ParticleSystem.h"

#include "engine/core/Clock.h"
#include "engine/render/Batch.h"
#include "engine/render/Spread.h"

ENUM_NAMES(eEmitShape)
FIELDS_OF(ParticleBurst, time, count, cycles, interval)
FIELDS_OF(ParticleSystem, sprites, animate, duration, startDelay, looping, playOnEnable, realTime, worldSpace, rate, ratePerUnit,
          bursts, maxParticles, shape, shapeSize, direction, lifetime, speed, startSize, startAngle, spin, startColor, otherColor,
          gravity, drag, sizeOverLife, colorOverLife, faceDirection, stretch, trailTime, trailWidth)

namespace {
template <class F>
void OnChildren(ParticleSystem* system, bool children, F&& call) {
  if (!children) return call(system);
  for (ParticleSystem* each : system->object->GetAllInChildren<ParticleSystem>(true)) call(each);
}
float ScaleOf(const Affine& place) { return std::sqrt(std::abs(place.Determinant())); }
}  // namespace

// ---- Control

void ParticleSystem::Play(bool children) {
  OnChildren(this, children, [](ParticleSystem* system) {
    system->playing = true;
    system->time = system->owed = 0;
  });
}

void ParticleSystem::Stop(bool children, bool clear) {
  OnChildren(this, children, [clear](ParticleSystem* system) {
    system->playing = false;
    if (clear) system->particles.clear();
  });
}

void ParticleSystem::Clear(bool children) {
  OnChildren(this, children, [](ParticleSystem* system) { system->particles.clear(); });
}

void ParticleSystem::OnEnable() {
  Renderer::OnEnable();
  static uint32_t enabled = 0;
  seed = ++enabled * 2654435761u;  // no two look the same
  if (playOnEnable) Play(false);
}

void ParticleSystem::OnDisable() {
  Renderer::OnDisable();
  Stop(false, true);
}

void ParticleSystem::Update() {
  // After a long frame they go on a little late, not all at once.
  float seconds = std::min(0.1f, realTime ? Clock::RealDeltaTime() : Clock::DeltaTime());
  if (seconds <= 0) return;
  Move(seconds);
  if (playing) Produce(seconds);
}

// ---- Birth

// A source of its own: how often things are drawn must not change the game's luck.
float ParticleSystem::Random(float low, float high) {
  seed = seed * 1664525 + 1013904223;
  return low + (high - low) * float(seed >> 8) / float(1 << 24);
}

void ParticleSystem::Produce(float seconds) {
  // Whoever spawns an effect places it after it has been switched on, so its way begins here.
  if (time == 0) lastPlace = object->Position();
  float before = time - startDelay, now = before + seconds;
  time += seconds;
  Vec2 way = Vec2(object->Position()) - lastPlace;
  lastPlace = object->Position();
  if (now < 0) return;
  owed += rate * std::min(seconds, now) + ratePerUnit * way.Length();
  size_t first = particles.size();
  Emit(int(owed));
  owed -= std::floor(owed);
  // A fast emitter leaves them all along its way, not in heaps.
  if (worldSpace)
    for (size_t i = first; i < particles.size(); i++) {
      Particle& p = particles[i];
      p.position += way * -Random(0, 1);
      std::fill(p.trail, p.trail + TRAIL_POINTS, p.position);
    }

  bool ends = now >= duration;
  Burst(before, ends ? duration + 0.0001f : now);
  if (!ends) return;
  playing = looping;
  if (!looping) return;
  Burst(0, now - duration);
  time = startDelay + now - duration;
}

// Those that are due from `start` on, before `end`.
void ParticleSystem::Burst(float start, float end) {
  int count = 0;
  for (const ParticleBurst& burst : bursts)
    for (int i = 0; i < burst.cycles; i++) {
      float due = burst.time + float(i) * burst.interval;
      if (due >= start && due < end) count += burst.count;
    }
  Emit(count);
}

void ParticleSystem::Emit(int count) {
  count = std::min(count, maxParticles - int(particles.size()));
  if (count <= 0) return;
  Affine place = worldSpace ? object->World() : Affine();
  float scale = ScaleOf(place), turned = worldSpace ? object->Angle() : 0;
  for (int i = 0; i < count; i++) {
    Particle p{};
    float angle = Random(direction);
    Vec2 from;
    if (shape == eEmitShape::Box) {
      float y = Random(-0.5f, 0.5f);
      from = Vec2(Random(-0.5f, 0.5f), y) * shapeSize;
    }
    if (shape == eEmitShape::Circle) from = Direction(angle) * (std::sqrt(Random(0, 1)) * shapeSize.x / 2);
    if (shape == eEmitShape::Ring) from = Direction(angle) * (shapeSize.x / 2);
    p.position = place.Apply(from);
    p.velocity = Direction(angle + turned) * (Random(speed) * scale);
    p.life = std::max(0.01f, Random(lifetime));
    p.size = Random(startSize) * scale;
    p.angle = Random(startAngle) + turned;
    p.spin = Random(spin);
    p.color = otherColor.a > 0 ? Lerp(startColor, otherColor, Random(0, 1)) : startColor;
    p.sprite = sprites.empty() ? 0 : std::min(int(Random(0, float(sprites.size()))), int(sprites.size()) - 1);
    std::fill(p.trail, p.trail + TRAIL_POINTS, p.position);
    particles.push_back(p);
  }
}

// ---- Life

void ParticleSystem::Move(float seconds) {
  Vec2 pull = gravity * (worldSpace ? ScaleOf(object->World()) : 1) * seconds;
  float kept = drag > 0 ? std::exp(-drag * seconds) : 1;
  for (Particle& p : particles) {
    p.age += seconds;
    p.velocity = p.velocity * kept + pull;
    p.position += p.velocity * seconds;
    p.angle += p.spin * seconds;
    p.trailAge += seconds;
    if (trailTime > 0 && p.trailAge >= trailTime / TRAIL_POINTS) {
      p.trailAge = 0;
      std::copy_backward(p.trail, p.trail + TRAIL_POINTS - 1, p.trail + TRAIL_POINTS);
      p.trail[0] = p.position;
    }
  }
  std::erase_if(particles, [](const Particle& p) { return p.age >= p.life; });
}

void ParticleSystem::Draw() {
  if (particles.empty()) return;
  Affine place = worldSpace ? Affine() : object->World();
  if (trailTime > 0) DrawTrails(place);
  if (sprites.empty()) return;
  for (const Particle& p : particles) {
    float part = p.age / p.life;
    int shown = animate ? std::min(int(part * float(sprites.size())), int(sprites.size()) - 1) : p.sprite;
    const Sprite* sprite = sprites[size_t(shown)].Get();
    if (!sprite) continue;
    // The longer side of the picture is the particle's size.
    float size = p.size * Spread(sizeOverLife, part, 1.0f) * sprite->pixelsPerUnit / std::max(sprite->size.x, sprite->size.y);
    float angle = faceDirection || stretch > 0 ? AngleOf(p.velocity) : p.angle;
    Vec2 right = Direction(angle) * size, up = {-right.y, right.x};
    if (stretch > 0) right = right * (1 + p.velocity.Length() * stretch / std::max(p.size, 1e-6f));
    Color drawn = color * p.color * Spread(colorOverLife, part, Color());
    Batch::Draw(*sprite, place * Affine{right.x, right.y, up.x, up.y, p.position.x, p.position.y}, drawn, material.Get());
  }
}

void ParticleSystem::DrawTrails(const Affine& place) {
  Mesh& mesh = Batch::Scratch();
  LineStyle style;
  style.roundness = 4;
  style.pixel = 1 / std::max(1e-6f, Batch::PixelsPerUnit() * ScaleOf(place));
  for (const Particle& p : particles) {
    float part = p.age / p.life, width = p.size * Spread(sizeOverLife, part, 1.0f) * trailWidth;
    Color start = color * p.color * Spread(colorOverLife, part, Color());
    LinePoint line[TRAIL_POINTS + 1] = {{p.position, width, start}};
    for (int i = 0; i < TRAIL_POINTS; i++) {
      float rest = 1 - float(i + 1) / TRAIL_POINTS;
      line[i + 1] = {p.trail[i], width * rest, start.WithAlpha(start.a * rest)};
    }
    AddLine(mesh, line, style, {0, 0, 1, 1});
  }
  Batch::Draw(mesh, place, nullptr, material.Get());
}

/*
 * Records the object's places in LateUpdate, newest at the front, and turns them into a line in
 * Draw. The oldest are at the back, so expiry stops at the first that is young enough.
 */
#include "engine/render/TrailRenderer.h"

#include "engine/core/Clock.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Spread.h"

FIELDS_OF(TrailRenderer, time, startWidth, endWidth, colors, sprite, minDistance, emitting)

void TrailRenderer::OnEnable() {
  Renderer::OnEnable();
  Clear();
}

void TrailRenderer::LateUpdate() {
  const double now = Clock::Time();
  while (!trail.empty() && now - trail.back().time > time) trail.pop_back();
  // Expiry comes before this, so a trail that no longer emits still runs out.
  if (!emitting) return;
  const Vec2 place = object->Position();
  const bool isFarEnough = trail.empty() || (trail.front().position - place).Length() >= minDistance;
  if (isFarEnough) trail.push_front({place, now});
}

void TrailRenderer::Draw() {
  static std::vector<LinePoint> line;  // keeps its memory, so that drawing allocates nothing
  line.clear();
  const double now = Clock::Time();
  // Scaling by 2 and 8 gives a determinant of 16, so widths grow by 4; a mirrored object has a
  // negative one.
  const float scale = std::sqrt(std::abs(object->World().Determinant()));
  auto add = [&](Vec2 place, float age) {  // from 0 at the object to 1 at the end
    line.push_back({place, Lerp(startWidth, endWidth, age) * scale, color * Spread(colors, age, Color())});
  };
  // The newest point may lag behind by almost minDistance, so the line begins at the object
  // itself.
  if (emitting && !trail.empty()) add(object->Position(), 0);
  for (const Point& point : trail) add(point.position, Clamp01(float(now - point.time) / std::max(time, 1e-3f)));
  if (line.size() < 2) return;

  DrawLine(line, {.roundness = 8}, Affine(), sprite.Get(), material.Get());
}

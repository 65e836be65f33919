/*
 * Widens the particle system and raises its rate and limit in step with the window's width.
 */
#include "framework/ui/WideFall.h"

#include "engine/render/ParticleSystem.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(WideFall)

void WideFall::Update() {
  constexpr float PHONE = 1080;
  float now = std::max(Canvas::Of(object)->Root()->RootSize().x / PHONE, 1.0f);
  if (now == phones) return;
  // The factor is relative to the last width: from one phone to two it is 2, and back again 0.5,
  // so changes don't pile up.
  float growth = now / std::exchange(phones, now);
  auto* fall = Get<ParticleSystem>();
  fall->shapeSize.x *= growth;
  fall->rate *= growth;
  fall->maxParticles = int(std::lround(float(fall->maxParticles) * growth));
}

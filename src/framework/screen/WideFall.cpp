/*
 * Stretches the emitter and scales its rate and particle limit by the same factor when the
 * window's width changes: 2160 canvas units give twice a phone's values.
 */
#include "framework/screen/WideFall.h"

#include "engine/render/ParticleSystem.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(WideFall)

void WideFall::Update() {
  constexpr float WIDTH_OF_PHONE = 1080;
  const float width = std::max(Canvas::Of(object)->Root()->RootSize().x / WIDTH_OF_PHONE, 1.0f);
  if (width == fittedWidth) return;
  const float growth = width / fittedWidth;
  fittedWidth = width;
  auto* fall = Get<ParticleSystem>();
  fall->shapeSize.x *= growth;
  fall->rate *= growth;
  fall->maxParticles = int(std::lround(float(fall->maxParticles) * growth));
}

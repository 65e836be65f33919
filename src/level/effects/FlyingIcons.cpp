// FlyingIcons.cpp: how a power's icon drops its shadow, and how a star flies to its counter.
#include "level/effects/FlyingIcons.h"

#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/CanvasManager.h"

// Moves the shadow of an icon, and a star with its parts. PowerFlyItem works frame by frame:
// StartItemFly sets its clock to zero, and Update then places the shadow by the icon's present
// position and the curve, until the curve comes down to zero. StarIngameEffect runs its flight as
// a routine instead, with two sets of tweens of half a second, one after the other.
FIELDS_OF(PowerFlyItem, powerImg, shadow, shadowStartLocalOffset, shadowPosCurve)
FIELDS_OF(StarIngameEffect, vfx, effects, ScaleValue)

// ---- PowerFlyItem

void PowerFlyItem::Load(const Res<Sprite>& sprite) {
  powerImg->sprite = shadow->sprite = sprite;
  shadow->object->SetPosition(powerImg->object->Position());
}

void PowerFlyItem::StartItemFly(float time) {
  totalFlyTime = time;
  isFlying = true;
  flyTime = 0;
  shadow->object->SetPosition(powerImg->object->Position() + shadowStartLocalOffset);
}

void PowerFlyItem::Update() {
  if (!isFlying) return;
  flyTime += Clock::DeltaTime();
  // A flight without a positive length reads the curve at its end, so nothing is divided by zero.
  float height = shadowPosCurve.Evaluate(totalFlyTime > 0 ? flyTime / totalFlyTime : 1);
  // The offset starts from where the icon is now, since others move it. At height 0.5 the shadow
  // lies half the start offset away.
  shadow->object->SetPosition(powerImg->object->Position() + shadowStartLocalOffset * Clamp01(height));
  if (height <= 0) isFlying = false;
}

void PowerFlyItem::OnDisable() {
  isFlying = false;
  flyTime = 0;
}

// ---- StarIngameEffect

static constexpr float SECONDS_OF_HALF_FLIGHT = 0.5f;

void StarIngameEffect::Awake() {
  if (!CanvasManager::IsInstanceValid()) return;
  float scale = CanvasManager::I->object->LocalScale().x;
  for (const Ref<Object>& effect : effects) effect->SetLocalScale(effect->LocalScale() * scale);
}

void StarIngameEffect::OnDisable() { Tweens::Kill(object); }

void StarIngameEffect::ShowAnim() { vfx->Play(); }

void StarIngameEffect::ScaleEffects(float factor, eEase ease) {
  for (const Ref<Object>& effect : effects)
    Tweens::Scale(effect, effect->LocalScale() * factor, SECONDS_OF_HALF_FLIGHT).SetEase(ease);
}

Routine StarIngameEffect::CRRunAnimFly(Vec3 startPos, Vec3 endPos) {
  constexpr Vec2 NEAR_MIDDLE = {1 / 1.5f, 1 / 1.5f};  // as a part of the screen's width and height
  object->SetPosition(startPos);
  vfx->Play();
  const Vec2 nearMiddle = Camera::Main()->ViewportToWorld(NEAR_MIDDLE);
  Tweens::Move(object, nearMiddle, SECONDS_OF_HALF_FLIGHT).SetEase(eEase::OutCubic);
  ScaleEffects(ScaleValue, eEase::OutCubic);
  co_await Seconds(SECONDS_OF_HALF_FLIGHT);
  Tweens::Move(object, endPos, SECONDS_OF_HALF_FLIGHT).SetEase(eEase::InCubic);
  // The factor applies to the scale of this moment, so the wait above has to last as long as the
  // first tweens. With 2.5, a part goes from 0.4 to 1 and back to 0.4.
  ScaleEffects(1 / ScaleValue, eEase::InCubic);
  co_await Seconds(SECONDS_OF_HALF_FLIGHT);
}

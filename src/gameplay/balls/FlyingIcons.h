// FlyingIcons.h: pictures that fly over the screen.
#pragma once
#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

class Image;
class ParticleSystem;
class Sprite;

// PowerFlyItem: the icon of a power, with a shadow that is the farther away the higher it flies. Somebody else moves it.
class PowerFlyItem : public Component {
  FIELDS(PowerFlyItem)
  Ref<Image> powerImg, shadow;
  Vec3 shadowStartLocalOffset;
  Curve shadowPosCurve;          // of the offset, over the flight; the flight ends where it comes to 0
  bool isFlying = false;
  float flyTime = 0, totalFlyTime = 0;

  void Load(const Res<Sprite>& sprite);
  void StartItemFly(float totalFlyTime);

  void OnDisable() override;
  void Update() override;
};

// StarIngameEffect: a star that swells on its way over the middle of the screen, and flies to its counter.
class StarIngameEffect : public Component {
  FIELDS(StarIngameEffect)
  Ref<ParticleSystem> vfx;
  std::vector<Ref<Object>> effects;  // those that swell
  float ScaleValue = 2.5f;

  void ShowAnim();
  Routine CRRunAnimFly(Vec3 startPos, Vec3 endPos);

  void Awake() override;
  void OnDisable() override;

 private:
  void ScaleEffects(float factor, eEase ease);
};

// FlyingIcons.h: two pictures that fly over the screen during a level: the icon of a power, and a star.
#pragma once
#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

class Image;
class ParticleSystem;
class Sprite;

// PowerFlyItem: the icon of a power on its way to its ball. StreakStartLevel moves it. This class only moves its shadow,
// which lies the farther away the higher the icon flies.
class PowerFlyItem : public Component {
  FIELDS(PowerFlyItem)
  Ref<Image> powerImg, shadow;
  Vec3 shadowStartLocalOffset;  // from the icon to its shadow at full height
  Curve shadowPosCurve;  // the height over the flight, from 0 to 1. The flight ends where it comes to 0.
  bool isFlying = false;
  float flyTime = 0, totalFlyTime = 0;  // seconds

  void Load(const Res<Sprite>& sprite);
  void StartItemFly(float totalFlyTime);  // To be called as the icon sets out.

  void OnDisable() override;
  void Update() override;
};

// StarIngameEffect: a star that flies over the middle of the screen to its counter. It swells on the first half of its way,
// and shrinks on the second.
class StarIngameEffect : public Component {
  FIELDS(StarIngameEffect)
  Ref<ParticleSystem> vfx;
  std::vector<Ref<Object>> effects;  // the parts that swell
  float ScaleValue = 2.5f;  // by this factor

  void ShowAnim();  // plays its effect on the spot
  Routine CRRunAnimFly(Vec3 startPos, Vec3 endPos);  // the flight

  void Awake() override;
  void OnDisable() override;

 private:
  void ScaleEffects(float factor, eEase ease);
};

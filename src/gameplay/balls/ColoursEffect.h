// ColoursEffect.h: what a colours ball leaves behind: an orb that shoots at every ball of one colour, and then takes them all
// at once. A thunder or rocket ball that is shot into it turns them into its own kind first. Chains stand meanwhile.
#pragma once
#include "engine/animation/Ease.h"
#include "gameplay/balls/BaseBall.h"

class EffectColoursBall_Shoot : public Component {
  FIELDS(EffectColoursBall_Shoot)
  Ref<Object> headFx;  // on arrival

  void SetData(BallController* target, Vec3 startPos, float moveDuration, Action<> OnCompleted);
  void Update() override;
  void OnDisable() override;

 private:
  void Arrive();
  Ref<BallController> aimedAt;
  Action<> callback;
};

class EffectColoursBall_Rotate : public Component {
  FIELDS(EffectColoursBall_Rotate)
  Ref<EffectColoursBall_Shoot> shoot;
  Ref<Object> explosive;
  float startScale = 0.6f, endScale = 1.4f;
  float delayShoot = 0.2f, shootInterval = 0.02f, shootMoveTime = 0.25f, delayExplosive = 0.3f;
  float comboActiveInterval = 0.3f;  // between balls that have become powers
  float hitScale = 1.25f, hitScaleTime = 0.12f;
  eEase hitScaleEase = eEase::InOutSine;

  void Setup(Vec3 position, BallStyle style, BallController* owner, bool isHit);
  void OnDisable() override;

 private:
  Routine CRActive(BallStyle targetStyle, bool isSpawnNewPower);
  BallStyle ColorFor(BallStyle style) const;
  std::vector<BallController*> TargetsOf(BallStyle style) const;
  void Hit(BallController* ball, BallStyle style, bool isSpawnNewPower);
  void ConvertTo(BallStyle power, BallController* ball);
  void PlayAnimHitScale(BallController* ball);
  void Burst(BallStyle targetStyle);

  Ref<BallController> owner;
  bool isBot = false, isCombo = false;
  std::vector<Ref<BallController>> showing;  // when the shots began
  SpecialAction acting;
  LevelStop colours;
};

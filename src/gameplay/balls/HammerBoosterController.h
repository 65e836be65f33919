// HammerBoosterController.h: the hammer of the booster bar. It flies to where the player has pointed, strikes one thing there
// (a boss, a chain's head or a ball) and flies back.
#pragma once
#include "gameplay/session/BoosterAtWork.h"
#include "gameplay/session/CoreGame.h"

class BaseBoss;
class Collider;
class Skeleton;

class HammerBoosterController : public Component {
  FIELDS(HammerBoosterController)
  float moveStartDuration = 1, moveEndDuration = 0.5f;
  float radius = 1.5f;
  Ref<Object> fx;
  Ref<Skeleton> figure;
  uint32_t checkLayer = 1u << LAYER_BALL | 1u << LAYER_BOSS | 1u << LAYER_HEAD;

  // One for each side. It shows until it is back.
  static bool IsShowing(bool isBot = false);
  static inline constinit Event<> OnHit;  // the player's has struck something
  void Init(Vec3 targetPoint, bool isBot);
  void OnDisable() override;

 private:
  Routine CRActive(Vec3 pos);
  Collider* FindTarget(Vec3 point) const;
  void Strike();

  bool isBot = false;
  Ref<BaseBoss> boss;  // whom it is meant for
  LevelStop boosters;  // until it has struck
  BoosterAtWork step;
};

// HammerBoosterController.h: the hammer booster. It flies from its button to where the player has pointed, strikes one thing
// there (a boss, the head of a chain, or a ball), and flies back. LevelBoosters creates it.
#pragma once
#include "level/boosters/BoosterAtWork.h"
#include "level/session/CoreGame.h"

class BaseBoss;
class Collider;
class Skeleton;

class HammerBoosterController : public Component {
  FIELDS(HammerBoosterController)
  float moveStartDuration = 1, moveEndDuration = 0.5f;  // seconds to its target, and back
  float radius = 1.5f;  // how far its target may be from where the player has pointed
  Ref<Object> fx;  // the effect of its blow
  Ref<Skeleton> figure;
  uint32_t checkLayer = 1u << LAYER_BALL | 1u << LAYER_BOSS | 1u << LAYER_HEAD;  // what it can strike

  static inline constinit Event<> OnHit;  // The player's hammer has struck something.
  // True from the moment when the hammer sets out until it is back. In a match each side has a hammer.
  static bool IsShowing(bool isBot = false);
  void Init(Vec3 targetPoint, bool isBot);  // sets out
  void OnDisable() override;

 private:
  Vec3 ChooseTarget(Vec3 targetPoint);
  Routine CRActive(Vec3 start);
  Collider* FindTarget(Vec3 point) const;
  void Strike(Collider& target);

  bool isBot = false;
  Ref<BaseBoss> boss;  // at which it aims, if any
  LevelStop boosters;  // Until it has struck, no other booster can be used. Matches have no such rule.
  BoosterAtWork step;
};

// GoldMiningGunController.h: a miner who throws a hook in place of balls. It brings coins home, stuns the heads of chains, and
// bounces off anything else. He may throw as often as he likes.
#pragma once
#include "engine/animation/Ease.h"
#include "gameplay/balls/BaseGun.h"

class LineRenderer;
class Skeleton;

class GoldMiningGunController : public BaseGun {
  FIELDS(GoldMiningGunController)
  float min = 0.6f, max = 10;  // of the rope
  float speedForward = 5;
  float speedNormalBack = 5;   // after a hit
  float speedLightBack = 5;    // from the rope's end
  float elasticTime = 0.1f, elasticDistance = 0.5f;  // it bounces at the end of a throw
  eEase elasticEase = eEase::OutQuad;
  Ref<LineRenderer> line;
  Ref<Object> head;            // the hook
  Ref<Skeleton> goldMiner, hock;
  int frameHooked = 0;         // what a caught coin shows
  Ref<Object> bounceFx, wishFx;  // where it bounces off; what the miner would rather have

  float currentLength = 0.6f;
  Ref<BallController> currentBall;  // on the hook

  void Awake() override;
  void Init() override;
  void Aim(Vec3 position) override;
  void Release(Vec3 position, bool force) override;
  void PlayWinAnimation() override;
  // Calls the hook back.
  void Cancel();
  void UpdateLength();

 private:
  Routine CRShoot();
  bool CheckHitBall();
  void Bounce(BallController* ball);
  void ShowWish();
  void Grab(BallController* ball);
  void DeliverBall();
  void Rest();

  float currentBackSpeed = 0;
  int step = 0;           // 1 has turned at its full length, 2 is home
  bool isMoveTo = false;  // out
  bool isWishing = false;
};

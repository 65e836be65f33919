// GoldMiningGunController.h: on some levels a miner stands in place of the cannon, and throws a hook on a rope. The hook
// brings coins home and stuns the heads of chains. It bounces off everything else.
#pragma once
#include "engine/tweens/Ease.h"
#include "level/guns/BaseGun.h"

class LineRenderer;
class Skeleton;

class GoldMiningGunController : public BaseGun {
  FIELDS(GoldMiningGunController)
  float min = 0.6f, max = 10;  // the shortest and the longest rope
  float speedForward = 5;  // of the hook on its way out, in units a second
  float speedNormalBack = 5;  // on its way back after it has met something
  float speedLightBack = 5;  // on its way back from the end of the rope
  float elasticTime = 0.1f, elasticDistance = 0.5f;  // The hook bounces as it comes home: seconds and units.
  eEase elasticEase = eEase::OutQuad;
  Ref<LineRenderer> line;  // the rope
  Ref<Object> head;  // the end of the rope
  Ref<Skeleton> goldMiner, hock;  // the figures of the miner and of the hook
  int frameHooked = 0;  // the frame that a coin on the hook shows
  Ref<Object> bounceFx;  // seen where the hook bounces off
  Ref<Object> wishFx;  // a thought bubble: the miner wanted a coin

  float currentLength = 0.6f;  // of the rope
  Ref<BallController> currentBall;  // the coin on the hook

  void Awake() override;
  void Init() override;
  void Aim(Vec3 position) override;
  bool Release(Vec3 position, bool force) override;
  void PlayWinAnimation() override;
  void Cancel();  // The hook turns back now, without anything.
  void UpdateLength();  // draws the rope and the hook for `currentLength`

 private:
  Routine CRShoot();
  void MoveOut();
  void MoveBack();
  void TurnBack(float speed);
  void CheckHitBall();
  void Bounce(BallController* ball);
  void ShowWish();
  void Grab(BallController* ball);
  void DeliverBall();
  void Rest();

  float currentBackSpeed = 0;
  bool isMoveTo = false;  // The hook is on its way out.
  bool isHome = true;
  bool hasShownWish = false;  // in this throw
};

// ShootGunController.h: the cannon. It holds the ball to fire and the next one, and in their place a bomb or arrows.
#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/balls/BallColors.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/BallController.h"

class AimArrowController;
class Label;
class TextRenderer;

class ShootGunController : public BaseGun {
  FIELDS(ShootGunController)
  Ref<SpriteRenderer> baseGun;          // plate under it, in player-versus-bot levels
  Res<Sprite> normal, player, bot;
  Ref<Object> shootPos1, shootPos2;     // seats of the two balls
  Ref<Object> firstBallContainTransform;
  Ref<AimArrowController> aimArrow;
  Ref<Object> shockFx, infinityTextObject;
  Ref<TextRenderer> remainBallText;
  float shootBallStartDst = 0.45f;      // from the middle of the gun to where a shot begins
  Ref<Animator> animator;
  Ref<SpriteRenderer> ballChangeRenderer;
  float rotateSpeed = 50;
  // ---- A volley that spends all shots that are left. No level asks for it now
  float ballEndSpeed = 0.3f, shootRadius = 5;  // a ball flies 5 units in 0.3 seconds
  float gunRotateTime = 0.1f;                  // seconds for a step of the gun's spin
  Vec2 randomRotate = {15, 15};                // degrees of a step, from and to
  Vec2 gunAnimDelayTime = {0.1f, 0.2f};        // seconds after the first and the second shot of each pair
  Vec2 offsetShootEnd;                         // how far a ball is moved from its seat before it flies

  Ref<BallController> currentBall, nextBall, boosterBall, arrowBall;

  void Init() override;
  void InitEmpty() override;
  void SetIsBot() override;
  void Aim(Vec3 position) override;
  void Release(Vec3 position, bool force) override;
  void SwapBall() override;
  Routine CRShocking() override;
  void SpawnBombBooster() override;
  void ActiveArrowBall() override;
  void SpawnArrowBall() override;
  void DespawnArrowBall() override;
  bool IsCurrentIsBooster() const override { return bool(boosterBall); }
  bool HasBooster() const override { return bool(boosterBall); }
  void CheckShootSound(Vec3 direction) override;
  Routine CRShootRemainBalls(int remain) override;  // .Volley
  void PlayWinAnimation() override { PlayGunAnim("GunCannon_Win", 1); }
  void PlayStartAnimation() override;
  BallController* GetCurrentBall() const override { return currentBall; }
  BallController* GetNextBall() const override { return nextBall; }
  void HideAim() override;
  void ShowAim() override;

  // Called by its clips.
  void EndRotateAnim();

  void Update() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  BallController* SpawnBallInGun();
  void DressForMatch(BallController* ball);
  BallController* SpawnSpecialBall(BallStyle style);
  void SetBallHolders();
  void SetHolder(BallController* ball, Object* holder, float angle);
  Object* FirstSeat() const { return firstBallContainTransform ? firstBallContainTransform.Get() : shootPos1.Get(); }
  void ShootBall();
  void ShootCurrentNormalBall(Vec3 position);
  void ShootArrowBall(Vec2 direction);
  void ShootBomb(Vec3 direction);
  void MakeRoomForBomb();
  void PutBeforeGun(BallController* ball);
  void TweenShootBallEndGame();
  void LoadNext();
  void CheckShotColor();
  void Exchange(BallController* ball, BallStyle color);
  void GiveColor(BallController* ball, BallStyle color);
  void ShowColors();
  void PlayGunAnim(std::string_view name, float speed);
  void PopIn(BallController* ball);
  void ComeFrom(Vec3 place, BallController* ball);
  Routine CRCheckResult();

  double lastShootTime = -1000;
  Vec3 shootPosition;
  bool canShoot = true;              // no bomb is on its way into the gun
  int arrowCount = 0;
  int aimFrames = 0;  // until it is sure that nobody aims any more
};

// AimArrowController: points from the gun to the first ball in line, in the colour of the loaded one.
class AimArrowController : public Component {
  FIELDS(AimArrowController)
  Ref<SpriteRenderer> arrowRender;
  Ref<SpriteRenderer> dots;      // a dotted line beyond the arrow
  float runSpeed = 0.7f;         // of its dots
  bool useLerp = true;
  float lerpSpeedIn = 10, lerpSpeedOut = 10;
  float defaultSize = 1.5f;      // length at scale 1
  float checkDistance = 9;
  float updateLengthThreshold = 0.07f;
  bool isSpriteColor = true;     // tints the arrow, or changes its picture

  void UpdateColor(int color);
  void ShowSprite();
  void HideSprite();
  void Update() override;

 private:
  float targetScale = 0.07f, shownScale = 0.07f;
  float shownAngle = 0, rests = 0;  // before it grows
  float run = 0;  // of the first dot, from the gun
};

// ShootGunController.h: the cannon. It holds the ball to fire and the next one, which the player can swap.
//
// Two powers can be loaded in front of them: a bomb (`boosterBall`), which a booster brings, and two arrows, one after the
// other (`arrowBall`), which the player gets for a token on a ball. While a power is loaded, the ball to fire waits in the
// second seat. The bomb is fired first, then the arrows, then the balls.
#pragma once
#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "level/balls/BallColors.h"
#include "level/balls/BallController.h"
#include "level/guns/AimArrowController.h"
#include "level/guns/BaseGun.h"

class Label;
class TextRenderer;

class ShootGunController : public BaseGun {
  FIELDS(ShootGunController)
  // ---- Parts of the template
  Ref<SpriteRenderer> baseGun;  // a plate under the gun, in matches
  Res<Sprite> normal, player, bot;  // looks of the plate
  Ref<Object> shootPos1, shootPos2;  // the two seats
  Ref<Object> firstBallContainTransform;  // the first seat for plain balls, if it isn't shootPos1
  Ref<AimArrowController> aimArrow;
  Ref<Object> shockFx;  // seen while the gun is stunned
  Ref<TextRenderer> remainBallText;  // how many shots the player has
  Ref<Object> infinityTextObject;  // seen if the number of shots isn't limited
  Ref<Animator> animator;
  Ref<SpriteRenderer> ballChangeRenderer;  // shows the color of the next ball
  float shootBallStartDst = 0.45f;  // A shot begins so far from the middle of the gun.
  float rotateSpeed = 50;  // how fast the loaded ball rolls

  Ref<BallController> currentBall, nextBall, boosterBall, arrowBall;

  void Init() override;
  void InitEmpty() override;
  void SetIsBot() override;
  void Aim(Vec3 position) override;
  bool Release(Vec3 position, bool force) override;
  void SwapBall() override;
  Routine CRShocking() override;
  void SpawnBombBooster() override;
  void ActiveArrowBall() override;
  void SpawnArrowBall() override;
  void DespawnArrowBall() override;
  bool HasBooster() const override { return bool(boosterBall); }
  void CheckShootSound(Vec3 direction) override;
  Routine CRShootRemainBalls(int remain) override;  // in .Volley
  void PlayWinAnimation() override { PlayGunAnim("GunCannon_Win"); }
  void PlayStartAnimation() override;
  BallController* GetCurrentBall() const override { return currentBall; }
  BallController* GetNextBall() const override { return nextBall; }
  void HideAim() override;
  void ShowAim() override;

  void EndRotateAnim();  // The gun's clips call it when the gun has appeared.

  void Update() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  // ---- Seats and looks
  BallController* SpawnBallInGun();
  void DressForMatch(BallController* ball);
  bool IsPowerLoaded() const { return boosterBall || arrowBall; }
  Object* FirstSeat() const { return firstBallContainTransform ? firstBallContainTransform.Get() : shootPos1.Get(); }
  void SetBallHolders();
  void SetHolder(BallController* ball, Object* holder, float angle);
  void ArriveFrom(Vec3 place, BallController* ball);
  void ShowColors();
  void RollCurrentBall();
  void PlayGunAnim(std::string_view name, float speed = 1);
  void EndAimClip();
  // ---- Shooting
  bool MayShoot() const;
  void ShootBall();
  void ShootCurrentNormalBall(Vec3 position);
  void PutBeforeGun(BallController* ball);
  void LoadNext();
  Routine CRCheckResult();
  void TweenShootBallEndGame();  // in .Volley
  // ---- A loaded color is no longer in the level
  void CheckShotColor();
  void Exchange(BallController* ball, BallStyle color);
  void GiveColor(BallController* ball, BallStyle color);
  // ---- .Powers
  BallController* SpawnSpecialBall(BallStyle style);
  void ShootBomb(Vec3 direction);
  void ShootArrowBall(Vec2 direction);
  void MakeRoomForBomb();
  void OnBombDelivered();

  double lastShootTime = -1000;  // by Clock::Time
  Vec3 shootPosition;  // where the player aims with the latest shot
  bool canShoot = true;  // False while a bomb flies into the gun.
  int arrowCount = 0;  // arrows that are still to be fired
  int framesUntilAimEnds = 0;  // Each call of Aim sets it anew.
};

// BaseBall.h: what a ball looks like, and what it does when it is hit, matched or destroyed. There is a class for each kind
// of ball:
//
//   ColorBalls.h      balls that have a color
//   ObstacleBalls.h   balls that stand in the way, and the names of some more
//
//   Balls that destroy others:
//   BlastFairy.h      a fairy that flies to another ball   Bombs.h          bombs from the gun and in the chain
//   ThunderBall.h     a ball that sends out a bolt         ArrowBall.h      an arrow from the gun
//   ColoursEffect.h   a ball that takes a whole color      RocketBalls.h    balls that send out rockets
//                                                          Boomerangs.h     balls that throw boomerangs
//
// Such a component stands on an object of its own, which is made from the template of the ball's style. Its parent is the
// holder (BallController), which knows where the ball is and where it goes.
#pragma once
#include "engine/render/SpriteRenderer.h"
#include "level/config/LevelConfig.h"
#include "level/session/LevelStop.h"

class BallController;
class PathController;
class Skeleton;

class BaseBall : public Component {
  FIELDS(BaseBall)
  // ---- The template says how this kind behaves
  bool isPower = false;  // It destroys other balls when it goes.
  bool colorBall = false;  // The level counts it among the balls of its color: see LevelColors.
  bool canMatch = false;  // It can be a part of a match.
  bool isDestroyOnHit = false;  // A shot that touches it destroys it, and takes its place.
  bool isDestroyOnNearMatch = false;  // A match beside it destroys it.
  bool destroyShootBall = false;  // A shot that hits it bursts, too.
  bool destroyOnPreWin = false;  // It goes off in the closing show of a level.
  bool ignoreCheckPushBack = false;  // A gap beside it never closes by itself.
  bool ignoreSnapBackGroup = false;  // Its group doesn't bounce when it meets another one.
  bool thunderCanTarget = false, fairyCanTarget = false;  // A thunder ball or a fairy may choose it.
  Ref<Object> destroyFx;     // the effect when it bursts
  std::string destroySound;  // and the sound

  // ---- And how it is drawn
  bool isRotate = true;  // It turns with the path and rolls.
  bool isStayEulerZero = false;  // It stays upright.
  int offsetAngle = 0;  // degrees between the path's direction and how the picture is turned
  int layer = 0;
  int groupId = 0;
  bool hasShadow = true;

  Ref<BallController> owner;
  Ref<PathController> pathController;  // none while the ball is in a gun or flies
  int health = 0;  // how many hits the ball will survive

  // Makes the object this ball. `data` is the holder's record, and a ball may change it: one of a random color notes its
  // choice there.
  virtual void SetData(BallController* holder, PathController* path, FixedBallInfo& data);

  // ---- It is hit
  // Called in place of the two functions below while the ball has health.
  virtual void DestroyBall(BallStyle shootBallType, bool isHit) {}
  // The ball goes for good, and acts as its kind does. The match that sets it off may still stand in the chain then. `origin` is
  // the record of the ball that has caused it. `isHit`: a shot has hit the ball itself, to which some powers answer with more.
  virtual void ActiveSpecialBall(const FixedBallInfo& origin, bool isHit);
  // The level no longer counts it among the balls of its color. Balls outside of chains were never counted.
  virtual void DestroyColorBall();

  // ---- Its looks
  // Rolls it to this distance on its path. Without a path, the distance is the number of a frame.
  virtual void UpdateRotate(float distance) {}
  virtual void SetFrontFrame();  // turns its face to the player, for a ball in a gun
  virtual void SetFrame(int frame) {}
  virtual void ChangeClearStyle(BallStyle style) {}  // It takes another color.
  // In matches the chain may be a dragon. Then the ball looks like one of its scales.
  virtual void SetDragonBall(BallStyle style) {}
  virtual void ShowDestroyFX();
  virtual void Shoot() {}  // It begins to fly.
  virtual void Hide() { SetActive(false); }
  virtual void Show() { SetActive(true); }
  void SpawnFx(const Ref<Object>& prefab);  // an effect at this place, in the ball's color if it can have one
  void AddSortingLayer(int numberAdd);  // lifts all its parts by so many layers

 protected:
  // Takes the ball out of its chain before its holder goes, so that the gap can close at once. Nothing if it is in no chain.
  void LeaveChain();
};

// BallController.h: one ball of a level, in a gun, in flight or in a chain. This object is its holder: it knows the ball's
// record, its place and what it is doing. What the ball looks like, and what it does when it bursts, is a BaseBall, which
// stands on an object below this one. A cover (BaseObstacle) and a token (ExtraProp) may hang on it, too.
//
//   ShotFlight   moves the ball while it flies from the gun
//   ChainPlace   what its chain notes on it. There its path moves it
//
// BallController.Burst.cpp holds what a blow does to the ball, BallController.cpp all else.
//
// Holders are pooled, and a burst ball's holder soon carries another ball. Whoever keeps a ball over a wait keeps a
// BallTarget.
#pragma once
#include "engine/scene/Component.h"
#include "level/balls/BallColors.h"
#include "level/balls/BallRenderers.h"
#include "level/chain/ChainPlace.h"
#include "level/config/LevelConfig.h"
#include "level/guns/ShotFlight.h"
#include "level/session/LevelStop.h"

class BallController;
class BaseBall;
class BaseGun;
class BaseObstacle;
class ExtraProp;
class PathController;
class CircleCollider;
class Collider;
class Pool;
class Sprite;
class SpriteRenderer;

// What strikes a ball.
struct Blow {
  BallStyle by = NO_BALL;            // the style of what strikes
  BallController* origin = nullptr;  // the ball that caused it
  bool isHit = false;  // A shot or the hammer has hit the ball itself. To that powers answer with more than to a match.
  bool isBot = false;
  bool isForced = false;  // The ball bursts without any effect, whatever protects it.
  bool isQuiet = false;   // The device doesn't vibrate.
  float delay = 0;        // seconds until the ball is seen to burst
};

class BallController : public Component, public ChainPlace {
  FIELDS(BallController)
  // ---- Parts of the template
  Ref<Object> rootHolder;
  Ref<Object> content;  // turns the looks
  Ref<SpriteRenderer> ShadowRenderer;
  float moveSpeed = 2;  // in flight, in units a second
  Ref<Object> trailFxPrefab;
  float trailActiveDelay = 0.1f;

  // ---- The ball
  FixedBallInfo fixedBallInfo;  // its own copy of the record
  int life = 0;                 // counts the balls that this holder has carried
  Ref<BaseBall> ball;
  Ref<Object> mainObject;  // that of `ball`
  Ref<BaseObstacle> obstacle;
  Ref<ExtraProp> propObject;
  ExtraPropType propType = ExtraPropType::None;
  Ref<BaseGun> gun;             // that has shot it
  bool isDestroyByBot = false;  // In a match the computer has shot it, or what bursts it.

  // ---- Where it is
  Ref<::PathController> PathController;  // none while the ball is in a gun or flies
  Vec3 MoveDirect;                       // the path's direction, or that of the flight
  ShotFlight flight{*this};
  LevelStop boosterStop;                            // A bomb that flies holds up other boosters.
  static inline Event<BallController*> OnInserted;  // a shot ball has entered a chain

  // ---- What others note on it
  Ref<BallController> destroyBy;  // is about to burst it
  bool isTargeted = false;        // Another power is after it.

  // ---- It becomes a ball
  static BallController* Spawn(Object* parent);  // from the pool, still without a ball
  // Makes it this ball, in a chain or, without a path, in a gun.
  void SetData(::PathController* path, const FixedBallInfo& data);
  // In its chain it becomes this ball. It keeps its place, and what it is about to do there.
  void ChangeData(const FixedBallInfo& data);
  // In its chain it takes another color, below its cover, too. Its token stays. If that is the color beyond a gap beside it, the
  // gap closes.
  void Dye(BallStyle color, bool isBot = false);

  // ---- It flies
  void Shoot(BaseGun* by, Vec3 direct);
  bool isShootMoving() const { return flight.IsRunning(); }
  // All shots on their way, the last one at the end.
  static const std::vector<Ref<BallController>>& InFlight() { return ShotFlight::InFlight(); }

  // ---- It is struck
  // The blow may only take some of its health or its cover. If it destroys the ball, the ball leaves its chain, and what
  // follows there is up to the caller; see PathController::Settle.
  void DestroyBall(const Blow& blow);
  Routine DelayDestroyBall(BallStyle by, float delay, bool isBot);
  // A match beside this ball strikes it, unless it answers only to another color. `isBack`: it is behind the match.
  void NearBallMatch(bool isBack, BallController* agent, BallStyle shootBallType);

  // ---- It goes without a blow
  // Gives the holder back to the pool at once, without any effect. Its chain is not told.
  void DestroyHolder(bool hasVibration);
  // Takes the looks away, and the ball off the level's tally of colors. The holder stays.
  void Clear();

  // ---- What it is
  // The ball of a chain that this collider belongs to. Null for a ball in a gun or in flight, and for everything else.
  static BallController* OfChain(const Collider* collider);
  bool IsColorBall() const;  // a plain ball, one without color, or a fairy's
  bool IsNormalBall() const { return IsColor(fixedBallInfo.style) && !obstacle; }
  bool IsStone() const;  // Powers don't harm it.
  // The color that it shows to its neighbor on one side. Only a crystal has two of them.
  enum class eSide : size_t { Head, Rear };
  BallStyle ColorToward(eSide side) const;

  // ---- In its chain
  bool IsFirstOfGroup() const;
  bool IsLastOfGroup() const;
  bool IsHidden() const;  // by a gate, a portal, a tunnel or a bridge: shots pass it
  // How far the next ball in front keeps away. Around a shot that joins, that grows step by step.
  float RoomAhead() const;
  // Turns, rolls and layers it as its place on the path wants it.
  void FollowPath();

  // ---- What hangs on it
  void SetObstacle();  // the cover that the record names
  void TryRemoveObstacle();
  void AddProp(const ExtraPropInfo& info);
  void RemoveProp();
  void OnPropLeft();  // The token has left by itself.

  // ---- How it is drawn
  void HideObject();
  void ShowObject();
  void SetCollider(bool on);
  void SetLayer(int layer) { renderers.SetLayer(layer); }
  void ShowInLayer(int layer) { renderers.ShowInLayer(layer); }  // until UpdateRenderer, or until it gets another layer
  void SetLayerName(std::string_view name) { renderers.SetLayerName(name); }
  void SetMaskInteraction(eMaskInteraction interaction) { renderers.SetMaskInteraction(interaction); }
  void ReGetRenderers();  // after its looks have got other parts
  void UpdateRenderer();  // the same, and gives the new parts the ball's layer

  void Awake() override;
  void OnDisable() override;

 private:
  void ForgetLastBall();
  void Become(::PathController* path, const FixedBallInfo& data);
  void GiveBackParts();
  void GiveBackCover();
  void GiveBackLooks();
  void GiveBack(Pool* pool, Object* part);
  void SpawnLooks(::PathController* path);
  [[nodiscard]] bool Withstand(const Blow& blow);
  void CountBurst(const Blow& blow, bool isOfChain);
  void ActivatePower(const Blow& blow);
  Routine CRDestroy(bool hasVibration, float delay);

  BallRenderers renderers;
  Ref<CircleCollider> ballCollider;
  Vec3 shadowOffset;
  Res<Sprite> shadowSprite;  // that of the template; a ball may set another
  float oldDistance = -1;    // where FollowPath was last
  bool isEnding = false;     // It is destroyed, though still seen for a moment.
};

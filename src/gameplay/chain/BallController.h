// BallController.h: the holder of a ball: on a path, in a gun or in flight. It owns the ball's record, its place, its
// looks (a BaseBall), its cover and its prop. In flight it moves itself and enters the chain that it meets; from then on
// the path moves it.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/balls/BallColors.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStop.h"

class BallController;
class BaseBall;
class BaseGun;
class BaseObstacle;
class ExtraProp;
class PathController;
class CircleCollider;
class ParticleSystem;
class Pool;
class Renderer;
class Sprite;
class SpriteRenderer;
enum class eMaskInteraction : int;
struct CastHit;

// What strikes a ball.
struct Blow {
  BallStyle by = NO_BALL;    // the style of what strikes
  BallController* origin = nullptr;  // the ball that caused it
  bool isHit = false;                // by a shot itself: powers answer with more
  bool isBot = false;
  bool isForced = false;             // it goes without any effect, whatever protects it
  bool isQuiet = false;              // no vibration
  float delay = 0;                   // until it is seen to burst
};

class BallController : public Component {
  FIELDS(BallController)
  // ---- Parts of the template
  Ref<Object> rootHolder;
  Ref<Object> content;       // carries the turn of the looks
  Ref<SpriteRenderer> ShadowRenderer;
  float moveSpeed = 2;       // in flight, units a second
  Ref<Object> trailFxPrefab;
  float trailActiveDelay = 0.1f;

  // ---- The ball
  FixedBallInfo fixedBallInfo;     // its own copy
  int life = 0;                    // holders are used again: the number of this ball
  Ref<BaseBall> ball;
  Ref<Object> mainObject;          // that of `ball`
  Ref<BaseObstacle> obstacle;
  Ref<ExtraProp> propObject;
  ExtraPropType propType = ExtraPropType::None;
  Ref<BaseGun> gun;                // that shot it
  bool isDestroyByBot = false;

  // ---- On a path
  Ref<::PathController> PathController;
  int IndexOnPath = -1;            // in the path's ballList; -1 when it is on none
  int groupId = 0;
  float distance = 0;              // along the path
  float targetDistance = 0;        // where it should be
  float room = 0;                  // how far the ball behind keeps away: less than a ball's size while one of them is joining
  Vec3 MoveDirect;                 // the path's direction, or that of the flight
  bool IsSnapBack = false, IsPushBack = false;
  bool needCheckMatchWhenPushBack = false, needUpdateGroupWhenSnapBack = false;
  float delayCheck = 0;
  bool isApart = false;            // there was a gap behind it, and since that closed nobody has looked for a match there

  // ---- In flight, and on its way into the chain
  float currentMoveSpeed = 2;
  bool isShootMoving = false, isSnapping = false;
  LevelStop flight;                // of a bomb: no other booster meanwhile
  bool IsReplace = false;          // takes a free place, so that nobody makes room
  bool IsHitBack = false;          // entered behind the ball that it hit
  float snappingTime = 0, insertDistance = 0, hitAngle = 0;
  Vec3 SnapInStartPos;
  Ref<BallController> destroyBy;
  static inline Event<BallController*> OnInserted;  // a shot ball has entered a chain
  bool isTargeted = false;         // another power is after it
  bool inCheckList = false;

  static BallController* Spawn(Object* parent);  // from the pool, still without a ball
  // With `isChange` only its style changes: it keeps its place, and what it is about to do there.
  void SetData(::PathController* path, const FixedBallInfo& data, bool isChange = false);
  // In its chain it takes another colour, below its cover, too. If that is the colour beyond a gap beside it, the gap closes.
  void Dye(BallStyle color, bool isBot = false);
  void Shoot(BaseGun* by, Vec3 direct);
  static const std::vector<Ref<BallController>>& InFlight();  // all shots on their way, the last one behind
  // Damages or destroys it. What follows for the chain is up to the caller; see PathController::Settle.
  virtual void DestroyBall(const Blow& blow);
  Routine DelayDestroyBall(BallStyle by, float delay, bool isBot);
  void DestroyHolder(bool hasVibration);
  void Clear();
  void NearBallMatch(bool isBack, BallController* agent, BallStyle shootBallType);
  // Turns, rolls and is layered as its place on the path wants it.
  void FollowPath();

  bool IsFirstOfGroup() const;
  bool IsLastOfGroup() const;
  bool IsColorBall() const;
  bool IsHidden() const;           // by a gate, a portal, a tunnel or a bridge: shots pass it
  bool IsNormalBall() const { return IsColor(fixedBallInfo.style) && !obstacle; }
  float RoomAhead() const;  // how far the next ball keeps away. Around a shot that joins, that grows step by step

  void SetLayer(int layer, bool cache = true, bool force = false);
  void SetLayerName(std::string_view name);
  void SetMaskInteraction(eMaskInteraction interaction);
  void ReGetRenderers();
  void UpdateRenderer();           // the same, and gives them its layer
  void HideObject();
  void ShowObject();
  void SetCollider(bool on);
  void SetObstacle();
  void TryRemoveObstacle();
  void AddProp(const ExtraPropInfo& info);
  void RemoveProp();
  void DisableTrailEffect();
  void ActiveTrailEffect();

  void Awake() override;
  void OnDisable() override;

 private:
  friend class PathController;
  void Fly();
  Routine CRFly();
  bool HitTest();
  bool HitWall(const std::vector<CastHit>& hits);
  bool HandleContacts(const std::vector<CastHit>& hits);
  void Insert(BallController* hit, Vec2 normal);
  void CountColor(int change);
  void GiveBack(Pool* pool, Object* part);
  Routine CRDestroy(bool hasVibration, float delay);
  Routine CRActiveTrail();

  static inline std::vector<Ref<BallController>> shots;  // those that have landed stay until the next one
  std::vector<Ref<Renderer>> renders;
  std::vector<Ref<Renderer>> layered;  // those that no sorting group of the ball draws
  Ref<CircleCollider> ballCollider;
  Ref<ParticleSystem> trailFx;
  RoutineHandle crActiveTrail;
  Vec3 shadowOffset;
  Res<Sprite> shadowSprite;        // a ball may set another
  float oldDistance = -1;
  bool isEnding = false;           // destroyed, though still seen for a moment
  int currentLayer = 0;
  eMaskInteraction maskInteraction{};
};

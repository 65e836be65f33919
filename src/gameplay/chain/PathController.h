// PathController.h: one path of a level and the chain of balls on it. One .cpp for each job:
//
//   .Setup     a path record becomes curves, gates and balls       .Feeding   which balls come next
//   .Motion    how the chain moves each frame                      .Matching  groups, matches and combos
//   .PullBack  gaps that close, groups that bounce, the last push  .Danger    warnings near the hole
//
// A ball's place is its distance along the path. `ballList` begins with the head, the ball that is farthest; `groups` begins
// with the rearmost run of touching balls, which alone is driven forward.
#pragma once
#include "engine/animation/Spline.h"
#include "engine/animation/Tween.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/chain/PathRun.h"

class BugBall;
class DragonHead;
class EndGate;
class LineTrail;
class RollixController;
class StartGateController;
class StaticObjects;
enum class BoosterType : int;

class PathController : public Component, public PathRun {
  FIELDS(PathController)
  float moveSpeed = 2;
  float rotateScale = 1.5f;        // how fast balls roll

  // ---- Parts
  Ref<Object> ballContainer;
  Ref<DragonHead> dragonHead;
  Ref<BugBall> bugBall;
  Ref<StartGateController> startGate;
  Ref<EndGate> endGate;

  // A pulled group has made a match: path and place.
  static inline Event<PathController*, Vec3> OnPathCombo;
  static inline Event<PathController*> OnRushDue, OnRushIn;  // when hardly a ball is left: the waiting ones get ready; they come
  static inline Event<BallController*> OnMeet;  // a pulled group has met the one behind it. With the last ball of the pulled group

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void LateUpdate() override;

  bool IsPushing() const { return IsStartPush || isAcePush; }
  bool IsRushDue() const { return untilRush > 0; }
  bool IsRushing() const { return isAcePush || IsRushDue(); }
  bool IsNearlyGone() const { return ballList.size() <= 3; }
  float TravelledPercent() const { return totalLength > 0 ? TravelledDistance / totalLength : 0; }
  bool IsIndexValid(int index) const { return index >= 0 && index < int(ballList.size()); }
  BallController* BallAt(int index) const { return IsIndexValid(index) ? ballList[size_t(index)].Get() : nullptr; }

  // ---- .Setup
  void SetData(std::shared_ptr<const LevelConfig> levelConfig, int pathIndex, bool isBot);
  void GetRemovedColor(int pathIndex);
  void UpdateLayer(bool isOver, bool isBot);
  void ResetGapClear();
  void SetStun();
  void DelaySetSpeedMultiplier(float value, float delay);
  void ResetSpeedMultiplier();
  void StopIsPush() { isAcePush = false; }
  BallStyle GetRandomColor() const;
  BallStyle GetRandomColor(BallStyle ignoreStyle) const;
  void PlayHead(std::string_view state);
  void CalmHead();  // to what it does when nothing is going on, at the mouth and elsewhere

  // ---- .Feeding
  void SpawnBalls(bool isPattern);
  void SpawnBallsWithList(std::vector<FixedBallInfo>& input, bool isPattern, int max);
  void FeedAnew();  // all that the path is fed with comes once more
  // A boss has lost a heart. In levels whose acts follow the hearts, the next act may rush in now. It takes the place of balls that
  // still wait.
  void FollowHearts();
  // Puts a ball into the chain, or takes one out of it.
  void InsertBall(BallController* ball, int index);
  void RemoveBall(BallController* ball);

  // ---- .Motion
  Vec3 CalcPositionByDistance(float distance) const;
  SplineSample PlaceAt(float distance) const;
  float GetAngleByDistance(float distance) const { return PlaceAt(distance).angle; }
  // The sorting order of what moves there.
  int CalcLayer(float distance) const;
  // The larger order of the places one ball ahead and one ball behind.
  int CalcLayerAround(float distance) const;
  int GetCurveIndexOnDistance(float distance) const;
  bool IsNear(const BallController* a, const BallController* b) const;
  bool IsNearPortal(float distance) const;
  // By a gate, a portal, a tunnel or a bridge: shots pass what is there.
  bool IsHidden(float distance, Vec3 place) const;
  float GetNormalMoveBallSpeed(const BallController* ball) const;
  bool RollsIn(const BallController* ball) const;  // with the push that runs, or is due
  bool IsDriven() const;  // does the chain go on now? Nothing holds it, and nobody has stopped it

  // ---- .Matching
  void UpdateGroup();
  std::vector<BallController*> GetMatchList(BallController* ball) const;
  static constexpr size_t MATCH = 3;  // balls that burst together
  bool IsInRun(const BallController* ball) const;  // of two or more; balls that have still to roll in count, too
  // The run around this ball, if a shot is just completing it. It bursts when the shot is in its place; BurstNow doesn't wait.
  std::vector<BallController*> GetBurst(BallController* ball) const;
  void BurstNow(BallController* ball);
  bool CheckMatch(BallController* ball, bool isPushBack);
  void CheckGapClear(BallController* origin);
  void DestroyCoinsWith(BallController* coin);
  void DestroyBall(BallStyle shootBallType, BallController* ball, BallController* agent);

  // ---- .PullBack
  bool CheckPushBack(int holderIndex, bool isBot);
  void CheckPushBackAround(int index, bool isBot);  // the gaps on both sides of a ball that has changed its colour
  void CheckPushBackOnPath(bool isBot);
  void PushBack(int frontGroupID, bool isBot, bool checkMatch);
  void SetPushBackValue(bool on);
  void SetSnapBackValue(bool on);
  void AddListPushBack(BallController* ball);
  void AddListSnapBack(BallController* ball);
  void RevivePushBack();
  void SnapBackGroup(int groupIndex);
  void CheckAceClear(bool isBot);
  void RushIn();
  void PushUp(int index);
  // What follows when balls have gone. The gap before `index` closes if its ends are equal; if it doesn't, another such gap may.
  // And where hardly a ball is left, the waiting ones rush in.
  void CloseUp(bool isBot, int index = -1);
  // What follows every blow: CloseUp, then RollixController::CheckResult. Who hits several paths calls CloseUp for each, and
  // CheckResult once at the end.
  void Settle(bool isBot, int index = -1);

  // ---- .Danger
  bool GetIsDanger() const;
  bool IsWarning() const { return headDistance >= trueDangerLength; }
  float Danger() const;  // 0 where the warning begins, 1 at the hole; less than 0 before
  bool IsNearHole() const { return headDistance >= nearHoleLength; }
  std::string GetInfoDangerLength() const;
  void OnStartMove() { CalmHead(); }

 private:
  // .Setup
  void SetupPath();
  void SetUpGate();
  void UpdateHeadImage();
  void UpdateGateLayer(std::string_view layer, bool isBot);
  void UpdateLineLayer(std::string_view layer);
  void OnActiveBooster(BoosterType booster, bool isBot);
  void OnCancelBooster(BoosterType booster);
  void OnHideBlackLayer(bool isBot);
  void OnShoot();
  Routine CRStun();
  Routine CRSetSpeedMultiplier(float value, float delay);
  Routine CRChangeDragonIdleAnim();
  // .Feeding
  void SpawnNewFormat(bool isPattern);
  void SpawnOldFormat();
  void SpawnAct();
  Routine CRFury();
  void CheckListBallForRemovedColors(std::vector<FixedBallInfo>& input);
  void InitPatterns();
  std::vector<FixedBallInfo>* GetRandomPattern();
  bool AreTargetsCovered() const;
  void SpawnBallBug();
  void Reindex(int from);
  // .Motion
  const Spline& CurveAt(float& distance) const;
  void CalculatorBallsPosition();
  void Advance(BallController* leading);
  void LayOutDrivenGroup();
  void MoveBalls();
  bool HasLeftStart() const;
  bool SnapIn(BallController* ball);
  bool Join(BallController* ball);
  void KeepBallsApart();
  void Place(BallController* ball);
  void PlaceJoining(BallController* ball, Vec3 before);
  void LeaveMouth(const std::vector<Ref<BallController>>& pushed);
  void CheckContact(const std::vector<BallController*>& fallen);
  void UpdateHead();
  void SetAtMouth(bool there);
  void UpdateStoneBall();
  void MoveBugBall();
  BallController* LeadingBall() const;
  // .Matching
  bool CanMatchOnPushBack(BallController* ball) const;
  bool CanBeMatched(const BallController* ball) const;
  void CheckMatchOnPushBack(BallController* ball);
  void CheckMeetings();
  void CheckMatchAtGate(BallController* newest, int count);
  bool CanMatchLate() const;
  void CheckSnapNearBalls(BallController* ball);
  void InteractOnHit(BallController* origin, BallController* nearBall);
  void CheckInteractNearBall(BallStyle shootBallType, BallController* ball);
  void StopPushBack();
  // .PullBack
  void EasePushBackSpeed(bool isGroupMoving);
  void StartSnapBack();
  void EaseSnapBackSpeed();
  void CalculatePushBackPositions();
  void KeepGroupsApart();
  void CalculateSnapBackPositions();
  void CheckSnapBackUpdateGroup(BallController* ball);
  void AnnounceRush();
  void AwaitRush();
  bool IsHeldUpByShots();
  void SwitchStartLengthToAceClearLength();
  void SetStartLength(float length);
  // .Danger
  void CheckShowWarning();

  // ---- Tuning
  float ConfigSnapBackSpeed = 3.5f;
  eEase SnapBackEase = eEase::OutQuart;
  float ConfigSnapBackTime = 0.25f, DelaySnapBack = 0.1666666f, SnapBackResetTime = 0.25f;
  eEase SnapBackResetEase = eEase::OutQuad;
  float baseSnapInSpeed = 3;
  float pushBackEaseStart = 0.1f, pushBackEaseEnd = 2, pushBackEaseDuration = 0.666667f;
  Curve PushBackEaseMovingGroup, PushBackEaseStoppingGroup;
  float startLengthEaseDstPercent = 0.9f;  // so much of a push goes at full speed
  eEase startLengthEase = eEase::OutQuad;  // of its rest
  int defaultHeadIndex = 0;

  // ---- Parts
  Ref<Object> curvePrefab;
  Ref<::StaticObjects> staticObjects;
  Ref<::LineTrail> lineTrail;

  RollixController* session = nullptr;  // outlives every path
  RoutineHandle crStun, crSetSpeedMultiplier, crDragonIdle, crFury;
  Tween pushBackTween, snapBackTween;
  std::vector<BallStyle> RemovedStyles;  // chosen before a level is set
};

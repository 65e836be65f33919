#include "gameplay/chain/PathController.h"

#include "engine/core/Clock.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/ObstacleBalls.h"
#include "gameplay/chain/Adornments.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/RollixCurve.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"

namespace {
constexpr float CATCH_UP = 6;      // units a second that a ball may move toward its place
constexpr float PORTAL = 0.6f;     // balls this near to a portal are cut by it
constexpr float AT_HOLE = 0.6f;    // the head is there this far before the end

float MoveTowards(float from, float to, float step) { return from < to ? std::min(from + step, to) : std::max(from - step, to); }
// Balls farther along are drawn in front.
float DepthAt(float distance) { return distance * -0.01f; }
const Spline NOWHERE;
}  // namespace

void PathController::Update() {
  if (!session || !level || session->IsPlayingOpeningSequence() || session->IsCovered()) return;
  if (isGapCheckDue && session->isMoving()) {
    isGapCheckDue = false;
    CheckPushBackOnPath(isBotPath);
  }
  StartRushWhenDue();
  CalculatorBallsPosition();
  snapBack.ShiftBalls(pathSpeed * moveSpeed);
  // A chain that runs backward is driven at its head. So the rear group stands still, and the groups meet where they were to meet.
  if (speedMultiplier >= 0) pushBack.ShiftMeetingPlace(distanceDiff);
  KeepGroupsApart();
  MoveBalls();
  UpdateHead();
  UpdateStoneBall();
  MoveBugBall();
  snapBack.ReturnWhenDue(*this);
  if (isPushingBack() || isSnappingBack()) CheckAceClear(false);
}

// What only the eye needs of the balls, once all of them have moved.
void PathController::LateUpdate() {
  for (const Ref<BallController>& ball : ballList) {
    if (ball->distance <= 0) break;  // those behind it wait at the start
    ball->FollowPath();
  }
}

// ---- Places along the path

// The curve of this place; `distance` becomes that along it.
inline const Spline& PathController::CurveAt(float& distance) const {
  if (curves.empty()) return NOWHERE;
  size_t i = 0;
  for (; i + 1 < curves.size() && distance > curves[i]->curveLength; i++) distance -= curves[i]->curveLength;
  return curves[i]->bgMath;
}

Vec3 PathController::CalcPositionByDistance(float distance) const { return CurveAt(distance).PositionAt(distance); }
SplineSample PathController::PlaceAt(float distance) const { return CurveAt(distance).At(distance); }

int PathController::CalcLayer(float distance) const {
  int layer = 0;
  for (const auto& [from, order] : layers) {
    if (from > distance && from > 0) break;
    layer = order;
  }
  return layer;
}

int PathController::CalcLayerAround(float distance) const {
  return std::max(CalcLayer(distance + session->ballSize), CalcLayer(distance - session->ballSize));
}

int PathController::GetCurveIndexOnDistance(float distance) const {
  for (size_t i = 0; i < curves.size(); i++) {
    if (distance <= curves[i]->curveLength) return int(i);
    distance -= curves[i]->curveLength;
  }
  return int(curves.size()) - 1;
}

bool PathController::IsNear(const BallController* a, const BallController* b) const {
  return std::abs(a->distance - b->distance) <= session->ballSizeNear;
}

bool PathController::IsNearPortal(float distance) const {
  for (float portal : portalDistance)
    if (std::abs(distance - portal) < PORTAL) return true;
  return false;
}

bool PathController::IsHidden(float distance, Vec3 place) const {
  float covered = session->ballSize;  // by a gate, and on each side of a portal
  if (distance < covered) return true;
  for (float portal : portalDistance)
    if (std::abs(distance - portal) < covered) return true;
  return AdornmentOverPath::Covers(place, CalcLayerAround(distance));
}

float PathController::GetNormalMoveBallSpeed(const BallController* ball) const {
  float time = CoreGameTime::deltaTime();
  if (IsPushing()) return pushSpeed * time;
  if (ball->IsPushBack) return pushBack.Speed() * CATCH_UP * time;
  if (ball->IsSnapBack) {
    // With its place, or as fast as one that is pulled back: it may still have been on its way when the bounce began.
    float bounce = std::abs(snapBack.Speed()), most = std::max(pathSpeed * moveSpeed * bounce, pushBack.endSpeed * CATCH_UP);
    return std::min(bounce * CATCH_UP, most) * time;
  }
  return CATCH_UP * time;
}

// ---- The driven group goes on

// Forward the rear group is driven, by its front ball; backward the head group, by its last.
BallController* PathController::LeadingBall() const {
  if (groups.empty() || ballList.empty()) return nullptr;
  return speedMultiplier >= 0 ? groups.front().ballHolders.front().Get() : groups.back().ballHolders.back().Get();
}

// Under a clock, and when the level has ended, balls still find their places.
static bool IsFrozen(const RollixController* session) { return session->IsEnd() || LevelBoosters::IsClockBoosterActive(); }

bool PathController::RollsIn(const BallController* ball) const {
  return (IsPushing() || IsRushDue()) && (float(ball->IndexOnPath) + 0.5f) * session->ballSize < startLength;
}

bool PathController::IsDriven() const {
  bool isHeld = !session->isMoving() || LevelStop::Any(eStop::Colours) || session->IsLockBoosterActive() || isStun;
  return !isHeld && !IsFrozen(session) && !ballList.empty();
}

void PathController::CalculatorBallsPosition() {
  BallController* leading = LeadingBall();
  if (!leading) {  // all of it has been cleared, perhaps right before the hole
    headDistance = 0;
    CheckShowWarning();
    return;
  }
  distanceDiff = 0;
  headDistance = leading->targetDistance;
  if (IsDriven()) Advance(leading);
  else if (!IsFrozen(session)) return;
  CheckShowWarning();
  if (speedMultiplier >= 0) {
    LayOutDrivenGroup();
    return;
  }
  for (const Ref<BallController>& ball : groups.back().ballHolders)
    if (!ball->IsPushBack && !ball->IsSnapBack) ball->targetDistance = std::max(0.0f, ball->targetDistance + distanceDiff);
}

void PathController::Advance(BallController* leading) {
  if (!isScrolled) {
    isScrolled = true;
    session->OnScrolled();
    float offset = dragonHead ? dragonHead->offsetDistance : 0.4f;
    Tweens::Value(this, 0.0f, offset, 0.2f, [this](float value) { dragonHeadOffset = value; });
    CoreGameSoundExt::PlaySound("Ball_in");
  }
  float step = moveSpeed * session->scaleSpeed * CoreGameTime::deltaTime();
  if (IsPushing()) {
    float speed = pushSpeed;
    if (headDistance >= startLengthEaseStartDst && startLengthEaseRemainDst > 0) {
      float left = Clamp01((startLength - headDistance) / startLengthEaseRemainDst);
      speed = std::max(pathSpeed, std::min(EaseValue(left, startLengthEase) * pushSpeed, pushSpeed));
    }
    if (IsRushSlowedByShots()) {
      speed = std::min(speed, pathSpeed);
      slowSecondsLeft -= CoreGameTime::deltaTime();
    }
    distanceDiff = speed * step;
    headDistance += distanceDiff;
    if (speedMultiplier >= 0) TravelledDistance += distanceDiff;
    // The last few don't race on alone to where all of them would have gone.
    bool isBeaten = isAcePush && IsNearlyGone() && !needCheckAddMoreBall;
    if (headDistance > startLength || isBeaten) {
      SwitchStartLengthToAceClearLength();
      isAcePush = IsStartPush = false;
      session->CheckStartPushDone();
    }
    return;
  }
  float speed = GetIsDanger() ? pathNearSpeed : pathSpeed;
  // Where nobody can hit the last few they hurry on.
  constexpr float HURRY = 1.5f;
  bool isOutOfReach = IsNearlyGone() && std::ranges::all_of(ballList, [](const auto& ball) { return ball->IsHidden(); });
  if (isOutOfReach && !GetIsDanger()) speed = std::max(speed, HURRY);
  distanceDiff = speed * speedMultiplier * step;
  if (leading->IsSnapBack) {
    if (distanceDiff <= 0 && snapBack.Speed() > 0) headDistance += distanceDiff;
    return;
  }
  headDistance += distanceDiff;
  if (speedMultiplier >= 0) TravelledDistance += distanceDiff;
}

// Every ball one ball behind the one before it. As many come out of the start as there is room for; the others wait there.
void PathController::LayOutDrivenGroup() {
  float ballSize = session->ballSize;
  const std::vector<Ref<BallController>>& holders = groups.front().ballHolders;
  BallController* before = holders.front();
  // After a revival balls may still be on their way back to the start, and come out first.
  if (const BallController* ahead = BallAt(before->IndexOnPath - 1); ahead && ahead->targetDistance <= 0) distanceDiff = 0;
  float target = before->targetDistance + distanceDiff;
  // The group in front is met, not run into.
  if (const BallController* next = BallAt(before->IndexOnPath - 1); next && next->distance > 0)
    target = std::min(target, std::max(before->targetDistance, next->distance - ballSize));
  before->targetDistance = std::max(0.0f, target);
  for (size_t i = 1; i < holders.size(); i++) {
    BallController* ball = holders[i];
    if (ball->isSnapping) {
      float room = before->targetDistance - ball->insertDistance;  // made so far
      ball->targetDistance = std::max(0.0f, std::min(ball->targetDistance + distanceDiff, room));
      before = ball;
      continue;
    }
    if (ball->targetDistance > 0) {
      ball->targetDistance = std::max(0.0f, before->targetDistance - ballSize);
      before = ball;
      continue;
    }
    const BallController* ahead = BallAt(ball->IndexOnPath - 1);  // may be gone since the groups were formed
    if (ahead) ball->targetDistance = std::max(0.0f, ahead->targetDistance - ballSize);
    if (ball->targetDistance <= 0) break;
    before = ball;
  }
}

// ---- Every ball goes to its place

inline void PathController::Place(BallController* ball) {
  float distance = ball->distance;
  Vec2 position = CurveAt(distance).PositionAt(distance);
  ball->object->SetLocalPosition({position.x, position.y, DepthAt(ball->distance)});
}

void PathController::MoveBalls() {
  static std::vector<BallController*> arrived, fallen;
  arrived.clear();
  fallen.clear();
  float usualStep = (IsPushing() ? pushSpeed : CATCH_UP) * CoreGameTime::deltaTime();
  BallController* newest = nullptr;
  int comeOut = 0;  // in this frame, the newest one included
  for (int i = 0; i < int(ballList.size()); i++) {
    BallController* ball = ballList[size_t(i)];
    if (ball->distance <= 0 && ball->targetDistance <= 0) {
      ball->distance = 0;  // a shot may have come to lie before the start: from there it would never meet those in front
      break;
    }
    if (ball->isSnapping) {
      if (SnapIn(ball)) return KeepBallsApart();  // a match: the rest moves on in the next frame
    } else if (!session->IsEnd()) {
      float step = ball->IsPushBack || ball->IsSnapBack ? GetNormalMoveBallSpeed(ball) : usualStep;
      ball->distance = MoveTowards(ball->distance, ball->targetDistance, step);
      Place(ball);
      if (ball->needCheckMatchWhenPushBack) arrived.push_back(ball);
    }
    if (ball->needUpdateGroupWhenSnapBack) CheckSnapBackUpdateGroup(ball);
    if (!portalDistance.empty())
      ball->SetMaskInteraction(IsNearPortal(ball->distance) ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);
    if (ball->IndexOnPath < 0) continue;
    if (ball->distance >= totalLength && speedMultiplier >= 0) fallen.push_back(ball);
    bool seen = ball->distance > 0.05f && ball->distance <= totalLength;
    bool isShown = ball->object->ActiveSelf();
    if (seen) newest = ball, comeOut = isShown ? 0 : comeOut + 1;
    if (seen == isShown) continue;
    if (seen) ball->ShowObject();
    else ball->HideObject();
  }
  KeepBallsApart();
  for (BallController* ball : arrived)
    if (ball->IndexOnPath >= 0) CheckMatchOnPushBack(ball);
  CheckContact(fallen);
  CheckMeetings();
  if (newest && newest->IndexOnPath >= 0) CheckMatchAtGate(newest, comeOut);

  if (!needCheckAddMoreBall || !HasLeftStart()) return;
  needCheckAddMoreBall = false;
  SpawnBalls(false);
}

// The whole list that came last. A list of stones is gone from the chain at once.
bool PathController::HasLeftStart() const {
  if (ballList.empty() && session->IsEnd()) return false;  // the closing show has swept it away
  const std::vector<Ref<BallController>>& last = ballList.empty() ? stoneMoveList : ballList;
  return last.empty() || last.back()->targetDistance > 0;
}

// On its way back, too, no ball comes nearer to the next one than a ball: who meets a slower one stays behind it. Those that
// begin nearer, because one has just joined, draw apart at once.
void PathController::KeepBallsApart() {
  if (session->IsEnd()) return;
  int count = 0;
  while (count < int(ballList.size()) && ballList[size_t(count)]->distance > 0) count++;
  float more = baseSnapInSpeed * CoreGameTime::deltaTime();
  for (int i = count - 2; i >= 0; i--) {
    BallController* ball = ballList[size_t(i)];
    ball->room = std::min(ball->room + more, session->ballSize);
    float nearest = ballList[size_t(i) + 1]->distance + ball->room;
    if (ball->distance >= nearest) continue;
    Vec3 before = ball->isSnapping ? CalcPositionByDistance(ball->distance) : Vec3();
    ball->distance = nearest;
    if (ball->isSnapping) PlaceJoining(ball, before);
    else Place(ball);
  }
}

// The driven group has reached the one in front of it, or balls have fallen into the hole.
void PathController::CheckContact(const std::vector<BallController*>& fallen) {
  BallController* leading = LeadingBall();
  if (!leading || leading->IndexOnPath < 0) return;
  float touching = session->ballSize + 0.001f;
  BallController* next = BallAt(leading->IndexOnPath + (speedMultiplier >= 0 ? -1 : 1));
  if (next && speedMultiplier >= 0 && leading->distance + touching >= next->targetDistance) UpdateGroup();
  else if (next && speedMultiplier < 0 && leading->distance - touching <= next->targetDistance) UpdateGroup();
  for (BallController* ball : fallen) {
    if (ball->IndexOnPath < 0) continue;
    ball->ball->DestroyColorBall();
    RemoveBall(ball);
    ball->DestroyHolder(true);
    UpdateGroup();
  }
}

// A ball that was shot moves from where it hit into its place, while the others make room. True when it has matched.
bool PathController::SnapIn(BallController* ball) {
  Vec3 before = CalcPositionByDistance(ball->distance);
  ball->distance = MoveTowards(ball->distance, ball->targetDistance, GetNormalMoveBallSpeed(ball));
  ball->snappingTime = std::min(ball->snappingTime + Clock::DeltaTime() * baseSnapInSpeed, 1.0f);
  float insert = std::min(ball->snappingTime, session->ballSize), delta = insert - ball->insertDistance;
  ball->insertDistance = insert;

  if (!ball->IsReplace) {
    constexpr float TOUCHING = 0.01f, SAME_TARGET = 0.05f;
    BallController* behind = ball;
    for (int i = ball->IndexOnPath; i >= 0; i--) {
      BallController* other = ballList[size_t(i)];
      if (std::abs(behind->distance - other->distance) > session->ballSize + TOUCHING) continue;
      if (other != ball) {
        if (std::abs(behind->targetDistance - other->targetDistance) <= session->ballSize + SAME_TARGET)
          other->targetDistance += delta;
        other->distance += delta;
        Place(other);
      }
      behind = other;
    }
  }

  PlaceJoining(ball, before);
  return ball->snappingTime >= 1 && Join(ball);
}

// It is in its place. True when it has matched.
bool PathController::Join(BallController* ball) {
  ball->isSnapping = false;
  CheckSnapNearBalls(ball);
  if (ball->IndexOnPath < 0) return false;
  Ref<BaseGun> gun = ball->gun;
  std::vector<Ref<BallController>> pushed;
  if (isDragonNear && !ball->IsReplace)
    std::ranges::copy_if(ballList, std::back_inserter(pushed), [ball](const Ref<BallController>& other) {
      return other->groupId == ball->groupId && other->IndexOnPath < ball->IndexOnPath;
    });
  bool matched = CheckMatch(ball, false);
  touched = nullptr;
  if (matched && !pushed.empty()) LeaveMouth(pushed);
  if (matched) {
    if (gun) gun->StrikeCount = gun->CachedStrikeCount = gun->StrikeCount + 1;
    session->ShotFailed = false;
    CheckGapClear(ball);
    return true;
  }
  IsGapClear = false;
  if (gun) {
    if (session->ShotFailed) session->FailShotCount++;
    gun->StrikeCount = gun->CachedStrikeCount = 1;
  }
  return false;
}

// Whoever bursts what he has pushed into the mouth has saved the chain: the rest comes out again.
void PathController::LeaveMouth(const std::vector<Ref<BallController>>& pushed) {
  for (const Ref<BallController>& ball : pushed)
    if (ball->IndexOnPath >= 0 && !ball->IsPushBack) ball->targetDistance -= session->ballSize;
  session->delayCheckLose = 0.3f;
}

// The start of its way in travels with the chain, which has taken it on from `before`. Taken through a portal, it is on the road.
void PathController::PlaceJoining(BallController* ball, Vec3 before) {
  Vec3 now = CalcPositionByDistance(ball->distance), way = now - before;
  bool isThrough = way.Length() > session->ballSize;
  ball->SnapInStartPos = isThrough ? now : ball->SnapInStartPos + way;
  Vec3 seen = Lerp(ball->SnapInStartPos, now, ball->snappingTime);
  ball->object->SetLocalPosition({seen.x, seen.y, DepthAt(ball->distance)});
}

// ---- The head

void PathController::UpdateHead() {
  if (dragonHead) dragonHead->SetCollider(!ballList.empty());  // that of a cleared chain is in nobody's way
  if (ballList.empty()) return SetAtMouth(false);
  if (session->IsWin() || !useDragonHead || !dragonHead || LevelStop::Any(eStop::Colours)) return;
  BallController* first = ballList.front();
  float wanted = first->distance + dragonHeadOffset;
  if (isScrolled && wanted < headDistance - 0.3f) PlayHead("Run2");
  float& at = dragonHead->distance;
  if (at >= wanted) at = MoveTowards(at, wanted, GetNormalMoveBallSpeed(first));
  else at = wanted - at <= 20 ? wanted : at + 20;

  Vec3 place = CalcPositionByDistance(at);
  Object* head = dragonHead->object;
  head->SetPosition({place.x, place.y, DepthAt(at)});
  head->SetAngle(GetAngleByDistance(at) + 90);
  // It grows out of the start.
  dragonHead->Duck(IsNearlyGone());
  head->SetLocalScale(Clamp01(at / session->ballSize) * dragonHead->size);
  dragonHead->SetLayer(CalcLayerAround(at));

  if (!session->ignoreHole) {
    SetAtMouth(wanted >= totalLength - AT_HOLE);
  } else if (wanted >= totalLength - 0.001f) {
    first->ball->DestroyColorBall();
    RemoveBall(first);
    first->DestroyHolder(true);
    UpdateGroup();
    if (ballList.empty()) session->CheckResult(isBotPath);
  }
  if (portalDistance.empty() || IsNearPortal(wanted) == isNearPortal) return;
  isNearPortal = !isNearPortal;
  dragonHead->SetMask(isNearPortal ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);
}

// A level that goes on after its end asks again.
void PathController::SetAtMouth(bool there) {
  if (there == isDragonNear || session->IsEnd()) return;
  isDragonNear = there;
  CalmHead();
  if (!there) return;
  endGate->HideFlag();
  session->StartRoutine(session->CheckGameoverOnHeadReachTheHole(this));
}

// ---- Stones at the head leave the chain

void PathController::UpdateStoneBall() {
  auto isStone = [](const BallController* ball) { return ball && ball->fixedBallInfo.style == BallStyle::Stone; };
  if (isStone(BallAt(0))) {
    while (isStone(BallAt(0))) {
      BallController* stone = ballList.front();
      static_cast<StoneBall*>(stone->ball.Get())->ChangeToRunState();
      stone->SetCollider(false);
      RemoveBall(stone);
      stoneMoveList.push_back(stone);
    }
    stonesRoll = SpecialAction::Begin();
    UpdateGroup();
  }
  if (stoneMoveList.empty()) return;
  float time = CoreGameTime::deltaTime();
  float advance = time * (IsPushing() && speedMultiplier > 0 ? 25 : 10);
  float limit = (IsPushing() ? 100.0f : 40.0f) * time * session->stoneSpeedScale;
  std::vector<Ref<BallController>> ended;
  for (size_t i = 0; i < stoneMoveList.size(); i++) {
    BallController* stone = stoneMoveList[i];
    if (i > 0 && stoneMoveList[i - 1]->distance < session->ballSize) continue;
    stone->targetDistance += advance;
    stone->distance = MoveTowards(stone->distance, stone->targetDistance, limit);
    Place(stone);
    stone->FollowPath();
    if (stone->distance > 0.1f) stone->ShowObject();
    if (stone->distance >= totalLength - 0.05f) ended.push_back(stone);
  }
  for (const Ref<BallController>& stone : ended) {
    std::erase_if(stoneMoveList, [&](const Ref<BallController>& each) { return each.Get() == stone.Get(); });
    auto* ball = static_cast<StoneBall*>(stone->ball.Get());
    ball->StopSound();
    ball->PlayEnterHoleSound();
    // Nobody judges the level before this one counts for the goal.
    auto falls = std::make_shared<SpecialAction>(SpecialAction::Begin());
    Tweens::Scale(stone->object, 0, 0.3f).OnComplete(Do(session, [kept = stone, falls] {
      if (kept) kept->DestroyBall({.origin = kept.Get(), .isBot = kept->isDestroyByBot});
      *falls = {};
    }));
  }
  if (stoneMoveList.empty()) stonesRoll = {};
}

// ---- The bug behind the tail

void PathController::MoveBugBall() {
  if (!bugBall || session->IsWin() || session->IsLose()) return;
  float& at = bugBall->lastDistance;
  float before = at;
  if (!ballList.empty()) {
    float speed = IsPushing() || isPushingBack() ? 30.0f : CATCH_UP;
    at = MoveTowards(at, ballList.back()->distance - session->ballSize, speed * CoreGameTime::deltaTime());
  }
  bool seen = at > 0 && at < totalLength;
  bugBall->SetActive(seen);
  if (!seen) return;
  Vec3 place = CalcPositionByDistance(at);
  bugBall->object->SetPosition({place.x, place.y, DepthAt(at)});
  bugBall->RotateContent(GetAngleByDistance(at));
  bugBall->PlayAnim(at == before ? 0.0f : IsPushing() ? 30.0f : 6.0f);
  bugBall->SetLayer(CalcLayerAround(at));
}

#include "gameplay/chain/PathController.h"

#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

// ---- Lists

void PathController::SetPushBackValue(bool on) {
  isPushingBack = on;
  if (on) return;
  pushBackSpeed = 1;
  for (const Ref<BallController>& ball : listPushBack)
    if (ball) ball->IsPushBack = false;
  listPushBack.clear();
}

void PathController::SetSnapBackValue(bool on) {
  isSnappingBack = on;
  if (on) return;
  snapBackSpeed = 1;
  for (const Ref<BallController>& ball : listSnapBack)
    if (ball) ball->IsSnapBack = false;
  listSnapBack.clear();
}

void PathController::AddListPushBack(BallController* ball) {
  if (!ball->IsPushBack) listPushBack.push_back(ball);
  ball->IsPushBack = true;
}
void PathController::AddListSnapBack(BallController* ball) {
  if (!ball->IsSnapBack) listSnapBack.push_back(ball);
  ball->IsSnapBack = true;
}

// ---- A gap between equal colours closes

bool PathController::CheckPushBack(int holderIndex, bool isBot) {
  if (LevelStop::Any(eStop::Colours) || !IsIndexValid(holderIndex)) return false;
  UpdateGroup();
  BallController *front = BallAt(holderIndex - 1), *back = BallAt(holderIndex);
  if (!front || !back || front->ball->ignoreCheckPushBack || back->ball->ignoreCheckPushBack || IsNear(front, back)) return false;
  int group = std::max(front->groupId, back->groupId);
  bool frontCrystal = front->fixedBallInfo.style == BallStyle::Crystall;
  bool backCrystal = back->fixedBallInfo.style == BallStyle::Crystall;
  if (frontCrystal && backCrystal) return false;
  // A crystal shows one colour toward the head and another toward the tail.
  auto sideOf = [](const BallController* crystal, size_t side) {
    const std::vector<int>& sides = crystal->fixedBallInfo.extraParams;
    return side < sides.size() ? BallStyle(sides[side]) : BallStyle::None;
  };
  BallStyle frontColor = frontCrystal ? sideOf(front, 1) : front->fixedBallInfo.clearStyle;
  BallStyle backColor = backCrystal ? sideOf(back, 0) : back->fixedBallInfo.clearStyle;
  if (frontColor != backColor) return false;
  PushBack(group, isBot, !frontCrystal && !backCrystal);
  return true;
}

void PathController::CheckPushBackAround(int index, bool isBot) {
  if (!CheckPushBack(index + 1, isBot)) CheckPushBack(index, isBot);
}

void PathController::CheckPushBackOnPath(bool isBot) {
  if (LevelStop::Any(eStop::Colours)) return;
  for (size_t group = groups.size(); group-- > 1;) {
    if (group >= groups.size()) continue;
    if (CheckPushBack(groups[group].ballHolders.back()->IndexOnPath + 1, isBot)) return;
  }
}

void PathController::PushBack(int frontGroupID, bool isBot, bool checkMatch) {
  isPullBackDue = !session->isMoving() && !session->IsEnd();
  if (!session->isMoving() || frontGroupID < 1 || frontGroupID >= int(groups.size())) return;
  const BallGroup &front = groups[size_t(frontGroupID)], &rear = groups[size_t(frontGroupID) - 1];
  if (session->levelMode == LevelMode::Pvp)
    for (const BallGroup* group : {&front, &rear})
      for (const Ref<BallController>& ball : group->ballHolders) ball->isDestroyByBot = isBot;
  BallController* last = front.ballHolders.back();
  float gap = last->targetDistance - rear.ballHolders.front()->targetDistance - session->ballSize;
  SetPushBackValue(false);
  for (const Ref<BallController>& ball : front.ballHolders) {
    ball->targetDistance -= gap;
    AddListPushBack(ball);
  }
  if (checkMatch) {
    last->needCheckMatchWhenPushBack = true;
    last->delayCheck = 0.01f;
  }
  isPushingBack = true;
  pushBackCount++;
  EasePushBackSpeed(frontGroupID < 2);
  UpdateGroup();
}

void PathController::EasePushBackSpeed(bool isGroupMoving) {
  pushBackTween.Kill();
  pushBackSpeed = pushBackEaseStart;
  const Curve& curve = isGroupMoving && pushBackCount < 2 ? PushBackEaseMovingGroup : PushBackEaseStoppingGroup;
  pushBackTween = Tweens::Value(this, pushBackEaseStart, pushBackEaseEnd, pushBackEaseDuration,
                                [this](float value) { pushBackSpeed = value; });
  if (curve.Empty()) pushBackTween.SetEase(eEase::InQuad);
  else pushBackTween.SetEase(curve);
}

// The group behind goes on meanwhile, and takes the meeting point with it. It never goes back: then the head group does.
void PathController::CalculatePushBackPositions() {
  if (speedMultiplier < 0) return;
  for (const Ref<BallController>& ball : listPushBack)
    if (ball && ball->groupId == 1) ball->targetDistance = Clamp(ball->targetDistance + distanceDiff, 0.0f, ball->distance);
}

// A ball that enters one of two groups while they close up takes place that they had counted on.
void PathController::KeepGroupsApart() {
  for (size_t i = 1; i < groups.size(); i++) {
    const std::vector<Ref<BallController>>& holders = groups[i].ballHolders;
    // A group that bounces back may run into the one behind it.
    float behind = holders.back()->IsSnapBack ? 0 : groups[i - 1].ballHolders.front()->targetDistance;
    float room = session->ballSize;
    for (size_t k = holders.size(); k-- > 0;) {
      BallController* ball = holders[k];
      float& target = ball->targetDistance;
      if (behind > 0 && target > 0) target = std::max(target, behind + room);  // those at the start wait there
      behind = target;
      room = ball->RoomAhead();
    }
  }
}

// After a revive the whole chain goes back by half the path.
void PathController::RevivePushBack() {
  SetPushBackValue(false);
  SetSnapBackValue(false);
  for (const Ref<BallController>& ball : ballList) {
    ball->targetDistance = std::max(0.0f, ball->targetDistance - totalLength * 0.5f);
    ball->needCheckMatchWhenPushBack = false;  // the verdict would wait for it
    AddListPushBack(ball);
  }
  isPushingBack = isPulledOut = true;
  EasePushBackSpeed(false);
  UpdateGroup();
  if (const BallController* leading = LeadingBall()) headDistance = leading->targetDistance;  // no more danger
}

// ---- Groups that were hit bounce back a little, and return

void PathController::SnapBackGroup(int groupIndex) {
  if (!session->isMoving()) return;
  UpdateGroup();
  if (groupIndex < 0 || groupIndex >= int(groups.size()) || IsPushing()) return;
  SetSnapBackValue(false);
  snapBackTween.Kill();
  for (const Ref<BallController>& ball : groups[size_t(groupIndex)].ballHolders) AddListSnapBack(ball);
  if (groupIndex + 1 < int(groups.size()) && groups[size_t(groupIndex) + 1].ballHolders.back()->IsPushBack)
    for (const Ref<BallController>& ball : groups[size_t(groupIndex) + 1].ballHolders) AddListSnapBack(ball);
  groups[size_t(groupIndex)].ballHolders.back()->needUpdateGroupWhenSnapBack = true;
  StartSnapBack();
}

void PathController::StartSnapBack() {
  snapBackTween.Kill();
  snapBackSpeed = snapBackTime = 0;
  isSnappingBack = true;
  snapBackTween = Tweens::Value(this, ConfigSnapBackSpeed, 0.0f, ConfigSnapBackTime, [this](float value) { snapBackSpeed = value; })
                      .SetEase(SnapBackEase)
                      .SetDelay(DelaySnapBack)
                      .SetTarget(object);
}

void PathController::EaseSnapBackSpeed() {
  if (!isSnappingBack) return;
  snapBackTime += CoreGameTime::deltaTime();
  if (snapBackTime < ConfigSnapBackTime + DelaySnapBack) return;
  snapBackTime = 0;
  isSnappingBack = false;
  snapBackTween.Kill();
  snapBackTween = Tweens::Value(this, 0.0f, -1.0f, SnapBackResetTime, [this](float value) { snapBackSpeed = value; })
                      .SetEase(SnapBackResetEase)
                      .SetTarget(object)
                      .OnComplete(Do(this, [this] { SetSnapBackValue(false); }));
}

// Balls that wait at the start stay there.
void PathController::CalculateSnapBackPositions() {
  float step = pathSpeed * moveSpeed * snapBackSpeed * CoreGameTime::deltaTime();
  for (const Ref<BallController>& ball : listSnapBack)
    if (ball && ball->targetDistance > 0) ball->targetDistance = std::max(0.0f, ball->targetDistance - step);
}

// A group that runs into the one behind it takes that along.
void PathController::CheckSnapBackUpdateGroup(BallController* ball) {
  if (!ball->needUpdateGroupWhenSnapBack || !session->isMoving()) return;
  if (isSnappingBack) {
    BallController* behind = BallAt(ball->IndexOnPath + 1);
    if (!behind || std::abs(ball->distance - behind->distance) > session->ballSize) return;
    UpdateGroup();
    const BallGroup& group = groups[size_t(ball->groupId)];
    float target = ball->targetDistance;
    for (const Ref<BallController>& other : group.ballHolders) {
      if (other->IndexOnPath <= ball->IndexOnPath) continue;
      if (other->targetDistance <= 0) break;  // they wait at the start, which is as far back as any goes
      target = std::max(0.0f, target - session->ballSize);
      other->targetDistance = target;
      AddListSnapBack(other);
    }
    group.ballHolders.back()->needUpdateGroupWhenSnapBack = true;
  }
  ball->needUpdateGroupWhenSnapBack = false;
}

// ---- Hardly a ball is left to be seen: the waiting ones rush in

void PathController::CheckAceClear(bool isBot) {
  constexpr int FEW = 5;
  if (IsPushing() || IsRushDue() || session->IsEnd() || int(ballList.size()) <= FEW || ballList[FEW]->distance > 0) return;
  if (isPulledOut) return RushIn();  // nobody has cleared anything
  AnnounceRush();
  Vec3 place = groups.front().ballHolders.front()->object->Position();
  int score = ScoreEarnConfig::I->ShootOnBossScore();
  // "Ace!" is for who has cleared the other chains, too. In a match it would come with nearly each burst.
  auto isSeen = [](const BallController* ball) { return ball->distance > 0; };
  bool isAce = !session->IsPvp() && std::ranges::count_if(session->GetAllBalls(), isSeen) <= FEW;
  ScoreTextType word = isAce ? ScoreTextType::aceClear : ScoreTextType::number;
  session->AddScoreWithText(isBotPath, score, place, word, ScoreTextType::number, 0);
  if (!isBot) {
    float part = PathConfig.acePoint > 0 ? PathConfig.acePoint : session->aceClearScoreFactor;
    LevelBoosters::I->AddBombActivationCounter(part * float(RollixGlobalConfig::I->bombCounterTarget));
  }
}

void PathController::AnnounceRush() {
  constexpr float LOOK = 0.3f;  // seconds, before they come
  untilRush = LOOK;
  beforeRush = BallController::InFlight();
  OnRushDue(this);
}

// Shots that were on their way then still meet what they were aimed at, and so do those that fly when the time has come. Whoever
// goes on shooting puts nothing off.
void PathController::AwaitRush() {
  if (!IsRushDue()) return;
  std::erase_if(beforeRush, [](const Ref<BallController>& shot) { return !shot || !shot->isShootMoving; });
  if (!beforeRush.empty() || session->IsEnd()) return;
  float time = CoreGameTime::deltaTime();
  if (untilRush > time) {
    untilRush -= time;
    return;
  }
  if (session->CurrentGun()->isShooting) return;  // a miner's hook is out
  if (!std::exchange(isRushPutOff, true)) beforeRush = BallController::InFlight();
  if (beforeRush.empty()) RushIn();
}

// Who shoots at a chain that rushes in still meets what he sees: for as long as his ball flies, it hardly moves. That can't go on
// for ever either.
bool PathController::IsHeldUpByShots() {
  if (!isAcePush || patience <= 0 || BallController::InFlight().empty()) return false;
  patience -= CoreGameTime::deltaTime();
  return true;
}

void PathController::RushIn() {
  constexpr float PATIENCE = 1;
  untilRush = 0;
  patience = PATIENCE;
  isRushPutOff = false;
  if (ballList.empty()) return;
  isPullBackDue |= isPushingBack;  // a gap that was closing goes on afterwards
  SetSnapBackValue(false);
  SetPushBackValue(false);
  speedMultiplier = 1;
  isAcePush = true;
  UpdateGroup();
  constexpr float OFTEN = 0.63f;  // 4 dB softer: in a match every few seconds
  CoreGameSound::FromAfar(isBotPath)->PlaySound("Ball_out", session->IsPvp() ? OFTEN : 1);
  OnRushIn(this);
}

void PathController::SwitchStartLengthToAceClearLength() {
  if (PathConfig.aceCount > 0) SetStartLength(PathConfig.aceCount * session->ballSize);
  pushSpeed = PathConfig.aceSpeed > 0 ? PathConfig.aceSpeed : session->defaultPushSpeed;
}

void PathController::PushUp(int index) {
  const BallController* from = BallAt(index);
  if (!from) return;
  float least = from->targetDistance, room = session->ballSize;
  for (int i = index - 1; i >= 0; i--) {
    BallController* ball = ballList[size_t(i)];
    least += room;
    ball->targetDistance = std::max(ball->targetDistance, least);
    room = ball->RoomAhead();
  }
}

// ---- What follows a blow

void PathController::CloseUp(bool isBot, int index) {
  UpdateGroup();
  // The blow may have opened other gaps, too. Where one closes already, its end asks for the next.
  bool isOneClosing = index >= 0 && (CheckPushBack(index, isBot) || isPushingBack);
  if (!isOneClosing) CheckPushBackOnPath(isBot);
  CheckAceClear(isBot);
}

void PathController::Settle(bool isBot, int index) {
  CloseUp(isBot, index);
  session->CheckResult(isBot);
}

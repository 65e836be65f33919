#include "gameplay/chain/PathController.h"

#include "engine/core/Log.h"
#include "framework/util/GameHelper.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

namespace {
BallStyle ColorOf(const BallController* ball) { return ball->fixedBallInfo.clearStyle; }
bool HasChain(const BallController* ball) {
  ExtraObstacleType type = ball->fixedBallInfo.obstacle;
  return ball->obstacle && (type == ExtraObstacleType::ChainOneLayer || type == ExtraObstacleType::ChainTowLayer);
}
}  // namespace

// Runs of balls without a gap, from the rear.
void PathController::UpdateGroup() {
  for (BallGroup& group : groups) group.ballHolders.clear();
  size_t count = 0;
  float gap = session->ballSizeUpdateGroup;
  for (size_t i = ballList.size(); i-- > 0;) {
    BallController* ball = ballList[i];
    bool isLast = i + 1 == ballList.size();
    bool opens = isLast || ball->distance - ballList[i + 1]->distance > gap;
    ball->isApart |= opens && !isLast;
    if (opens && ++count > groups.size()) groups.emplace_back();
    groups[count - 1].ballHolders.push_back(ball);
    ball->groupId = int(count) - 1;
  }
  groups.resize(count);
  for (size_t i = 0; i < count; i++) {
    groups[i].index = int(i);
    std::reverse(groups[i].ballHolders.begin(), groups[i].ballHolders.end());
  }
}

// ---- Matches

bool PathController::CanBeMatched(const BallController* ball) const {
  return ball->ball->canMatch && (!ball->obstacle || ball->obstacle->canMatch);
}

std::vector<BallController*> PathController::GetMatchList(BallController* ball) const {
  std::vector<BallController*> list;
  if (!ball->ball->canMatch) return list;
  list.push_back(ball);
  if (ball->IndexOnPath < 0) return list;
  for (int direction : {-1, 1}) {
    BallController* last = ball;
    while (BallController* next = BallAt(last->IndexOnPath + direction)) {
      if (!CanBeMatched(next) || ColorOf(next) != ColorOf(ball) || !IsNear(next, last) || next->targetDistance <= 0) break;
      list.push_back(next);
      last = next;
    }
  }
  return list;
}

bool PathController::IsInRun(const BallController* ball) const {
  return CanBeMatched(ball) && std::ranges::any_of(std::array{-1, 1}, [&](int side) {
    const BallController* next = BallAt(ball->IndexOnPath + side);
    return next && CanBeMatched(next) && ColorOf(next) == ColorOf(ball) && IsNear(next, ball);
  });
}

std::vector<BallController*> PathController::GetBurst(BallController* ball) const {
  std::vector<BallController*> run;
  if (CanBeMatched(ball)) run = GetMatchList(ball);
  if (run.size() < MATCH || std::ranges::none_of(run, &BallController::isSnapping)) run.clear();
  return run;
}

void PathController::BurstNow(BallController* ball) {
  std::vector<BallController*> burst = GetBurst(ball);
  if (auto shot = std::ranges::find_if(burst, &BallController::isSnapping); shot != burst.end()) Join(*shot);
}

bool PathController::CanMatchOnPushBack(BallController* ball) const {
  BallController* behind = BallAt(ball->IndexOnPath + 1);
  if (!behind) return true;
  if (behind->fixedBallInfo.style == BallStyle::Diamonds) return false;
  return (!behind->obstacle || behind->obstacle->canMatch) && (!ball->obstacle || ball->obstacle->canMatch);
}

bool PathController::CheckMatch(BallController* ball, bool isPushBack) {
  std::vector<BallController*> list = GetMatchList(ball);
  bool isBot = ball->isDestroyByBot;
  pushBack.End();
  if (list.size() < MATCH || (isPushBack && !CanMatchOnPushBack(ball))) {
    CloseUp(isBot);  // the gun asks for the verdict, once it has looked for its next ball
    return false;
  }

  CoreGameSound::FromAfar opponent(isBot);
  CoreGameSound::I->PlayMatch(isBotPath ? 0 : session->ComboCount, ball->gun ? ball->gun->StrikeCount : 0);
  int chained = 0;
  bool fairy = false;
  for (BallController* matched : list) {
    if (HasChain(matched)) chained++;
    else matched->destroyBy = ball;
    BallStyle style = matched->fixedBallInfo.style;
    fairy |= !matched->obstacle && (style == BallStyle::Sprite || style == BallStyle::FairyRandom);
    auto isSide = [matched](const Ref<BallController>& side) { return side.Get() == matched; };
    if (std::any_of(ListGapClearBalls.begin(), ListGapClearBalls.end(), isSide)) ResetGapClear();
  }
  session->GetCoinFarthestCollectDistance(list);
  std::sort(list.begin(), list.end(), [](const BallController* a, const BallController* b) { return a->distance < b->distance; });
  Vec3 place = list[list.size() / 2]->object->Position();
  GameVibration::I->MatchVibration();
  BallStyle color = ColorOf(ball);
  for (BallController* matched : list) {
    matched->isDestroyByBot = isBot;
    CheckInteractNearBall(color, matched);
    float delay = CoreGameRandom::Range(session->matchDelayRange.x, session->matchDelayRange.y);
    matched->DestroyBall({.by = color, .origin = ball, .isBot = isBot, .isQuiet = true, .delay = delay});
  }
  if (!isBotPath) {
    session->ComboCount++;
    int score = ScoreEarnConfig::I->GetComboScore(session->ComboCount, fairy);
    session->AddScoreOnMatch(isBot, score, ball->gun ? ball->gun->StrikeCount : 0, place);
  }
  Settle(isBot);
  if (!isBot) LevelBoosters::I->AddBombActivationCounter(session->GetBombActivationPointByCombo(int(list.size()), chained));
  if (isPushBack && session->IsEnabledPowerByCombo && !isBotPath) OnPathCombo(this, place);
  return true;
}

// A group that was pulled back has met the one behind it.
void PathController::CheckMatchOnPushBack(BallController* ball) {
  if (session->IsEnd() || !session->isMoving() || !ball->needCheckMatchWhenPushBack) return;
  if (std::abs(ball->targetDistance - ball->distance) >= 0.01f) return;
  if (isPushingBack()) {
    CoreGameSound::FromAfar(isBotPath)->PlaySoundOne("hit1");
    OnMeet(ball);
  }
  pushBack.End();
  if (ball->delayCheck > 0) {
    ball->delayCheck -= CoreGameTime::deltaTime();
    return;
  }
  ball->delayCheck = 0;
  ball->needCheckMatchWhenPushBack = false;
  BallController* behind = BallAt(ball->IndexOnPath + 1);
  if (!behind) return;
  int group = ball->groupId;
  bool bounces = !ball->ball->ignoreSnapBackGroup;
  if (ColorOf(ball) == ColorOf(behind) && CheckMatch(ball, true)) {
    if (group < int(groups.size()) && groups[size_t(group)].ballHolders.size() >= MATCH && bounces) SnapBackGroup(group - 1);
    return;
  }
  if (!bounces || ball->groupId >= int(groups.size())) return;
  int place = ball->IndexOnPath - groups[size_t(ball->groupId)].ballHolders.front()->IndexOnPath;
  if (place >= 2) SnapBackGroup(ball->groupId);
}

// One gap closes after the other, and the chain may be faster than those that are pulled back: then it comes to them.
void PathController::CheckMeetings() {
  if (!CanMatchLate()) return;
  for (size_t i = 0; i + 1 < ballList.size(); i++) {
    BallController *ball = ballList[i], *behind = ballList[i + 1];
    if (!ball->isApart || !IsNear(ball, behind)) continue;  // a gap that nobody sees never closes
    if (ball->isSnapping || behind->isSnapping || ball->needCheckMatchWhenPushBack) continue;  // they look themselves
    ball->isApart = false;
    bool isMatch = ColorOf(ball) == ColorOf(behind) && GetMatchList(ball).size() >= MATCH && CanMatchOnPushBack(ball);
    if (isMatch && CheckMatch(ball, true)) return;
  }
}

// So many balls have come out of the gate, the newest one last. Each may be the third one for a shot that waits there.
void PathController::CheckMatchAtGate(BallController* newest, int count) {
  if (newest == lastOut.Get() || !CanMatchLate()) return;
  lastOut = newest;
  for (int last = newest->IndexOnPath, i = last; i >= 0 && i > last - std::max(count, 1); i--) {
    std::vector<BallController*> list = GetMatchList(BallAt(i));
    auto shot = std::ranges::find_if(list, [](const BallController* ball) { return ball->gun && !ball->isSnapping; });
    if (shot != list.end() && list.size() >= MATCH) return void(CheckMatch(*shot, false));
  }
}

bool PathController::CanMatchLate() const { return !session->IsEnd() && session->isMoving() && !LevelStop::Any(eStop::Colours); }

// A shot that went through a gap and still matched.
void PathController::CheckGapClear(BallController* origin) {
  if (!IsGapClear) return;
  std::vector<Ref<BallController>> sides = ListGapClearBalls;
  Vec2 place = GapClearPos;
  ResetGapClear();
  BaseGun* gun = session->CurrentGun();
  if (sides.size() < 2 || !sides[0] || !sides[1] || !gun) return;
  if (!GameHelper::AreLinesIntersecting(origin->object->Position(), gun->object->Position(), sides[0]->object->Position(),
                                        sides[1]->object->Position()))
    return;
  bool isBot = origin->isDestroyByBot;
  int score = ScoreEarnConfig::I->ShootOnBossScore();
  session->AddScoreWithText(isBot, score, place, ScoreTextType::gapClear, ScoreTextType::number, 0);
  if (!isBot)
    LevelBoosters::I->AddBombActivationCounter(session->gapClearScoreFactor * float(RollixGlobalConfig::I->bombCounterTarget));
}

// ---- What balls do to their neighbours

void PathController::CheckSnapNearBalls(BallController* ball) {
  BallController* next = BallAt(ball->IndexOnPath + (ball->IsHitBack ? 1 : -1));
  if (next) InteractOnHit(ball, next);
}

void PathController::InteractOnHit(BallController* origin, BallController* nearBall) {
  if (!IsNear(origin, nearBall)) return;
  if (nearBall->fixedBallInfo.style == BallStyle::Coin) {
    DestroyCoinsWith(nearBall);
    session->ShotFailed = false;
    return;
  }
  if (!nearBall->ball->isDestroyOnHit && !(nearBall->obstacle && nearBall->obstacle->isBreakOnSnap)) return;
  bool isBot = origin->isDestroyByBot;
  if (nearBall->obstacle && nearBall->fixedBallInfo.obstacle == ExtraObstacleType::Ice) {
    if (ColorOf(nearBall) == ColorOf(origin)) nearBall->DestroyBall({.origin = origin, .isHit = true, .isBot = isBot});
    return;
  }
  touched = nearBall;
  nearBall->DestroyBall({.origin = origin, .isHit = true, .isBot = isBot});
  UpdateGroup();
  session->ShotFailed = false;
}

void PathController::CheckInteractNearBall(BallStyle shootBallType, BallController* ball) {
  int index = ball->IndexOnPath;
  if (index < 0) return;  // the match of another one has taken it along
  BallController* behind = BallAt(index + 1);
  BallController* ahead = BallAt(index - 1);
  for (BallController* nearBall : {behind, ahead}) {
    if (!nearBall || nearBall == touched.Get() || nearBall->IndexOnPath < 0 || !IsNear(ball, nearBall) ||
        !nearBall->ball->isDestroyOnNearMatch)
      continue;
    UpdateGroup();
    nearBall->NearBallMatch(nearBall == behind, ball, shootBallType);
  }
}

void PathController::DestroyCoinsWith(BallController* coin) {
  auto isNext = [this](const BallController* ball, const BallController* last) {
    return ball && ball->distance > 0 && ball->fixedBallInfo.style == BallStyle::Coin && IsNear(ball, last);
  };
  std::vector<BallController*> coins = {coin};
  int front = coin->IndexOnPath;
  for (int direction : {-1, 1}) {
    BallController* last = coin;
    for (BallController* next; isNext(next = BallAt(last->IndexOnPath + direction), last); last = next) coins.push_back(next);
    if (direction < 0) front = last->IndexOnPath;
  }
  bool isBot = coin->isDestroyByBot;
  for (BallController* each : coins) each->DestroyBall({.by = BallStyle::Coin, .origin = coin, .isBot = isBot});
  CloseUp(isBot, front);
}

void PathController::DestroyBall(BallStyle shootBallType, BallController* ball, BallController* agent) {
  ball->DestroyBall({.by = shootBallType, .origin = agent, .isBot = agent->isDestroyByBot});
  UpdateGroup();
}

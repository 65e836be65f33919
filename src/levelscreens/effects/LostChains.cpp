// LostChains.cpp: moves the balls of lost chains into their holes, and back.
#include "levelscreens/effects/LostChains.h"

#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/map/Gates.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

FIELDS_OF(LostChains, Optional(swallowFx), rushStart, rushGain, rushTime)

namespace {
// The bug follows its chain, and disappears in the hole behind it.
void MoveBug(const PathController* path, float distance) {
  BugBall* bug = path->bugBall;
  bug->lastDistance = distance;
  bug->object->SetPosition(path->CalcPositionByDistance(distance));
  bug->RotateContent(path->GetAngleByDistance(distance));
  bug->SetActive(distance < path->totalLength);
}

// Only its parts are hidden, since the path still plays clips on the head itself.
void ShowHead(const PathController* path, bool isSeen) {
  if (!path->dragonHead) return;
  for (Object* part : path->dragonHead->object->Children()) part->SetActive(isSeen);
}
}  // namespace

bool LostChains::LostBall::IsStillThere() const { return ball && ball->IndexOnPath >= 0 && ball->life == life; }

void LostChains::Forget() {
  lost.clear();
  pulledOut.clear();
}

// ---- Into the hole

Routine LostChains::CRRushIn() {
  constexpr float SECONDS_UNTIL_POPUP = 0.25f;
  lost.clear();
  std::vector<RushingChain> chains;
  for (const Ref<PathController>& path : RollixController::I->curveControllers) {
    if (!path->isDragonNear()) continue;
    chains.push_back(Note(path));
    if (path->endGate && path->endGate->animator) path->endGate->animator->Play("Bite", true);
  }
  if (lost.empty()) co_return;

  const SpecialAction popupsWait = SpecialAction::Begin();
  float time = 0;
  bool isAnyLeft = true;
  while (isAnyLeft && !lost.empty()) {
    const float seconds = CoreGameTime::deltaTime();
    time += seconds;
    sinceSwallow += seconds;
    isAnyLeft = false;
    for (const RushingChain& chain : chains) {
      const float speed = rushStart + chain.gain * time;
      if (Rush(chain.path, speed * seconds)) isAnyLeft = true;
    }
    co_await NextFrame();
  }
  co_await Seconds(SECONDS_UNTIL_POPUP);
}

// Notes the places of all balls that have come out, and works out how much faster the chain has to become in a second, so
// that the last of them is gone after `rushTime`.
LostChains::RushingChain LostChains::Note(PathController* path) {
  const size_t first = lost.size();
  for (const Ref<BallController>& ball : path->ballList)
    if (ball->distance > 0) lost.push_back({.path = path, .ball = ball, .life = ball->life, .distance = ball->distance});
  const size_t count = lost.size() - first;
  for (size_t i = 0; i < count; i++) lost[first + i].turn = float(i) / float(count);

  const float wayOfLast = count > 0 ? path->totalLength - lost.back().distance : 0;
  return {.path = path, .gain = std::max(rushGain, 2 * (wayOfLast - rushStart * rushTime) / (rushTime * rushTime))};
}

// Moves the chain on. Returns false when all of it is gone.
bool LostChains::Rush(PathController* path, float step) {
  const float end = path->totalLength - 0.001f;  // The path would destroy balls that are farther.
  bool hasSwallowed = false, isAnyLeft = false;
  for (const Ref<BallController>& ball : path->ballList) {
    if (ball->distance <= 0) break;
    if (ball->distance >= end) continue;
    ball->distance = std::min(ball->distance + step, end);
    const bool isInHole = ball->distance >= end;
    if (isInHole) hasSwallowed = true;
    else isAnyLeft = true;
    const Vec3 place = path->CalcPositionByDistance(ball->distance);
    ball->object->SetLocalPosition({place.x, place.y, ball->object->LocalPosition().z});
    ball->object->SetLocalScale(isInHole ? 0.0f : 1.0f);
  }
  if (path->bugBall && path->bugBall->lastDistance > 0) MoveBug(path, path->bugBall->lastDistance + step);
  if (hasSwallowed) SwallowBall(path);
  return isAnyLeft;
}

// Several balls may come within a moment: not each of them is heard.
void LostChains::SwallowBall(PathController* path) {
  constexpr float SECONDS_BETWEEN = 0.09f;
  ShowHead(path, false);
  if (sinceSwallow < SECONDS_BETWEEN) return;
  sinceSwallow = 0;
  CoreGameSound::FromAfar(path->isBotPath)->PlayFalling("OverTake2");
  if (swallowFx) GamePoolManager::SpawnFx(swallowFx.Get(), path->endGate->HolePosition());
}

// ---- Out of it

void LostChains::LateUpdate() {
  const bool doesLevelGoOn = !RollixController::I->IsLose();
  if (!lost.empty() && doesLevelGoOn) PullOut();
  if (!pulledOut.empty()) ShowPulledOut();
}

void LostChains::PullOut() {
  for (const LostBall& lostBall : lost) {
    if (!lostBall.IsStillThere()) continue;
    lostBall.ball->distance = lostBall.distance;
    lostBall.ball->object->SetLocalScale(1.0f);
  }
  pulledOut = std::move(lost);
  lost.clear();
  sincePulled = 0;
  for (const Ref<PathController>& path : RollixController::I->curveControllers) {
    ShowHead(path, true);
    if (!path->ballList.empty()) {
      if (path->dragonHead) path->dragonHead->distance = path->ballList.front()->distance;
      if (path->bugBall) path->bugBall->lastDistance = path->ballList.back()->distance - RollixController::I->ballSize;
      path->UpdateGroup();  // In the hole all balls lay at one place, and so were one group.
    }
    if (path->endGate && path->endGate->animator) path->endGate->animator->Play("Gate2 Idle");
  }
}

static constexpr float SECONDS_OF_PULLING_OUT = 0.45f;  // for the whole chain

// The balls are at their places already, so the player can shoot at them. Their looks are seen to come out of the hole, the
// first ball first.
void LostChains::ShowPulledOut() {
  sincePulled += CoreGameTime::deltaTime();
  for (const LostBall& lostBall : pulledOut) ShowPulledOut(lostBall);
  if (sincePulled >= SECONDS_OF_PULLING_OUT) pulledOut.clear();
}

void LostChains::ShowPulledOut(const LostBall& lostBall) {
  constexpr float SECONDS_OF_BALL = 0.2f;
  const PathController* path = lostBall.path;
  const float start = (SECONDS_OF_PULLING_OUT - SECONDS_OF_BALL) * lostBall.turn;
  const float part = EaseValue(Clamp01((sincePulled - start) / SECONDS_OF_BALL), eEase::OutQuad);
  auto place = [path, part](Object* look, float distance) {
    const Vec2 onWay = path->CalcPositionByDistance(Lerp(path->totalLength, distance, part));
    if (part < 1) look->SetPosition({onWay.x, onWay.y, look->Position().z});
    else look->SetLocalPosition({0, 0, look->LocalPosition().z});
  };
  // The head comes with the first ball, even if that has burst meanwhile.
  const bool isFirst = lostBall.turn == 0;
  if (isFirst && path->dragonHead)
    for (Object* look : path->dragonHead->object->Children()) place(look, path->dragonHead->distance);

  if (!lostBall.IsStillThere()) return;
  BallController* ball = lostBall.ball;
  place(ball->content, ball->distance);
  ball->content->SetLocalScale(part > 0 ? 1.0f : 0.0f);
  if (ball->ShadowRenderer) ball->ShadowRenderer->SetActive(part >= 1 && ball->ball->hasShadow);
  if (ball->obstacle) place(ball->obstacle->object, ball->distance);
}

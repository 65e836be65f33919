// LevelEffects.cpp: what is seen when a chain comes, is joined, is beaten, or is lost.
#include "gameplay/interface/LevelEffects.h"

#include "engine/animation/Tween.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(LevelEffects, Optional(insertFx), Optional(winFx), Optional(raysFx), Optional(swallowFx), Optional(gateFx),
          Optional(rushGateFx), Optional(rushFx), frequentFx, scenery, rushStart, rushGain, rushTime)
FIELDS_OF(BallTint, alpha)

namespace {
// The ball is pressed together, and springs back.
void Squeeze(BallController* ball, float scale, float seconds) {
  constexpr float SWING = 3;
  Tweens::Kill(ball->content);
  ball->content->SetLocalScale(scale);
  Tweens::Scale(ball->content, 1, seconds).SetEase(eEase::OutBack, SWING);
}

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

void LevelEffects::OnEnable() {
  Listen(BallController::OnInserted, &LevelEffects::OnInserted);
  Listen(PathController::OnMeet, &LevelEffects::OnMeet);
  Listen(PathController::OnRushDue, &LevelEffects::OnRushDue);
  Listen(PathController::OnRushIn, &LevelEffects::OnRushIn);
  Listen(LevelEvents::OnLevelLoaded, &LevelEffects::OnLevelLoaded);
  Listen(LevelEvents::OnPreWin, &LevelEffects::OnPreWin);
  Listen(LevelEvents::OnPreLose, &LevelEffects::OnPreLose);
  Listen(LevelEvents::OnClearLevel, &LevelEffects::OnClearLevel);
}

// ---- The chain comes out

void LevelEffects::OnLevelLoaded() {
  constexpr int COPIES = 8;
  hasStarted = false;
  for (const Ref<Object>& fx : frequentFx) GamePoolManager::FxPool()->Prepare(fx.Get(), COPIES);
  ShowScenery();
}

void LevelEffects::ShowScenery() {
  if (shownScenery) GamePoolManager::FxPool()->Despawn(shownScenery);
  shownScenery = nullptr;
  const SpriteRenderer* background = RollixController::I->background;
  // In a space quest a galaxy hides the background.
  const bool isBackgroundSeen = background->sprite && !RollixController::I->hasShowBackgroundGalaxy;
  if (!isBackgroundSeen) return;
  const Ref<Object>* moving = scenery.Find(background->sprite->name);
  if (moving) shownScenery = GamePoolManager::FxPool()->Spawn(moving->Get(), background->object);
}

void LevelEffects::Update() {
  const auto& paths = RollixController::I->curveControllers;
  const bool isComingOut = !paths.empty() && paths[0]->isScrolled;
  if (!hasStarted && isComingOut) ShowStart();
}

void LevelEffects::ShakeGate(const StartGateController* gate) {
  constexpr float SECONDS = 0.5f;
  constexpr Vec3 STRENGTH = {0.05f, 0.05f, 0};
  constexpr int VIBRATO = 14;
  if (!gate) return;
  Tweens::Kill(gate->object);
  gate->object->SetLocalScale(1.0f);
  Tweens::Shake(gate->object, SECONDS, STRENGTH, VIBRATO);
  if (gateFx) GamePoolManager::SpawnFx(gateFx.Get(), gate->object->Position());
}

void LevelEffects::ShowStart() {
  hasStarted = true;
  for (const Ref<StartGateController>& gate : RollixController::I->startGateList) ShakeGate(gate);
}

// ---- Waiting balls rush in

// It is announced: the gate rattles, and the head gets ready.
void LevelEffects::OnRushDue(PathController* path) {
  path->PlayHead("Ready");
  ShakeGate(path->startGate);
  if (rushGateFx && path->startGate) GamePoolManager::SpawnFx(rushGateFx.Get(), path->startGate->object->Position());
  CoreGameSound::FromAfar(path->isBotPath)->PlaySound("GateRattle");
}

Routine LevelEffects::CRRush(Ref<PathController> path) {
  constexpr float SECONDS_BETWEEN_DUST = 0.07f;
  path->PlayHead("Rush");
  CoreGameSound::FromAfar(path->isBotPath)->PlaySound("Ball_in");
  float time = 0, timeOfNextDust = 0;
  while (path && path->isAcePush()) {
    time += CoreGameTime::deltaTime();
    if (time >= timeOfNextDust && rushFx && path->IsDriven()) {
      timeOfNextDust = time + SECONDS_BETWEEN_DUST;
      RaiseDust(*path);
    }
    co_await NextFrame();
  }
  if (path) path->CalmHead();
}

// At the first ball, and at a random one.
void LevelEffects::RaiseDust(const PathController& path) {
  const auto seenBalls = std::ranges::count_if(path.ballList, [](const Ref<BallController>& ball) { return ball->distance > 0; });
  const int randomIndex = Random::Engine().Range(0, std::max(int(seenBalls), 1));
  for (int index : {0, randomIndex}) GamePoolManager::SpawnFx(rushFx.Get(), path.BallAt(index)->object->Position());
}

// ---- Balls touch

// A shot has joined the chain. It is pressed together, and its neighbors a little less.
void LevelEffects::OnInserted(BallController* ball) {
  constexpr float SCALE = 0.8f, SECONDS = 0.25f, SCALE_OF_NEIGHBOR = 0.88f, SECONDS_OF_NEIGHBOR = 0.3f;
  const PathController* path = ball->PathController;
  Squeeze(ball, SCALE, SECONDS);
  for (int side : {-1, 1}) {
    BallController* neighbor = path->BallAt(ball->IndexOnPath + side);
    if (neighbor && path->IsNear(neighbor, ball)) Squeeze(neighbor, SCALE_OF_NEIGHBOR, SECONDS_OF_NEIGHBOR);
  }
  if (insertFx) GamePoolManager::SpawnFx(insertFx.Get(), ball->object->Position());
}

// A gap has closed. `ball` is the last one of the front group.
void LevelEffects::OnMeet(BallController* ball) {
  constexpr float SCALE_OF_TOUCHING = 0.8f, SCALE_OF_NEXT = 0.9f, SECONDS = 0.28f;
  const PathController* path = ball->PathController;
  auto squeezeAt = [path, ball](int offset, float scale) {
    BallController* squeezed = path->BallAt(ball->IndexOnPath + offset);
    if (squeezed) Squeeze(squeezed, scale, SECONDS);
  };
  squeezeAt(0, SCALE_OF_TOUCHING);
  squeezeAt(1, SCALE_OF_TOUCHING);
  squeezeAt(-1, SCALE_OF_NEXT);
  squeezeAt(2, SCALE_OF_NEXT);
}

// ---- Won

void LevelEffects::OnPreWin() { Celebrate(RollixController::I->winner.Get()); }

// In a match the opponent's gun may have won. Then there is no confetti.
void LevelEffects::Celebrate(BaseGun* gun) {
  const bool hasOpponentWon = gun == RollixController::I->OpponentGun.Get();
  if (winFx && !hasOpponentWon) GamePoolManager::SpawnFx(winFx.Get(), {});
  if (!gun) return;
  gun->PlayWinAnimation();
  if (raysFx) GamePoolManager::SpawnFx(raysFx.Get(), gun->object->Position());
}

// ---- Lost

// A chain that has reached its hole runs into it. The balls are only moved, not destroyed: if the player buys a chance to go
// on, PullOut puts them back.
void LevelEffects::OnPreLose() {
  const RollixController* session = RollixController::I;
  if (session->winner) Celebrate(session->winner.Get());
  if (session->LoseReason != eLoseReason::UpToTheHole) return;
  if (session->IsPvp()) {
    const bool isOpponentsChain = session->HasWonMatch();
    CoreGameSound::FromAfar(isOpponentsChain)->PlaySound("OverTake2");
    return;
  }
  lost.clear();
  for (const Ref<PathController>& path : session->curveControllers) {
    if (!path->isDragonNear) continue;
    NoteLostBalls(path);
    if (path->endGate && path->endGate->animator) path->endGate->animator->Play("Bite", true);
  }
  if (!lost.empty()) StartRoutine(CRLost());
}

void LevelEffects::NoteLostBalls(PathController* path) {
  const size_t first = lost.size();
  for (const Ref<BallController>& ball : path->ballList)
    if (ball->distance > 0) lost.push_back({.path = path, .ball = ball, .life = ball->life, .distance = ball->distance});
  const size_t count = lost.size() - first;
  for (size_t i = 0; i < count; i++) lost[first + i].turn = float(i) / float(count);
}

Routine LevelEffects::CRLost() {
  constexpr float SECONDS_UNTIL_POPUP = 0.25f;
  struct RushingChain {
    Ref<PathController> path;
    float gain;
  };
  const SpecialAction popupsWait = SpecialAction::Begin();
  std::vector<RushingChain> chains;
  for (const Ref<PathController>& path : RollixController::I->curveControllers)
    if (path->isDragonNear) chains.push_back({path, GainFor(path)});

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

// How much faster the chain has to become in a second, so that its last ball is gone after `rushTime`.
float LevelEffects::GainFor(const PathController* path) const {
  float wayOfLast = 0;
  for (const Ref<BallController>& ball : path->ballList)
    if (ball->distance > 0) wayOfLast = path->totalLength - ball->distance;
  return std::max(rushGain, 2 * (wayOfLast - rushStart * rushTime) / (rushTime * rushTime));
}

// Moves the chain on. Returns false when all of it is gone.
bool LevelEffects::Rush(PathController* path, float step) {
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
void LevelEffects::SwallowBall(PathController* path) {
  constexpr float SECONDS_BETWEEN = 0.09f;
  ShowHead(path, false);
  if (sinceSwallow < SECONDS_BETWEEN) return;
  sinceSwallow = 0;
  CoreGameSound::FromAfar(path->isBotPath)->PlayFalling("OverTake2");
  if (swallowFx) GamePoolManager::SpawnFx(swallowFx.Get(), path->endGate->HolePosition());
}

// ---- The level goes on after all

// This comes after all Updates of the frame. So the chains are whole again before they move for the first time.
void LevelEffects::LateUpdate() {
  const bool doesLevelGoOn = !RollixController::I->IsLose();
  if (!lost.empty() && doesLevelGoOn) PullOut();
  if (!pulledOut.empty()) ShowPulledOut();
}

void LevelEffects::PullOut() {
  for (const LostBall& lostBall : lost) {
    BallController* ball = lostBall.ball;
    if (!ball || ball->IndexOnPath < 0) continue;
    ball->distance = lostBall.distance;
    ball->object->SetLocalScale(1.0f);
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
void LevelEffects::ShowPulledOut() {
  sincePulled += CoreGameTime::deltaTime();
  for (const LostBall& lostBall : pulledOut) ShowPulledOut(lostBall);
  if (sincePulled >= SECONDS_OF_PULLING_OUT) pulledOut.clear();
}

void LevelEffects::ShowPulledOut(const LostBall& lostBall) {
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

  BallController* ball = lostBall.ball;
  const bool isStillThere = ball && ball->IndexOnPath >= 0 && ball->life == lostBall.life;
  if (!isStillThere) return;
  place(ball->content, ball->distance);
  ball->content->SetLocalScale(part > 0 ? 1.0f : 0.0f);
  if (ball->ShadowRenderer) ball->ShadowRenderer->SetActive(part >= 1 && ball->ball->hasShadow);
  if (ball->obstacle) place(ball->obstacle->object, ball->distance);
}

// This object stays when a level goes, and must forget the level's balls.
void LevelEffects::OnClearLevel() {
  StopAllRoutines();
  lost.clear();
  pulledOut.clear();
}

// ---- BallTint

void BallTint::OnEnable() {
  const BaseBall* ball = object->GetInParents<BaseBall>();
  if (!ball || !ball->owner || !IsColor(ball->owner->fixedBallInfo.clearStyle)) return;
  const auto& configs = RollixGlobalConfig::I->ballBreakConfigs;
  const auto color = size_t(ball->owner->fixedBallInfo.clearStyle);
  if (color >= configs.size()) return;
  for (ParticleSystem* particles : object->GetAll<ParticleSystem>()) particles->startColor = configs[color].color.WithAlpha(alpha);
}

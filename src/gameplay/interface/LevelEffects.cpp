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
constexpr float BETWEEN_SWALLOWS = 0.09f;  // seconds between two puffs of the hole
constexpr float BEFORE_POPUP = 0.25f;      // seconds, with the chain gone
constexpr float PULLED_OUT = 0.45f;        // seconds, until all of it is out again

// Gives way and springs back.
void Bump(BallController* ball, float scale, float seconds) {
  Tweens::Kill(ball->content);
  ball->content->SetLocalScale(scale);
  Tweens::Scale(ball->content, 1, seconds).SetEase(eEase::OutBack, 3);
}

// Behind its chain, and into the hole at last.
void MoveBug(const PathController* path, float distance) {
  BugBall* bug = path->bugBall;
  bug->lastDistance = distance;
  bug->object->SetPosition(path->CalcPositionByDistance(distance));
  bug->RotateContent(path->GetAngleByDistance(distance));
  bug->SetActive(distance < path->totalLength);
}

// Its path still plays clips on it.
void ShowHead(const PathController* path, bool seen) {
  if (path->dragonHead)
    for (Object* part : path->dragonHead->object->Children()) part->SetActive(seen);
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

// ---- The opening

void LevelEffects::OnLevelLoaded() {
  constexpr int READY = 8;
  hasStarted = false;
  for (const Ref<Object>& fx : frequentFx) GamePoolManager::FxPool()->Prepare(fx.Get(), READY);
  const SpriteRenderer* background = RollixController::I->background;
  bool isSeen = background->sprite && !RollixController::I->hasShowBackgroundGalaxy;  // no fish among the stars
  const Ref<Object>* moving = isSeen ? scenery.Find(background->sprite->name) : nullptr;
  if (shownScenery) GamePoolManager::FxPool()->Despawn(shownScenery);
  shownScenery = moving ? GamePoolManager::FxPool()->Spawn(moving->Get(), background->object) : nullptr;
}

void LevelEffects::ShakeGate(const StartGateController* gate) {
  if (!gate) return;
  Tweens::Kill(gate->object);
  gate->object->SetLocalScale(1.0f);
  Tweens::Shake(gate->object, 0.5f, {0.05f, 0.05f, 0}, 14);
  if (gateFx) GamePoolManager::SpawnFx(gateFx.Get(), gate->object->Position());
}

void LevelEffects::ShowStart() {
  hasStarted = true;
  for (const Ref<StartGateController>& gate : RollixController::I->startGateList) ShakeGate(gate);
}

// ---- Waiting balls rush in: the gate rattles, the head gets ready, and then all of them raise dust

void LevelEffects::OnRushDue(PathController* path) {
  path->PlayHead("Ready");
  ShakeGate(path->startGate);
  if (rushGateFx && path->startGate) GamePoolManager::SpawnFx(rushGateFx.Get(), path->startGate->object->Position());
  CoreGameSound::FromAfar(path->isBotPath)->PlaySound("GateRattle");
}

Routine LevelEffects::CRRush(Ref<PathController> path) {
  constexpr float BETWEEN = 0.07f;
  path->PlayHead("Rush");
  CoreGameSound::FromAfar(path->isBotPath)->PlaySound("Ball_in");
  for (float time = 0, next = 0; path && path->isAcePush(); co_await NextFrame()) {
    time += CoreGameTime::deltaTime();
    if (time < next || !rushFx || !path->IsDriven()) continue;
    next = time + BETWEEN;
    // Along all of it, the foremost most of all.
    int seen = int(std::ranges::count_if(path->ballList, [](const auto& ball) { return ball->distance > 0; }));
    for (int at : {0, Random::Engine().Range(0, std::max(seen, 1))})
      GamePoolManager::SpawnFx(rushFx.Get(), path->BallAt(at)->object->Position());
  }
  if (path) path->CalmHead();
}

// ---- A ball enters the chain

void LevelEffects::OnInserted(BallController* ball) {
  Bump(ball, 0.8f, 0.25f);
  for (int side : {-1, 1})
    if (BallController* beside = ball->PathController->BallAt(ball->IndexOnPath + side);
        beside && ball->PathController->IsNear(beside, ball))
      Bump(beside, 0.88f, 0.3f);
  if (insertFx) GamePoolManager::SpawnFx(insertFx.Get(), ball->object->Position());
}

void LevelEffects::OnMeet(BallController* ball) {
  // The two that touch, and those that press on them.
  constexpr std::pair<int, float> GIVE[] = {{0, 0.8f}, {1, 0.8f}, {-1, 0.9f}, {2, 0.9f}};
  const PathController* path = ball->PathController;
  for (auto [place, scale] : GIVE)
    if (BallController* each = path->BallAt(ball->IndexOnPath + place)) Bump(each, scale, 0.28f);
}

// ---- Won

void LevelEffects::OnPreWin() { Celebrate(RollixController::I->winner.Get()); }

// In a match this may be the other player's.
void LevelEffects::Celebrate(BaseGun* gun) {
  if (winFx && gun != RollixController::I->OpponentGun.Get()) GamePoolManager::SpawnFx(winFx.Get(), {});
  if (!gun) return;
  gun->PlayWinAnimation();
  if (raysFx) GamePoolManager::SpawnFx(raysFx.Get(), gun->object->Position());
}

// ---- Lost: the chain runs into the hole. It only looks so: whoever goes on after all gets it back as it was.

void LevelEffects::OnPreLose() {
  RollixController* session = RollixController::I;
  if (session->winner) Celebrate(session->winner.Get());
  if (session->LoseReason != eLoseReason::UpToTheHole) return;
  if (session->IsPvp()) return void(CoreGameSound::FromAfar(session->HasWonMatch())->PlaySound("OverTake2"));
  lost.clear();
  for (const Ref<PathController>& path : session->curveControllers) {
    if (!path->isDragonNear) continue;
    size_t head = lost.size();
    for (const Ref<BallController>& ball : path->ballList)
      if (ball->distance > 0) lost.push_back({path, ball, ball->life, ball->distance});
    for (size_t i = head; i < lost.size(); i++) lost[i].turn = float(i - head) / float(lost.size() - head);
    if (path->endGate && path->endGate->animator) path->endGate->animator->Play("Bite", true);
  }
  if (!lost.empty()) StartRoutine(CRLost());
}

Routine LevelEffects::CRLost() {
  RollixController* session = RollixController::I;
  SpecialAction acting = SpecialAction::Begin();
  bool running = true;
  std::vector<std::pair<Ref<PathController>, float>> rushing;  // with what each gains
  for (const Ref<PathController>& path : session->curveControllers)
    if (path->isDragonNear) rushing.emplace_back(path, GainFor(path));
  for (float time = 0; running && !lost.empty(); co_await NextFrame()) {
    float step = CoreGameTime::deltaTime();
    time += step;
    sinceSwallow += step;
    running = false;
    for (const auto& [path, gain] : rushing) running |= Rush(path, (rushStart + gain * time) * step);
  }
  co_await Seconds(BEFORE_POPUP);
}

// So that its last ball is gone in time.
float LevelEffects::GainFor(const PathController* path) const {
  float way = 0;
  for (const Ref<BallController>& ball : path->ballList)
    if (ball->distance > 0) way = path->totalLength - ball->distance;
  return std::max(rushGain, 2 * (way - rushStart * rushTime) / (rushTime * rushTime));
}

bool LevelEffects::Rush(PathController* path, float step) {
  float end = path->totalLength - 0.001f;  // beyond it balls are taken off the path
  bool swallows = false, running = false;
  for (const Ref<BallController>& ball : path->ballList) {
    if (ball->distance <= 0) break;
    if (ball->distance >= end) continue;
    ball->distance = std::min(ball->distance + step, end);
    (ball->distance >= end ? swallows : running) = true;
    Vec3 place = path->CalcPositionByDistance(ball->distance);
    ball->object->SetLocalPosition({place.x, place.y, ball->object->LocalPosition().z});
    ball->object->SetLocalScale(ball->distance >= end ? 0.0f : 1.0f);
  }
  if (path->bugBall && path->bugBall->lastDistance > 0) MoveBug(path, path->bugBall->lastDistance + step);
  if (!swallows) return running;
  ShowHead(path, false);
  if (sinceSwallow < BETWEEN_SWALLOWS) return running;
  sinceSwallow = 0;
  CoreGameSound::FromAfar(path->isBotPath)->PlayFalling("OverTake2");
  if (swallowFx) GamePoolManager::SpawnFx(swallowFx.Get(), path->endGate->HolePosition());
  return running;
}

void LevelEffects::Update() {
  const auto& paths = RollixController::I->curveControllers;
  if (!hasStarted && !paths.empty() && paths[0]->isScrolled) ShowStart();
}

// In the frame in which the level goes on: its chains are whole when they next move.
void LevelEffects::LateUpdate() {
  if (!lost.empty() && !RollixController::I->IsLose()) PullOut();
  if (!pulledOut.empty()) ShowPulledOut();
}

// This object outlives the level.
void LevelEffects::OnClearLevel() {
  StopAllRoutines();
  lost.clear();
  pulledOut.clear();
}

void LevelEffects::PullOut() {
  for (const LostBall& each : lost)
    if (each.ball && each.ball->IndexOnPath >= 0) {
      each.ball->distance = each.distance;
      each.ball->object->SetLocalScale(1.0f);
    }
  pulledOut = std::exchange(lost, {});
  sincePulled = 0;
  for (const Ref<PathController>& path : RollixController::I->curveControllers) {
    ShowHead(path, true);
    if (!path->ballList.empty()) {
      if (path->dragonHead) path->dragonHead->distance = path->ballList.front()->distance;
      if (path->bugBall) path->bugBall->lastDistance = path->ballList.back()->distance - RollixController::I->ballSize;
      path->UpdateGroup();  // in the hole all of them were one
    }
    if (path->endGate && path->endGate->animator) path->endGate->animator->Play("Gate2 Idle");
  }
}

// Out of the hole and back to where they are, the foremost first, and its head with it. Only their looks: the balls themselves
// are at their places, for whoever shoots at them already.
void LevelEffects::ShowPulledOut() {
  constexpr float EACH = 0.2f;
  sincePulled += CoreGameTime::deltaTime();
  for (const LostBall& each : pulledOut) {
    const PathController* path = each.path;
    float part = EaseValue(Clamp01((sincePulled - (PULLED_OUT - EACH) * each.turn) / EACH), eEase::OutQuad);
    auto show = [&](Object* look, float distance) {
      Vec2 place = path->CalcPositionByDistance(Lerp(path->totalLength, distance, part));
      if (part < 1) look->SetPosition({place.x, place.y, look->Position().z});
      else look->SetLocalPosition({0, 0, look->LocalPosition().z});
    };
    if (each.turn == 0 && path->dragonHead)  // whatever has become of its first ball
      for (Object* look : path->dragonHead->object->Children()) show(look, path->dragonHead->distance);
    BallController* ball = each.ball;
    if (!ball || ball->IndexOnPath < 0 || ball->life != each.life) continue;
    show(ball->content, ball->distance);
    ball->content->SetLocalScale(part > 0 ? 1.0f : 0.0f);
    if (ball->ShadowRenderer) ball->ShadowRenderer->SetActive(part >= 1 && ball->ball->hasShadow);
    if (ball->obstacle) show(ball->obstacle->object, ball->distance);
  }
  if (sincePulled >= PULLED_OUT) pulledOut.clear();
}

// ---- BallTint

void BallTint::OnEnable() {
  const BaseBall* ball = object->GetInParents<BaseBall>();
  if (!ball || !ball->owner || !IsColor(ball->owner->fixedBallInfo.clearStyle)) return;
  const auto& configs = RollixGlobalConfig::I->ballBreakConfigs;
  auto color = size_t(ball->owner->fixedBallInfo.clearStyle);
  if (color >= configs.size()) return;
  for (ParticleSystem* particles : object->GetAll<ParticleSystem>()) particles->startColor = configs[color].color.WithAlpha(alpha);
}

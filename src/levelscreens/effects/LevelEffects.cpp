// LevelEffects.cpp: what is seen when a chain comes, is joined, or is beaten.
#include "levelscreens/effects/LevelEffects.h"

#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BaseBall.h"
#include "level/bosses/BossFight.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/map/Gates.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Answers events of balls, paths and the level with particles, tweens, sounds and animations. The
// start of the chain is found by polling instead: Update watches the first path, and hasStarted
// lets it show the start once for each loaded level. Longer reactions run as routines of this
// component, so that OnClearLevel can stop them together. BallTint works on its own and colors
// particles as it is enabled.
FIELDS_OF(LevelEffects, Optional(insertFx), Optional(winFx), Optional(raysFx), Optional(gateFx), Optional(rushGateFx),
          Optional(rushFx), frequentFx, scenery, lostChains)
FIELDS_OF(BallTint, alpha)

// The ball is pressed together, and springs back.
static void Squeeze(BallController* ball, float scale, float seconds) {
  constexpr float SWING = 3;
  // A ball can be squeezed again while it still springs back. Without this, two tweens would set
  // its scale at the same time.
  Tweens::Kill(ball->content);
  ball->content->SetLocalScale(scale);
  Tweens::Scale(ball->content, 1, seconds).SetEase(eEase::OutBack, SWING);
}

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
  // This lets Update show the start of the new level. The field is true at first, so nothing is
  // shown before a level has been loaded.
  hasStarted = false;
  for (const Ref<Object>& fx : frequentFx) GamePoolManager::FxPool()->Prepare(fx.Get(), COPIES);
  ShowScenery();
}

void LevelEffects::ShowScenery() {
  // The old scenery goes back before the early return below, so a level without a visible
  // background, or without an entry for its picture, shows none.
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
  // Only the first path is asked, but ShowStart then shakes the gates of all paths.
  const bool isComingOut = !paths.empty() && paths[0]->isScrolled;
  if (!hasStarted && isComingOut) ShowStart();
}

void LevelEffects::ShakeGate(const StartGateController* gate) {
  constexpr float SECONDS = 0.5f;
  constexpr Vec3 STRENGTH = {0.05f, 0.05f, 0};
  constexpr int VIBRATO = 14;
  if (!gate) return;
  // A shake may still be running, for example if a rush is announced soon after the start. It is
  // stopped and the scale set back to 1, so that the new shake starts from full size.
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
  // The path can vanish while the routine waits for the next frame, so the Ref is tested each time
  // before it is used, and once more after the loop.
  while (path && path->isAcePush()) {
    time += CoreGameTime::deltaTime();
    // The clock also runs while the chain isn't driven, so dust rises at once when it is driven
    // again. After that, at least 0.07 seconds of game time lie between two clouds.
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
  // Balls whose distance isn't above 0 don't count, so they don't widen the choice. The limit is
  // at least 1, which keeps the range from being empty. If the random index is 0 too, the first
  // ball gets both clouds.
  const auto seenBalls = std::ranges::count_if(path.ballList, [](const Ref<BallController>& ball) { return ball->distance > 0; });
  const int randomIndex = Random::Engine().Range(0, std::max(int(seenBalls), 1));
  for (int index : {0, randomIndex})
    if (const BallController* ball = path.BallAt(index)) GamePoolManager::SpawnFx(rushFx.Get(), ball->object->Position());
}

// ---- Balls touch

// A shot has joined the chain. It is pressed together, and its neighbors a little less.
void LevelEffects::OnInserted(BallController* ball) {
  constexpr float SCALE = 0.8f, SECONDS = 0.25f, SCALE_OF_NEIGHBOR = 0.88f, SECONDS_OF_NEIGHBOR = 0.3f;
  const PathController* path = ball->PathController;
  Squeeze(ball, SCALE, SECONDS);
  for (int side : {-1, 1}) {
    BallController* neighbor = path->BallAt(ball->IndexOnPath + side);
    // The next ball in the list may lie beyond a gap. Only one that is near the shot gives way to
    // it.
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
  // Offset 1 is the first ball of the rear group. If `ball` has index 4, balls 4 and 5 shrink to
  // 0.8, and balls 3 and 6 to 0.9. Places beyond the ends of the chain are skipped.
  squeezeAt(0, SCALE_OF_TOUCHING);
  squeezeAt(1, SCALE_OF_TOUCHING);
  squeezeAt(-1, SCALE_OF_NEXT);
  squeezeAt(2, SCALE_OF_NEXT);
}

// ---- Won

void LevelEffects::OnPreWin() { StartRoutine(CRCelebrateWin()); }

// The player sees the last boss fall first.
Routine LevelEffects::CRCelebrateWin() {
  co_await Until([] { return !BossFight::IsLastFalling(); });
  Celebrate(RollixController::I->winner.Get());
}

// In a match the opponent's gun may have won. Then there is no confetti.
void LevelEffects::Celebrate(BaseGun* gun) {
  const bool hasOpponentWon = gun == RollixController::I->OpponentGun.Get();
  if (winFx && !hasOpponentWon) GamePoolManager::SpawnFx(winFx.Get(), {});
  if (!gun) return;
  gun->PlayWinAnimation();
  if (raysFx) GamePoolManager::SpawnFx(raysFx.Get(), gun->object->Position());
}

// ---- Lost

void LevelEffects::OnPreLose() {
  const RollixController* session = RollixController::I;
  // A loss can have a winner too, as in a match. That gun celebrates whatever the reason for the
  // loss was, so this comes before the reason is checked.
  if (session->winner) Celebrate(session->winner.Get());
  if (session->LoseReason != eLoseReason::UpToTheHole) return;
  if (session->IsPvp()) {
    // If the player has won the match, the chain in the hole was the opponent's, and the sound
    // comes from afar.
    const bool isOpponentsChain = session->HasWonMatch();
    CoreGameSound::FromAfar(isOpponentsChain)->PlaySound("OverTake2");
    return;
  }
  // The routine is started on this component and not on lostChains, so that StopAllRoutines in
  // OnClearLevel ends it as well.
  StartRoutine(lostChains->CRRushIn());
}

// This object stays when a level goes, and must forget the level's balls.
void LevelEffects::OnClearLevel() {
  // The routines end first, since one of them may still be moving the lost balls that are
  // forgotten next.
  StopAllRoutines();
  lostChains->Forget();
  shownScenery = nullptr;  // It has gone back to its pool.
}

// ---- BallTint

void BallTint::OnEnable() {
  const BaseBall* ball = object->GetInParents<BaseBall>();
  // The style serves as an index into ballBreakConfigs below. Particles without an owning ball,
  // with a style that is no color, or with a color beyond the end of the configs keep the color
  // they have.
  if (!ball || !ball->owner || !IsColor(ball->owner->fixedBallInfo.clearStyle)) return;
  const auto& configs = RollixGlobalConfig::I->ballBreakConfigs;
  const auto color = size_t(ball->owner->fixedBallInfo.clearStyle);
  if (color >= configs.size()) return;
  for (ParticleSystem* particles : object->GetAll<ParticleSystem>()) particles->startColor = configs[color].color.WithAlpha(alpha);
}

// AutoPlayController.cpp: looks for the best shot, and takes it.
#include "gameplay/interface/AutoPlayController.h"

#include "config/BoosterType.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/PvpThinkingTimeBar.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(AutoPlayController, startDelay, thinkingBar)

namespace {
// In a match, the computer's choices belong to the course of the level. When a tester's own gun plays, they don't: its
// record may be repeated without this class, and the level must then draw the same numbers.
Random& Chance() { return Session()->IsPvp() ? Random::Session() : Random::Game(); }
int RollPercent() { return Chance().Range(0, 100); }

Vec3 DirectionOf(float angle) { return Direction(90 - angle); }
}  // namespace

void AutoPlayController::OnEnable() {
  Listen(LevelEvents::OnReady, &AutoPlayController::OnReady);
  Listen(LevelEvents::OnLevelLoaded, &AutoPlayController::OnLevelLoaded);
  Listen(LevelEvents::OnEndLevel, &AutoPlayController::OnEndLevel);
  Listen(LevelEvents::OnClearLevel, &AutoPlayController::OnEndLevel);  // A level that the player quits raises no OnEndLevel.
  Listen(LevelEvents::OnTriggerDangerPoint, &AutoPlayController::OnTriggerDangerPoint);
  Listen(LevelEvents::OnTriggerNearHole, &AutoPlayController::OnTriggerNearHole);
}

void AutoPlayController::OnLevelLoaded() {
  isReady = false;
  target = {};
  boosters.BeginLevel();
  if (!Session()->IsPvp()) gun = Session()->BaseGun;
  StopAllRoutines();
}

void AutoPlayController::OnEndLevel() {
  isReady = false;
  StopAllRoutines();
  if (thinking) GamePoolManager::UI()->Despawn(thinking);
}

void AutoPlayController::OpponentRunAutoPlay(int botLevel) {
  const std::vector<BotLevelConfig>& levels = BotLevelConfigs::I->levels;
  if (levels.empty()) return Log::Warning("The computer's player has no levels");
  boosters.skill = levels[size_t(std::clamp(botLevel, 1, int(levels.size())) - 1)];
  gun = Session()->OpponentGun;
  Log::Info("Opponent Run auto play");
  StopAllRoutines();
  StartRoutine(OpponentCRAuto());
}

void AutoPlayController::RunAutoPlay() {
  Log::Info("Run auto play");
  Session()->isAutoPlay = true;
  StopAllRoutines();
  StartRoutine(CRAuto());
}

void AutoPlayController::Stop() {
  StopAllRoutines();
  Session()->isAutoPlay = false;
}

// ---- Shooting

// The routines only choose a target. The shot leaves here, before anything of this frame moves, as a player's shot does.
void AutoPlayController::Update() {
  const std::optional<Vec3> position = target;
  target = {};
  if (!position || !gun) return;
  gun->Aim(*position);
  gun->Release(*position, false);
  if (!gun->isBot) LevelEvents::OnShoot();
}

void AutoPlayController::Shoot(BallController* ball) {
  direct = ball->object->Position() - gun->object->Position();
  target = ball->object->Position();
}

void AutoPlayController::Shoot(float angle) {
  direct = DirectionOf(angle);
  target = gun->object->Position() + direct;
}

void AutoPlayController::ShootIntoBlanks(const Angles& angles) {
  tryCount = 0;
  Shoot(float(angles.blanks.empty() ? Chance().Range(0, 360) : Chance().Pick(angles.blanks)));
}

bool AutoPlayController::ShootRandomCoin(const BallsByAngle& coins) {
  if (coins.empty()) return false;
  tryCount = 0;
  Shoot(Chance().Pick(coins).second.front());
  return true;
}

Routine AutoPlayController::CRShootAt(Aim aim) {
  constexpr float SECONDS_TO_SWAP = 0.3f;
  tryCount = 0;
  const auto& [angle, balls] = aim.targets.front();
  if (!aim.needsSwap) {
    Shoot(balls.front());
    co_return;
  }
  gun->SwapBall();
  co_await Seconds(SECONDS_TO_SWAP);
  Shoot(float(angle));
}

// ---- Looking for a target

static bool IsGapClosing() {
  return std::ranges::any_of(Session()->curveControllers, [](const Ref<PathController>& path) { return path->isPushingBack(); });
}

Routine AutoPlayController::CRWaitForLevel() {
  co_await Until([] { return Session()->CanShoot() && !IsGapClosing(); });
}

// Grass and sand come first, then a match with the loaded ball, then one with the next ball. For a match, each target has at
// least `leastBalls` balls of the shot's color in a row.
AutoPlayController::Aim AutoPlayController::FindAim(size_t leastBalls) const {
  const RollixController& session = *Session();
  const Vec3 place = gun->object->Position();
  auto findMatches = [&session, place, leastBalls](const BallController* ball) {
    BallsByAngle found;
    if (ball) found = session.GetMatchDict(ball->fixedBallInfo.clearStyle, place, true);
    std::erase_if(found, [leastBalls](const auto& entry) { return entry.second.size() < leastBalls; });
    return found;
  };
  if (BallsByAngle special = session.GetPriorityDict(place); !special.empty()) return {special};
  if (BallsByAngle matches = findMatches(gun->GetCurrentBall()); !matches.empty()) return {matches};
  return {.targets = findMatches(gun->GetNextBall()), .needsSwap = true};
}

bool AutoPlayController::HasFailedTwice() {
  tryCount++;
  return tryCount > 1;
}

// ---- For the computer, in a match

Routine AutoPlayController::OpponentCRAuto() {
  co_await NextFrame();
  co_await Until([this] { return isReady; });
  co_await Seconds(startDelay);
  tryCount = 0;
  while (true) {
    const float pause = float(Random::Session().Range(1, boosters.skill.longestPause + 1)) * boosters.skill.pace;
    ShowThinking(pause);
    co_await Seconds(pause);
    co_await CRWaitForLevel();
    boosters.HelpChain(gun);
    co_await NextFrame();
    co_await CRShootForComputer();
  }
}

void AutoPlayController::ShowThinking(float seconds) {
  const Vec3 aboveGun = gun->object->Position() + Vec3(0, 0.76f, 0);
  if (!IngameMenu::I) return;
  thinking = GamePoolManager::UI()->Spawn(thinkingBar.Get(), IngameMenu::I->words.scoreTextContainer.Get());
  thinking->Get<PvpThinkingTimeBar>()->Init(aboveGun, seconds);
}

Routine AutoPlayController::CRShootForComputer() {
  constexpr size_t BALLS_FOR_MATCH = 2;  // The shot is the third one.
  if (Session()->IsLevelBonus) {
    ShootRandomCoin(Session()->GetCoinDict(gun->object->Position()));
    co_return;
  }
  const Aim aim = FindAim(BALLS_FOR_MATCH);
  if (!aim.targets.empty()) co_await CRShootAt(aim);
  else if (HasFailedTwice()) co_await CheckShootMiss();
}

// Nothing fits. The computer shoots at any ball, uses a booster, or shoots where nothing is hit.
Routine AutoPlayController::CheckShootMiss() {
  constexpr int STEP = 5;
  constexpr float FAR = 30;
  Angles angles;
  for (int angle = 0; angle < 360; angle += STEP) {
    const bool hitsBall = bool(Physics::RayCast(gun->object->Position(), DirectionOf(float(angle)), FAR, Session()->ballMask));
    (hitsBall ? angles.hits : angles.blanks).push_back(angle);
  }
  const BotLevelConfig& skill = boosters.skill;
  if (RollPercent() < skill.triggerMiss && !angles.hits.empty()) Shoot(float(Random::Session().Pick(angles.hits)));
  else if (RollPercent() < skill.triggerBombAndHammer) co_await CRUseBombHammer(angles);
  else ShootIntoBlanks(angles);
}

Routine AutoPlayController::CRUseBombHammer(Angles angles) {
  constexpr float SECONDS_OF_HAMMER = 2, SECONDS_TO_LOAD_BOMB = 0.8f, SECONDS_AFTER_BOMB = 1;
  const BoosterType help = boosters.DrawHelpForGun();
  if (help == BoosterType::Hammer) {
    boosters.UseHammer();
    co_await Seconds(SECONDS_OF_HAMMER);
  } else if (help == BoosterType::ColorBomb) {
    LevelBoosters::I->BotUseBooster(BoosterType::ColorBomb, gun);
    co_await Seconds(SECONDS_TO_LOAD_BOMB);
    Shoot(float(Random::Session().Pick(angles.hits.empty() ? angles.blanks : angles.hits)));
    co_await Seconds(SECONDS_AFTER_BOMB);
  } else {
    ShootIntoBlanks(angles);
  }
}

// ---- For the player, in tests

Routine AutoPlayController::CRAuto() {
  co_await NextFrame();
  gun = Session()->BaseGun;
  co_await Until([this] { return isReady; });
  co_await Seconds(startDelay);
  Session()->isAutoPlay = true;
  tryCount = 0;
  while (true) {
    co_await Seconds(1);
    co_await CRWaitForLevel();
    co_await CRShootForPlayer();
  }
}

Routine AutoPlayController::CRShootForPlayer() {
  constexpr int PERCENT_FOR_COINS = 50;  // Otherwise this turn passes without a shot.
  const bool isCoinLevel = Session()->IsLevelBonus;
  const BallsByAngle coins = Session()->GetCoinDict(gun->object->Position());
  if (isCoinLevel || !coins.empty()) {
    if (isCoinLevel || RollPercent() < PERCENT_FOR_COINS) ShootRandomCoin(coins);
    co_return;
  }
  const Aim aim = FindAim(1);
  if (!aim.targets.empty()) co_await CRShootAt(aim);
  else if (HasFailedTwice()) Shoot(float(Chance().Range(0, 360)));
}

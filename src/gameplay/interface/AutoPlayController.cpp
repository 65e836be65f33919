// AutoPlayController.cpp: looks for the best shot, and uses the computer's boosters.
#include "gameplay/interface/AutoPlayController.h"

#include "config/BoosterType.h"
#include "engine/core/Log.h"
#include "engine/physics/Physics.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/HammerBoosterController.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/PvpThinkingTimeBar.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"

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
  isBotDanger = isNearHole = isReady = false;
  target = {};
  useClockCount = useTntCount = 0;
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
  botConfig = levels[size_t(std::clamp(botLevel, 1, int(levels.size())) - 1)];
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

void AutoPlayController::ShootFirst(const BallsByAngle& found) {
  tryCount = 0;
  Shoot(found.front().second.front());
}

void AutoPlayController::ShootIntoBlanks() {
  tryCount = 0;
  Shoot(float(emptyAngles.empty() ? Chance().Range(0, 360) : Chance().Pick(emptyAngles)));
}

bool AutoPlayController::ShootRandomCoin(const BallsByAngle& coins) {
  if (coins.empty()) return false;
  tryCount = 0;
  Shoot(Chance().Pick(coins).second.front());
  return true;
}

Routine AutoPlayController::CRSwapAndShoot(int angle) {
  constexpr float SECONDS_TO_SWAP = 0.3f;
  tryCount = 0;
  gun->SwapBall();
  co_await Seconds(SECONDS_TO_SWAP);
  Shoot(float(angle));
}

bool AutoPlayController::CheckPushBack() {
  return std::ranges::any_of(Session()->curveControllers, [](const Ref<PathController>& path) { return path->isPushingBack(); });
}

Routine AutoPlayController::WaitForLevel() {
  co_await Until([] { return Session()->CanShoot() && !CheckPushBack(); });
}

// ---- For the computer, in a match

Routine AutoPlayController::OpponentCRAuto() {
  co_await NextFrame();
  co_await Until([this] { return isReady; });
  co_await Seconds(startDelay);
  tryCount = 0;
  while (true) {
    const float pause = float(Random::Session().Range(1, botConfig.longestPause + 1)) * botConfig.pace;
    ShowThinking(pause);
    co_await Seconds(pause);
    co_await WaitForLevel();
    CheckUseClock();
    CheckUseTnt();
    co_await NextFrame();
    co_await CRShootSomething();
  }
}

void AutoPlayController::ShowThinking(float seconds) {
  const Vec3 aboveGun = gun->object->Position() + Vec3(0, 0.76f, 0);
  if (!IngameMenu::I) return;
  thinking = GamePoolManager::UI()->Spawn(thinkingBar.Get(), IngameMenu::I->words.scoreTextContainer.Get());
  thinking->Get<PvpThinkingTimeBar>()->Init(aboveGun, seconds);
}

// Targets of which each has at least `leastBalls` balls of the shot's color in a row.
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

// One look for a target, and a shot if there is one. Grass and sand come first, then a match with the loaded ball, then one
// with the next ball.
Routine AutoPlayController::CRShootSomething() {
  constexpr size_t BALLS_FOR_MATCH = 2;  // The shot is the third one.
  const RollixController& session = *Session();
  const Vec3 place = gun->object->Position();
  if (session.IsLevelBonus) {
    ShootRandomCoin(session.GetCoinDict(place));
    co_return;
  }
  const Aim aim = FindAim(BALLS_FOR_MATCH);
  if (!aim.targets.empty()) {
    if (aim.needsSwap) co_await CRSwapAndShoot(aim.targets.front().first);
    else ShootFirst(aim.targets);
    co_return;
  }
  const bool hasFailedBefore = tryCount > 0;
  tryCount++;
  if (hasFailedBefore) co_await CheckShootMiss();
}

// Nothing fits. The computer shoots at any ball, uses a booster, or shoots where nothing is hit.
Routine AutoPlayController::CheckShootMiss() {
  constexpr int STEP = 5;
  constexpr float FAR = 30;
  emptyAngles.clear();
  hitAngles.clear();
  for (int angle = 0; angle < 360; angle += STEP) {
    const bool hitsBall = bool(Physics::RayCast(gun->object->Position(), DirectionOf(float(angle)), FAR, Session()->ballMask));
    if (hitsBall) hitAngles.push_back(angle);
    else emptyAngles.push_back(angle);
  }
  if (RollPercent() < botConfig.triggerMiss && !hitAngles.empty()) Shoot(float(Random::Session().Pick(hitAngles)));
  else if (RollPercent() < botConfig.triggerBombAndHammer) co_await CRUseBombHammer();
  else ShootIntoBlanks();
}

// ---- The computer's boosters

void AutoPlayController::CheckUseClock() {
  if (!isBotDanger || RollPercent() >= botConfig.triggerClock || useClockCount >= botConfig.limitClock) return;
  if (LevelBoosters::IsClockBoosterActive()) return;  // A clock of the player holds the computer's chain, too.
  isBotDanger = false;
  useClockCount++;
  LevelBoosters::I->BotUseBooster(BoosterType::Clock, gun);
}

void AutoPlayController::CheckUseTnt() {
  if (!isNearHole || RollPercent() >= botConfig.triggerTnt || useTntCount >= botConfig.limitTnt) return;
  isNearHole = false;
  useTntCount++;
  LevelBoosters::I->BotUseBooster(BoosterType::TNT, gun);
}

Routine AutoPlayController::CRUseBombHammer() {
  constexpr float SECONDS_OF_HAMMER = 2, SECONDS_TO_LOAD_BOMB = 0.8f, SECONDS_AFTER_BOMB = 1;
  const int roll = RollPercent();
  if (roll < botConfig.hammerRate) {
    UseHammer();
    co_await Seconds(SECONDS_OF_HAMMER);
  } else if (roll < botConfig.hammerRate + botConfig.bombRate) {
    const std::vector<int> angles = hitAngles.empty() ? emptyAngles : hitAngles;
    LevelBoosters::I->BotUseBooster(BoosterType::ColorBomb, gun);
    co_await Seconds(SECONDS_TO_LOAD_BOMB);
    if (!angles.empty()) Shoot(float(Random::Session().Pick(angles)));
    co_await Seconds(SECONDS_AFTER_BOMB);
  } else {
    ShootIntoBlanks();
  }
}

// Strikes a random ball. If the goal is to collect balls, it is one of these.
void AutoPlayController::UseHammer() {
  constexpr float OUT_OF_START = 1.5f;
  const RollixController& session = *Session();
  if (session.curveControllers.empty()) return;
  std::vector<BallController*> balls;
  for (const Ref<BallController>& ball : session.curveControllers.front()->ballList) {
    const bool isUseful = session.targetType != TargetType::Collect ||
                          session.targetCollectDict.Contains(ball->fixedBallInfo.style);
    if (ball->distance > OUT_OF_START && isUseful) balls.push_back(ball);
  }
  if (!balls.empty()) LevelBoosters::I->ActiveHammer(Random::Session().Pick(balls)->object->Position(), true);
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
    co_await WaitForLevel();
    co_await CRShootForPlayer();
  }
}

Routine AutoPlayController::CRShootForPlayer() {
  constexpr int PERCENT_FOR_COINS = 50;
  const RollixController& session = *Session();
  const Vec3 place = gun->object->Position();
  const BallsByAngle coins = session.GetCoinDict(place);
  if (session.IsLevelBonus || !coins.empty()) {
    if (session.IsLevelBonus || RollPercent() < PERCENT_FOR_COINS) ShootRandomCoin(coins);
    co_return;
  }
  const Aim aim = FindAim(1);
  if (!aim.targets.empty()) {
    if (aim.needsSwap) co_await CRSwapAndShoot(aim.targets.front().first);
    else ShootFirst(aim.targets);
    co_return;
  }
  const bool hasFailedBefore = tryCount > 0;
  tryCount++;
  if (hasFailedBefore) Shoot(float(Chance().Range(0, 360)));
}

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
constexpr int TWO_LOOKS = 2;

// What a tester's own gun is played with must not change the level's chances: its game may be repeated without it.
Random& Chance() { return Session()->IsPvp() ? Random::Session() : Random::Game(); }
int Roll() { return Chance().Range(0, 100); }
Vec3 DirectionOf(float angle) { return Direction(90 - angle); }

using Found = RollixController::BallsByAngle;

Found Groups(Found found) {
  std::erase_if(found, [](const auto& each) { return each.second.size() < 2; });
  return found;
}
}  // namespace

void AutoPlayController::OnEnable() {
  Listen(LevelEvents::OnReady, &AutoPlayController::OnReady);
  Listen(LevelEvents::OnLevelLoaded, &AutoPlayController::OnLevelLoaded);
  Listen(LevelEvents::OnEndLevel, &AutoPlayController::OnEndLevel);
  Listen(LevelEvents::OnClearLevel, &AutoPlayController::OnEndLevel);  // one that was quit has no end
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

// ---- Aiming

// A shot leaves when a finger's would: before anything of this frame moves.
void AutoPlayController::Update() {
  std::optional<Vec3> position = std::exchange(target, {});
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

void AutoPlayController::ShootIntoBlanks() {
  tryCount = 0;
  Shoot(float(emptyAngles.empty() ? Chance().Range(0, 360) : Chance().Pick(emptyAngles)));
}

bool AutoPlayController::ShootRandomCoin(const Found& coins) {
  if (coins.empty()) return false;
  tryCount = 0;
  Shoot(Chance().Pick(coins).second.front());
  return true;
}

Routine AutoPlayController::CRSwapAndShoot(int angle) {
  tryCount = 0;
  gun->SwapBall();
  co_await Seconds(0.3f);
  Shoot(float(angle));
}

bool AutoPlayController::CheckPushBack() {
  return std::ranges::any_of(Session()->curveControllers, [](const Ref<PathController>& path) { return path->isPushingBack(); });
}

// Neither plays while the level is held up, as the player can't either.
Routine AutoPlayController::WaitForLevel() {
  co_await Until([] { return Session()->CanShoot() && !CheckPushBack(); });
}

// ---- The computer's player of a match

Routine AutoPlayController::OpponentCRAuto() {
  co_await NextFrame();
  co_await Until([this] { return isReady; });
  co_await Seconds(startDelay);
  tryCount = 0;
  while (true) {
    float pause = float(Random::Session().Range(1, botConfig.longestPause + 1)) * botConfig.pace;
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
  const Vec3 ABOVE = {0, 0.76f, 0};
  if (!IngameMenu::I) return;
  thinking = GamePoolManager::UI()->Spawn(thinkingBar.Get(), IngameMenu::I->scoreTextContainer.Get());
  thinking->Get<PvpThinkingTimeBar>()->Init(gun->object->Position() + ABOVE, seconds);
}

Routine AutoPlayController::CRShootSomething() {
  const RollixController& session = *Session();
  Vec3 place = gun->object->Position();
  if (session.IsLevelBonus) {
    ShootRandomCoin(session.GetCoinDict(place));
    co_return;
  }
  auto matches = [&](const BallController* ball) {
    return ball ? Groups(session.GetMatchDict(ball->fixedBallInfo.clearStyle, place, true)) : Found();
  };
  Found found = session.GetPriorityDict(place);
  if (found.empty()) found = matches(gun->GetCurrentBall());
  if (!found.empty()) {
    tryCount = 0;
    Shoot(found.front().second.front());
    co_return;
  }
  found = matches(gun->GetNextBall());
  if (!found.empty()) co_await CRSwapAndShoot(found.front().first);
  else if (std::exchange(tryCount, tryCount + TWO_LOOKS) >= TWO_LOOKS) co_await CheckShootMiss();
}

Routine AutoPlayController::CheckShootMiss() {
  constexpr int STEP = 5;
  constexpr float FAR = 30;
  emptyAngles.clear();
  hitAngles.clear();
  for (int angle = 0; angle < 360; angle += STEP) {
    bool hits = bool(Physics::RayCast(gun->object->Position(), DirectionOf(float(angle)), FAR, Session()->ballMask));
    (hits ? hitAngles : emptyAngles).push_back(angle);
  }
  if (Roll() < botConfig.triggerMiss && !hitAngles.empty()) Shoot(float(Random::Session().Pick(hitAngles)));
  else if (Roll() < botConfig.triggerBombAndHammer) co_await CRUseBombHammer();
  else ShootIntoBlanks();
}

// ---- Its boosters

void AutoPlayController::CheckUseClock() {
  if (!isBotDanger || Roll() >= botConfig.triggerClock || useClockCount >= botConfig.limitClock) return;
  if (LevelBoosters::IsClockBoosterActive()) return;  // the player's holds its chain, too
  isBotDanger = false;
  useClockCount++;
  LevelBoosters::I->BotUseBooster(BoosterType::Clock, gun);
}

void AutoPlayController::CheckUseTnt() {
  if (!isNearHole || Roll() >= botConfig.triggerTnt || useTntCount >= botConfig.limitTnt) return;
  isNearHole = false;
  useTntCount++;
  LevelBoosters::I->BotUseBooster(BoosterType::TNT, gun);
}

Routine AutoPlayController::CRUseBombHammer() {
  int roll = Roll();
  if (roll < botConfig.hammerRate) {
    UseHammer();
    co_await Seconds(2);
  } else if (roll - botConfig.hammerRate < botConfig.bombRate) {
    const std::vector<int> angles = hitAngles.empty() ? emptyAngles : hitAngles;
    LevelBoosters::I->BotUseBooster(BoosterType::ColorBomb, gun);
    co_await Seconds(0.8f);
    if (!angles.empty()) Shoot(float(Random::Session().Pick(angles)));
    co_await Seconds(1);
  } else {
    ShootIntoBlanks();
  }
}

// On a ball that it has to collect, where balls have to be.
void AutoPlayController::UseHammer() {
  constexpr float OUT = 1.5f;
  const RollixController& session = *Session();
  if (session.curveControllers.empty()) return;
  std::vector<BallController*> balls;
  for (const Ref<BallController>& ball : session.curveControllers.front()->ballList)
    if (ball->distance > OUT &&
        (session.targetType != TargetType::Collect || session.targetCollectDict.Contains(ball->fixedBallInfo.style)))
      balls.push_back(ball);
  if (!balls.empty()) LevelBoosters::I->ActiveHammer(Random::Session().Pick(balls)->object->Position(), true);
}

// ---- The player's own gun, for tests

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
    const RollixController& session = *Session();
    Vec3 place = gun->object->Position();
    auto matches = [&](const BallController* ball) {
      return ball ? session.GetMatchDict(ball->fixedBallInfo.clearStyle, place, true) : Found();
    };
    Found coins = session.GetCoinDict(place);
    if (session.IsLevelBonus || !coins.empty()) {
      if (session.IsLevelBonus || Roll() < 50) ShootRandomCoin(coins);
      continue;
    }
    Found found = session.GetPriorityDict(place);
    if (found.empty()) found = matches(gun->GetCurrentBall());
    if (!found.empty()) {
      tryCount = 0;
      Shoot(found.front().second.front());
      continue;
    }
    found = matches(gun->GetNextBall());
    if (!found.empty()) co_await CRSwapAndShoot(found.front().first);
    else if (std::exchange(tryCount, tryCount + TWO_LOOKS) > 0) Shoot(float(Chance().Range(0, 360)));
  }
}

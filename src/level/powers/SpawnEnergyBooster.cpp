// SpawnEnergyBooster.cpp: which powers a level begins with, and how power balls come into the chains.
#include "level/powers/SpawnEnergyBooster.h"

#include "config/BoosterConfig.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/PathController.h"
#include "level/effects/GameVibration.h"
#include "level/powers/RandomPowwerManager.h"
#include "level/powers/StreakStartLevel.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/PuzzleState.h"
#include "player/times/BoosterTimeData.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(SpawnEnergyBooster, overshoot, appearTime, PowerScaleStart, Optional(comboFx), enableTest, spawnRocketAmount,
          spawnThunderBoltAmount, spawnColorBrushAmount, spawnPowerOnCombo, comboCount, isUnlockedPowerThunder,
          isUnlockedPowerRocket, isUnlockedPowerColours)

namespace {
// How many powers of this kind the player takes into the level.
int AmountAtStart(BoosterType type) {
  const RandomPowwerManager& powers = *RandomPowwerManager::I;
  const bool isFreeNow = BoosterTimeData::I && BoosterTimeData::I->GetTime(type) > TimeOnline::DateUtcNow().AddSeconds(1);
  const bool isHelpedInChallenge = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge && PuzzleState::IsUseHint;
  int amount = powers.GetUseBoosterNumber(type) + powers.GetStreakPowerAmount(type);
  if (isFreeNow) amount++;
  if (isHelpedInChallenge) amount++;
  return amount;
}

// The places at which power balls may come into the chains, in a random order. Each one comes once before any comes again.
class Places {
 public:
  explicit Places(std::vector<BallController*> balls) : all(std::move(balls)) { Shuffle(); }
  bool Any() const { return !all.empty(); }
  BallController* Take() {
    if (left.empty()) Shuffle();
    BallController* taken = left.front();
    left.erase(left.begin());
    return taken;
  }

 private:
  void Shuffle() {
    left = all;
    CoreGameRandom::CShuffle(left);
  }
  std::vector<BallController*> all, left;
};
}  // namespace

void SpawnEnergyBooster::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &SpawnEnergyBooster::OnLevelLoaded);
  Listen(LevelEvents::OnStartPushDone, &SpawnEnergyBooster::OnStartPushDone);
  Listen(LevelEvents::OnShoot, &SpawnEnergyBooster::OnShoot);
  Listen(PathController::OnPathCombo, &SpawnEnergyBooster::OnPathCombo);
}

bool SpawnEnergyBooster::IsBoosterUnlocked(BoosterType type) {
  if (!PuzzleData::I) return true;
  // The level of a match is drawn by chance, so its index says nothing about the player's progress.
  if (Session()->levelMode == LevelMode::Pvp) return PuzzleData::I->IsBoosterUnlocked(type);
  return Session()->LevelIndex >= PuzzleData::I->GetBoosterUnlockLevel(type);
}

// ---- What the player takes into the level

void SpawnEnergyBooster::OnLevelLoaded() {
  BeginCombos();
  StreakStartLevel::IsStreakShowing = false;
  const bool isMatch = Session()->levelMode == LevelMode::Pvp;
  if (isMatch) return;  // Both sides of a match begin without powers.
  CountPowers();
  const bool willChainRollIn = std::ranges::any_of(Session()->curveControllers,
                                                   [](const Ref<PathController>& path) { return path->IsStartPush(); });
  if (willChainRollIn) WaitForPowers();
}

void SpawnEnergyBooster::CountPowers() {
  ColorBallAmount = enableTest ? spawnRocketAmount : AmountAtStart(BoosterType::ColourBall);
  BoomerangAmount = enableTest ? spawnThunderBoltAmount : AmountAtStart(BoosterType::Boomerang);
  RocketBallAmount = enableTest ? spawnColorBrushAmount : AmountAtStart(BoosterType::RocketBall);
}

void SpawnEnergyBooster::WaitForPowers() {
  const bool willPowersCome = IsSpawnPower();
  StreakStartLevel::IsStreakShowing = willPowersCome;
  Session()->IsEnergyBoosterSpawning = willPowersCome;
}

void SpawnEnergyBooster::OnStartPushDone() {
  if (IsSpawnPower() && Session()->levelMode != LevelMode::Pvp) Session()->StartRoutine(DelaySpawnPowers());
}

Routine SpawnEnergyBooster::DelaySpawnPowers() {
  co_await NextFrame();
  enableTest = false;
  SpawnPowers();
  RandomPowwerManager::I->ClearUsePower();
}

void SpawnEnergyBooster::SpawnPowers() {
  // Power balls come in front of balls at which a new color begins, so that they divide no balls of one color.
  Places places(Session()->GetAllDifferenceList());
  const std::pair<BoosterType, int> amounts[] = {{BoosterType::ColourBall, ColorBallAmount},
                                                 {BoosterType::Boomerang, BoomerangAmount},
                                                 {BoosterType::RocketBall, RocketBallAmount}};
  ColorBallAmount = BoomerangAmount = RocketBallAmount = 0;
  std::vector<StreakStartLevel::ConvertedPowerBall> powers;
  for (const auto& [type, amount] : amounts) {
    // The first ones come from a streak, the next ones from the player's stock. All others are free.
    const int fromStreak = RandomPowwerManager::I->GetStreakPowerAmount(type);
    const int fromStock = RandomPowwerManager::I->GetUseBoosterNumber(type);
    for (int i = 0; i < amount && places.Any(); i++) {
      const bool isFromStreak = i < fromStreak;
      powers.push_back({.ballController = places.Take(),
                        .boosterType = type,
                        .rewardType = isFromStreak ? PowerRewardType::Streak : PowerRewardType::Preplay,
                        .isFromStock = !isFromStreak && i < fromStreak + fromStock});
    }
    if (amount > 0) OnEnergyBoosterSpawned(type);
  }
  StreakStartLevel::I->StartAnimStreak(std::move(powers));
  Session()->IsEnergyBoosterSpawning = false;
}

// ---- A power ball comes into the chain

BallController* SpawnEnergyBooster::SpawnBall(BallController* behind, BallStyle style) {
  const bool isInChain = behind && behind->PathController && behind->IndexOnPath >= 0;
  if (!isInChain) return nullptr;
  PathController* path = behind->PathController;
  const int index = behind->IndexOnPath;
  BallController* ball = BallController::Spawn(path->ballContainer);
  FixedBallInfo info;
  info.style = info.clearStyle = style;
  ball->SetData(path, info);
  ball->distance = behind->distance + 0.5f * Session()->ballSize;
  ball->targetDistance = behind->targetDistance + behind->RoomAhead();
  path->InsertBall(ball, index);
  ball->object->SetPosition(path->CalcPositionByDistance(ball->distance));
  path->PushUp(index);
  if (behind->IsPushBack) path->AddListPushBack(ball);
  if (path->isSnappingBack() && behind->IsSnapBack) path->AddListSnapBack(ball);
  PopUp(ball);
  return ball;
}

void SpawnEnergyBooster::PopUp(BallController* ball) {
  constexpr int ABOVE_OTHERS = 30;
  ball->ShowInLayer(ABOVE_OTHERS);
  Object* look = ball->mainObject;
  const Vec3 fullScale = look->LocalScale();
  look->SetLocalScale(fullScale * PowerScaleStart);
  Tweens::Scale(look, fullScale, appearTime).SetEase(eEase::OutBack, overshoot).OnComplete(Do(ball, [ball, look] {
    const bool isStillThisBall = ball->mainObject.Get() == look;
    if (!isStillThisBall) return;
    ball->UpdateRenderer();  // It goes back to its own layer.
    GameVibration::I->MatchVibration();
  }));
}

#include "gameplay/balls/SpawnEnergyBooster.h"

#include "config/BoosterConfig.h"
#include "engine/animation/Tween.h"
#include "engine/data/Preferences.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/StreakStartLevel.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/powers/RandomPowwerManager.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "online/transport/TimeOnline.h"
#include "player/BoosterTimeData.h"
#include "player/PuzzleData.h"
#include "player/PuzzleState.h"

FIELDS_OF(SpawnEnergyBooster, overshoot, appearTime, PowerScaleStart, Optional(comboFx), enableTest, spawnRocketAmount,
          spawnThunderBoltAmount, spawnColorBrushAmount, spawnPowerOnCombo, comboCount, isUnlockedPowerThunder,
          isUnlockedPowerRocket, isUnlockedPowerColours)

namespace {
constexpr const char* ON_COMBO = "spawnPowerOnCombo";

int AmountAtStart(BoosterType type) {
  const RandomPowwerManager& powers = *RandomPowwerManager::I;
  bool isFreeForAWhile = BoosterTimeData::I && BoosterTimeData::I->GetTime(type) > TimeOnline::DateUtcNow().AddSeconds(1);
  bool isHint = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge && PuzzleState::IsUseHint;
  return powers.GetUseBoosterNumber(type) + powers.GetStreakPowerAmount(type) + isFreeForAWhile + isHint;
}
}  // namespace

void SpawnEnergyBooster::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &SpawnEnergyBooster::OnLevelLoaded);
  Listen(LevelEvents::OnStartPushDone, &SpawnEnergyBooster::OnStartPushDone);
  Listen(LevelEvents::OnShoot, &SpawnEnergyBooster::OnShoot);
  Listen(PathController::OnPathCombo, &SpawnEnergyBooster::OnPathCombo);
}

bool SpawnEnergyBooster::SpawnPowerOnCombo() { return Preferences::GetInt(ON_COMBO, 1) == 1; }
void SpawnEnergyBooster::SetSpawnPowerOnCombo(bool on) {
  Preferences::SetInt(ON_COMBO, on);
  if (IsInstanceValid()) I->spawnPowerOnCombo = on;
}

// The index of a match says nothing about how far its player has come.
bool SpawnEnergyBooster::IsBoosterUnlocked(BoosterType type) {
  if (!PuzzleData::I) return true;
  if (Session()->levelMode == LevelMode::Pvp) return PuzzleData::I->IsBoosterUnlocked(type);
  return Session()->LevelIndex >= PuzzleData::I->GetBoosterUnlockLevel(type);
}

// ---- What the player takes into the level

void SpawnEnergyBooster::OnLevelLoaded() {
  comboCount = 0;  // nobody has shot yet
  StreakStartLevel::IsStreakShowing = false;
  isUnlockedPowerThunder = IsBoosterUnlocked(BoosterType::Boomerang);
  isUnlockedPowerRocket = IsBoosterUnlocked(BoosterType::RocketBall);
  isUnlockedPowerColours = IsBoosterUnlocked(BoosterType::ColourBall);
  if (Session()->levelMode == LevelMode::Pvp) return;
  ColorBallAmount = enableTest ? spawnRocketAmount : AmountAtStart(BoosterType::ColourBall);
  BoomerangAmount = enableTest ? spawnThunderBoltAmount : AmountAtStart(BoosterType::Boomerang);
  RocketBallAmount = enableTest ? spawnColorBrushAmount : AmountAtStart(BoosterType::RocketBall);
  bool hasChain = std::ranges::any_of(Session()->curveControllers, [](const auto& path) { return path->IsStartPush(); });
  StreakStartLevel::IsStreakShowing = Session()->IsEnergyBoosterSpawning = IsSpawnPower() && hasChain;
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
  StreakStartLevel* show = StreakStartLevel::I;
  show->ClearDict();
  const std::vector<BallController*> all = Session()->GetAllDifferenceList();
  std::vector<BallController*> balls = all;
  CoreGameRandom::CShuffle(balls);
  for (auto [type, amount] :
       {std::pair(BoosterType::ColourBall, &ColorBallAmount), std::pair(BoosterType::Boomerang, &BoomerangAmount),
        std::pair(BoosterType::RocketBall, &RocketBallAmount)}) {
    int streak = RandomPowwerManager::I->GetStreakPowerAmount(type), count = std::exchange(*amount, 0);
    int fromStock = streak + RandomPowwerManager::I->GetUseBoosterNumber(type);  // up to here; the rest is free
    for (int i = 0; i < count && !all.empty(); i++) {
      if (balls.empty()) {
        balls = all;
        CoreGameRandom::CShuffle(balls);
      }
      show->AddChangePowerBall({balls.front(), type, i >= streak && i < fromStock},
                               i < streak ? PowerRewardType::Streak : PowerRewardType::Preplay);
      balls.erase(balls.begin());
    }
    if (count > 0) OnEnergyBoosterSpawned(type);
  }
  StreakStartLevel::IsStreakShowing = show->TotalPowerCount() > 0;
  if (StreakStartLevel::IsStreakShowing) show->StartAnimStreak();
  else show->Hide();
  Session()->IsEnergyBoosterSpawning = false;
}

BallController* SpawnEnergyBooster::SpawnBall(BallController* behind, BallStyle style) {
  PathController* path = behind ? behind->PathController.Get() : nullptr;
  int index = behind ? behind->IndexOnPath : -1;
  if (!path || index < 0) return nullptr;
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
  path->UpdateGroup();

  constexpr int ABOVE_OTHERS = 30;
  ball->SetLayer(ABOVE_OTHERS, false);
  Object* look = ball->mainObject;
  Vec3 full = look->LocalScale();
  look->SetLocalScale(full * PowerScaleStart);
  Tweens::Scale(look, full, appearTime).SetEase(eEase::OutBack, overshoot).OnComplete(Do(ball, [ball, look] {
    if (ball->mainObject.Get() != look) return;
    ball->UpdateRenderer();
    GameVibration::I->MatchVibration();
  }));
  return ball;
}

// ---- What combos bring

void SpawnEnergyBooster::OnPathCombo(PathController* path, Vec3 comboPos) {
  if (!spawnPowerOnCombo) return;
  comboCount++;
  std::vector<BallController*> balls = Session()->GetDifferenceListOnPath(path);
  BallStyle style = GetBallStyleOnCombo();
  if (balls.empty() || style == BallStyle::None) return;
  // It pushes on what lies before it, by a ball: a head that is in danger then is spared, if there is another group.
  const BallController* head = path->BallAt(0);
  auto isOther = [&](const BallController* ball) { return ball->groupId != head->groupId; };
  if (head->distance + Session()->ballSize >= path->trueDangerLength && std::ranges::any_of(balls, isOther))
    std::erase_if(balls, [&](const BallController* ball) { return !isOther(ball); });
  CoreGameRandom::CShuffle(balls);
  Ref<BallController> power = SpawnBall(balls.front(), style);
  CoreGameSoundExt::PlaySoundOne("EnergyBoosterCreated");
  if (comboFx && power) FlyTo(GamePoolManager::SpawnFx(comboFx, comboPos), power);
}

// The chain takes the ball on meanwhile.
void SpawnEnergyBooster::FlyTo(Object* light, Ref<BallController> power) {
  Vec3 from = light->Position(), to = power->object->Position();
  int life = power->life;
  Tweens::Value(light, 0.0f, 1.0f, 0.3f, [=](float part) mutable {
    if (power && power->life == life) to = power->object->Position();
    light->SetPosition(Lerp(from, to, part));
  }).SetEase(eEase::OutQuad);
}

BallStyle SpawnEnergyBooster::GetBallStyleOnCombo() const {
  if (comboCount == 1 && isUnlockedPowerThunder) return BallStyle::Thunder;
  if (comboCount == 2 && isUnlockedPowerRocket) return BallStyle::GainRocket;
  if (comboCount == 3 && isUnlockedPowerColours) return BallStyle::ColoursBall;
  return BallStyle::None;
}

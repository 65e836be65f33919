// SpawnEnergyBooster.cpp: which power balls come, and where they come into the chains.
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

static constexpr const char* SETTING_FOR_COMBOS = "spawnPowerOnCombo";

// How many powers of this kind the player takes into the level.
static int AmountAtStart(BoosterType type) {
  // The sources add up: 1 from the stock, 2 from a streak and 1 for a free period make 4. A free
  // period counts only while more than a second of it is left.
  const RandomPowwerManager& powers = *RandomPowwerManager::I;
  const bool isFreeNow = BoosterTimeData::I && BoosterTimeData::I->GetTime(type) > TimeOnline::DateUtcNow().AddSeconds(1);
  const bool isHelpedInChallenge = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge && PuzzleState::IsUseHint;
  int amount = powers.GetUseBoosterNumber(type) + powers.GetStreakPowerAmount(type);
  if (isFreeNow) amount++;
  if (isHelpedInChallenge) amount++;
  return amount;
}

void SpawnEnergyBooster::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &SpawnEnergyBooster::OnLevelLoaded);
  Listen(LevelEvents::OnStartPushDone, &SpawnEnergyBooster::OnStartPushDone);
  Listen(LevelEvents::OnShoot, &SpawnEnergyBooster::OnShoot);
  Listen(PathController::OnPathCombo, &SpawnEnergyBooster::OnPathCombo);
}

// On a device that has saved nothing yet, this counts as on.
bool SpawnEnergyBooster::SpawnPowerOnCombo() { return Preferences::GetInt(SETTING_FOR_COMBOS, 1) == 1; }

void SpawnEnergyBooster::SetSpawnPowerOnCombo(bool on) {
  Preferences::SetInt(SETTING_FOR_COMBOS, on);
  if (IsInstanceValid()) I->spawnPowerOnCombo = on;
}

// Without player data everything is unlocked. Outside matches the level being played decides: a
// booster with unlock level 12 is there from index 12 on, also when an earlier level is played
// again it stays locked.
bool SpawnEnergyBooster::IsBoosterUnlocked(BoosterType type) {
  if (!PuzzleData::I) return true;
  // The level of a match is drawn by chance, so its index says nothing about the player's progress.
  if (Session()->levelMode == LevelMode::Pvp) return PuzzleData::I->IsBoosterUnlocked(type);
  return Session()->LevelIndex >= PuzzleData::I->GetBoosterUnlockLevel(type);
}

// ---- What the player takes into the level

void SpawnEnergyBooster::OnLevelLoaded() {
  comboCount = 0;
  StreakStartLevel::IsStreakShowing = false;
  // These are set before the return for matches, because combos give powers there too.
  isUnlockedPowerThunder = IsBoosterUnlocked(BoosterType::Boomerang);
  isUnlockedPowerRocket = IsBoosterUnlocked(BoosterType::RocketBall);
  isUnlockedPowerColours = IsBoosterUnlocked(BoosterType::ColourBall);
  // The amounts are static and keep their values here, so OnStartPushDone has to check for a match
  // again.
  if (Session()->levelMode == LevelMode::Pvp) return;
  ColorBallAmount = enableTest ? spawnRocketAmount : AmountAtStart(BoosterType::ColourBall);
  BoomerangAmount = enableTest ? spawnThunderBoltAmount : AmountAtStart(BoosterType::Boomerang);
  RocketBallAmount = enableTest ? spawnColorBrushAmount : AmountAtStart(BoosterType::RocketBall);
  const bool willChainRollIn = std::ranges::any_of(Session()->curveControllers,
                                                   [](const Ref<PathController>& path) { return path->IsStartPush(); });
  // The session's flag is cleared at the end of SpawnPowers, which runs only after the start push.
  // So it is raised only if there is a power to place and a chain that rolls in.
  const bool willPowersCome = IsSpawnPower() && willChainRollIn;
  StreakStartLevel::IsStreakShowing = willPowersCome;
  Session()->IsEnergyBoosterSpawning = willPowersCome;
}

void SpawnEnergyBooster::OnStartPushDone() {
  if (IsSpawnPower() && Session()->levelMode != LevelMode::Pvp) Session()->StartRoutine(DelaySpawnPowers());
}

// The order matters: SpawnPowers still reads the streak and stock numbers to tell where each power
// comes from, so they are cleared after it. The test switch goes off here and thus serves one
// level.
Routine SpawnEnergyBooster::DelaySpawnPowers() {
  co_await NextFrame();
  enableTest = false;
  SpawnPowers();
  RandomPowwerManager::I->ClearUsePower();
}

// Creates no balls itself. It pairs each power with a ball of a chain, hands the pairs to
// StreakStartLevel and starts the show there. The three kinds draw from one shuffled list, so they
// share places only when the list has run out.
void SpawnEnergyBooster::SpawnPowers() {
  StreakStartLevel* show = StreakStartLevel::I;
  show->ClearDict();
  // Power balls come in front of balls at which a new color begins, so that they divide no balls of one color.
  const std::vector<BallController*> places = Session()->GetAllDifferenceList();
  std::vector<BallController*> freePlaces = places;
  CoreGameRandom::CShuffle(freePlaces);
  // The amount is a reference, so setting it to 0 in the loop empties the static counter itself,
  // and IsSpawnPower turns false. The count is copied before that.
  struct Kind {
    BoosterType type;
    int& amount;
  };
  for (const Kind& kind : {Kind{BoosterType::ColourBall, ColorBallAmount}, Kind{BoosterType::Boomerang, BoomerangAmount},
                           Kind{BoosterType::RocketBall, RocketBallAmount}}) {
    const int count = kind.amount;
    kind.amount = 0;
    // The first ones come from a streak, the next ones from the player's stock. All others are free.
    const int fromStreak = RandomPowwerManager::I->GetStreakPowerAmount(kind.type);
    const int fromStock = RandomPowwerManager::I->GetUseBoosterNumber(kind.type);
    for (int i = 0; i < count && !places.empty(); i++) {
      // With 3 places and 5 powers, the first three get a place each; then the list is filled and
      // shuffled anew, and two places get a second power.
      if (freePlaces.empty()) {
        freePlaces = places;
        CoreGameRandom::CShuffle(freePlaces);
      }
      // With 2 from a streak, 1 from the stock and a count of 4, numbers 0 and 1 are streak
      // powers, 2 is from the stock, and 3 is free. The free one is still shown as a Preplay
      // reward, but without the stock mark.
      const bool isFromStreak = i < fromStreak;
      const bool isFromStock = !isFromStreak && i < fromStreak + fromStock;
      show->AddChangePowerBall({.ballController = freePlaces.front(), .boosterType = kind.type, .isFromStock = isFromStock},
                               isFromStreak ? PowerRewardType::Streak : PowerRewardType::Preplay);
      freePlaces.erase(freePlaces.begin());
    }
    if (count > 0) OnEnergyBoosterSpawned(kind.type);
  }
  // At loading this was only a forecast; now it follows the powers that really got a place.
  StreakStartLevel::IsStreakShowing = show->TotalPowerCount() > 0;
  if (StreakStartLevel::IsStreakShowing) show->StartAnimStreak();
  else show->Hide();
  Session()->IsEnergyBoosterSpawning = false;
}

// The new ball takes the index of the ball behind it, and index 0 is the head. It starts half a
// ball ahead, so with size 1 and the other ball at 10 it appears at 10.5, while its target lies a
// full RoomAhead further on than that ball's target. PushUp is called after the insertion, with
// the index read before it.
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
  // The new ball joins the backward movements that the ball behind it is part of, so that it is
  // handled together with its neighbour.
  if (behind->IsPushBack) path->AddListPushBack(ball);
  if (path->isSnappingBack() && behind->IsSnapBack) path->AddListSnapBack(ball);
  path->UpdateGroup();
  PopUp(ball);
  return ball;
}

void SpawnEnergyBooster::PopUp(BallController* ball) {
  constexpr int ABOVE_OTHERS = 30;
  ball->ShowInLayer(ABOVE_OTHERS);
  Object* look = ball->mainObject;
  // The full scale must be read before the look is shrunk, as it is the goal of the tween. With a
  // start of 0.5, a look of scale 1.2 begins at 0.6.
  const Vec3 fullScale = look->LocalScale();
  look->SetLocalScale(fullScale * PowerScaleStart);
  Tweens::Scale(look, fullScale, appearTime).SetEase(eEase::OutBack, overshoot).OnComplete(Do(ball, [ball, look] {
    // The ball may have got another look during the tween; then neither the layer nor the
    // vibration is touched.
    const bool isStillThisBall = ball->mainObject.Get() == look;
    if (!isStillThisBall) return;
    ball->UpdateRenderer();  // It goes back to its own layer.
    GameVibration::I->MatchVibration();
  }));
}

// ---- Powers for combos

void SpawnEnergyBooster::OnPathCombo(PathController* path, Vec3 comboPos) {
  if (!spawnPowerOnCombo) return;
  // Counts combos on all paths together, and also those that bring no power: if the first finds no
  // place, the second still gives the second power.
  comboCount++;
  std::vector<BallController*> places = Session()->GetDifferenceListOnPath(path);  // where a new color begins
  const BallStyle style = GetBallStyleOnCombo();
  if (places.empty() || style == BallStyle::None) return;
  // The power ball pushes its group one ball nearer to the hole. If that would bring the head into danger, another group gets
  // it.
  const BallController* head = path->BallAt(0);
  // With a danger length of 50 and a ball size of 1, the head counts as near from 49 on.
  const bool isHeadNearDanger = head->distance + Session()->ballSize >= path->trueDangerLength;
  auto isInHeadsGroup = [head](const BallController* ball) { return ball->groupId == head->groupId; };
  const bool hasOtherGroup = !std::ranges::all_of(places, isInHeadsGroup);
  // Erasing only when another group exists keeps at least one place in the list, which front()
  // below relies on.
  if (isHeadNearDanger && hasOtherGroup) std::erase_if(places, isInHeadsGroup);
  CoreGameRandom::CShuffle(places);
  // SpawnBall can return null, so the light is sent only if there is a ball to fly to.
  const Ref<BallController> power = SpawnBall(places.front(), style);
  CoreGameSoundExt::PlaySoundOne("EnergyBoosterCreated");
  if (comboFx && power) LeadLight(GamePoolManager::SpawnFx(comboFx, comboPos), power);
}

// The light flies to the power ball, which moves on with its chain. If the ball bursts meanwhile, the light flies to its last
// place.
void SpawnEnergyBooster::LeadLight(Object* light, Ref<BallController> power) {
  constexpr float SECONDS = 0.3f;
  const Vec3 start = light->Position();
  const int life = power->life;  // It changes when the holder gets another ball.
  Vec3 target = power->object->Position();
  // The lambda keeps its own copy of the target and updates it while the ball lives, which is why
  // it is mutable. Each step blends anew from the fixed start: halfway to a target at 10 the light
  // is at 5, and at part 1 it is exactly on the latest target.
  Tweens::Value(light, 0.0f, 1.0f, SECONDS, [=](float part) mutable {
    const bool isThere = power && power->life == life;
    if (isThere) target = power->object->Position();
    light->SetPosition(Lerp(start, target, part));
  }).SetEase(eEase::OutQuad);
}

// A locked power isn't replaced by the next one: with thunder locked, the first combo gives
// nothing and the second still gives a rocket.
BallStyle SpawnEnergyBooster::GetBallStyleOnCombo() const {
  if (comboCount == 1 && isUnlockedPowerThunder) return BallStyle::Thunder;
  if (comboCount == 2 && isUnlockedPowerRocket) return BallStyle::GainRocket;
  if (comboCount == 3 && isUnlockedPowerColours) return BallStyle::ColoursBall;
  return BallStyle::None;
}

// DifficultyController.cpp: wins make chains faster and tokens rarer; losses take that back, and more.
#include "gameplay/session/DifficultyController.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "player/TestPlay.h"

// Turns the player's row of wins or losses and the pay segment into factors that the rest of the
// game asks for. Loading a level raises OnConfigLoaded, which runs the Update steps in a fixed
// order; each reads Streak and writes its result into saveData through Set, which marks the data
// as changed. The getters do no deciding: they combine what is stored with the settings, and read
// it through Current, so that a trial level gets neutral values. Ends of levels only move Streak,
// which takes effect at the next load.
FIELDS_OF(DifficultySaveData, AdjustedLevelIndex, Streak, IsStepTaken, BallSpdPayMod, BallSpdWinBase, AddedWinMod, BallSpdLoseBase,
          AddedLoseMod, NearSpeedLoseMod, DangerZoneOffset, PowerUpChance, RemovedColors)
FIELDS_OF(DifficultyController, ballSpeedConfig, dangerZoneConfig, powerUpConfig, ballColorConfig)

static constexpr float SLOWEST_NEAR_SPEED = 0.1f;

void DifficultyController::Awake() { LevelEvents::OnConfigLoaded.Add(this, &DifficultyController::OnConfigLoaded); }

static bool IsTrial() { return TestPlay::On() || RollixController::I->isPreview; }

const DifficultySaveData& DifficultyController::Current() const {
  // A fresh object holds the neutral values: factors of 1, no offset and no removed colors. It is
  // static because callers get a reference, and GetRemovedColors passes on a reference to its
  // list.
  static const DifficultySaveData AS_AUTHORED;
  return IsTrial() ? AS_AUTHORED : saveData;
}

void DifficultyController::OnConfigLoaded() {
  // Leaves before anything is written, so a trial neither uses up a step of the streak nor changes
  // AdjustedLevelIndex.
  if (IsTrial()) return;
  // The remote settings must be in place before the steps below use them. They are taken once,
  // since this object keeps them for later levels.
  if (!isLoadedRemoteConfig && GameRemoteConfig::IsInstanceValid()) {
    LoadConfig(GameRemoteConfig::I->DifficultyConfig().get());
    isLoadedRemoteConfig = true;
  }
  int level = RollixController::I->LevelIndex;
  UpdatePaySegment();
  UpdateBallSpeed(level);
  UpdateDangerZone(level);
  UpdatePowerUpChance(level);
  UpdateRemovedColors(level);
  // Has to come last: UpdateBallSpeed compares the old value with the level to tell a new level
  // from another try.
  Set(&DifficultySaveData::AdjustedLevelIndex, level);
}

// askPaySegment is null until it is set from outside, so that must happen before the first level
// that isn't a trial. Speed and danger both use the answer, hence this step comes before them.
void DifficultyController::UpdatePaySegment() { paySegment = askPaySegment(); }

// ---- Speed

float DifficultyController::TotalWinMod() const {
  // The cap applies to the sum, not to what is stored: with a base of 1, 0.3 added and a cap of
  // 1.2 the factor is 1.2.
  return std::min(Current().AddedWinMod + Current().BallSpdWinBase, ballSpeedConfig.maxWinPercent);
}
float DifficultyController::TotalLoseMod() const {
  // A floor here, as losses are meant to push this factor down: AddedLoseMod may go on falling in
  // the save, but the factor stops at minLoseSpdMod.
  return std::max(Current().AddedLoseMod + Current().BallSpdLoseBase, ballSpeedConfig.minLoseSpdMod);
}

float DifficultyController::GetBallSpeed(float baseSpeed) const {
  // The pay part is a share of the base speed, and the two factors multiply the result. A base of
  // 2 with 0.1 for pay, 1.1 for wins and 0.9 for losses gives 2.2, then 2.42, then 2.178.
  return TotalLoseMod() * (TotalWinMod() * (baseSpeed + baseSpeed * Current().BallSpdPayMod));
}
float DifficultyController::GetNearSpeed(float baseSpeed) const {
  // Takes NearSpeedLoseMod in place of the general factor for losses, so minLoseSpdMod has no say
  // here. The limit for this one is SLOWEST_NEAR_SPEED, applied when it is stored.
  return TotalWinMod() * (baseSpeed + baseSpeed * Current().BallSpdPayMod) * Current().NearSpeedLoseMod;
}

void DifficultyController::UpdateBallSpeed(int level) {
  if (level <= ballSpeedConfig.unlockLevel) return;
  const bool isNewLevel = level != saveData.AdjustedLevelIndex;
  if (isNewLevel) {
    UpdatePaySpeed();
    UpdateWinSpeed();
  }
  // Runs on another try of the same level too, unlike the two steps above, so help grows while the
  // player is stuck.
  if (saveData.Streak < 0) UpdateLoseSpeed();
}

// For players who pay, the chains get faster from level to level until they have the speed of their segment. They never get
// slower.
void DifficultyController::UpdatePaySpeed() {
  if (!Pays()) return;
  const auto goal = std::ranges::find(ballSpeedConfig.payModifierList, paySegment, &SpeedPaymentModifier::userType);
  // Stops when the segment has no entry, or when its goal is reached already. A lower goal, after
  // a change of segment, therefore leaves the speed as it is.
  if (goal == ballSpeedConfig.payModifierList.end() || goal->speedModifier <= saveData.BallSpdPayMod) return;
  // The last step is cut to fit: from 0.1 with an increment of 0.1 and a goal of 0.15, the result
  // is 0.15.
  Set(&DifficultySaveData::BallSpdPayMod, std::min(saveData.BallSpdPayMod + ballSpeedConfig.winPayModInc, goal->speedModifier));
}

void DifficultyController::UpdateWinSpeed() {
  const int wins = saveData.Streak;
  const int winsForStep = ballSpeedConfig.winStreakActiveReq;
  if (wins < 0) return;
  // With winsForStep at 3 the steps come at 3, 6 and 9 wins. The first test also keeps the
  // remainder from dividing by zero, and the second keeps 0 wins from counting as a step.
  const bool isStep = winsForStep > 0 && wins >= winsForStep && wins % winsForStep == 0;
  if (isStep) {
    // The player may begin several levels before the next win. Only the first one of them makes the chains faster.
    const bool isTaken = saveData.IsStepTaken;
    Set(&DifficultySaveData::IsStepTaken, true);
    if (!isTaken && saveData.BallSpdWinBase <= ballSpeedConfig.maxWinPercent)
      Set(&DifficultySaveData::AddedWinMod, saveData.AddedWinMod + ballSpeedConfig.winIncrPercent);
    return;
  }
  TakeBackHelp();
}

// The player has ended a row of losses, so nothing is made easier any more.
void DifficultyController::TakeBackHelp() {
  // These are the neutral values: 0 for what is added, 1 for factors. The steps for danger, tokens
  // and colors run later in the same load and may set their fields again.
  Set(&DifficultySaveData::AddedLoseMod, 0);
  Set(&DifficultySaveData::NearSpeedLoseMod, 1);
  Set(&DifficultySaveData::PowerUpChance, 1);
  Set(&DifficultySaveData::DangerZoneOffset, 0);
  Set(&DifficultySaveData::RemovedColors, {});
}

void DifficultyController::UpdateLoseSpeed() {
  LoseModifier modifier;
  // The list must be sorted by rising loseStreak. With entries for 1, 3 and 5 losses, a streak of
  // -4 ends with the entry for 3.
  for (const LoseModifier& each : ballSpeedConfig.loseModifierList)
    if (each.loseStreak <= -saveData.Streak) modifier = each;  // The last one that fits counts.
  Set(&DifficultySaveData::NearSpeedLoseMod, std::max(modifier.nearSpeed, SLOWEST_NEAR_SPEED));
  // Adds to what earlier loads have stored, whereas the near speed above is replaced each time.
  Set(&DifficultySaveData::AddedLoseMod, saveData.AddedLoseMod + modifier.ballSpeedIncrement);
}

static std::string SpeedText(float speed, float base, float payMod, float winMod, float loseMod) {
  return Text::Format("[{0}] = ([<color=green>{1}</color>] + ([<color=green>{1}</color>] * [<color=#E08BD6>{2}</color>])) * "
                      "[<color=#6FBFBD>{3}</color>]) * [<color=#F66565>{4}</color>]",
                      speed, base, payMod, winMod, loseMod);
}
std::string DifficultyController::GetBallSpeedString(float baseSpeed) const {
  return SpeedText(GetBallSpeed(baseSpeed), baseSpeed, saveData.BallSpdPayMod, TotalWinMod(), TotalLoseMod());
}
std::string DifficultyController::GetNearSpeedString(float baseSpeed) const {
  return SpeedText(GetNearSpeed(baseSpeed), baseSpeed, saveData.BallSpdPayMod, TotalWinMod(), saveData.NearSpeedLoseMod);
}

// ---- Danger, tokens, colors

void DifficultyController::UpdateDangerZone(int level) {
  if (level <= dangerZoneConfig.unlockLevel) return;
  const std::vector<DangerPaymentModifier>& modifiers = dangerZoneConfig.paymentModifiers;
  const auto modifier = std::ranges::find(modifiers, paySegment, &DangerPaymentModifier::userType);
  const bool isChanged = Pays() && modifier != modifiers.end();
  // Players who don't pay, and segments without an entry, get 0, which also clears an offset from
  // before. A dotUnit of 3 at 0.5 units per dot moves the danger 1.5 units along the path.
  Set(&DifficultySaveData::DangerZoneOffset, isChanged ? dangerZoneConfig.distancePerDot * float(modifier->dotUnit) : 0);
}

void DifficultyController::UpdatePowerUpChance(int level) {
  if (level <= powerUpConfig.unlockLevel) return;
  const bool isWinning = saveData.Streak >= powerUpConfig.winStreakActiveReq;
  Set(&DifficultySaveData::PowerUpChance, isWinning ? powerUpConfig.winStreakSpawnChance : 1);
}

int DifficultyController::GetPowerUpSpawnCount(int spawnTimes) const {
  const auto& items = powerUpConfig.listConfigItem;
  // Searches from the back, so among entries that fit the later one wins. Here loseStreak is
  // compared with the signed streak: an entry with -3 needs at least three losses, while the speed
  // list counts losses as positive numbers.
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    const bool isForNow = std::ranges::count(item->listSpawnTimes, spawnTimes) > 0;
    if (isForNow && Current().Streak <= item->loseStreak) return item->spawnCount;
  }
  return 0;
}

void DifficultyController::UpdateRemovedColors(int level) {
  const bool areAllWanted = level <= ballColorConfig.unlockLevel || saveData.Streak > -ballColorConfig.loseStreakActiveReq;
  // A color that was left out before may be the goal here.
  if (areAllWanted) return Set(&DifficultySaveData::RemovedColors, {});
  std::vector<BallStyle> colors = LevelColors::I->GetLevelBallStyles();
  std::vector<BallStyle> targets = RollixController::I->GetTargetCollectStyles();
  // Colors that the player has to collect must stay in the level, or its goal could not be
  // reached.
  std::erase_if(colors, [&](BallStyle style) { return std::find(targets.begin(), targets.end(), style) != targets.end(); });
  if (colors.empty()) {
    Log::Info("every colour of the level is a target: none is left out");
    return Set(&DifficultySaveData::RemovedColors, {});
  }
  std::vector<BallStyle> removed;
  // Draws from the whole list each time, so a color may be drawn more than once.
  for (int i = 0; i < ballColorConfig.colorChangeCount; i++) removed.push_back(Random::Session().Pick(colors));
  Set(&DifficultySaveData::RemovedColors, removed);
}

// ---- Streak

void DifficultyController::SetStreak(int streak) {
  // A new count of wins may be a step of its own, so the mark of the last one is cleared with it.
  Set(&DifficultySaveData::Streak, streak);
  Set(&DifficultySaveData::IsStepTaken, false);
}

void DifficultyController::UpdateStreakOnWin() {
  if (RollixController::I->LevelIndex <= ballSpeedConfig.unlockLevel) return;
  // The first win after losses only ends their row.
  SetStreak(saveData.Streak < 0 ? 0 : saveData.Streak + 1);
}

// One loss ends any row of wins: 4 becomes -1, then -2 with the next loss.
void DifficultyController::UpdateStreakOnLose() { SetStreak(saveData.Streak < 0 ? saveData.Streak - 1 : -1); }

// ---- Settings from outside

void DifficultyController::LoadConfig(const DifficultyControlRemoteConfig* remote) {
  // Without remote settings the ones in the asset stay in force.
  if (!remote) return;
  ballSpeedConfig.winPayModInc = remote->winPayModInc;
  ballSpeedConfig.winIncrPercent = remote->winBallSpeedInc;
  ballSpeedConfig.maxWinPercent = remote->winMaxSpeed;
  ballSpeedConfig.minLoseSpdMod = remote->loseMinSpeed;
  powerUpConfig.winStreakSpawnChance = remote->powerUpSpawnRate;
  ballColorConfig.colorChangeCount = remote->ballColor;
  // The two bases live in the save and not in the settings, so they go through Set and outlast
  // this session.
  Set(&DifficultySaveData::BallSpdWinBase, remote->winSpeedBase);
  Set(&DifficultySaveData::BallSpdLoseBase, remote->loseSpeedBase);

  // An empty list keeps what there is.
  if (!remote->loseBallSpeed.empty()) ballSpeedConfig.loseModifierList = ReadLoseModifiers(remote->loseBallSpeed);
  if (!remote->losePowerUp.empty()) powerUpConfig.listConfigItem = ReadPowerUpItems(remote->losePowerUp);
}

// ---- Saving

std::string DifficultyController::GetData() { return Json::Write(saveData); }

// Replaces everything at once and bypasses Set, because data that has just been read needn't be
// saved again.
void DifficultyController::SetData(const std::string& data) { saveData = Json::ReadNew<DifficultySaveData>(data); }

void DifficultyController::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("DifficultySaveData", this); }

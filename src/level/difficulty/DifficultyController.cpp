// DifficultyController.cpp: wins make chains faster and tokens rarer; losses take that back, and more.
#include "level/difficulty/DifficultyController.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "level/balls/LevelColors.h"
#include "level/difficulty/SpeedDecision.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "player/levels/TestPlay.h"

// Turns the streak and the pay segment into modifiers in saveData, and applies these when a level
// asks for speeds, tokens or colors. OnConfigLoaded decides them at each load; the getters read
// them through Current(), which gives untouched defaults during a trial. Wins and losses only move
// the streak, and the next load draws the conclusions. Methods that change saveData keep a copy
// from before, so that saving is asked for only when something differs.
FIELDS_OF(DifficultyController, ballSpeedConfig, dangerZoneConfig, powerUpConfig, ballColorConfig)

void DifficultyController::Awake() { LevelEvents::OnConfigLoaded.Add(this, &DifficultyController::OnConfigLoaded); }

static bool IsTrial() { return TestPlay::On() || RollixController::I->isPreview; }

const DifficultySaveData& DifficultyController::Current() const {
  // Static because a reference to it is returned.
  static const DifficultySaveData AS_AUTHORED;
  return IsTrial() ? AS_AUTHORED : saveData;
}

void DifficultyController::OnConfigLoaded() {
  if (IsTrial()) return;
  // The server's settings are taken once, and before the updates below, which work with them.
  if (!isLoadedRemoteConfig && GameRemoteConfig::IsInstanceValid()) {
    LoadConfig(GameRemoteConfig::I->DifficultyConfig().get());
    isLoadedRemoteConfig = true;
  }
  const int level = RollixController::I->LevelIndex;
  // Copied after LoadConfig, which reports its own changes.
  const DifficultySaveData before = saveData;
  // Has to come first, because the speed and the danger zone depend on the segment.
  UpdatePaySegment();
  SpeedDecision(ballSpeedConfig, paySegment, saveData).UpdateBallSpeed(level);
  UpdateDangerZone(level);
  UpdatePowerUpChance(level);
  UpdateRemovedColors(level);
  // Set last: until here saveData still names the level of the earlier decision.
  saveData.AdjustedLevelIndex = level;
  SaveIfChanged(before);
}

void DifficultyController::SaveIfChanged(const DifficultySaveData& before) {
  if (saveData != before) SetDataChanged();
}

// askPaySegment starts as null and has to be set before the first level that isn't a trial is
// loaded.
void DifficultyController::UpdatePaySegment() { paySegment = askPaySegment(); }

// ---- Speed

float DifficultyController::TotalWinMod() const {
  // The base comes from the server's settings. A base of 1 with 0.3 added gives 1.3, but a maximum
  // of 1.2 holds it at 1.2.
  return std::min(Current().AddedWinMod + Current().BallSpdWinBase, ballSpeedConfig.maxWinPercent);
}
float DifficultyController::TotalLoseMod() const {
  // The limit is a lower one here, so that a long row of losses can't slow the chain without end.
  return std::max(Current().AddedLoseMod + Current().BallSpdLoseBase, ballSpeedConfig.minLoseSpdMod);
}

float DifficultyController::GetBallSpeed(float baseSpeed) const {
  // With a speed of 10, a pay modifier of 0.1, 1.2 for wins and 0.5 for losses: 10 + 1 = 11, then
  // 13.2, then 6.6.
  return TotalLoseMod() * (TotalWinMod() * (baseSpeed + baseSpeed * Current().BallSpdPayMod));
}
float DifficultyController::GetNearSpeed(float baseSpeed) const {
  // NearSpeedLoseMod takes the place of TotalLoseMod, so minLoseSpdMod doesn't limit this speed.
  return TotalWinMod() * (baseSpeed + baseSpeed * Current().BallSpdPayMod) * Current().NearSpeedLoseMod;
}

static std::string SpeedText(float speed, float base, float payMod, float winMod, float loseMod) {
  // The formula is written out by hand and has to be kept in step with GetBallSpeed and
  // GetNearSpeed.
  return Text::Format("[{0}] = ([<color=green>{1}</color>] + ([<color=green>{1}</color>] * [<color=#E08BD6>{2}</color>])) * "
                      "[<color=#6FBFBD>{3}</color>]) * [<color=#F66565>{4}</color>]",
                      speed, base, payMod, winMod, loseMod);
}
std::string DifficultyController::GetBallSpeedString(float baseSpeed) const {
  return SpeedText(GetBallSpeed(baseSpeed), baseSpeed, Current().BallSpdPayMod, TotalWinMod(), TotalLoseMod());
}
std::string DifficultyController::GetNearSpeedString(float baseSpeed) const {
  return SpeedText(GetNearSpeed(baseSpeed), baseSpeed, Current().BallSpdPayMod, TotalWinMod(), Current().NearSpeedLoseMod);
}

// ---- Danger, tokens, colors

void DifficultyController::UpdateDangerZone(int level) {
  // Up to and including the unlock level the saved offset stays as it is; it isn't set to 0.
  if (level <= dangerZoneConfig.unlockLevel) return;
  const std::vector<DangerPaymentModifier>& modifiers = dangerZoneConfig.paymentModifiers;
  const auto modifier = std::ranges::find(modifiers, paySegment, &DangerPaymentModifier::userType);
  // The offset needs both a paying segment and an entry for it. Otherwise it goes back to 0, which
  // also removes one from an earlier level.
  const bool isChanged = IsPayer(paySegment) && modifier != modifiers.end();
  saveData.DangerZoneOffset = isChanged ? dangerZoneConfig.distancePerDot * float(modifier->dotUnit) : 0;
}

void DifficultyController::UpdatePowerUpChance(int level) {
  if (level <= powerUpConfig.unlockLevel) return;
  // Reaching the required streak is enough: with 3 required, the third win in a row already
  // counts. Otherwise the chance goes back to 1.
  const bool isWinning = saveData.Streak >= powerUpConfig.winStreakActiveReq;
  saveData.PowerUpChance = isWinning ? powerUpConfig.winStreakSpawnChance : 1;
}

int DifficultyController::GetPowerUpSpawnCount(int spawnTimes) const {
  const auto& items = powerUpConfig.listConfigItem;
  // Searched from the end, so the last fitting item wins. Losses are negative: with items for -2
  // and then -4, a streak of -5 fits both and takes the second, while -3 takes the first.
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    const bool isForNow = std::ranges::count(item->listSpawnTimes, spawnTimes) > 0;
    if (isForNow && Current().Streak <= item->loseStreak) return item->spawnCount;
  }
  return 0;
}

// After many losses some colors are left out, but never one that the player has to collect.
void DifficultyController::UpdateRemovedColors(int level) {
  // Cleared before the early returns, so colors left out in an earlier level don't stay out.
  saveData.RemovedColors.clear();
  // The setting is a positive number and the streak of losses a negative one. With 3 set, a streak
  // of -2 keeps all colors, and -3 starts leaving some out.
  const bool areAllWanted = level <= ballColorConfig.unlockLevel || saveData.Streak > -ballColorConfig.loseStreakActiveReq;
  if (areAllWanted) return;
  std::vector<BallStyle> colors = LevelColors::I->GetLevelBallStyles();
  const std::vector<BallStyle> targets = RollixController::I->GetTargetCollectStyles();
  std::erase_if(colors, [&targets](BallStyle style) { return std::ranges::count(targets, style) > 0; });
  // Nothing is left to pick from here, so the loop below must not be reached.
  if (colors.empty()) return Log::Info("every colour of the level is a target: none is left out");
  for (int i = 0; i < ballColorConfig.colorChangeCount; i++) saveData.RemovedColors.push_back(Random::Session().Pick(colors));
}

// ---- Streak

void DifficultyController::SetStreak(int streak) {
  const DifficultySaveData before = saveData;
  saveData.Streak = streak;
  // A new streak clears this mark, so what was noted for the old one doesn't carry over.
  saveData.IsStepTaken = false;
  SaveIfChanged(before);
}

// The first win after losses only ends their row. In the first levels of the game wins count for nothing else.
void DifficultyController::UpdateStreakOnWin() {
  const bool areWinsCounted = RollixController::I->LevelIndex > ballSpeedConfig.unlockLevel;
  // From -3 a win leads to 0, and only the next one to 1.
  if (saveData.Streak < 0) SetStreak(0);
  else if (areWinsCounted) SetStreak(saveData.Streak + 1);
}

// A loss ends a row of wins at once: 4 becomes -1, then -2. Unlike a win after losses, it doesn't
// stop at 0.
void DifficultyController::UpdateStreakOnLose() { SetStreak(saveData.Streak < 0 ? saveData.Streak - 1 : -1); }

// ---- Settings from outside

void DifficultyController::LoadConfig(const DifficultyControlRemoteConfig* remote) {
  // Without settings from the server, those that are already here stay in use.
  if (!remote) return;
  ballSpeedConfig.winPayModInc = remote->winPayModInc;
  ballSpeedConfig.winIncrPercent = remote->winBallSpeedInc;
  ballSpeedConfig.maxWinPercent = remote->winMaxSpeed;
  ballSpeedConfig.minLoseSpdMod = remote->loseMinSpeed;
  powerUpConfig.winStreakSpawnChance = remote->powerUpSpawnRate;
  ballColorConfig.colorChangeCount = remote->ballColor;
  // Only the two bases below belong to the saved data, so the copy is needed just for them. The
  // values above are settings and aren't saved.
  const DifficultySaveData before = saveData;
  saveData.BallSpdWinBase = remote->winSpeedBase;
  saveData.BallSpdLoseBase = remote->loseSpeedBase;
  SaveIfChanged(before);

  // An empty list keeps what there is.
  if (!remote->loseBallSpeed.empty()) ballSpeedConfig.loseModifierList = ReadLoseModifiers(remote->loseBallSpeed);
  if (!remote->losePowerUp.empty()) powerUpConfig.listConfigItem = ReadPowerUpItems(remote->losePowerUp);
}

// ---- Saving

std::string DifficultyController::GetData() { return Json::Write(own.value_or(saveData)); }

// Fills saveData and leaves `own` alone, though GetData writes `own` whenever it is set.
void DifficultyController::SetData(const std::string& data) { saveData = Json::ReadNew<DifficultySaveData>(data); }

void DifficultyController::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("DifficultySaveData", this); }

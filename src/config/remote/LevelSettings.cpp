// LevelSettings.cpp: reads the texts on levels and chests.
#include "config/remote/LevelSettings.h"

#include <array>

#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/remote/SettingsText.h"
#include "player/GameData.h"
#include "player/levels/PuzzleData.h"
#include "services/store/EvaluateUserManager.h"

// ---- Leaving out levels, and shots

// "21;2;1": from level 21 on, very good players leave out two levels, and good players one.
void LevelSettings::TakeSkipLevel(const SettingsText& text) {
  const LevelSettings usual;
  if (!text.Take(0, StartLevelSkip)) StartLevelSkip = usual.StartLevelSkip;
  if (!text.Take(1, SkipLevelHigh)) SkipLevelHigh = usual.SkipLevelHigh;
  if (!text.Take(2, SkipLevelMid)) SkipLevelMid = usual.SkipLevelMid;
}

int LevelSettings::GetSkipLevelNum(int levelView) const {
  if (levelView < StartLevelSkip) return 0;
  switch (EvaluateUserManager::I->GetSkillUserState()) {
    case eSkillUserState::Mid: return SkipLevelMid;
    case eSkillUserState::High: return SkipLevelHigh;
    default: return 0;
  }
}

// "2;3;1;4": two shots fewer for every three wins in a row, one shot more for every four losses.
void LevelSettings::TakeRemoveBall(const SettingsText& text) {
  auto take = [&](size_t at, StreakMoves& moves) {
    const bool areBothNumbers = text.Take(at, moves.amount) && text.Take(at + 1, moves.step);
    if (!areBothNumbers) moves = {};
  };
  take(0, MinusBallStreakWin);
  take(2, PlusBallStreakLose);
}

int LevelSettings::GetMoveLeftPlus(int curLevelIndex) const {
  const GameDataSave& player = GameData::I->Data;
  const bool isNewestLevel = curLevelIndex == player.MaxLevelPlayed;
  if (!isNewestLevel) return 0;
  return player.StreakWin < 1 ? PlusBallStreakLose.For(player.StreakLose) : -MinusBallStreakWin.For(player.StreakWin);
}

// ---- Which level opens what

// "11;0;50;0;7": the levels for ForceMainLevel and the two chests, in the order below.
void LevelSettings::TakeUnlockLevel(const SettingsText& text) {
  text.Take(0, ForceMainLevel);
  text.Take(1, UnlockLevelChest);
  text.Take(2, EndLevelChest);
  text.Take(3, UnlockStarChest);
  text.Take(4, EndStarChest);
}

// "off", or "on;20;10": from level 20 on, a booster flies over the home screen every 10 minutes.
void LevelSettings::TakeAirBooster(const SettingsText& text) {
  if (text[0] != "on" && text[0] != "off") return SettingFaults::TellUnfit(text[0], "switch; on or off");
  UseAirBooster = text[0] == "on";
  if (!UseAirBooster) return;
  text.Take(1, UnlockLevelAirBooster);
  text.Take(2, TimeLoopAirBooster);
}

// "13;18;27": the levels that unlock the three powers. Where the text has none, the level of BoosterConfig holds.
void LevelSettings::TakeUnlockPower(const SettingsText& text) {
  constexpr std::array POWERS = {BoosterType::Boomerang, BoosterType::ColourBall, BoosterType::RocketBall};
  const bool hasLevels = text.Has(POWERS.size());
  for (size_t i = 0; i < POWERS.size(); i++) {
    const BoosterConfigItem* power = GameConfig::I->BoosterConfig->GetBoosterConfigItem(POWERS[i]);
    int level = power ? power->LevelUnlock : 1;
    if (hasLevels) text.Take(i, level);
    PuzzleData::I->SetBoosterUnlockLevel(POWERS[i], level);
  }
}

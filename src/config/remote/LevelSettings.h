// LevelSettings.h: which level opens what, and how levels adapt to the player. These settings are a part of GameRemoteConfig.
//
// The server sends them as short texts. Each function called Take… reads one of them, and the .cpp file shows an example.
#pragma once

class SettingsText;

class LevelSettings {
 public:
  int ForceMainLevel = 11;  // Below this level, a win leads straight to the next level, and not to the home screen.
  // The level chest and the star chest.
  int UnlockLevelChest = 0, EndLevelChest = 50;
  int UnlockStarChest = 0, EndStarChest = 7;
  // A booster that flies over the home screen.
  bool UseAirBooster = false;
  int UnlockLevelAirBooster = 20;
  float TimeLoopAirBooster = 10;  // minutes

  // How many levels a skilled player leaves out behind this one.
  int GetSkipLevelNum(int levelView) const;
  // How many more shots the player gets at the newest level after several losses, or how many fewer (below 0) after several
  // wins. Nothing asks for it: each level has the shots with which it was made.
  int GetMoveLeftPlus(int curLevelIndex) const;

 protected:
  void TakeUnlockLevel(const SettingsText& text);
  void TakeAirBooster(const SettingsText& text);
  void TakeUnlockPower(const SettingsText& text);
  void TakeSkipLevel(const SettingsText& text);
  void TakeRemoveBall(const SettingsText& text);

 private:
  // `amount` shots for every `step` wins or losses in a row.
  struct StreakMoves {
    int amount = 0, step = 3;
    int For(int streak) const { return step > 0 ? amount * (streak / step) : 0; }
  };
  int StartLevelSkip = 21;
  int SkipLevelHigh = 0, SkipLevelMid = 0;  // by the player's skill
  StreakMoves MinusBallStreakWin, PlusBallStreakLose;
};

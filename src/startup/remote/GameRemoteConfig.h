// GameRemoteConfig.h: settings that can be changed from outside while the game is in players' hands.
#pragma once
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"

// How hard levels get after wins and losses; DifficultyController reads it.
struct DifficultyControlRemoteConfig {
  FIELDS(DifficultyControlRemoteConfig)
  float winPayModInc = 0.01f;
  float winSpeedBase = 1, loseSpeedBase = 1;
  float winBallSpeedInc = 0.015f, winMaxSpeed = 1.15f;
  float loseMinSpeed = 0.8f;
  float powerUpSpawnRate = 0.8f;
  std::vector<std::string> loseBallSpeed, losePowerUp;  // entries of whole numbers and fractions, parted by ";"
  int ballColor = 1;
};

// Players may watch ads to be rid of interstitials for a while.
struct RemoveAdsByAdsConfig {
  FIELDS(RemoveAdsByAdsConfig)
  bool enable = true;
  int level_start = 10;  // the highest level must have reached it
  int price = 5;         // ads
  int remove_time = 60;  // seconds
};

class GameRemoteConfig : public SingletonMono<GameRemoteConfig> {
  FIELDS(GameRemoteConfig)
  int UnlockLevelChest = 0, EndLevelChest = 50;  // levels
  int UnlockStarChest = 0, EndStarChest = 7;     // a level, and how many chests there are

  // How many levels good players skip from this one on.
  int GetSkipLevelNum(int levelView) const { return 0; }
  bool IsShowVip() const { return true; }

  const std::string& BallVersion() const { return ballVer; }
  const std::string& TestGunDefault() const { return testGunDefault; }
  bool EnablePowerByCombo() const { return enablePowerByCombo; }
  float BallSpeed() const { return ballSpeed; }
  const std::shared_ptr<DifficultyControlRemoteConfig>& DifficultyConfig() const { return difficultyConfig; }

  // When the player wants vibrations, and not on tablets.
  void UseVibration(eHaptic haptic);
  // 1 and 2: a light one; 3: a failure.
  void UseVibration(int vibrationCase);

 private:
  std::string ballVer = "ver1";
  std::string testGunDefault = "Mask_05";
  bool enablePowerByCombo = false;
  float ballSpeed = 0.7f;
  std::shared_ptr<DifficultyControlRemoteConfig> difficultyConfig = std::make_shared<DifficultyControlRemoteConfig>();
};

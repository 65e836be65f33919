/*
 * Registers the fields of the settings and plays vibrations. The numbered cases end in the
 * overload that takes a haptic, which does nothing while the player has vibrations off or on an
 * iPad.
 */
#include "startup/remote/GameRemoteConfig.h"

#include "framework/sound/SoundController.h"
#include "framework/util/SharedHelper.h"

FIELDS_OF(DifficultyControlRemoteConfig, winPayModInc, winSpeedBase, loseSpeedBase, winBallSpeedInc, winMaxSpeed, loseMinSpeed,
          powerUpSpawnRate, loseBallSpeed, losePowerUp, ballColor)
FIELDS_OF(RemoveAdsByAdsConfig, enable, level_start, price, remove_time)
FIELDS_OF(GameRemoteConfig, ballVer, testGunDefault, enablePowerByCombo, ballSpeed, difficultyConfig)

void GameRemoteConfig::UseVibration(eHaptic haptic) {
  if (SoundController::IsVibration() && !SharedHelper::isIpad()) Haptics::Play(haptic);
}

void GameRemoteConfig::UseVibration(int vibrationCase) {
  // Other numbers, such as 0, play nothing.
  if (vibrationCase == 1 || vibrationCase == 2) UseVibration(eHaptic::LightImpact);
  if (vibrationCase == 3) UseVibration(eHaptic::Failure);
}

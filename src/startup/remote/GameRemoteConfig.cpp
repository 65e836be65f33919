#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(DifficultyControlRemoteConfig, winPayModInc, winSpeedBase, loseSpeedBase, winBallSpeedInc, winMaxSpeed, loseMinSpeed,
          powerUpSpawnRate, loseBallSpeed, losePowerUp, ballColor)
FIELDS_OF(GameRemoteConfig, ballVer, testGunDefault, enablePowerByCombo, ballSpeed, difficultyConfig)

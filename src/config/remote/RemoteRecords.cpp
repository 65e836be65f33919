/*
 * Names the members of each settings record in one list per type, for the field lists of Fields.h;
 * a record that another one holds comes before it.
 */
#include "config/remote/RemoteRecords.h"

FIELDS_OF(DifficultyControlRemoteConfig, winPayModInc, winSpeedBase, loseSpeedBase, winBallSpeedInc, winMaxSpeed, loseMinSpeed,
          powerUpSpawnRate, loseBallSpeed, losePowerUp, ballColor)
FIELDS_OF(RemoveAdsByAdsConfig, enable, level_start, price, remove_time)
FIELDS_OF(NewVersionAppRewardInfo, type, amount, addType)
FIELDS_OF(NewVersionAppInfo, title, appName, description, iconName, appLink, star, hasBtnClose, reward)
FIELDS_OF(ChallengeFromLevelConfig, minLevel, maxLevel, levelIds)
FIELDS_OF(ChallengeFromLevelConfigList, configs)

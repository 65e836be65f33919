/*
 * Lists which settings of the computer's players are registered as fields.
 */
#include "gameplay/balls/BotLevelConfigs.h"

FIELDS_OF(BotLevelConfig, triggerMiss, triggerClock, limitClock, triggerBombAndHammer, bombRate, hammerRate, triggerTnt, limitTnt)
FIELDS_OF(BotLevelConfigs, levels)

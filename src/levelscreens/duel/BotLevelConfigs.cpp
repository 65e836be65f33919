// BotLevelConfigs.cpp: the fields of the table.
#include "levelscreens/duel/BotLevelConfigs.h"

FIELDS_OF(BotLevelConfig, longestPause, pace, triggerMiss, triggerClock, limitClock, triggerBombAndHammer, bombRate, hammerRate,
          triggerTnt, limitTnt)
FIELDS_OF(BotLevelConfigs, levels)

/*
 * Makes up a bot's name from the lists of names, sometimes with a number behind it.
 */
#include "liveops/EventBotConfigs.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"

NAMES_OF(eBotEventType, None, UserLeague, DuckRace, CollectItems, LavaQuest, InstantShowdown, WeeklyContest, ArcheryArena)
FIELDS_OF(EventBotNameConfigItem, FlagName, NameList)
FIELDS_OF(EventBotNameConfig, Items)
FIELDS_OF(EventBotScoreConfigItem, Level, ScoreFromOnline, ScoreToOnline, FrequencyOnline, ScoreFromOffline, ScoreToOffline,
          FrequencyOffline)
FIELDS_OF(EventBotScoreConfigInfo, Types, Items)
FIELDS_OF(EventBotScoreConfig, Data)

std::string EventBotNameConfig::GetRandomName() const {
  Random& random = Random::Game();
  // Picks a list first, then a name in it, so a name in a short list comes up more often.
  const std::string& name = random.Pick(random.Pick(Items).NameList);
  if (random.Range(0, 2) == 1) return name;
  // Pads to two digits: 7 becomes "07", while 1234 stays.
  return name + Text::Format("{0:D2}", random.Range(0, 10000));
}

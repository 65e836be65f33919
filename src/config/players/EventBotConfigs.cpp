// EventBotConfigs.cpp: draws names for bots, and looks up how fast they score.
#include "config/players/EventBotConfigs.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/routines/Routine.h"

ENUM_NAMES(eBotEventType)
FIELDS_OF(EventBotNameConfigItem, FlagName, NameList)
FIELDS_OF(EventBotNameConfig, Items)
FIELDS_OF(EventBotScoreConfigItem, Level, ScoreFromOnline, ScoreToOnline, FrequencyOnline, ScoreFromOffline, ScoreToOffline,
          FrequencyOffline)
FIELDS_OF(EventBotScoreConfigInfo, Types, Items)
FIELDS_OF(EventBotScoreConfig, Data)

std::string EventBotNameConfig::GetRandomName() const {
  Random& random = Random::Game();
  // The inner call picks a list and the outer one a name in it. A name's chance therefore depends
  // on the length of its list: one in a list of 10 comes up ten times as often as one in a list of
  // 100.
  const std::string& name = random.Pick(random.Pick(Items).NameList);
  if (random.Range(0, 2) == 1) return name;
  // The number has at least two digits: 7 becomes "07", while 1234 stays as it is.
  return name + Text::Format("{0:D2}", random.Range(0, 10000));
}

const EventBotScoreConfigItem* EventBotScoreConfig::Find(eBotEventType type, int levelBot) const {
  // Only the first entry that names the type is searched. If it lacks the level, the bot counts as
  // not listed, even if a later entry for the same type has that level.
  auto info = std::ranges::find_if(Data, [type](const auto& each) { return std::ranges::count(each.Types, type) > 0; });
  if (info == Data.end()) return nullptr;
  auto item = std::ranges::find(info->Items, levelBot, &EventBotScoreConfigItem::Level);
  // The pointer leads into Data, so it holds only as long as these lists don't change.
  return item == info->Items.end() ? nullptr : &*item;
}

Int2 EventBotScoreConfig::GetScoreRangeBot(eBotEventType type, int levelBot, bool isOnline) const {
  const EventBotScoreConfigItem* item = Find(type, levelBot);
  if (!item) return {};
  return isOnline ? Int2{item->ScoreFromOnline, item->ScoreToOnline} : Int2{item->ScoreFromOffline, item->ScoreToOffline};
}

int EventBotScoreConfig::GetFrequencyBot(eBotEventType type, int levelBot, bool isOnline) const {
  const EventBotScoreConfigItem* item = Find(type, levelBot);
  if (!item) return 0;
  return isOnline ? item->FrequencyOnline : item->FrequencyOffline;
}

// EventBotConfigs.h: names of the players that the game makes up for its events, and how fast they score.
#pragma once
#include "framework/core/AssetConfig.h"

struct EventBotNameConfigItem {
  FIELDS(EventBotNameConfigItem)
  std::string FlagName;  // what the group is
  std::vector<std::string> NameList;
};

class EventBotNameConfig : public AssetConfig<EventBotNameConfig> {
  FIELDS(EventBotNameConfig)
  std::vector<EventBotNameConfigItem> Items;

  // Half of them carry a number.
  std::string GetRandomName() const;
};

ENUM(eBotEventType, None, UserLeague, DuckRace, CollectItems, LavaQuest, InstantShowdown, WeeklyContest, ArcheryArena)

struct EventBotScoreConfigItem {
  FIELDS(EventBotScoreConfigItem)
  int Level = 1;
  int ScoreFromOnline = 0, ScoreToOnline = 0, FrequencyOnline = 0;     // points in so many seconds
  int ScoreFromOffline = 0, ScoreToOffline = 0, FrequencyOffline = 0;  // while the game was not running
};

struct EventBotScoreConfigInfo {
  FIELDS(EventBotScoreConfigInfo)
  std::vector<eBotEventType> Types;
  std::vector<EventBotScoreConfigItem> Items;
};

class EventBotScoreConfig : public AssetConfig<EventBotScoreConfig> {
  FIELDS(EventBotScoreConfig)
  std::vector<EventBotScoreConfigInfo> Data;

  // From, to; and seconds. Both 0 for bots that never score, since nobody has listed them.
  Int2 GetScoreRangeBot(eBotEventType type, int levelBot, bool isOnline) const;
  int GetFrequencyBot(eBotEventType type, int levelBot, bool isOnline) const;

 private:
  const EventBotScoreConfigItem* Find(eBotEventType type, int levelBot) const;
};

// EventBotConfigs.h: in events the player competes with bots, which the game plays itself. This is where their names come
// from, and how fast they score.
#pragma once
#include "framework/core/AssetConfig.h"

struct EventBotNameConfigItem {
  FIELDS(EventBotNameConfigItem)
  std::string FlagName;  // what the names have in common; only for designers
  std::vector<std::string> NameList;
};

class EventBotNameConfig : public AssetConfig<EventBotNameConfig> {
  FIELDS(EventBotNameConfig)
  std::vector<EventBotNameConfigItem> Items;

  // One of the names. Half of the time a number follows it.
  std::string GetRandomName() const;
};

ENUM(eBotEventType, None, UserLeague, DuckRace, CollectItems, LavaQuest, InstantShowdown, WeeklyContest, ArcheryArena)

struct EventBotScoreConfigItem {
  FIELDS(EventBotScoreConfigItem)
  int Level = 1;  // how good the bot is
  // The fewest and the most points of one step, and the seconds between two steps: while the game runs, and while it doesn't.
  int ScoreFromOnline = 0, ScoreToOnline = 0, FrequencyOnline = 0;
  int ScoreFromOffline = 0, ScoreToOffline = 0, FrequencyOffline = 0;
};

struct EventBotScoreConfigInfo {
  FIELDS(EventBotScoreConfigInfo)
  std::vector<eBotEventType> Types;
  std::vector<EventBotScoreConfigItem> Items;
};

class EventBotScoreConfig : public AssetConfig<EventBotScoreConfig> {
  FIELDS(EventBotScoreConfig)
  std::vector<EventBotScoreConfigInfo> Data;

  // The fewest and the most points of one step, and the seconds between two steps. Bots that aren't listed never score: both
  // functions return 0 for them.
  Int2 GetScoreRangeBot(eBotEventType type, int levelBot, bool isOnline) const;
  int GetFrequencyBot(eBotEventType type, int levelBot, bool isOnline) const;

 private:
  const EventBotScoreConfigItem* Find(eBotEventType type, int levelBot) const;
};

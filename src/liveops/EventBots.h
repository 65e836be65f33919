// EventBots.h: the opponents whom an event makes up: who they are, and how they score while time goes by.
//
//   EventBots bots{eBotEventType::ArcheryArena};  // in the manager
//   const auto* row = EventBots::RowFor(listConfigLevelBot, GameData::I->MaxLevelPlayed());
//   saveData.ListPlayers = bots.Make(49, row ? row->levelBot : std::vector<float>(), saveData.Now());
//   …
//   if (bots.PlayOn(saveData.ListPlayers, *this)) ReorderListPlayerByScore();
//
// They stand in the event's record, so a bot stays who he is; how fast each level of them scores says EventBotScoreConfig.json.
// What an event caps or sorts it does afterwards. BotPlayerData has other rules,
// for bots that follow the player's pace: no ranking of today has such.
#pragma once
#include "config/EventBotConfigs.h"
#include "liveops/BaseDynamicEventSaveData.h"
#include "liveops/BotPlayerData.h"

class BaseDynamicEvent;

// A row of the tables that say who plays: for players from a level on.
struct ConfigLevelBot {
  FIELDS(ConfigLevelBot)
  int userLevel = 0;
  Vec2 nameGuestBot;            // percent with a guest's name, and without; all have ordinary ones
  std::vector<float> levelBot;  // percent of each level of bots, from 1 on
};
// One event lists the prizes of ranks in it, too.
struct ConfigEventCollectItemLevelBot : ConfigLevelBot {
  FIELDS(ConfigEventCollectItemLevelBot)
  Int2 rank;
  int rankFrom = 0, rankTo = 0;  // count in its place when they are given
  std::string chest;
  std::vector<ePrimitiveRewardType> listRewardType;
  std::vector<int> listAmount;
  std::vector<ePrimitiveRewardAddType> listAddType;
};

// Seconds that a new level takes a quick player: a race that needs more levels than its event has time for doesn't begin.
constexpr int64_t QUICK_LEVEL = 60;

struct EventBots {
  eBotEventType kind;
  bool hasCaughtUp = false;  // with the time before this run

  // The row for a player: the last one that begins at his level or below, else the first; none of an empty table.
  template <class Row>
  static const Row* RowFor(const std::vector<Row>& rows, int level) {
    const Row* found = rows.empty() ? nullptr : &rows.front();
    for (const Row& row : rows)
      if (row.userLevel <= level) found = &row;
    return found;
  }

  // With an `Id` from 1 on, and no score yet. Without percentages all are of level 1.
  std::vector<BotPlayerData> Make(int count, const std::vector<float>& levelBot, int64_t now) const;

  // Until when they have played: now, or the end of the record's window when that is over, so that who comes back late finds
  // the true result. None while the server's time is unknown.
  static std::optional<int64_t> TimeIn(const BaseDynamicEventSaveData& record);
  // Is the record's window over for certain?
  static bool IsOver(const BaseDynamicEventSaveData& record);
  // They have played since the last call, in the first one while the game was closed. True when a score has changed. While the event
  // is out of the calendar they stand still, and then go on from there.
  bool PlayOn(std::vector<BotPlayerData>& players, const BaseDynamicEvent& event);
  static void GoOnAfter(int64_t pause, std::vector<BotPlayerData>& players);
  // What one of them has scored by all whole steps since his last: for events with a rule of their own.
  int Gain(BotPlayerData& bot, int64_t now, bool isOnline) const;
  // All of them; the player's own place stays. True when a score has changed.
  bool Grow(std::vector<BotPlayerData>& players, int64_t now, bool isOnline) const;
};

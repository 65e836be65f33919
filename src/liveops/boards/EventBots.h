// EventBots.h: the opponents that an event makes up for the player: who they are, and how they score while time goes by.
//
//   EventBots bots{eBotEventType::ArcheryArena};  // In the manager.
//   const auto* row = EventBots::RowFor(listConfigLevelBot, GameData::I->MaxLevelPlayed());
//   saveData.ListPlayers = bots.Make(49, row ? row->levelBot : std::vector<float>(), saveData.Now());
//   …
//   if (bots.PlayOn(saveData.ListPlayers, *this)) ReorderListPlayerByScore();
//
// The event saves its opponents in its record, so they stay the same. EventBotScoreConfig.json says how fast each level of
// them scores. Sorting the list, or limiting scores, is up to the event. BotPlayerData has other rules, by which opponents
// follow the player's pace: no event uses them today.
#pragma once
#include "config/players/EventBotConfigs.h"
#include "liveops/BaseDynamicEventSaveData.h"
#include "liveops/boards/BotPlayerData.h"

class BaseDynamicEvent;

// A row of the tables that say which opponents play. It is for players who have won at least `userLevel` levels: a row with 300
// holds from level 301 on.
struct ConfigLevelBot {
  FIELDS(ConfigLevelBot)
  int userLevel = 0;
  Vec2 nameGuestBot;            // Unused: all opponents have ordinary names.
  std::vector<float> levelBot;  // Percent of each level of opponents, from level 1 on.
};
// One event also lists the prizes of ranks in this table.
struct ConfigEventCollectItemLevelBot : ConfigLevelBot {
  FIELDS(ConfigEventCollectItemLevelBot)
  Int2 rank;                     // The first and the last rank.
  int rankFrom = 0, rankTo = 0;  // The same. If they are given, `rank` doesn't count.
  std::string chest;
  std::vector<ePrimitiveRewardType> listRewardType;
  std::vector<int> listAmount;
  std::vector<ePrimitiveRewardAddType> listAddType;
};

// Seconds that a quick player needs for a new level. A race that needs more levels than its event has time for doesn't
// begin.
constexpr int64_t QUICK_LEVEL = 60;

struct EventBots {
  eBotEventType kind;
  bool hasCaughtUp = false;  // They have played for the time before this start of the game.

  // The row for a player who has won `level` levels: the last one whose `userLevel` isn't higher, or else the first. None if
  // the table is empty.
  template <class Row>
  static const Row* RowFor(const std::vector<Row>& rows, int level) {
    const Row* found = rows.empty() ? nullptr : &rows.front();
    for (const Row& row : rows)
      if (row.userLevel <= level) found = &row;
    return found;
  }

  // Makes up new opponents, with an `Id` from 1 on and no score. `levelBot` is the percentage of each level. Without it,
  // all have level 1.
  std::vector<BotPlayerData> Make(int count, const std::vector<float>& levelBot, int64_t now) const;

  // Until when the opponents have played: until now, or until the end of the record's window if that is over. So a player
  // who comes back late finds the true result. None while the server's time is unknown.
  static std::optional<int64_t> TimeIn(const BaseDynamicEventSaveData& record);
  // True if the record's window is over by the server's time.
  static bool IsOver(const BaseDynamicEventSaveData& record);
  // Lets the opponents score for the time since the last call, also if the game was closed meanwhile. True if a score has
  // changed. While the event's line is missing in the calendar, the opponents stand still.
  [[nodiscard]] bool PlayOn(std::vector<BotPlayerData>& players, const BaseDynamicEvent& event);
  // The event was paused for `pause` seconds: the opponents go on from where they stood.
  static void GoOnAfter(int64_t pause, std::vector<BotPlayerData>& players);
  // What one opponent has scored since `LastTimeUpdate`, which moves on by all whole steps. Events with scores of their own
  // call this.
  int Gain(BotPlayerData& bot, int64_t now, bool isOnline) const;
  // Adds its gain to each opponent's score. True if a score has changed.
  bool Grow(std::vector<BotPlayerData>& players, int64_t now, bool isOnline) const;
};

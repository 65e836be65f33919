// BoardEvent.h: the base of events in which the player climbs on a board of opponents, and wins a prize for the final rank.
// The game makes the opponents up: see EventBots.h. This class keeps the board, lets the opponents play on, and pays once.
// An event only says how the player scores:
//
//   class EventArcheryArenaManager : public DynamicEvent<EventArcheryArenaManager, BoardEvent> {
//     struct SaveData : BoardSaveData { FIELDS(SaveData) };
//     EventArcheryArenaManager() : … { bots.kind = eBotEventType::ArcheryArena; }
//     void OnLevelWon(bool isFirstTry) override { AddWin(); }
//   };
//
// The player's own entry on the board shows the score that the player has seen last. The popup (menus/rankings/BoardPopup.h)
// lets the entry climb from there to its true place.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/boards/EventBots.h"

struct ConfigRankRecord {
  FIELDS(ConfigRankRecord)
  int rank = 0;  // The first rank of a tier. Rows with the same rank are one prize.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  bool GivesAnything() const { return true; }  // A tier may win nothing, so its row stays.
};

// The event's FIELDS_OF must list these fields, by the names that they have in its saved record.
struct BoardSaveData : BaseDynamicEventSaveData {
  std::vector<ConfigRankRecord> listConfig;  // The prizes as they were when the player joined.
  std::vector<BotPlayerData> listPlayers;    // From the first rank to the last.
  int score = 0, winStreak = 0;
  bool isClaimed = false;
  bool shouldShowPopupOnEnd = false;  // The home must still show the result.
  int totalWinCount = 0;              // The number of results that the player has claimed, ever.
};

class BoardEvent : public BaseDynamicEvent {
  FIELDS(BoardEvent)
  // ---- The board, with the opponents as they are now, and the player as last shown
  const std::vector<BotPlayerData>& ListPlayers() const { return Board().listPlayers; }
  int PlayerRank() const;  // From 1 on. 0 if there is no board yet.
  int ShownScore() const;  // The score on the player's entry.
  // Lets the opponents play until now.
  void UpdateBotScore();
  // Moves the player's entry to the place that the player's score deserves.
  void UpdateCurrentPlayerScore();
  Event<> OnBoardChanged;

  int Score() const { return Board().score; }
  int WinStreak() const { return Board().winStreak; }

  // ---- Prizes
  std::vector<PrimitiveRewardInfo> GetListRewardConfigByRank(int rank) const;
  eChestType GetChest(int rank) const;  // None if that rank wins nothing.
  bool HasPrize() const;                // Would the player's score win anything, as the opponents stand now?
  // True if the window's time is over, so that all ranks are final.
  bool IsOver() const { return !IsAvailable() && EventBots::IsOver(Board()); }
  // True if there is a final rank that the player hasn't claimed yet.
  bool HasResult() const { return IsOver() && !Board().isClaimed && Score() > 0; }
  // Marks the result of this window as claimed, and gives its prize. Does nothing if another window has begun: the prize
  // was paid then.
  GivenRewards Claim(const std::string& window);

  // ---- For the home, which presents a result, or an event that is new to the player
  bool HasNewResult() const;
  void SetResultSeen();
  int PriorityAtHome();

  // ---- The life of the event
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Leaderboard; }
  bool CheckEndCondition() const override { return Board().isClaimed; }
  int GetClaimableRewardCount() const override { return HasResult(); }
  void RegisterCallback() override;
  void GoOnAfter(int64_t pause) override { EventBots::GoOnAfter(pause, Board().listPlayers); }
  bool HandleConfig() override;
  void PrepareAvailable() override;

 protected:
  // Counts another win in a row. Returns the points that it brings.
  int AddWin();
  virtual eChestType ChestOfTier(int tier) const = 0;  // Tiers count from 0.
  // Marks the result only if it wins something. Otherwise the player may play on, in case only a wrong clock has ended the
  // window.
  void PayOwed(const std::string& window) override;
  void ReadPrizes(const std::string& window);

  const BoardSaveData& Board() const { return static_cast<const BoardSaveData&>(Record()); }
  BoardSaveData& Board() { return static_cast<BoardSaveData&>(OwnRecord()); }

  EventBots bots{eBotEventType::None};
  int botCount = 0;
  eTEarnLocation prizeReason{};  // What analytics book the prize under.
  const char *rewardTable = "", *botTable = "ConfigBotURL";
  std::vector<float> usualLevels;  // Percent of each level of opponents, if there is no table for them.

 private:
  void PlayToEnd();  // Brings everybody to the present score.
  std::optional<RankPrize> PrizeOf(int rank) const;
  std::vector<PrimitiveRewardInfo> RewardsOfResult() const;
  void MarkClaimed();
  void CreateNewPlayerList();
  void ReorderListPlayerByScore();
  void OnUpdatePlayerInfo();
  Routine CRGrowBots();

  std::vector<ConfigLevelBot> listConfigLevelBot;
  RoutineHandle crGrowBots;
};

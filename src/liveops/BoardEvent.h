// BoardEvent.h: base of events in which the player climbs on a board of players whom the game makes up, and wins a prize for his
// rank in the end. It keeps the board, lets the others play on, and pays once; an event says how one scores:
//
//   class EventArcheryArenaManager : public DynamicEvent<EventArcheryArenaManager, BoardEvent> {
//     struct SaveData : BoardSaveData { FIELDS(SaveData) };
//     EventArcheryArenaManager() : … { bots.kind = eBotEventType::ArcheryArena; }
//     void OnLevelWon(bool isFirstTry) override { AddWin(); }
//   };
//
// The player's own entry is as he has seen it last: the popup (menus/widgets/BoardPopup.h) lets it climb from there to its place.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventBots.h"

struct ConfigRankRecord {
  FIELDS(ConfigRankRecord)
  int rank = 0;  // the first one of a tier; rows with the same one are one prize
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  bool GivesAnything() const { return true; }  // a tier may win nothing
};

// Each event lists these fields itself, by the names that they have in its record.
struct BoardSaveData : BaseDynamicEventSaveData {
  std::vector<ConfigRankRecord> listConfig;  // prizes as they were when he joined
  std::vector<BotPlayerData> listPlayers;    // in their order
  int score = 0, winStreak = 0;
  bool isClaimed = false;
  bool shouldShowPopupOnEnd = false;  // the home still has to show the result
  int totalWinCount = 0;              // results claimed, ever
};

class BoardEvent : public BaseDynamicEvent {
  FIELDS(BoardEvent)
  // ---- The board, as the player has seen himself last, with the others as they are now
  const std::vector<BotPlayerData>& ListPlayers() const { return Board().listPlayers; }
  int PlayerRank() const;  // 0 without a board
  int ShownScore() const;  // of his entry
  // The others have played on.
  void UpdateBotScore();
  // His entry gets the points that he has.
  void UpdateCurrentPlayerScore();
  Event<> OnBoardChanged;

  int Score() const { return Board().score; }
  int WinStreak() const { return Board().winStreak; }

  // ---- Prizes
  std::vector<PrimitiveRewardInfo> GetListRewardConfigByRank(int rank) const;
  eChestType GetChest(int rank) const;  // None: that rank wins nothing
  bool HasPrize() const;                // do his points win anything, as the others stand now?
  // Its time has passed: his place is final.
  bool IsOver() const { return !IsAvailable() && EventBots::IsOver(Board()); }
  // And he, who has taken part, has not heard it yet.
  bool HasResult() const { return IsOver() && !Board().isClaimed && Score() > 0; }
  // Marks the result of this window as taken, and gives its prize. Once the next one has begun, that has paid it.
  GivenRewards Claim(const std::string& window);

  // ---- For the home: the result, or an event that he has not seen yet
  bool canShowPopup() const { return IsUnseen(); }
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
  // Another win in a row.
  int AddWin();
  virtual eChestType ChestOfTier(int tier) const = 0;  // from 0
  // A player who has won nothing may play on, should only a clock that was wrong have ended it: so his result isn't marked.
  void PayOwed(const std::string& window) override;

  const BoardSaveData& Board() const { return static_cast<const BoardSaveData&>(Record()); }
  BoardSaveData& Board() { return static_cast<BoardSaveData&>(OwnRecord()); }

  EventBots bots{eBotEventType::None};
  int botCount = 0;
  eTEarnLocation prizeReason{};  // as analytics name it
  const char *rewardTable = "", *botTable = "ConfigBotURL";
  std::vector<float> usualLevels;  // of bots, without a table

 private:
  std::vector<PrimitiveRewardInfo> FinalPrize();  // the others have played on until the end
  void MarkClaimed();
  void CreateNewPlayerList();
  void ReorderListPlayerByScore();
  void OnUpdatePlayerInfo();
  Routine CRGrowBots();

  std::vector<ConfigLevelBot> listConfigLevelBot;
  RoutineHandle crGrowBots;
};

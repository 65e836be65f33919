// EventCollectItemManager.h: the big catch. Fish ride on some balls of the newest level; who wins it keeps those that he has
// caught, and at the first try more, the harder it is. A hundred players compete from the first day on, half of them win a
// chest: who joins late has to catch up.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DataSaveInfo.h"
#include "liveops/EventBots.h"

ENUM(eEventCollectItemState, None = -1, Lock, Unlock, Finish)  // joined from Unlock on

// How a window has ended for the player: his place and points.
struct DataSaveCollectItemInfo : DataSaveInfoWithBot {
  FIELDS(DataSaveCollectItemInfo)
  eEventCollectItemState state = eEventCollectItemState::None;
  bool isHasReward() const { return DataSaveInfoWithBot::isHasReward() && state == eEventCollectItemState::Finish; }
};

class EventCollectItemManager : public DynamicEvent<EventCollectItemManager> {
  FIELDS(EventCollectItemManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "CollectItemEventSave";
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";
  static constexpr int BOTS = 99;
  static constexpr int ITEMS = 5;  // in a level
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    DataSaveCollectItemInfo curData, lastData;  // of this window, once it is settled, and of the one before
    eEventCollectItemState itemRushState = eEventCollectItemState::Lock;
    int score = 0;
    int shownScore = 0;              // as he has seen himself on the board
    bool isClaimed = false;
    bool isResultShown = false;      // the player has seen how it ended
    std::vector<BotPlayerData> currentList;  // the others
    std::vector<ConfigEventCollectItemLevelBot> listConfigLevelBot;  // with the prizes
  };
  SaveData saveData;

  EventCollectItemManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  // ---- Questions
  bool HasJoined() const { return saveData.itemRushState != eEventCollectItemState::Lock; }
  bool canShowPopup() const { return IsUnseen(); }
  int score() const { return saveData.score; }
  // The board with this score of the player, whose id is 0.
  std::vector<BotPlayerData> GetBoard(int playerScore) const;
  int GetRank(int playerScore) const;
  const RankPrize* GetPrize(int rank) const { return RankPrize::Find(prizes, rank); }
  bool IsOver() const { return !IsAvailable() && EventBots::IsOver(saveData); }  // its time has passed
  bool HasResult() const { return IsOver() && !saveData.isClaimed && HasJoined() && score() > 0; }
  int TotalCacheScoreInMatch(bool isFirstTry) const;  // what a win of this level brings

  // ---- Orders
  void Join();
  void AddCacheScore();  // one is caught, in the level being played
  void UpdateBotScore();
  GivenRewards Claim(bool isShown);
  static inline constinit Event<> OnBoardChanged;

  // ---- The life of the event
  bool IsAvailableToCollect() const override {
    return DynamicEvent::IsAvailableToCollect() && saveData.itemRushState == eEventCollectItemState::Unlock;
  }
  bool CheckEndCondition() const override { return saveData.isClaimed; }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Leaderboard; }
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override { return HasResult(); }
  void OnLevelWon(bool isFirstTry) override;
  LevelStake GetLevelStake(bool isWon) const override;
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  void GoOnAfter(int64_t pause) override { EventBots::GoOnAfter(pause, saveData.currentList); }
  bool HandleConfig() override;
  void Awake() override;

 private:
  void SpawnItems();
  void MakeOthers();
  void ReadPrizes();
  std::vector<RankPrize> prizes;
  EventBots bots{eBotEventType::CollectItems};
};

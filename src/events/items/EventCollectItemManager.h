// EventCollectItemManager.h: the big catch. Fish ride on some balls of new levels. A player who wins the level keeps the
// fish that were caught in it; at the first try each counts several times, the more the harder the level is. A hundred
// players compete from the first day on, and half of them win a chest. Those who join later have to catch up.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/boards/DataSaveInfo.h"
#include "liveops/boards/EventBots.h"

// Lock: the player hasn't joined. Unlock: the player takes part. Finish: the prize was claimed.
ENUM(eEventCollectItemState, None = -1, Lock, Unlock, Finish)

// The player's place and points at the end of a window.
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
  static constexpr int FISH_IN_LEVEL = 5;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    DataSaveCollectItemInfo curData, lastData;  // The result of this window, once it is claimed, and of the one before.
    eEventCollectItemState itemRushState = eEventCollectItemState::Lock;
    int score = 0;
    int shownScore = 0;  // The player's points, as the board has shown them last.
    bool isClaimed = false;
    bool isResultShown = false;                                      // The player has seen the final board.
    std::vector<BotPlayerData> currentList;                          // The computed players.
    std::vector<ConfigEventCollectItemLevelBot> listConfigLevelBot;  // Who plays, and the prizes.
    std::vector<int> owedRanks;  // In earlier windows whose table lacked the prize. A later table may bring it.
  };
  SaveData saveData;

  EventCollectItemManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  // ---- Questions
  bool HasJoined() const { return saveData.itemRushState != eEventCollectItemState::Lock; }
  bool canShowPopup() const { return IsUnseen(); }
  int score() const { return saveData.score; }
  // Everybody in their order, if the player has so many points. The player's `Id` is 0.
  std::vector<BotPlayerData> GetBoard(int playerScore) const;
  int GetRank(int playerScore) const;
  // What the player would win with the present points; null if that is nothing.
  const RankPrize* WonPrize() const;
  const RankPrize* GetPrize(int rank) const { return RankPrize::Find(prizes, rank); }
  bool IsOver() const { return !IsAvailable() && EventBots::IsOver(saveData); }  // The places are final.
  bool HasResult() const { return IsOver() && !saveData.isClaimed && HasJoined() && score() > 0; }
  int TotalCacheScoreInMatch(bool isFirstTry) const;  // What winning the present level brings.

  // ---- Orders
  void Join();
  void AddCacheScore();  // A fish was caught.
  void UpdateBotScore();
  void SetSeen();  // The player has seen the present board.
  enum class eShow : int { Nothing, Chest };
  GivenRewards Claim(eShow show);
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
  void OnRunning() override;
  void TakeOver(const SaveData& last);
  void GoOnAfter(int64_t pause) override { EventBots::GoOnAfter(pause, saveData.currentList); }
  bool HandleConfig() override;
  void Awake() override;

 private:
  void PutFishOnBalls();
  void MakeOthers();
  void ReadPrizes(const std::string& window);
  void NoteResult();
  void SetClaimed();
  std::vector<RankPrize> prizes;
  EventBots bots{eBotEventType::CollectItems};
};

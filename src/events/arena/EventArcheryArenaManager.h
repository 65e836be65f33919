// EventArcheryArenaManager.h: the archery arena. Each new level won at its first try scores on a board with 49 others, the more
// the longer the row of such wins is. A lost level ends the row, unless the player pays to go on, or watches a video at home.
//
// The player's own entry on the board is as he has seen it last: the info popup lets it climb from there to its true place.
#pragma once
#include "liveops/EventBots.h"
#include "liveops/BaseDynamicEvent.h"

struct ConfigEventArcheryArenaRecord {
  FIELDS(ConfigEventArcheryArenaRecord)
  int rank = 0;  // the first one of a tier; rows with the same one are one prize
  ePrimitiveRewardType rewardType = ePrimitiveRewardType::Coin;
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

class EventArcheryArenaManager : public DynamicEvent<EventArcheryArenaManager> {
  FIELDS(EventArcheryArenaManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::ArcheryArena;
  static constexpr const char* SAVE_NAME = "EventArcheryArenaSave";
  static constexpr const char *KEY_REWARD_URL = "ConfigRewardURL", *KEY_BOT_URL = "ConfigBotURL";
  static constexpr int BOTS = 49;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<ConfigEventArcheryArenaRecord> ListConfig;  // prizes as they were when he joined
    std::vector<BotPlayerData> ListPlayers;                 // in their order
    int Score = 0;
    int WinStreak = 0;
    bool IsClaimed = false;
    bool ShouldShowPopupOnEnd = false;  // the home still has to show the result
    bool CanShowPopup = true;           // and may still show the arena once
    int TotalWinCount = 0;
  };
  SaveData saveData;

  EventArcheryArenaManager() { KeyUrlDict = {{KEY_REWARD_URL, ""}, {KEY_BOT_URL, ""}}; }

  // ---- The board
  // As the player has seen it last, with the others as they are now.
  const std::vector<BotPlayerData>& ListPlayers() const { return saveData.ListPlayers; }
  int PlayerRank() const;    // 0 without a board
  int ShownScore() const;    // of his entry
  // The others have played on.
  void UpdateBotScore();
  // His entry gets the points that he has.
  void UpdateCurrentPlayerScore();
  static inline constinit Event<> OnBoardChanged;

  // ---- The row of wins
  int Score() const { return saveData.Score; }
  int WinStreak() const { return saveData.WinStreak; }
  int lastGain = 0;          // of the newest won level, until it was shown
  int CachedStreak = 0;      // the row that the last loss has ended
  bool ShouldShowPreserveStreak = false;
  void OnStreakPreservedSucceed();
  void OnStreakPreservedFailed();

  // ---- Prizes
  std::vector<PrimitiveRewardInfo> GetListRewardConfigByRank(int rank) const;
  eChestType GetChest(int rank) const;  // None: that rank wins nothing
  // The arena is over, and the player, who has taken part, has not heard his rank yet.
  bool HasResult() const;
  // Marks the result as taken and gives its prize, with a show or without one.
  void Claim(bool isShown);

  // ---- The life of the event
  bool CheckUnlockCondition() const override;
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Leaderboard; }
  int GetClaimableRewardCount() const override { return HasResult(); }
  eLevelLoss LostByLeaving() const override;
  void OnLevelWon(bool isFirstTry) override;
  void OnLevelLost() override;
  void RegisterCallback() override;
  void UnRegisterCallback() override;
  void HandleResetSaveData() override;
  void HandleConfig() override;
  void PrepareAvailable() override;
  void Awake() override;

 private:
  void CreateNewPlayerList();
  void ReorderListPlayerByScore();
  void OnUpdatePlayerInfo();
  Routine CRGrowBots();

  std::vector<ConfigEventCollectItemLevelBot> listConfigLevelBot;
  EventBots bots{eBotEventType::ArcheryArena};
  RoutineHandle crGrowBots;
};

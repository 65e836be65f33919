// EventInstantShowdownManager.h: duels. The player meets somebody of a board with 99 others in a match. Three are free, then each
// costs a stake; who wins takes both stakes and scores, the more the longer the row of such wins is. Who loses begins anew.
//
//   if (duels.CanPay()) duels.Challenge();   // looks for an opponent; the stake is taken when one is found
//
// It also keeps a timed battle, once a day: who uses a booster more often. That begins in the same lobby, but has nothing to do
// with the duels' board and points.
#pragma once
#include "config/BoosterType.h"
#include "liveops/BoardEvent.h"

struct BoosterConfigItem;

class EventInstantShowdownManager : public DynamicEvent<EventInstantShowdownManager, BoardEvent> {
  FIELDS(EventInstantShowdownManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventInstantShowdownSave";
  static constexpr const char *KEY_TARGET_BOOSTER_TYPE = "TargetBoosterType", *KEY_DURATION_BATTLE = "DurationBattle",
                              *KEY_DURATION_RESULT = "DurationResult", *KEY_BATTLE_FEE = "BattleFee";
  static constexpr int BOTS = 99;
  static constexpr int TOTAL_FREE_CHANCE = 3;

  NESTED_ENUM(eBattleStatus, None = -1, InBattle, EndBattle)
  struct SaveData : BoardSaveData {
    FIELDS(SaveData)
    int freeChance = TOTAL_FREE_CHANCE;  // of all windows together
    // The timed battle. Times are on the stopwatch
    BotPlayerData userBot;  // without a name: none yet
    eBattleStatus battleStatus = eBattleStatus::None;
    bool isReadyBattle = false;
    int64_t durationBattle = -1, durationResult = -1;  // when it ends, and when its result does
    int64_t configDurationBattle = -1, configDurationResult = -1;  // seconds
    int battleScore = 0;  // boosters that the player has used in won levels
    // When the rival uses his: settled from the beginning, so he also plays while the game is closed.
    std::vector<int64_t> rivalMoves;
    int lastBattleDay = -1;  // in records of older games
    BoosterType targetBoosterType = BoosterType::None;
    int numMatch = 0;
    int riskedStreak = 0;  // wins in a row, while a duel may still end them
  };
  SaveData saveData;

  EventInstantShowdownManager();

  // ---- Duels
  int BattleFee = 50;
  int paidFee = 0;  // for the duel that runs
  int FreeChance() const { return saveData.freeChance; }
  bool CanPay() const;
  void Challenge();
  std::optional<BotPlayerData> CurrentOpponent;  // from the search to the end of the duel
  // How the last one has ended, for its result: the coins at stake on the rival's side and on his own, what a win has scored, and the
  // row of wins that has ended.
  struct Result {
    int stake = 0, paid = 0, points = 0, lostStreak = 0;
  };
  Result lastResult;
  // The board or his row of wins has changed since he last saw it.
  bool IsLeaderBoardChanged = false;

  // ---- The timed battle
  bool CanStartBattle() const;
  bool CanBattleTomorrow() const { return IsAvailable() && RemainTimeDay() > 0; }  // events end at midnight
  const BoosterConfigItem* TargetBooster() const;
  const BotPlayerData& userBot() const { return saveData.userBot; }
  eBattleStatus battleStatus() const { return saveData.battleStatus; }
  bool canPlayBattle() const { return saveData.isReadyBattle && battleStatus() == eBattleStatus::InBattle; }
  int battleScore() const { return saveData.battleScore; }
  int64_t BattleEnd() const;  // on the stopwatch
  bool isPlayerWin() const { return battleScore() >= 1 && battleScore() >= userBot().Score; }
  bool CountsBoosters() const;  // in this level, now
  int cacheScore = 0;  // target boosters used in this level: they count when it is won
  bool isLastCounted = false;  // the last of them was used in time; it may still come back unused, and then doesn't count
  bool hasBattleNews = false;  // he has scored, and has not seen it yet
  void StartBattle();
  void UpdateBattle();  // the rival has played on, or time is up
  // Its prize: that of the last tier. Who has won gets it once; then the next battle can begin.
  std::vector<PrimitiveRewardInfo> BattleRewards() const;
  GivenRewards ClaimBattle();
  static inline constinit Event<> OnBattleChanged;

  // ---- The life of the event
  int GetClaimableRewardCount() const override;
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  bool CountsOfflineWins() const override { return true; }  // of boosters that he has used with a network
  void OnLevelWon(bool isFirstTry) override;
  void OnLevelLost() override { cacheScore = 0; }
  void OnLevelStart() override { cacheScore = 0; }
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  void GoOnAfter(int64_t pause) override;
  bool HandleConfig() override;
  void OnFailDownload() override;
  void PrepareAvailable() override;
  void Awake() override;

 private:
  void ShowResult(bool won);
  eChestType ChestOfTier(int tier) const override;
  void StartDuel();
  void OnWin();
  void OnLose();
  void OnExit();
  void EndDuel();
  void OnActiveBooster(BoosterType type, bool isBot);
  void CountBooster(BoosterType type, bool isBot);
  void OnUsingBooster(bool isUsed, BoosterType type);
  void EndBattle();
  Routine CRBattle();
  RoutineHandle crBattle;
};

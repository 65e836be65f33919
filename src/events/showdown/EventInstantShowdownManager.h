// EventInstantShowdownManager.h: an event with two contests, which share a lobby and nothing else.
//
// Duels: the player meets one of the 99 computed players of a board in a match. Three duels are free, then each costs a
// stake. Whoever wins gets both stakes. A win also scores points on the board, and more of them the more duels the player
// has won in a row.
//
//   if (duels.CanPay()) duels.Challenge();   // Looks for an opponent. The stake is taken when one is found.
//
// The timed battle, once a day: the player and a computed opponent compete in who uses one kind of booster more often within
// a given time. The player's boosters count when the level is won in which they were used. Its rules stand in TimedBattle.h,
// and the functions that connect it with levels in EventInstantShowdownManager.Battle.cpp.
#pragma once
#include "events/showdown/TimedBattle.h"
#include "liveops/boards/BoardEvent.h"

struct BoosterConfigItem;

class EventInstantShowdownManager : public DynamicEvent<EventInstantShowdownManager, BoardEvent> {
  FIELDS(EventInstantShowdownManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventInstantShowdownSave";
  static constexpr const char *KEY_TARGET_BOOSTER_TYPE = "TargetBoosterType", *KEY_DURATION_BATTLE = "DurationBattle",
                              *KEY_DURATION_RESULT = "DurationResult", *KEY_BATTLE_FEE = "BattleFee";
  static constexpr int BOTS = 99;              // The other players on the board.
  static constexpr int TOTAL_FREE_CHANCE = 3;  // Duels without a stake.

  using eBattleStatus = TimedBattle::eBattleStatus;
  struct SaveData : BoardSaveData, TimedBattle {
    FIELDS(SaveData)
    int freeChance = TOTAL_FREE_CHANCE;  // Free duels that are left. New windows of the event bring no more.
    int riskedStreak = 0;                // Duels won in a row. It is kept here while a duel is fought that may end it.
    int numMatch = 0;                    // Timed battles that the player has begun, ever.
    std::vector<int> owedBattles;        // Won battles, by numMatch. For GiveLate.
  };
  SaveData saveData;

  EventInstantShowdownManager();

  // ---- Duels
  int BattleFee = 50;  // The stake of each side in the next duel, in coins.
  int FreeChance() const { return saveData.freeChance; }
  bool CanPay() const;
  void Challenge();
  std::optional<BotPlayerData> CurrentOpponent;  // From the moment when an opponent is found until the duel is decided.
  // How the last duel has ended. EventInstantShowdownOverPopup shows it.
  struct Result {
    int stake = 0;       // Coins that the opponent has staked; 0 when there is no result to show.
    int paid = 0;        // Coins that the player has staked.
    int points = 0;      // What a win has scored on the board.
    int lostStreak = 0;  // The number of wins in a row that have ended with a defeat.
  };
  Result lastResult;
  bool IsLeaderBoardChanged = false;  // A duel was decided since the player last saw the board.

  // ---- The timed battle
  bool CanStartBattle() const;
  bool CanBattleTomorrow() const { return IsAvailable() && RemainTimeDay() > 0; }  // Events end at midnight.
  const BoosterConfigItem* TargetBooster() const;                                  // nullptr if none is set.
  const BotPlayerData& userBot() const { return saveData.userBot; }
  eBattleStatus battleStatus() const { return saveData.battleStatus; }
  bool canPlayBattle() const { return saveData.isReadyBattle && battleStatus() == eBattleStatus::InBattle; }
  int battleScore() const { return saveData.battleScore; }
  int64_t BattleEnd() const { return saveData.BattleEnd(saveData.Now()); }  // On the stopwatch.
  bool isPlayerWin() const { return saveData.IsWon(); }
  bool CountsBoosters() const;  // Would a booster that is used now, in this level, count?
  int cacheScore = 0;           // Counted boosters of the present level. They become points when it is won.
  // Has the player scored, or has the battle ended, since the last look at it?
  bool HasBattleNews() const { return hasBattleNews || battleStatus() == eBattleStatus::EndBattle; }
  void SetBattleSeen() { hasBattleNews = false; }
  void StartBattle();
  // Lets the opponent play on until now, and ends the battle when its time is over. Call it before asking for the battle's
  // state.
  void UpdateBattle();
  // The prize for a won battle: that of the board's last tier.
  std::vector<PrimitiveRewardInfo> BattleRewards() const;
  // Ends a battle whose time is over, so that another one can begin. Gives the prize if the player has won, else nothing.
  GivenRewards ClaimBattle();
  static inline constinit Event<> OnBattleChanged;

  // ---- The life of the event
  int GetClaimableRewardCount() const override;
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  bool CountsOfflineWins() const override { return true; }  // Boosters count only if they were used online: see CountsBoosters.
  void OnLevelWon(bool isFirstTry) override;
  void OnLevelLost() override { cacheScore = 0; }
  void OnLevelStart() override { cacheScore = 0; }
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  void GoOnAfter(int64_t pause) override;
  bool HandleConfig() override;
  void OnRunning() override;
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
  int stake = BattleFee;  // Of each side in the present duel.
  int paidFee = 0;        // What the player has paid for it; 0 for a free one.

  void RememberBattleDayOfOldRecord();
  void ReadRulesOfNextBattle();
  void RunBattle();
  Routine CRBattle();
  void EndBattle();
  void OnActiveBooster(BoosterType type, bool isBot);
  void CountBooster(BoosterType type, bool isBot);
  void OnUsingBooster(bool isUsed, BoosterType type);
  RoutineHandle crBattle;
  bool isLastCounted = false;  // The last booster was used in time. If it comes back unused, it doesn't count after all.
  bool hasBattleNews = false;
};

inline EventInstantShowdownManager& InstantShowdown() { return *EventInstantShowdownManager::I; }

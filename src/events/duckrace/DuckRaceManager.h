// DuckRaceManager.h: the duck race: five ducks swim 15 steps. The player's duck moves with each new level that the player
// wins, the others with time. The first three that arrive win a prize. After that a new race can begin, as long as the event
// lasts.
//
// A prize waits until the player claims it, or until the next window of the event begins.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/boards/EventBots.h"

// None: no race has begun. End: the player has arrived, or three others have. Claimed: the player has taken the prize, and
// hasn't won a level since.
ENUM(DuckRaceEventState, None, Started, End, Claimed)

struct EventRewardConfig : RewardLists {
  FIELDS(EventRewardConfig)
};

class DuckRaceManager : public DynamicEvent<DuckRaceManager> {
  FIELDS(DuckRaceManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "DuckRaceSaveData";
  static constexpr const char *KEY_CONFIG_REWARD_URL = "ConfigRewardURL", *KEY_CONFIG_BOT = "ConfigBot";
  static constexpr int FINISH = 15;                            // Steps to the finish.
  static constexpr int PLACES = 3;                             // So many places win a prize.
  static constexpr int PLAYER = 0;                             // The player's `Id`. The computed players have 1 to 4.
  static constexpr int64_t LEAST_TIME = FINISH * QUICK_LEVEL;  // Seconds. A race with less time doesn't begin.
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    DuckRaceEventState curEventState = DuckRaceEventState::None;
    std::vector<BotPlayerData> players;   // In the order of their lanes. OldScore is what the player has seen last.
    std::vector<int> playerWins;          // The `Id` of everybody who has arrived, in this order.
    int numMatch = 0, totalWinCount = 0;  // Races that the player has begun, and races with a prize.
    std::vector<EventRewardConfig> prizes;  // Of the present race, as they were when it began.
    std::vector<int> owedPlaces;            // For GiveLate.
  };
  SaveData saveData;

  DuckRaceManager() { KeyUrlDict = {{KEY_CONFIG_REWARD_URL, ""}, {KEY_CONFIG_BOT, ""}}; }

  // ---- Questions
  DuckRaceEventState State() const { return saveData.curEventState; }
  bool IsRunning() const { return State() == DuckRaceEventState::Started || State() == DuckRaceEventState::End; }
  const std::vector<BotPlayerData>& Players() const { return saveData.players; }
  int Score() const;                                           // The steps of the player's duck.
  int GetPlayerViewRank(int playerId) const;                   // Its place at the finish, from 0; -1 before that.
  int GetMedalRankIndex(int playerId) const;                   // Its present place, from 0.
  // Of the present race, or of the next one if there is none. `place` counts from 0.
  std::vector<PrimitiveRewardInfo> GetPrize(int place) const;
  bool HasPrize() const { return State() == DuckRaceEventState::End && GetPlayerViewRank(PLAYER) >= 0; }
  bool HasLost() const { return State() == DuckRaceEventState::End && GetPlayerViewRank(PLAYER) < 0; }
  // The event has ended before the player's race was decided, or before the player has seen that it was lost.
  bool HasRunOut() const { return IsRunning() && !HasPrize() && !IsAvailable() && EventBots::IsOver(saveData); }
  enum class eOutcome : int { Open, Won, Lost, RunOut };
  eOutcome Outcome() const;
  // Is this duck's place shown as a medal? After the race only ducks that have arrived have one.
  bool BearsMedal(int playerId) const;
  bool HasTimeForRace() const { return IsAvailable() && GetRemainTime() >= LEAST_TIME; }
  // Shows the event's remaining time, or "finished" as soon as the race is decided.
  void ShowRaceTimeOn(TimeBoardItem& board) const;
  bool canShowPopup() const { return IsUnseen(); }
  bool CanShowInfoPopup() const { return HasTimeForRace() && State() == DuckRaceEventState::None && canShowPopup(); }

  // ---- Orders
  void StartRace();
  void AddPlayerRank();  // The player's duck moves one step.
  // For testers. An open race shows at once what they change.
  void Test_AddPlayerRank(int steps);
  void Test_RandomRank();  // Each duck moves up to two steps.
  // Moves the other ducks on to the present time.
  void UpdateBotScore();
  // The player has seen the present standings.
  void SetSeen();
  // The player has seen that the race is lost, or that the event is over.
  void EndLostRace();
  // Notes that the prize was taken, and gives it.
  GivenRewards TakePrize();
  // Has the last won level decided the race? Only the first call says so.
  [[nodiscard]] bool TakeFinish();

  // ---- The life of the event
  bool IsAvailableToCollect() const override {
    return DynamicEvent::IsAvailableToCollect() && State() == DuckRaceEventState::Started;
  }
  // A player whose duck has never moved needn't be told that the race is over.
  int GetClaimableRewardCount() const override { return HasPrize() || (HasRunOut() && Score() > 0); }
  void OnLevelWon(bool isFirstTry) override;
  bool CountsEachWin() const override { return State() == DuckRaceEventState::Started; }
  bool HasGathered() const override { return hasAddPlayerScore; }
  eLevelLoss LostByLeaving() const override { return IsAvailableToCollect() ? eLevelLoss::Items : eLevelLoss::None; }
  LevelStake GetLevelStake(bool isWon) const override;
  void OnLevelStart() override { hasAddPlayerScore = false; }
  void PayOwed(const std::string& window) override;
  void GoOnAfter(int64_t pause) override { EventBots::GoOnAfter(pause, saveData.players); }
  bool HandleConfig() override;
  void OnRunning() override;
  void TakeOver(const SaveData& last) { saveData.owedPlaces = last.owedPlaces; }
  void Awake() override;

 private:
  void SetState(DuckRaceEventState state);
  void AddPlayerWin(int playerId);  // This duck has arrived.
  void NoteArrivals();
  void ReadPrizes(const std::string& window);

  bool hasAddPlayerScore = false;  // The last won level has moved the player's duck, and that wasn't shown yet.
  std::vector<EventRewardConfig> rewardConfigs;
  std::vector<ConfigLevelBot> botConfigs;
  EventBots bots{eBotEventType::DuckRace};
};

// DuckRaceManager.h: the duck race: five ducks, 15 steps. The player's duck moves with each new level that he wins, the others by
// themselves. The first three at the end win a prize; then a new race can begin, as long as the event lasts.
//
// A prize waits until it is claimed, at the latest until the next event begins.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventBots.h"

ENUM(DuckRaceEventState, None, Started, End, Claimed)

struct EventRewardConfig : RewardLists {
  FIELDS(EventRewardConfig)
};

class DuckRaceManager : public DynamicEvent<DuckRaceManager> {
  FIELDS(DuckRaceManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "DuckRaceSaveData";
  static constexpr const char *KEY_CONFIG_REWARD_URL = "ConfigRewardURL", *KEY_CONFIG_BOT = "ConfigBot";
  static constexpr int FINISH = 15;  // steps
  static constexpr int PLACES = 3;   // that win
  static constexpr int PLAYER = 0;   // his id; the others are 1 to 4
  static constexpr int64_t LEAST_TIME = FINISH * QUICK_LEVEL;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    DuckRaceEventState curEventState = DuckRaceEventState::None;
    std::vector<BotPlayerData> players;  // by lane; OldScore is what the player has seen
    std::vector<int> playerWins;         // ids of those who have arrived, in their order
    int numMatch = 0, totalWinCount = 0;
    std::vector<int> owedPlaces;  // won on an evening when the table had no prize for them
  };
  SaveData saveData;
  bool hasAddPlayerScore = false;  // by the newest won level, until it was shown

  DuckRaceManager() { KeyUrlDict = {{KEY_CONFIG_REWARD_URL, ""}, {KEY_CONFIG_BOT, ""}}; }

  // ---- Questions
  DuckRaceEventState State() const { return saveData.curEventState; }
  bool IsRunning() const { return State() == DuckRaceEventState::Started || State() == DuckRaceEventState::End; }
  const std::vector<BotPlayerData>& Players() const { return saveData.players; }
  int Score() const;                        // of the player
  int GetPlayerViewRank(int playerId) const;  // in which he has arrived, from 0; -1 when he has not
  int GetMedalRankIndex(int playerId) const;  // his place now, from 0
  std::vector<PrimitiveRewardInfo> GetPrize(int place) const;  // from 0
  bool HasPrize() const { return State() == DuckRaceEventState::End && GetPlayerViewRank(PLAYER) >= 0; }
  bool HasLost() const { return State() == DuckRaceEventState::End && GetPlayerViewRank(PLAYER) < 0; }
  // The event has ended in the middle of his race, or before he looked.
  bool HasRunOut() const { return IsRunning() && !HasPrize() && Score() > 0 && !IsAvailable() && EventBots::IsOver(saveData); }
  // Does his medal show a place that counts? Once it is over, only for who has arrived.
  bool BearsMedal(int playerId) const;
  bool HasTimeForRace() const { return IsAvailable() && GetRemainTime() >= LEAST_TIME; }
  void ShowRaceTimeOn(TimeBoardItem& board) const;  // finished as soon as it is decided
  bool canShowPopup() const { return IsUnseen(); }
  bool CanShowInfoPopup() const { return HasTimeForRace() && State() == DuckRaceEventState::None && canShowPopup(); }

  // ---- Orders
  void StartRace();
  void AddPlayerRank();
  // For testers; an open race shows it.
  void Test_AddPlayerRank(int steps);
  void Test_RandomRank();  // everybody moves up to two steps
  // The others have swum on.
  void UpdateBotScore();
  // The player has seen where they are.
  void SetSeen();
  // He has seen that others were faster, or that time is up.
  void EndLostRace();
  // Marks the prize as taken and gives it.
  GivenRewards TakePrize();

  // ---- The life of the event
  bool IsAvailableToCollect() const override {
    return DynamicEvent::IsAvailableToCollect() && State() == DuckRaceEventState::Started;
  }
  int GetClaimableRewardCount() const override { return HasPrize() || HasRunOut(); }
  int GetPopupPriority() const override { return DynamicEvent::GetPopupPriority() - !CanShowInfoPopup(); }
  void OnLevelWon(bool isFirstTry) override;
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
  void AddPlayerWin(int playerId);
  void AddArrived();

  std::vector<EventRewardConfig> rewardConfigs;
  std::vector<ConfigLevelBot> botConfigs;
  EventBots bots{eBotEventType::DuckRace};
};

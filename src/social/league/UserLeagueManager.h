// UserLeagueManager.h: the league: one race of a day after another, each against 99 made-up players. What counts in it changes from
// race to race: bombs, levels or stars. By his place at the end the player rises into the next league, stays, or falls.
//
// A race that is over waits with its result and its prize until the player looks; the next one begins when he has seen where he
// stands, or wins a level before. Who has not scored at all has no result: his next race begins at once.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"
#include "liveops/EventBots.h"

enum class BoosterType : int;

ENUM(eUserLeagueResultType, Downgrade = -1, Stay, Upgrade)

struct UserLeagueEventConfig {
  FIELDS(UserLeagueEventConfig)
  eLeagueType League = eLeagueType::Stone;
  float Time = 0;  // hours of a race
  Vec2 NameGuestBot;
  std::vector<float> LevelBot;  // percent of each level of made-up players, from 1 on
};

struct UserLeagueRewardConfig : RewardLists {
  FIELDS(UserLeagueRewardConfig)
  Int2 Rank;  // from, to
  std::string Chest;
};

class UserLeagueManager : public DynamicEvent<UserLeagueManager> {
  FIELDS(UserLeagueManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "user_league_data";
  static constexpr const char *KEY_CONFIG_EVENT_URL = "ConfigEventURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  static constexpr int MAX_USER_AMOUNT = 100, BOT_AMOUNT = MAX_USER_AMOUNT - 1;

  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    eUserLeagueState State = eUserLeagueState::None;
    eUserLeagueResultType Result = eUserLeagueResultType::Stay;  // of the last race, until the next one begins
    bool IsJoinEvent = false;  // he has scored in this race
    bool IsShowTutorialFirstTime = false;  // he has been shown the league
    bool IsClaimed = false;  // the last race's prize was given
    bool IsResultShown = false;  // the player has seen how it ended
    bool IsUntold = false;  // it was settled in a level: the home has still to tell how it ended
    bool IsResultWaiting = false;  // the next race runs already, and the home has still to show the last one's great result
    int64_t StartTime = 0, EndTime = 0;  // on the player's clock, as it was then
    eUserLeagueType CurrentEvent = eUserLeagueType::None;
    eLeagueType CurrentLeague = eLeagueType::Stone;  // once a race is over, already the next one's
    std::vector<BotPlayerData> CurrentList;  // in their order
    eUserLeagueType LastEvent = eUserLeagueType::None;
    eLeagueType LastLeague = eLeagueType::Stone;
    std::vector<BotPlayerData> LastList;
    std::vector<UserLeagueRewardConfig> LastPrizes;  // as they were when it ended
    std::vector<int> OwedPlaces;  // the last one, if the table should have had a prize for it as the player claimed
    int PaidPlaces = 0;  // so many places won something as the race began
    bool IsPrizePromised = false;  // the player's place in the last race was one of them
    eLeagueType MaxLeague = eLeagueType::Stone;
  };
  SaveData saveData;
  Res<UserLeagueAssetConfig> userLeagueAssetConfig;

  UserLeagueManager() { KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- The race
  eUserLeagueState State() const { return saveData.State; }
  // The last race's result is still to be seen.
  bool HasResult() const { return State() == eUserLeagueState::Ended || saveData.IsResultWaiting; }
  eUserLeagueType ShownEvent() const { return HasResult() ? saveData.LastEvent : saveData.CurrentEvent; }
  int CurrentScore() const;
  int CurrentRank() const;  // 0 when there is none
  int LastRank() const;
  int64_t EndTime() const;  // on the player's clock, as that shows now
  int64_t RemainTimeSeconds() const;
  bool CanShowButtonMain() const { return IsAvailable() && State() != eUserLeagueState::None; }
  bool CanShowTutorial() const { return CanShowButtonMain() && IsEventReady(true) && !saveData.IsShowTutorialFirstTime; }
  bool IsTimeKnown() const;  // only then a race begins, goes on and ends
  bool CanStartNewEvent() const { return IsAvailable() && IsTimeKnown(); }
  static eUserLeagueResultType GetResult(int rank);
  static eLeagueType CalculateNextLeague(eLeagueType league, eUserLeagueResultType result);
  // A race has begun or ended; the others have scored.
  static inline constinit Event<> OnStartEventUserLeague, OnEndEventUserLeague, OnBoardChanged;

  // ---- Prizes
  std::vector<PrimitiveRewardInfo> GetRewardList(int rank) const;
  eChestType GetChestReward(int rank) const;
  // The last race is over, and the player hasn't seen yet how it ended, or into which league it led. He is shown only what he can be
  // proud of: a place among the first ten, or a league in which he has never been.
  bool HasGreatResult() const;
  // The last race's prize is here to be claimed.
  bool HasPrize() const;
  // Marks it as claimed and gives it, with a show or without one. `onEnd` comes after the show; without a prize at
  // once.
  void Claim(bool isShown, Action<> onEnd = {});
  // Claims without a screen and begins the next race. Until one runs, the levels that he wins bring no points.
  GivenRewards Settle();
  void SettleUntold();  // in a level, where nobody can tell him yet
  void SetTold();

  // ---- Orders
  void SetTutorialShown();
  // The player has seen how he stands, or how it ended. In a race his row keeps its place and score, as Rank and OldScore.
  void SetSeen();
  // The made-up players score on, until the end of the race. False while the time isn't known.
  bool UpdateBotScore();
  // Ends a race whose time is over, begins one where there is none.
  void CheckAndRefreshStatus();
  void CheckStartNewEvent();
  // The player has seen his result: the next race begins, unless it runs already.
  void LeaveResult();
  void CheatUserLeagueEnd(int seconds);

  // ---- The life of the event
  bool IsAvailableToCollect() const override {
    return DynamicEvent::IsAvailableToCollect() && State() == eUserLeagueState::Started;
  }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Leaderboard; }
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override { return HasResult(); }
  LevelStake GetLevelStake(bool isWon) const override;
  void OnPreWin() override;
  void OnLevelWon(bool isFirstTry) override;
  void RegisterCallback() override;
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  bool HandleConfig() override;
  void OnRunning() override;
  void GoOnAfter(int64_t pause) override { EventBots::GoOnAfter(pause, saveData.CurrentList); }
  void OnNotFound() override;
  void CheckSyncData() override;
  void Awake() override;

 private:
  int64_t RaceTime() const;
  GivenRewards TakePrize();
  void StartNewEvent();
  void LeaveUnseen();
  void EndCurrentEvent();
  void ResetSaveData();
  void AddScore(int points);
  void OnBoosterUsed(bool isBot, BoosterType type, Vec3 position);
  void OnMoreStars(int stars);
  bool LoadTables(const std::string& eventId);
  const UserLeagueEventConfig* RowOf(eLeagueType league) const;
  const UserLeagueRewardConfig* PrizeOf(int rank) const;
  int PlacesToPay() const { return LastPaidPlace(rewardConfigs, &UserLeagueRewardConfig::Rank); }
  Routine CRWatch();

  std::vector<UserLeagueEventConfig> eventConfigs;
  std::vector<UserLeagueRewardConfig> rewardConfigs;
  EventBots bots{eBotEventType::UserLeague};
  RoutineHandle crWatch;
};

// UserLeagueManager.h: the league. The player races against 99 opponents whom the game makes up, in one race of about a day
// after another. A race counts bombs, levels or stars, usually something else than the last race in which the player has
// scored. By the place at its end the player rises into the next league, stays, or falls.
//
// A race that is over ("Ended") waits with its result and its prize until the player has looked, or has won the next level.
// Then the next race begins. If the player hasn't scored at all, there is no result, and the next race begins at once.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/boards/EventBots.h"
#include "social/league/LeagueRace.h"

enum class BoosterType : int;

struct UserLeagueEventConfig {
  FIELDS(UserLeagueEventConfig)
  eLeagueType League = eLeagueType::Stone;
  float Time = 0;  // the length of a race in hours
  Vec2 NameGuestBot;
  std::vector<float> LevelBot;  // percent of each level of opponents, from level 1 on
};

class UserLeagueManager : public DynamicEvent<UserLeagueManager> {
  FIELDS(UserLeagueManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "user_league_data";
  static constexpr const char *KEY_CONFIG_EVENT_URL = "ConfigEventURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  static constexpr int MAX_USER_AMOUNT = 100, BOT_AMOUNT = MAX_USER_AMOUNT - 1;

  struct SaveData : BaseDynamicEventSaveData, LeagueRace, PastRace {
    FIELDS(SaveData)
    using LeagueRace::EndTime;  // The event's window has an end, too.
    eUserLeagueState State = eUserLeagueState::None;
    bool IsShowTutorialFirstTime = false;        // The player was shown the league.
    eLeagueType MaxLeague = eLeagueType::Stone;  // the highest league in which the player has raced
    std::vector<int> OwedPlaces;                 // in earlier races; for GiveLate
  };
  SaveData saveData;
  Res<UserLeagueAssetConfig> userLeagueAssetConfig;

  UserLeagueManager() { KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- The race
  eUserLeagueState State() const { return saveData.State; }
  // The player still has to see the result of the last race.
  bool HasResult() const { return State() == eUserLeagueState::Ended || saveData.IsResultWaiting; }
  eUserLeagueType ShownEvent() const { return HasResult() ? saveData.LastEvent : saveData.CurrentEvent; }
  int CurrentScore() const { return LeagueBoard::OwnScore(saveData.CurrentList); }
  int CurrentRank() const { return LeagueBoard::OwnRank(saveData.CurrentList); }  // 0: none
  int LastRank() const { return LeagueBoard::OwnRank(saveData.LastList); }
  // The race's time is up, but its result isn't known yet, since the server hasn't told the time in this run.
  bool IsResultMissing() const { return State() == eUserLeagueState::Started && RemainTimeSeconds() < 1 && !IsTimeKnown(); }
  // Counts down to the end of the race, and then says how it stands.
  void ShowTimeOfRace(TimeBoardItem& board) const;
  int64_t EndOfRace() const;  // when it ends by the stopwatch of now. If a clock was wrong, the record has another time.
  int64_t RemainTimeSeconds() const { return saveData.SecondsLeft(); }
  bool CanShowButtonMain() const { return IsAvailable() && State() != eUserLeagueState::None; }
  bool CanShowTutorial() const { return CanShowButtonMain() && IsEventReady(true) && !saveData.IsShowTutorialFirstTime; }
  bool IsTimeKnown() const;  // Races begin, go on and end only while the server's time is known.
  bool CanStartNewEvent() const { return IsAvailable() && IsTimeKnown(); }
  static eUserLeagueResultType GetResult(int rank) { return PastRace::ResultOf(rank); }
  static eLeagueType CalculateNextLeague(eLeagueType league, eUserLeagueResultType result);
  // A race has begun, or has ended. The opponents have scored.
  static inline constinit Event<> OnStartEventUserLeague, OnEndEventUserLeague, OnBoardChanged;

  // ---- Prizes
  std::vector<PrimitiveRewardInfo> GetRewardList(int rank) const;
  eChestType GetChestReward(int rank) const;
  // The player can be proud of the result, so the home opens its screen: a place among the first ten, or a league in which
  // the player has never been. Other results are only told in a line.
  bool HasGreatResult() const;
  // The prize of the last race can be claimed.
  bool HasPrize() const;
  // Gives the prize, and shows it. `onEnd` is called after the show; without a prize at once.
  void Claim(Action<> onEnd);
  GivenRewards TakePrize();  // Only gives it. Empty if there was none, or if the player has had it.
  // Gives the prize without a show, and begins the next race. Levels bring no points before that.
  GivenRewards Settle();
  void SettleUntold();  // the same while the player is in a level; the home tells the result later, and shows the prize
  bool HasUntoldPrize() const { return !untoldPrize.IsEmpty(); }
  GivenRewards TakeUntoldPrize() { return std::exchange(untoldPrize, {}); }  // for the home's show; the player owns it already
  void SetTold();       // The home has told it.

  // ---- Orders
  void SetTutorialShown();
  void SetSeen();  // The player has seen the result, or the state of the race.
  // Lets the opponents score up to now. False if no race runs, or if the time isn't known.
  bool UpdateBotScore();
  // Ends a race whose time is over, and begins one if there is none.
  void CheckAndRefreshStatus();
  // Begins the next race. If the time isn't known, there is no race until it is.
  void CheckStartNewEvent();
  // The player has seen the result. The next race begins, unless it runs already.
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
  bool CountsEachWin() const override { return State() == eUserLeagueState::Started; }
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
  void PayLate();  // see GiveLate
  void StartNewEvent();
  void LeaveUnseen();
  void PayWaitingResult();
  void EndCurrentEvent();
  void ResetSaveData();
  void AddScore(int points);
  void OnBoosterUsed(bool isBot, BoosterType type, Vec3 position);
  void OnMoreStars(int stars);
  bool LoadTables(const std::string& eventId);
  const UserLeagueEventConfig* RowOf(eLeagueType league) const;
  const UserLeagueRewardConfig* PrizeOf(int rank) const;
  Routine CRWatch();

  std::vector<UserLeagueEventConfig> eventConfigs;
  std::vector<UserLeagueRewardConfig> rewardConfigs;
  GivenRewards untoldPrize;  // as long as the game runs
  EventBots bots{eBotEventType::UserLeague};
  RoutineHandle crWatch;
};

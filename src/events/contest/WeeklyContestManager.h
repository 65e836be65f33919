// WeeklyContestManager.h: the weekly contest between the player and nine computed players. Each new level that the player
// wins is a point. The contest ends as Monday begins, by the player's time. Its standings then stay until the player has
// claimed the prize, or wins another level: that win already counts for the next contest.
//
// AreaMenuRanking_WeeklyContest shows the contest in the ranking area, and BoardWeeklyContest below the popups of levels.
#pragma once
#include "events/contest/WeeklyContestRecord.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/boards/EventBots.h"

// Who plays against players of these levels.
struct WeeklyContestEventConfig {
  FIELDS(WeeklyContestEventConfig)
  Int2 userLevel;  // First and last number of the player's next level.
  Vec2 nameGuestBot;
  std::vector<float> levelBot;  // How many percent of the computed players have each level of skill, from 1 on.
};
class WeeklyContestManager : public DynamicEvent<WeeklyContestManager> {
  FIELDS(WeeklyContestManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventWeeklyContestSave";
  static constexpr const char *KEY_CONFIG_EVENT_URL = "ConfigEventURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  static constexpr int MAX_USER_AMOUNT = 10;  // Each contest has so many players.
  using SaveData = WeeklyContestRecord;
  SaveData saveData;

  WeeklyContestManager() { KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- The standings: those of the present contest, or of the last one until its prize is claimed
  eUserLeagueState State() const { return saveData.state; }
  bool IsEnded() const { return saveData.IsEnded(); }
  int64_t EndOfContest() const;  // The end of the contest, on the stopwatch.
  const std::vector<BotPlayerData>& Players() const { return saveData.Players(); }
  std::vector<BotPlayerData> GetListPlayer(int fromRank, int toRank) const;
  const BotPlayerData* Player() const { return saveData.OwnEntry(); }  // The player's own entry. None without a contest.
  void SetSeen();                                                      // The player has seen the present standings.
  // Somebody has scored, or a contest has begun or ended.
  static inline constinit Event<> OnBoardChanged;

  // ---- Prizes
  bool HasPrize() const;  // The contest is over, and the player's place wins something.
  std::vector<PrimitiveRewardInfo> GetRewardList(int rank) const;
  eChestType GetChestType(int rank) const;
  enum class eShow : int { Nothing, Chest };
  // Gives the prize of a contest that is over, and begins the next one.
  GivenRewards Claim(eShow show);

  // ---- For the screens
  bool CanShowTabAreaRanking() const { return IsEnded() || (IsAvailable() && State() == eUserLeagueState::Started); }
  bool CanShowTutorial() const;
  void SetIsShowTutorial();
  // As long as a prize waits, the home leads there once a day.
  bool IsLeadDue() const;
  void SetHasLed();
  void SetIsShowNotify(bool show);

  // ---- The life of the event
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Leaderboard; }
  std::vector<float> GetEventProgress() const override;
  void OnLevelWon(bool isFirstTry) override;
  bool CountsEachWin() const override { return true; }
  LevelStake GetLevelStake(bool isWon) const override;
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last) {
    saveData.owedPlaces = last.owedPlaces;
    saveData.isShowTutorial = last.isShowTutorial;
  }
  bool HandleConfig() override;
  void OnRunning() override;
  void GoOnAfter(int64_t pause) override { EventBots::GoOnAfter(pause, saveData.currentList); }
  void OnNotFound() override;
  void OnAllDataLoaded() override;
  void Awake() override;
  void Start() override { StartRoutine(CRWatch()); }

  void ChestSetChestEndTime(int seconds);  // For testers: the contest ends after so many seconds.

 private:
  void PayLate();  // See GiveLate.
  Routine CRWatch();
  void TellRanking();
  bool LoadTables(const std::string& eventId);
  std::vector<BotPlayerData> GenerateBotData(int amount) const;
  int64_t ContestTime() const;

  // ---- From one contest to the next
  // Begins a contest, or ends the present one, if it is time.
  void CheckAndRefreshStatus();
  void StartNewEvent();
  void UpdateBotScore();
  void EndCurrentEvent();
  void ClearContest();
  const WeeklyContestRewardConfig* PrizeOf(int rank) const;
  GivenRewards PayResult();

  std::vector<WeeklyContestEventConfig> eventConfigs;
  std::vector<WeeklyContestRewardConfig> rewardConfigs;
  EventBots bots{eBotEventType::WeeklyContest};
};

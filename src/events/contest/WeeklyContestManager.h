// WeeklyContestManager.h: the weekly contest: the player and nine others, and each new level is a point. It ends as his own Monday
// begins. The standings then wait until he has taken his prize; the next contest begins in that moment.
//
// It is shown in the ranking area (AreaMenuRanking_WeeklyContest) and below the popups of a level.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"
#include "liveops/EventBots.h"

struct WeeklyContestEventConfig {
  FIELDS(WeeklyContestEventConfig)
  Int2 userLevel;               // the player's next level lies between these, both included
  Vec2 nameGuestBot;
  std::vector<float> levelBot;  // percent of each level of bots, from 1 on
};
struct WeeklyContestRewardConfig : RewardLists {
  FIELDS(WeeklyContestRewardConfig)
  Int2 rank;  // both included
  std::string chest;
};

class WeeklyContestManager : public DynamicEvent<WeeklyContestManager> {
  FIELDS(WeeklyContestManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventWeeklyContestSave";
  static constexpr const char *KEY_CONFIG_EVENT_URL = "ConfigEventURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  static constexpr int MAX_USER_AMOUNT = 10;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    eUserLeagueState state = eUserLeagueState::None;  // Ended: its standings wait for the claim
    int64_t startTime = 0;        // on the stopwatch; 0 in records of older games
    int64_t endTime = -1;         // on the player's, as it was then
    bool isShowTutorial = false;  // has been shown
    bool isShowNotify = false;    // something new waits in the ranking area
    int leadDay = 0;              // when the home last led to the chest of one that is over
    std::vector<BotPlayerData> currentList, lastList;  // in their order; OldScore is what the player has seen of himself
    std::vector<WeeklyContestRewardConfig> lastPrizes;  // as they were when it ended
    std::vector<int> owedPlaces;  // the last one, if the table should have had a prize for it as the player claimed
    int paidPlaces = 0;  // so many places won something as the contest began
    bool isPrizePromised = false;  // the player's place in the last contest was one of them
  };
  SaveData saveData;

  WeeklyContestManager() { KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- The standings: of the contest that runs, or of the last one until it is claimed
  eUserLeagueState State() const { return saveData.state; }
  bool IsEnded() const { return State() == eUserLeagueState::Ended; }
  int64_t EndTime() const;  // on the stopwatch
  const std::vector<BotPlayerData>& Players() const { return IsEnded() ? saveData.lastList : saveData.currentList; }
  std::vector<BotPlayerData> GetListPlayer(int fromRank, int toRank) const;
  const BotPlayerData* Player() const;  // his own place; none without a contest
  void SetSeen();                       // he has seen how he stands now
  // Others have scored, or a contest has begun or ended.
  static inline constinit Event<> OnBoardChanged;

  // ---- Prizes
  std::vector<PrimitiveRewardInfo> GetRewardList(int rank) const;
  eChestType GetChestType(int rank) const;
  // Gives the prize of a contest that is over, with a show or without one, and begins the next one.
  void Claim(bool isShown);

  // ---- For the screens
  bool CanShowTabAreaRanking() const { return IsEnded() || (IsAvailable() && State() == eUserLeagueState::Started); }
  bool CanShowTutorial() const;
  void SetIsShowTutorial();
  // Without his claim no other contest begins: the home leads to it once a day.
  bool IsLeadDue() const;
  void SetHasLed();
  void SetIsShowNotify(bool show);

  // ---- The life of the event
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Leaderboard; }
  std::vector<float> GetEventProgress() const override;
  void OnLevelWon(bool isFirstTry) override;
  LevelStake GetLevelStake(bool isWon) const override;
  void PayOwed(const std::string& window) override;
  bool HandleConfig() override;
  void OnRunning() override;
  void GoOnAfter(int64_t pause) override { EventBots::GoOnAfter(pause, saveData.currentList); }
  void OnNotFound() override;
  void OnAllDataLoaded() override;
  void Awake() override;
  void Start() override { StartRoutine(CRWatch()); }

  void ChestSetChestEndTime(int seconds);  // for developers: it ends so soon

 private:
  int64_t ContestTime() const;
  void TellRanking();
  bool LoadTables(const std::string& eventId);
  const WeeklyContestRewardConfig* PrizeOf(int rank) const;
  // Begins what can begin and ends what is over.
  void CheckAndRefreshStatus();
  void StartNewEvent();
  void EndCurrentEvent();
  void ClearContest();
  bool GivePrize(bool isShown);
  void UpdateBotScore();
  std::vector<BotPlayerData> GenerateBotData(int amount) const;
  static void SortPlayerList(std::vector<BotPlayerData>& players);
  Routine CRWatch();

  std::vector<WeeklyContestEventConfig> eventConfigs;
  std::vector<WeeklyContestRewardConfig> rewardConfigs;
  EventBots bots{eBotEventType::WeeklyContest};
};

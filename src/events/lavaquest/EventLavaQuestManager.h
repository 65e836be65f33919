// EventLavaQuestManager.h: the lava quest, which players know as Space Quest. A hundred players stand before seven rocks in the lava.
// Each new level that the player wins takes him and the others one rock further, and some of them don't make the jump. If he loses
// one himself, he falls. Who stands on the last rock shares the pot with all who got there.
//
//   StartChallenge   a run begins, for a day at most                                          IsRunning
//   the 7th win      the share is kept in `listReward`; Claim gives it                         isHaveReward
//   a lost level     his fall is still to be shown, then ResetSetting forgets the run          HasFallen
//   after both       he waits until the next run may begin                                     IsWaiting
//
// Times run out by themselves, also while the event is over or another menu is open.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventBots.h"

// The share of those still standing who also make the jump to this rock.
struct ConfigEventLavaQuestBotWinLose {
  FIELDS(ConfigEventLavaQuestBotWinLose)
  int stage = 0, ratioWin = 0;  // percent
};

// `Score` is the rock that he has reached; 0 is the shore.
struct EventLavaQuestUser : BotPlayerData {
  FIELDS(EventLavaQuestUser)
  int fellAt = 0;  // the rock that he has missed; 0: he stands

  bool StandsAt(int stage) const { return fellAt == 0 || fellAt > stage; }  // when the player was that far
};

class EventLavaQuestManager : public DynamicEvent<EventLavaQuestManager> {
  FIELDS(EventLavaQuestManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventLavaQuestSave";
  static constexpr const char *KEY_CONFIG_WAIT_TIME_LOSE = "lose_wait_time",
                              *KEY_CONFIG_WAIT_TIME_WIN = "win_loop_time";  // minutes
  static constexpr const char* KEY_CONFIG_REWARD_AMOUNT = "reward_amount";
  static constexpr const char *KEY_CONFIG_BOT_URL = "ConfigBotURL", *KEY_CONFIG_RATIO_WIN_URL = "ratioWin";
  static constexpr int teamSize = 100, numberOfLevels = 7;
  static constexpr int maxUserInUI = 8;  // on the rocks, the player among them
  static constexpr int64_t RUN_TIME = 86400;
  static constexpr int64_t LEAST_TIME = numberOfLevels * QUICK_LEVEL;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int levelChallenge = 0;  // the rock on which the player stands
    int shownChallenge = 0;  // and where he has seen himself last
    int64_t durationChallenge = -1, nextChallenge = -1;  // ends of the run and of the wait, wherever he travels: UTC
    bool isTutorial = true;  // he doesn't know yet how it goes
    bool challengeInProgress = false;  // also while his fall is to be shown
    bool challengeCompleted = false;
    bool isNextChallengeTime = false;  // he waits after a fall
    bool isWaitNextChallenge = false;  // he waits after a won run
    bool hasRunOut = false;  // the time of his last run has: he hasn't heard of it yet
    std::vector<EventLavaQuestUser> listUser;  // the others
    std::vector<PrimitiveRewardInfo> listReward;
    int numMatch = 0;  // runs that he has begun
    int saveLevel = -1;  // MaxLevelPlayed when the run began, or last counted a win
  };
  SaveData saveData;

  EventLavaQuestManager();

  // ---- Questions
  bool IsRunning() const { return saveData.challengeInProgress && !IsWaiting(); }
  bool HasFallen() const { return saveData.challengeInProgress && saveData.isNextChallengeTime; }
  int64_t RunEnd() const;  // UTC
  int64_t WaitEnd() const;
  bool IsWaiting() const { return saveData.isNextChallengeTime || saveData.isWaitNextChallenge; }
  bool EndsWithLoss() const;  // not after a level that was won without a network, until the next win that counts
  bool isHaveReward() const { return !saveData.listReward.empty(); }
  bool CanStart() const {
    return IsAvailable() && !saveData.challengeInProgress && !IsWaiting() && !isHaveReward() && GetRemainTime() >= LEAST_TIME;
  }
  bool canShowPopup() const { return IsUnseen(); }
  bool HasNews() const {
    return isHaveReward() || HasFallen() || (IsRunning() && saveData.levelChallenge > saveData.shownChallenge);
  }
  int challengeReward() const;  // the pot
  int CalculateRewardPerPlayer() const { return challengeReward() / numberOfWinners(); }
  int numberOfWinners() const;  // so far, with the player
  int GetStanding(int stage) const;  // of the hundred, when the player was that far
  EventLavaQuestUser userPlayer() const;
  std::vector<EventLavaQuestUser> GetListUserStart(int length) const;  // the player first
  std::vector<EventLavaQuestUser> listUserBotView() const { return GetListUserStart(maxUserInUI); }
  std::vector<EventLavaQuestUser> GetListUserBotWin() const;

  // ---- Orders
  void StartChallenge();
  // The run is over and was shown. A wait goes on.
  void ResetSetting();
  void AddLevelChallenge();  // a win
  void SetShown();
  void CheckTimes();  // a run or a wait may be over; nothing before the server's time is known
  // Gives the share, for a show. The next run waits.
  GivenRewards Claim();
  static inline constinit Event<> OnUpdateLavaQuest;  // whatever a screen shows may have changed

  // ---- The life of the event
  int GetClaimableRewardCount() const override { return isHaveReward(); }
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  void OnLevelWon(bool isFirstTry) override;
  void OnLevelLost() override;
  bool GoesOnInNextWindow() const override;
  void PayOwed(const std::string&) override { Claim(); }
  void TakeOver(const SaveData& last) { saveData.isTutorial = last.isTutorial; }
  void GoOnAfter(int64_t pause) override {
    if (IsRunning()) saveData.durationChallenge += pause;
  }
  bool HandleConfig() override;
  void Awake() override;

 private:
  int64_t Minutes(const char* key) const;
  void StartNextTimeChallenge(bool isPlayAgainOnWin);
  void UpdateBotScore();
  void LevelUpChallenge(EventLavaQuestUser& bot, int steps) const;
  Routine CRCheckTimes();
  void DressLevel();
  void Tell();

  std::vector<ConfigLevelBot> listConfigLevelBot;
  std::vector<ConfigEventLavaQuestBotWinLose> lstRatioWin;
};

inline EventLavaQuestManager& Quest() { return *EventLavaQuestManager::I; }

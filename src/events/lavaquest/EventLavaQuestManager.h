// EventLavaQuestManager.h: the lava quest, which players know as Space Quest. A run begins with a hundred players on the
// shore of a lava lake with seven rocks. Each new level that the player wins takes everybody one rock further, but some of
// the computed players miss the jump. When the player loses a level, it is the player who falls. Those who stand on the last
// rock share the pot.
//
//   StartChallenge   a run begins, for a day at most                                            IsRunning
//   the 7th win      the player's share is kept in `listReward`, until Claim gives it           isHaveReward
//   a lost level     the player falls. EventLavaQuestMenu shows it, then ResetSetting           HasFallen
//   after both       the player has to wait before the next run                                 IsWaiting
//
// Runs and waits end by themselves, also while the event is over or another menu is open: see CheckTimes.
#pragma once
#include "engine/core/DateTime.h"
#include "events/lavaquest/LavaQuestCrowd.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/boards/EventBots.h"

// How many percent of the computed players that still stand reach this rock.
struct ConfigEventLavaQuestBotWinLose {
  FIELDS(ConfigEventLavaQuestBotWinLose)
  int stage = 0, ratioWin = 0;
};

class EventLavaQuestManager : public DynamicEvent<EventLavaQuestManager> {
  FIELDS(EventLavaQuestManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventLavaQuestSave";
  // Settings: how many minutes the player waits after a fall and after a won run, and the coins in the pot.
  static constexpr const char *KEY_CONFIG_WAIT_TIME_LOSE = "lose_wait_time", *KEY_CONFIG_WAIT_TIME_WIN = "win_loop_time";
  static constexpr const char* KEY_CONFIG_REWARD_AMOUNT = "reward_amount";
  static constexpr const char *KEY_CONFIG_BOT_URL = "ConfigBotURL", *KEY_CONFIG_RATIO_WIN_URL = "ratioWin";
  static constexpr int teamSize = 100, numberOfLevels = LavaQuestCrowd::ROCKS;
  static constexpr int maxUserInUI = 8;       // So many of the hundred are seen on the rocks, the player among them.
  static constexpr int64_t RUN_TIME = DateTime::SECONDS_PER_DAY;  // The longest time of a run.
  static constexpr int64_t LEAST_TIME = numberOfLevels * QUICK_LEVEL;
  struct SaveData : BaseDynamicEventSaveData, LavaQuestCrowd {
    FIELDS(SaveData)
    int levelChallenge = 0;  // The rock on which the player stands; 0 is the shore.
    int shownChallenge = 0;  // The rock on which EventLavaQuestMenu has shown the player last.
    // When the run and the wait end. Both are in UTC, so they don't depend on where the player travels.
    int64_t durationChallenge = -1, nextChallenge = -1;
    bool isTutorial = true;            // The player hasn't seen the explanation yet.
    bool challengeInProgress = false;  // True also after a fall, until that was shown.
    bool challengeCompleted = false;
    bool isNextChallengeTime = false;  // The player waits after a fall.
    bool isWaitNextChallenge = false;  // The player waits after a won run.
    bool hasRunOut = false;            // The last run took too long, and the player hasn't been told yet.
    std::vector<PrimitiveRewardInfo> listReward;
    int numMatch = 0;    // Runs that the player has begun.
    int saveLevel = -1;  // MaxLevelPlayed at the start of the run, or after the last win that counted.
  };
  SaveData saveData;

  EventLavaQuestManager();

  // ---- Questions
  bool IsRunning() const { return saveData.challengeInProgress && !IsWaiting(); }
  bool HasFallen() const { return saveData.challengeInProgress && saveData.isNextChallengeTime; }
  // Can a run be shown? Also after its end, until ResetSetting.
  bool HasRun() const { return !saveData.listUser.empty(); }
  int64_t RunEnd() const;   // UTC.
  int64_t WaitEnd() const;  // UTC.
  bool IsWaiting() const { return saveData.isNextChallengeTime || saveData.isWaitNextChallenge; }
  // Would a lost level end the run? Not after a level that was won offline, until the next win that counts.
  bool EndsWithLoss() const;
  bool isHaveReward() const { return !saveData.listReward.empty(); }
  bool CanStart() const {
    return IsAvailable() && !saveData.challengeInProgress && !IsWaiting() && !isHaveReward() && GetRemainTime() >= LEAST_TIME;
  }
  // The event ends before another run could reach the last rock.
  bool IsNextRunTooLate() const;
  bool canShowPopup() const { return IsUnseen(); }
  bool HasNews() const {
    return isHaveReward() || HasFallen() || (IsRunning() && saveData.levelChallenge > saveData.shownChallenge);
  }
  int challengeReward() const;  // The coins in the pot.
  int CalculateRewardPerPlayer() const { return challengeReward() / numberOfWinners(); }
  int numberOfWinners() const;  // On the last rock by now, and the player.
  // How many of the hundred still stood when the player was on this rock.
  int GetStanding(int stage) const { return 1 + saveData.CountStanding(stage); }
  EventLavaQuestUser userPlayer() const;
  std::vector<EventLavaQuestUser> GetListUserStart(int length) const;  // The player first, then computed players.
  std::vector<EventLavaQuestUser> listUserBotView() const { return GetListUserStart(maxUserInUI); }
  std::vector<EventLavaQuestUser> GetListUserBotWin() const { return saveData.Winners(); }

  // ---- Orders
  void StartChallenge();
  // Forgets the run, after it was shown to the end. A wait goes on.
  void ResetSetting();
  void AddLevelChallenge();  // A win.
  void SetShown();           // The player has seen where everybody stands, and before the first run also the explanation.
  // Is the player to be told that the last run took too long? Only the first call says so.
  [[nodiscard]] bool TakeRunOut();
  // Ends a run or a wait whose time is over. While the server's time isn't known, nothing ends.
  void CheckTimes();
  // Gives the player's share, and lets the wait begin.
  GivenRewards Claim();
  static inline constinit Event<> OnUpdateLavaQuest;  // Screens must show the run anew.

  // ---- The life of the event
  int GetClaimableRewardCount() const override { return isHaveReward(); }
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  void OnLevelWon(bool isFirstTry) override;
  bool CountsEachWin() const override { return IsRunning(); }
  void OnLevelLost() override;
  void OnLossFound() override;
  bool GoesOnInNextWindow() const override;
  void PayOwed(const std::string&) override { Claim(); }
  void TakeOver(const SaveData& last) { saveData.isTutorial = last.isTutorial; }
  void GoOnAfter(int64_t pause) override {
    if (IsRunning()) saveData.durationChallenge += pause;
  }
  bool HandleConfig() override;
  void Awake() override;

 private:
  enum class eWait : int { AfterWin, AfterFall };
  int64_t LengthOf(eWait wait) const;  // Seconds.
  void StartNextTimeChallenge(eWait wait);
  void ClearRun();
  int PercentThatReach(int rock) const;
  Routine CRCheckTimes();
  void DressLevel();
  void Tell();

  std::vector<ConfigLevelBot> listConfigLevelBot;
  std::vector<ConfigEventLavaQuestBotWinLose> lstRatioWin;
};

inline EventLavaQuestManager& Quest() { return *EventLavaQuestManager::I; }

// ChestChaseManager.h: the chest chase. A chest runs off along the levels of the map. If the player wins enough levels in
// time, the chest is found; then its key has to be found in the same way, further on. After that, or when a hunt takes too
// long, the next chest runs.
//
// The tables say where chests and keys lie, as a number of levels from the one at which the chase began.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"

struct EventSlip;

struct ConfigChestChaseRecord {
  FIELDS(ConfigChestChaseRecord)
  int chestLevel = 0, keyLevel = 0;        // Levels from the beginning of the chase.
  int chestDuration = 0, keyDuration = 0;  // Seconds for each hunt.
};
struct ConfigChestChaseRewardRecord {
  FIELDS(ConfigChestChaseRewardRecord)
  int index = 0;  // The chest, from 0.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

class ChestChaseManager : public DynamicEvent<ChestChaseManager> {
  FIELDS(ChestChaseManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "ChestChase";
  static constexpr const char *KEY_CONFIG_URL = "ConfigURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  // FIND_THE_CHEST and FIND_THE_KEY: a hunt is on. FINISH: all chests of the table were hunted.
  NESTED_ENUM(EEventState, WAIT_TO_UNLOCK, FIND_THE_CHEST, FIND_THE_KEY, FINISH)
  NESTED_ENUM(EPopup, NONE, FIND_THE_CHEST, FIND_THE_KEY, REWARD, OVERTIME)
  using Rewards = std::vector<PrimitiveRewardInfo>;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int curEventIndex = -1;  // The chest that is hunted, from 0.
    EEventState curEventState = EEventState::WAIT_TO_UNLOCK;
    EPopup needShowPopup = EPopup::NONE;           // News that the home still has to show.
    int64_t endTime = 0;                           // Of this hunt, on the stopwatch. EndOfHunt() gives the true end.
    int levelUnlock = 0;                           // MaxLevelPlayed at the beginning of the chase.
    std::vector<ValueClaimInfo> listCheckClaimed;  // The chests. `isReady`: opened, so that its reward can be claimed.
  };
  SaveData saveData;

  ChestChaseManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- Questions
  static inline constinit Event<EEventState> OnCurEventStateChanged;
  EEventState CurEventState() const { return saveData.curEventState; }
  EPopup NeedShowPopup() const { return saveData.needShowPopup; }
  // A hunt is on. If an edited table lacks its chest, the hunt waits until that is mended, and isn't shown.
  bool IsActive() const { return CurrentHunt().has_value(); }
  int64_t EndOfHunt() const;   // Of this hunt, on the stopwatch.
  int64_t RemainTime() const;  // Seconds; 0 without a hunt.
  // The levels at which the chest and its key lie, as indexes. Ask only while the table has that chest.
  int EndChestLevel() const { return saveData.levelUnlock + Chest()->chestLevel; }
  int EndKeyLevel() const { return saveData.levelUnlock + Chest()->keyLevel; }
  eLevelMark MarkAt(int levelIndex) const override;
  // How many levels of this hunt the player has won, and how many it needs. For a chest, levels count from the beginning of
  // the whole chase, so the hunt for the second chest doesn't begin at 0.
  struct Progress {
    int current, needed;
  };
  Progress GetProgressLevel() const;

  // ---- Orders
  // Gives the rewards of all opened chests that aren't claimed.
  GivenRewards ClaimStages();
  void SetNeedShowPopup(EPopup popup);
  void EndHunt();  // The hunt has taken too long.

  // ---- The life of the event
  bool CheckEndCondition() const override {
    return !listConfig.empty() && !IsActive() && !HasNext() && GetClaimableRewardCount() == 0;
  }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override;
  void OnLevelWon(bool isFirstTry) override;
  bool CountsOfflineWins() const override { return true; }
  void PayOwed(const std::string& window) override;
  void GoOnAfter(int64_t pause) override {
    if (IsActive()) saveData.endTime += pause;
  }
  bool HandleConfig() override;
  EventSlip Problem() const;
  void PrepareAvailable() override;
  void Awake() override;

 private:
  struct Hunt {
    eLevelMark goal;
    // Levels, as indexes. `to` is where the goal lies. `from` is where the player's progress counts from: for a chest where
    // the whole chase began, for a key where its chest was found.
    int from, to;
    int64_t seconds;  // How long it may take.
  };
  std::optional<Hunt> CurrentHunt() const;
  // The chest that is hunted. Null before the first one, and while an edited table lacks it.
  const ConfigChestChaseRecord* Chest() const;
  bool HasNext() const { return saveData.curEventIndex + 1 < int(listConfig.size()); }
  bool IsOwed(const ValueClaimInfo& chest) const;
  void OnEventChanged(eDynamicEventType type, bool available);
  void OnMaxLevelChanged(int old, int level);
  // Looks what a player who stands at this level has found.
  void HandleCurrentEventState(int level);
  // Begins the hunt for the next chest, if there is one. `news` is what the home will show.
  void TryStartNewEvent(EPopup news);
  void StartHunt(EEventState state, EPopup news);
  void ReachGoal(eLevelMark goal);
  void SetState(EEventState state);
  Routine CRCountdown();

  std::vector<ConfigChestChaseRecord> listConfig;
  std::vector<ConfigChestChaseRewardRecord> listRewards;
  RoutineHandle crTimer;
};

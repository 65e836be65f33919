// ChestChaseManager.h: the chest chase. A chest runs off along the map; who wins his way to it in time finds it, and further on its
// key. Then the next one runs. A hunt that takes too long is lost.
//
// Chests and keys lie so many levels beyond the one at which the chase began: see ConfigChestChaseRecord.
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct EventSlip;

struct ConfigChestChaseRecord {
  FIELDS(ConfigChestChaseRecord)
  int chestLevel = 0, keyLevel = 0;  // levels from the beginning of the chase
  int chestDuration = 0, keyDuration = 0;  // seconds for each
};
struct ConfigChestChaseRewardRecord {
  FIELDS(ConfigChestChaseRewardRecord)
  int index = 0;  // of the chest, from 0
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

class ChestChaseManager : public DynamicEvent<ChestChaseManager> {
  FIELDS(ChestChaseManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "ChestChase";
  static constexpr const char *KEY_CONFIG_URL = "ConfigURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  NESTED_ENUM(EEventState, WAIT_TO_UNLOCK, FIND_THE_CHEST, FIND_THE_KEY, FINISH)
  NESTED_ENUM(EPopup, NONE, FIND_THE_CHEST, FIND_THE_KEY, REWARD, OVERTIME)
  using Rewards = std::vector<PrimitiveRewardInfo>;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int curEventIndex = -1;  // the chest that is hunted
    EEventState curEventState = EEventState::WAIT_TO_UNLOCK;
    EPopup needShowPopup = EPopup::NONE;  // what the home still has to tell
    int64_t endTime = 0;  // of this hunt, on the player's clock as it was then
    int levelUnlock = 0;  // MaxLevelPlayed as the chase began
    std::vector<ValueClaimInfo> listCheckClaimed;  // the chests; `isReady`: opened, so its reward is owed
  };
  SaveData saveData;

  ChestChaseManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- Questions
  static inline constinit Event<EEventState> OnCurEventStateChanged;
  EEventState CurEventState() const { return saveData.curEventState; }
  EPopup NeedShowPopup() const { return saveData.needShowPopup; }
  // While a table that was cut short lacks his chest, the hunt waits, and the home doesn't show it.
  bool IsActive() const {
    bool isOn = CurEventState() == EEventState::FIND_THE_CHEST || CurEventState() == EEventState::FIND_THE_KEY;
    return isOn && size_t(saveData.curEventIndex) < listConfig.size();
  }
  int64_t EndTime() const;  // of this hunt, on the player's clock as that shows now
  int64_t RemainTime() const;
  // Where they lie, as indices of levels.
  int EndChestLevel() const;
  int EndKeyLevel() const;
  eLevelMark MarkAt(int levelIndex) const override;
  struct Progress {
    int current, needed;
  };
  Progress GetProgressLevel() const;  // levels of this hunt

  // ---- Orders
  // Marks the chests whose reward is owed, and gives all that was in them.
  GivenRewards ClaimStages();
  void SetNeedShowPopup(EPopup popup);
  void EndHunt();  // its time is over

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
  bool HasNext() const { return saveData.curEventIndex + 1 < int(listConfig.size()); }
  bool IsOwed(const ValueClaimInfo& chest) const;
  int64_t LengthOf(EEventState state) const;  // seconds; 0 without a table
  void OnEventChanged(eDynamicEventType type, bool available);
  void OnMaxLevelChanged(int old, int level);
  void HandleCurrentEventState(int level);
  // `tell`: what the home says of it.
  void TryStartNewEvent(EPopup tell);
  void StartHunt(EEventState state, EPopup tell);
  void SetState(EEventState state);
  Routine CRCountdown();

  std::vector<ConfigChestChaseRecord> listConfig;
  std::vector<ConfigChestChaseRewardRecord> listRewards;
  RoutineHandle crTimer;
};

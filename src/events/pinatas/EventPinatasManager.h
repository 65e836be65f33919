// EventPinatasManager.h: the piñata. Each new level that the player wins gives a candy; with enough of them gifts fall out.
//
// Candies and gifts outlast a window: they begin anew only in the window after every gift was claimed.
#pragma once
#include "events/pinatas/PinatasConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct EventSlip;

class EventPinatasManager : public DynamicEvent<EventPinatasManager> {
  FIELDS(EventPinatasManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "PinatasSave";
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    bool isShowInit = true;                         // never shown yet, in any window
    int candy = 0;
    std::vector<ValueClaimInfo> listCheckClaimed;   // the gifts, by the candies that they need
    std::vector<ValueClaimInfo> formerGifts;        // that the table lacks now
    bool isFinished = false;  // for older games: see DynamicEvent
  };
  SaveData saveData;
  std::vector<PinatasConfigRecord> listConfig;
  int cacheScore = 0;                               // candies that the popup has not shown yet

  EventPinatasManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  // ---- Questions
  int candy() const { return std::min(saveData.candy, maxCandy()); }
  int maxCandy() const { return saveData.listCheckClaimed.empty() ? 0 : saveData.listCheckClaimed.back().value; }
  int curDataIndex() const;  // the next gift to claim; -1 when there is none
  float GetPercentItemPos(int index) const;
  int GetHasCandy() const;   // missing for the next gift
  bool GetClaimed(int index) const;
  bool IsClaimedAllPack() const;
  bool CheckReadyRewardItem() const { return GetClaimableRewardCount() > 0; }

  // ---- Orders
  void AddCandy(bool isForce);
  void AddMaxCandy(bool isForce);
  void SetShowInit(bool due);
  // Gives the gifts that are reached, and tells what was in them.
  GivenRewards ClaimReady();
  void ResetAllSetting();

  // ---- The life of the event
  void Awake() override;
  bool CheckDownloadDLCCondition() const override;
  bool CheckEndCondition() const override { return IsClaimedAllPack(); }
  bool IsUnlocked() const override { return CheckUnlockCondition(); }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override;
  void OnLevelWon(bool) override { AddCandy(false); }
  bool CountsWins() const override { return IsOn(); }
  bool CountsOfflineWins() const override { return true; }
  bool GoesOnInNextWindow() const override { return candy() < maxCandy(); }  // a full one is paid, and the next one hangs there
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  bool HandleConfig() override;
  EventSlip Problem() const;

 private:
  void ReadGifts(const std::string& window);
};

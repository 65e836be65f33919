// EventPinatasManager.h: the piñata. Each new level that the player wins gives a candy. Gifts fall out of the piñata at
// certain numbers of candies, which PinatasConfig lists.
//
// The server offers the piñata again and again, each time for a while: a window. Candies and gifts outlast a window. They
// begin anew only in the window after the player has claimed every gift.
#pragma once
#include "events/pinatas/PinatasConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"

struct EventSlip;

class EventPinatasManager : public DynamicEvent<EventPinatasManager> {
  FIELDS(EventPinatasManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "PinatasSave";
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    bool isShowInit = true;                        // The player has never seen the piñata, in any window.
    int candy = 0;                                 // May be more than the last gift needs: see candy() below.
    std::vector<ValueClaimInfo> listCheckClaimed;  // The gifts in their order; `value` is the number of candies for it.
    std::vector<ValueClaimInfo> formerGifts;       // Gifts that the present table lacks, should it be mended.
    bool isFinished = false;                       // Only games from before 1 January 2027 read this: see DynamicEvent.
  };
  SaveData saveData;
  std::vector<PinatasConfigRecord> listConfig;  // The present table.
  int cacheScore = 0;                           // Candies that were won since the popup was last open.

  EventPinatasManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  // ---- Questions
  int candy() const { return std::min(saveData.candy, maxCandy()); }
  int maxCandy() const { return saveData.listCheckClaimed.empty() ? 0 : saveData.listCheckClaimed.back().value; }
  // The index of the first gift that isn't claimed; -1 when all are.
  int curDataIndex() const;
  // Where the gift stands between no candy (0) and all candies (1).
  float GetPercentItemPos(int index) const;
  // How many candies are missing for the next gift; 0 when the last one is reached.
  int GetHasCandy() const;
  bool GetClaimed(int index) const;
  bool IsClaimedAllPack() const;
  bool CheckReadyRewardItem() const { return GetClaimableRewardCount() > 0; }

  // ---- Orders
  // For testers. With `isForce` candies count even while the event doesn't run.
  void AddCandy(bool isForce);
  void AddMaxCandy(bool isForce);
  void SetShowInit(bool due);
  // Gives all gifts whose candies are there, and returns what was in them.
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
  void OnLevelWon(bool) override { CountCandy(); }
  bool CountsWins() const override { return IsOn(); }
  bool CountsOfflineWins() const override { return true; }
  // A piñata that isn't full yet goes on in the next window. A full one is paid, and the next window hangs up a new one.
  bool GoesOnInNextWindow() const override { return candy() < maxCandy(); }
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  bool HandleConfig() override;
  EventSlip Problem() const;

 private:
  std::vector<PrimitiveRewardInfo> RewardsOf(size_t gift) const;  // By its index. Empty if the table lacks them.
  bool CanOpen(size_t gift) const;
  void CountCandy();
  void ReadGifts(const std::string& window);
};

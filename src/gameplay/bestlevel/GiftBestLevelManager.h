// GiftBestLevelManager.h: gifts for the player's best levels. Coming home he gets that of the highest step that he has reached;
// steps that he has passed on the way are not made up for.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/EventItemInfo.h"

class GiftBestLevelManager : public ManualSingletonMono<GiftBestLevelManager>, public ISaveData {
  FIELDS(GiftBestLevelManager)
  struct SaveData {
    FIELDS(SaveData)
    std::string cachedEventId;
    bool canResetConfig = false;                    // for older games on his other device: else they forget what he has taken
    std::vector<ValueClaimInfo> listCheckClaimed;   // for each gift: has he taken it?
  } saveData;

  // ---- Steps
  int GetLevel(int level) const;               // the last step up to this level; -1 when there is none
  bool HasGetRewardAtLevel(int level) const;   // its gift was taken
  bool CheckRewardGift() const;                // that of the best level waits
  bool GetClaimed(const std::string& content) const;
  int GetIndexClaimed() const;                 // the first one that was taken; -1 when there is none
  bool isClaimedAllPack() const;

  // Marks and gives the gift of this step, and tells what was in it: nothing when it is no step, or was taken.
  std::vector<PrimitiveRewardInfo> Claim(int level);
  void SetClaimed(const std::string& content);

  // The save data was replaced by that of the cloud: gifts of levels that were passed are taken.
  void CheckSyncData();
  void ClearSaveGame(const std::string& newEventId);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
  void Awake() override;

 private:
  static Routine CRShowAtHome();
  void OnSyncDataFromCloud(bool) { CheckSyncData(); }
};

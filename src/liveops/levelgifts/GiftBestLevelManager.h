// GiftBestLevelManager.h: gifts for reaching certain levels. A table names these levels, which are called steps here. When
// the player comes home, the gift of the highest reached step is given. If the player has passed several steps at once, the
// gifts of the lower ones are lost.
//
// Each gift has a name, which the table calls its `content`. The player's record knows by these names what was taken.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/tables/EventItemInfo.h"

class GiftBestLevelManager : public ManualSingletonMono<GiftBestLevelManager>, public ISaveData {
  FIELDS(GiftBestLevelManager)
  struct SaveData {
    FIELDS(SaveData)
    std::string cachedEventId;
    // Only older versions of the game read this, on the player's other device. Without it they would forget the taken gifts.
    bool canResetConfig = false;
    std::vector<ValueClaimInfo> listCheckClaimed;  // which gifts were taken
  } saveData;

  // ---- Questions
  int GetLevel(int level) const;  // the last step up to this level; -1 if there is none
  bool HasGetRewardAtLevel(int level) const;  // The gift of that step was taken.
  bool CheckRewardGift() const;  // The gift of the highest reached step waits for the player.
  bool GetClaimed(const std::string& content) const;  // The gift with this name was taken.
  int GetIndexClaimed() const;  // the index of the first gift that was taken; -1 if there is none
  bool isClaimedAllPack() const;  // All gifts were taken.

  // ---- Orders
  // Gives the player the gift of this step, and returns what was in it. Returns nothing if the gift doesn't wait.
  std::vector<PrimitiveRewardInfo> Claim(int level);
  void SetClaimed(const std::string& content);  // notes a gift as taken
  // The saved game was replaced by the account's copy. All gifts up to the player's level count as taken.
  void CheckSyncData();
  void ClearSaveGame(const std::string& newEventId);  // No gift counts as taken any more.

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
  void Awake() override;

 private:
  static Routine CRShowAtHome();
  void OnSyncDataFromCloud(bool) { CheckSyncData(); }
};

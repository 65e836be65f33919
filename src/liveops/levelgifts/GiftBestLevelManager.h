// GiftBestLevelManager.h: gifts for reaching certain levels, which a table names. When the player comes home, one gift is given.
// If the player has reached several of these levels meanwhile, the others follow the next times, the lowest first.
//
// Each gift has a name, which the table calls its `content`. The player's record knows by these names what was taken.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/tables/EventItemInfo.h"

struct ConfigGiftBestLevelRecord;

class GiftBestLevelManager : public ManualSingletonMono<GiftBestLevelManager>, public ISaveData {
  FIELDS(GiftBestLevelManager)
  struct SaveData {
    FIELDS(SaveData)
    std::string cachedEventId;
    // Only games from before 1 January 2027 read this, on the player's other device. Without it they would forget the taken
    // gifts.
    bool canResetConfig = false;
    std::vector<ValueClaimInfo> listCheckClaimed;  // which gifts were taken
  } saveData;

  // ---- Questions
  int LevelOfNextGift() const;  // the level whose gift waits for the player; -1 if there is none
  bool CheckRewardGift() const { return LevelOfNextGift() >= 0; }
  bool GetClaimed(const std::string& content) const;  // The gift with this name was taken.
  int GetIndexClaimed() const;  // the index of the first gift that was taken; -1 if there is none
  bool isClaimedAllPack() const;  // All gifts were taken.

  // ---- Orders
  // Gives the player the gift of this level, and returns what was in it. Returns nothing if another one is next.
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
  const ConfigGiftBestLevelRecord* NextGift() const;
  static Routine CRShowAtHome();
  void OnSyncDataFromCloud(bool) { CheckSyncData(); }
};

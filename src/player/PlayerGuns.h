// PlayerGuns.h: the guns that the player has, the gun in use, and the look of the balls. A gun is unlocked when the player has
// all of its fragments. This is a part of GameData.
#pragma once
#include "engine/core/Event.h"
#include "player/PlayerPurchases.h"

enum class GunUnlockType : int;

struct GunRecord {
  int gunIndex = -1, ballGroupIndex = -1;
  std::vector<int> gunFragAmounts;  // fragments of each gun
  int Gem = 0;
  int FreeGunChestOpenCount = 0, VipGunChestOpenCount = 0, FreeChestAdWatched = 0;
};

class PlayerGuns : RecordPart {
 public:
  PlayerGuns(GunRecord& record, PurchaseRecord& purchases, ISaveData& whole)
      : RecordPart(whole), record(record), purchases(purchases) {}

  void SetGunIndex(int index) { Store(record.gunIndex, index); }
  void SetBallGroupIndex(int group) { Store(record.ballGroupIndex, group); }
  void UnlockGun(int gunIndex, bool changeCurrentGunIndex, GunUnlockType unlockType);
  bool IsUnlockGun(int gunIndex) const;

  // ---- Fragments
  static inline constinit Event<> OnGunFragAmountChange;
  int GetGunFragAmount(int gunIndex) const;  // -1 if there is no such gun
  void SetGunFragAmount(int gunIndex, int gunFragAmount);
  void AddGunFragAmount(int gunIndex, int addGunFragAmount);
  // Adds the contents of a gun chest, as fragments by gun. Fragments that a gun no longer needs become gems.
  void AddMultilGunFragAmount(const Map<int, int>& gunFragDatas);

  // ---- Gun chests: how many were opened, and videos watched for the next one
  void SetFreeGunChestOpenCount(int count) { Change(record.FreeGunChestOpenCount, count); }
  void SetVipGunChestOpenCount(int count) { Change(record.VipGunChestOpenCount, count); }
  int FreeChestAdWatched() const { return record.FreeChestAdWatched; }
  void SetFreeChestAdWatched(int count) { Change(record.FreeChestAdWatched, count); }

 protected:
  void RepairGun();  // The table may have more guns than yesterday, or lack the one in use.

 private:
  void NoteCompleteGuns();
  GunRecord& record;
  PurchaseRecord& purchases;
};

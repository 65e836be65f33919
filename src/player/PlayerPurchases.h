// PlayerPurchases.h: what the player has bought, with money or by watching videos. It is a part of GameData.
#pragma once
#include "engine/types/Fields.h"
#include "player/RecordPart.h"

struct IapUnlockInfo {
  FIELDS(IapUnlockInfo)
  std::string Key;  // the pack's name
  bool IsUnlocked = false;  // It was paid with videos, or it holds a gun that the player has.
  int AdsCount = 0;  // videos that the player has watched for it
};

struct PurchaseRecord {
  Map<std::string, int> PurchaseData;  // how often each pack was bought
  std::string LastTimePurchase;        // UTC
  std::vector<::IapUnlockInfo> IapUnlockInfo;
  bool IsStarterPackBought = false;

  ::IapUnlockInfo* FindUnlockInfo(const std::string& packName);  // null if there is none
};

class PlayerPurchases : RecordPart {
 public:
  PlayerPurchases(PurchaseRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  void PurchasePackage(const std::string& packName);
  int GetPurchaseTime(const std::string& packName) const { return record.PurchaseData.Get(packName); }
  bool HasEverBought(const std::string& packName);  // with money or videos
  int GetTotalPurchaseTime() const;  // with subscriptions
  bool IsFreeUser() const { return record.PurchaseData.Empty(); }
  void SetIsStarterPackBought() { Store(record.IsStarterPackBought, true); }

  // Some packs cost videos. VideosFor says how many the player has watched for a pack. CountVideoFor adds one, and returns
  // true if they have reached the price. (Packs of events are counted by their event.)
  int VideosFor(const std::string& packName);
  [[nodiscard]] bool CountVideoFor(const std::string& packName, int price);
  ::IapUnlockInfo* GetIapUnlockInfo(const std::string& key) { return record.FindUnlockInfo(key); }

 protected:
  void RepairPacks();  // Adds packs that the store has gained.

 private:
  PurchaseRecord& record;
};

// EventEndless2Manager.h: a ladder of packs, which are taken from the top down. Some are free, some cost videos, some
// money. A "rung" is the index of a pack.
#pragma once
#include "offers/ChainOffer.h"
#include "offers/PackListEvent.h"

ENUM(eEventEndless2, None, FREE, ADS, IAP)

// Rows of one pack have the same `content`, which also says how it is paid: "FREE_1", "ADS_2", "IAP_3".
struct ConfigEventEndless2Record {
  FIELDS(ConfigEventEndless2Record)
  std::string content;
  std::string amountContent;  // The number of videos, or the pack's name in the store.
  std::string title;          // The key of a text. Only the first row counts.
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;           // The price in videos, where packs can't be bought with money.

  eEventEndless2 BuyType() const;
};

class EventEndless2Manager
    : public ChainOffer<PackListEvent<EventEndless2Manager, ConfigEventEndless2Record>, eTEarnLocation::endless2> {
  FIELDS(EventEndless2Manager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventEndless2Save";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    // How many of them are claimed is the number of rungs that were taken, whatever those are called. `value` are the videos
    // that were watched for the pack `content`, wherever that stands now.
    std::vector<ValueClaimInfo> listCheckClaimed;
  };
  SaveData saveData;

  std::vector<PackOffer> PacksOf(const std::string& eventId) const override;
  int Taken() const override { return int(ConfigEventItemManager::CountClaimed(Marks())); }
  // The index of the next pack, or of the last one if all were taken.
  int GetCurrentIndexData() const { return std::min(Taken(), int(Packs().size()) - 1); }

  void Awake() override;
  std::vector<float> GetEventProgress() const override { return ConfigEventItemManager::PartClaimed(Marks(), Packs().size()); }
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string& pack) override { return &ConfigEventItemManager::MarkOf(Marks(), pack).value; }
  // The videos that were watched for a rung count on in the next window.
  void TakeOver(const SaveData& last);

 private:
  size_t RungOf(const std::string& pack) const;
};

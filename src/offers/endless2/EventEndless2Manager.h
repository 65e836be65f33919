// EventEndless2Manager.h: a ladder of packs, taken from the top down: free ones, some for videos, some sold.
#pragma once
#include "offers/ChainOffer.h"
#include "offers/PackListEvent.h"

struct EventSlip;

ENUM(eEventEndless2, None, FREE, ADS, IAP)

// Rows of one pack have the same `content`, which also says how it is paid: "FREE_1", "ADS_2", "IAP_3".
struct ConfigEventEndless2Record {
  FIELDS(ConfigEventEndless2Record)
  static constexpr bool IS_STEP = true;
  std::string content;
  std::string amountContent;  // how many videos; or the pack of the store
  std::string title;          // a term; of the first row
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int adsChina = 0;           // videos that pay for it where money can't

  eEventEndless2 BuyType() const;
};

class EventEndless2Manager
    : public ChainOffer<PackListEvent<EventEndless2Manager, ConfigEventEndless2Record>, eTEarnLocation::endless2> {
  FIELDS(EventEndless2Manager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventEndless2Save";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<ValueClaimInfo> listCheckClaimed;  // by rung: taken, and the videos watched
  };
  SaveData saveData;

  std::vector<PackOffer> PacksOf(const std::string& eventId) const override;
  int Taken() const override { return int(ConfigEventItemManager::CountClaimed(Marks())); }
  int GetCurrentIndexData() const { return std::min(Taken(), int(Packs().size()) - 1); }  // the last one's when none is left

  void Awake() override;
  std::vector<float> GetEventProgress() const override { return ConfigEventItemManager::PartClaimed(Marks(), Packs().size()); }
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string& pack) override;
  EventSlip Problem() const;

 private:
  size_t RungOf(const std::string& pack) const;
};

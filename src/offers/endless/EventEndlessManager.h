// EventEndlessManager.h: a train of packs, some sold, some free. Each can be taken only after the one before it. The offer
// is over when the player has taken the last one.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "offers/ChainOffer.h"

ENUM(eThemeEventEndLessType, Default, Tropical, Xmas, NewYear)

class EventEndlessManager : public ChainOffer<DynamicEvent<EventEndlessManager>, eTEarnLocation::endless> {
  FIELDS(EventEndlessManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "EventEndlessSave", *KEY_THEME_TYPE = "Theme_Type", *KEY_CONFIG_URL = "ConfigURL";
  NESTED_ENUM(ePayType, Free, Ads, IAP)

  struct PackInfo {
    FIELDS(PackInfo)
    int milestone = 0;
    std::optional<ePrimitiveRewardType> reward1Type, reward2Type;  // One of them may be missing.
    int reward1Amount = 0, reward2Amount = 0;
    ePrimitiveRewardAddType reward1AddType = ePrimitiveRewardAddType::Item, reward2AddType = ePrimitiveRewardAddType::Item;
    ePayType payType = ePayType::Free;
    std::string payAdditionalInfo;  // The pack's name in the store.
    int chinaAdsCount = 0;  // The price in videos, for packs that are paid that way.

    std::vector<PrimitiveRewardInfo> Rewards() const;
    bool GivesAnything() const { return PrimitiveRewardInfo::GiveAnything(Rewards()); }
  };

  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int curPackId = 0;  // The index of the next pack, which is also the number of packs that were taken.
    eThemeEventEndLessType themeType = eThemeEventEndLessType::Default;
    std::vector<ValueClaimInfo> listCheckClaimedChina;  // The videos that were watched for each pack, by its name in the store.
    std::vector<int> watchedAdsCount;  // Games from before 3 January 2027 counted them here, by the index of the pack.
    bool isFinished = false;  // Only for games from before 1 January 2027: see DynamicEvent::GetData.
  };
  SaveData saveData;
  std::vector<PackInfo> ConfigPack;

  EventEndlessManager() {
    KeyDict = {{KEY_THEME_TYPE, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }

  static bool IsXmas(eThemeEventEndLessType theme) { return theme == eThemeEventEndLessType::Xmas; }
  static bool IsNewYear(eThemeEventEndLessType theme) { return theme == eThemeEventEndLessType::NewYear; }

  void Awake() override;
  bool CheckEndCondition() const override { return !ConfigPack.empty() && size_t(saveData.curPackId) >= ConfigPack.size(); }
  const std::string* OwnTheme() const override { return KeyDict.Find(KEY_THEME_TYPE); }
  bool HandleConfig() override;
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override;
  std::vector<PackOffer> PacksOf(const std::string& eventId) const override;
  int Taken() const override { return saveData.curPackId; }
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string& pack) override;
};

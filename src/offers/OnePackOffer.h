// OnePackOffer.h: offers that sell one pack. The table lists its rewards, one a row, each with a `content` of its own: of those that
// share one the first counts, unless EACH_ROW_COUNTS.
//
//   class OfferDontGiveUpManager : public OnePackOffer<OfferDontGiveUpManager> {
//     static constexpr const char* PACK = "Dont Give Up Bundle";        // of the store, when the server names none that it has
//     OnePackSave saveData;
//   };
//
// Bought, it ends. One that sells on says so with its own CheckEndCondition. Its popup is a OnePackPopup.
//
//   pack->SetOffer(OfferDontGiveUpManager::I->Offer(identifier));
#pragma once
#include "engine/core/Text.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"
#include "shop/sales/GameIAP.h"

struct OnePackSave : BaseDynamicEventSaveData {
  FIELDS(OnePackSave)
  std::string packageName;  // of the store, when the server names one
  ValueClaimInfo checkClaimedPack;
};

struct OnePackReward : EventItemInfoWithReward {
  FIELDS(OnePackReward)
  bool GivesAnything() const { return true; }  // the offer looks at all rows together: the pack is sold whole, or not at all
};

template <class T, class Base = BaseDynamicEvent>
class OnePackOffer : public DynamicEvent<T, Base> {
 public:
  static constexpr const char *KEY_CONFIG_URL = "ConfigURL", *KEY_PACKAGE_NAME = "packageName", *KEY_ADS_CHINA_NAME = "adsChina";
  static constexpr bool EACH_ROW_COUNTS = false;
  std::vector<EventItemInfoWithReward> listConfig;
  int adsChina = 10;  // videos that pay for it where money can't

  OnePackOffer() {
    this->KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_ADS_CHINA_NAME, ""}};
    this->KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }

  // What is sold now, on the screen of this name.
  PackOffer Offer(const std::string& location) const {
    return {
        .pack = GameIAP::GetPackOr(Save().packageName, T::PACK),
        .event = T::TYPE,
        .sale = {.content = T::PACK, .rewards = GetRewards(listConfig), .locationType = eTLocationType::offer, .reason = Reason()},
        .price = adsChina,
        .location = location};
  }

  // How often it was shown at a level, by the level's number.
  void SetNumShowOffer(int level) {
    Save().numShowDict[level]++;
    this->SetDataChanged();
  }
  int GetNumShowOffer(int level) const {
    const int* shown = Save().numShowDict.Find(level);
    return shown ? *shown : 1;
  }

  bool HandleConfig() override {
    if (std::string name = this->KeyDict.Get(KEY_PACKAGE_NAME); !name.empty()) Save().packageName = name;
    adsChina = int(Text::ToInt(this->KeyDict.Get(KEY_ADS_CHINA_NAME)).value_or(adsChina));
    std::vector<OnePackReward> rows = this->template GetConfig<OnePackReward>(KEY_CONFIG_URL);
    bool isWithheld = std::ranges::count(rows, PrimitiveRewardInfo::WITHHELD, &OnePackReward::amount) > 0;
    listConfig.clear();
    for (const OnePackReward& row : rows)
      if (!isWithheld && row.Reward().GivesAnything()) listConfig.push_back(row);
    if (!T::EACH_ROW_COUNTS) listConfig = ConfigEventItemManager::GetListDataByDifferentType(listConfig);
    return !listConfig.empty();
  }
  bool CheckEndCondition() const override { return Save().checkClaimedPack.isClaimed || Base::CheckEndCondition(); }
  void OnPackBought(const PackSale&) override { Save().checkClaimedPack.isClaimed = true; }
  int* AdsOf(const std::string&) override { return &Save().checkClaimedPack.value; }

 private:
  static eTEarnLocation Reason() {
    if constexpr (requires { T::REASON; }) return T::REASON;
    else return ReasonOf(T::TYPE);
  }
  auto& Save() { return static_cast<T*>(this)->saveData; }
  auto& Save() const { return static_cast<const T*>(this)->saveData; }
};

// OnePackOffer.h: offers that sell one pack. The table lists its rewards, one in each row. Each row has a `content` of its
// own: if several share one, only the first of them counts, unless the offer has EACH_ROW_COUNTS.
//
//   class OfferDontGiveUpManager : public OnePackOffer<OfferDontGiveUpManager> {
//     static constexpr const char* PACK = "Dont Give Up Bundle";        // In the store, unless the server names another pack.
//     OnePackSave saveData;
//   };
//
// The offer ends when the pack is bought. Offers that sell it again override CheckEndCondition. A OnePackPopup shows the
// pack:
//
//   pack->SetOffer(OfferDontGiveUpManager::I->Offer(identifier));
#pragma once
#include "engine/core/Text.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

struct OnePackSave : BaseDynamicEventSaveData {
  FIELDS(OnePackSave)
  std::string packageName;  // The pack's name in the store, if the server has named one.
  ValueClaimInfo checkClaimedPack;
};

template <class T, class Base = BaseDynamicEvent>
class OnePackOffer : public DynamicEvent<T, Base> {
 public:
  static constexpr const char *KEY_CONFIG_URL = "ConfigURL", *KEY_PACKAGE_NAME = "packageName", *KEY_ADS_CHINA_NAME = "adsChina";
  static constexpr bool EACH_ROW_COUNTS = false;
  std::vector<EventItemInfoWithReward> listConfig;
  static constexpr int USUAL_VIDEOS = 10;
  int adsChina = USUAL_VIDEOS;  // The price in videos, where packs can't be bought with money.

  OnePackOffer() {
    this->KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_ADS_CHINA_NAME, ""}};
    this->KeyUrlDict = {{KEY_CONFIG_URL, ""}};
  }

  // The pack as it is sold now. `location` is the screen that sells it, for statistics.
  PackOffer Offer(const std::string& location) const {
    return {
        .pack = GameIAP::GetPackOr(Save().packageName, T::PACK),
        .event = T::TYPE,
        .sale = {.content = T::PACK, .rewards = GetRewards(listConfig), .locationType = eTLocationType::offer, .reason = Reason()},
        .price = adsChina,
        .location = location};
  }

  // Counts how often the offer was shown at each level. `level` is the level's number.
  void SetNumShowOffer(int level) {
    Save().numShowDict[level]++;
    this->SetDataChanged();
  }
  int GetNumShowOffer(int level) const {
    const int* shown = Save().numShowDict.Find(level);
    return shown ? *shown : 1;
  }

  bool HandleConfig() override {
    const std::string name = this->KeyDict.Get(KEY_PACKAGE_NAME);
    if (!name.empty()) Save().packageName = name;
    adsChina = int(Text::ToInt(this->KeyDict.Get(KEY_ADS_CHINA_NAME)).value_or(USUAL_VIDEOS));
    listConfig = this->template GetConfig<EventItemInfoWithReward>(KEY_CONFIG_URL);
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

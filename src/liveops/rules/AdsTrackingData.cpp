// AdsTrackingData.cpp: counts watched ads by their purpose.
#include "liveops/rules/AdsTrackingData.h"

#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"

// Counts ads by purpose in one record, Data, which is saved as JSON. The overloads that take a
// place or a list of rewards merely choose types, and pass them to the overload that takes a type,
// which does the counting. That one and the setters call SetDataChanged after they have changed
// the record.
FIELDS_OF(AdsTrackingData::DataSave, numShowAdsInter, numLevelNotShowAdsInter, IsFirstTimeShowAdsInter, AdsRewardData)
FIELDS_OF(AdsTrackingData, Data)

void AdsTrackingData::TrackAdsRewardData(eAdsRewardTrackType type) {
  Data.AdsRewardData[type]++;
  SetDataChanged();
}

void AdsTrackingData::TrackAdsRewardData(const std::string& location, const std::string& item_type) {
  using enum eAdsRewardTrackType;
  // The first match wins, so the order matters: "free_coin" on the daily bonus screen counts as
  // AdsFreeCoin, but on the lucky spin screen as AdsLuckySpin.
  if (item_type == "add_3_move" || item_type == "add_5_move") TrackAdsRewardData(AdsContinue);
  else if (item_type == "hint_challenge" || item_type == "play_challenge") TrackAdsRewardData(AdsDailyChallenge);
  else if (location == "Popup/LuckySpinPopup") TrackAdsRewardData(AdsLuckySpin);
  else if (item_type == "free_coin") TrackAdsRewardData(AdsFreeCoin);
  else if (location == "Popup/DailyBonusPopup") TrackAdsRewardData(AdsDailyBonus);
}

void AdsTrackingData::TrackAdsRewardData(const std::vector<PrimitiveRewardInfo>& infos) {
  auto has = [&](bool (*is)(ePrimitiveRewardType)) {
    return std::any_of(infos.begin(), infos.end(), [is](const PrimitiveRewardInfo& info) { return is(info.Type); });
  };
  // Two boosters and one power raise AdsBooster by 1 and AdsPower by 1.
  if (has(IsBoosterType)) TrackAdsRewardData(eAdsRewardTrackType::AdsBooster);
  if (has(IsPowerupType)) TrackAdsRewardData(eAdsRewardTrackType::AdsPower);
}

void AdsTrackingData::SetNumShowAdsInter(int value) {
  Data.numShowAdsInter = value;
  SetDataChanged();
}

void AdsTrackingData::SetNumLevelNotShowAdsInter(int value, bool forceUpdate) {
  // The flag isn't part of the saved record, so it is false again after a restart. Forced calls
  // set it too: after a forced 5, an unforced 3 is ignored.
  if (!forceUpdate && wasNumLevelSet) return;
  wasNumLevelSet = true;
  Data.numLevelNotShowAdsInter = value;
  SetDataChanged();
}

void AdsTrackingData::SetIsFirstTimeShowAdsInter(bool value) {
  Data.IsFirstTimeShowAdsInter = value;
  SetDataChanged();
}

std::string AdsTrackingData::GetData() { return Json::Write(Data); }
void AdsTrackingData::SetData(const std::string& data) { Data = Json::ReadNew<DataSave>(data); }
void AdsTrackingData::RegisterSaveData() { SavedRecords::RegisterDeviceData("AdsTrackingSave", this); }

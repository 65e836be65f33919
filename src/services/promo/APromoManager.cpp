#include "services/promo/APromoManager.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Random.h"
#include "engine/data/Encoding.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/ui/NetPicture.h"
#include "online/transport/OnlineConfig.h"

FIELDS_OF(PromoData, game_name, location, max_stage, width, height, videoUrl, imageUrl, promoUrl)
FIELDS_OF(APromoManager)

static constexpr double ErrorWaitTime = 3;  // seconds after a picture that could not be had

std::string PromoData::AddressOf(const std::string& url) {
  if (url.empty()) return "";
  if (url.find('/') == std::string::npos)
    return OnlineConfig::GetFolderURL(eOnlineFolderKey::CROSS_PROMOTION) + Encoding::ForUrl(url);
  return OnlineConfig::IsSafe(url) ? url : "";
}

bool APromoManager::OnReceivePromoData(const std::string& json) {
  std::vector<PromoData> list;
  Guarded("promotions", [&] { Json::ReadItems(json, list, "array"); });
  downloadThread.Stop();
  allPromoData.clear();
  for (const PromoData& entry : list)
    if (entry.IsValid()) allPromoData.push_back(std::make_shared<PromoData>(entry));
  if (allPromoData.empty()) return true;
  downloadThread = StartRoutine(CRDownload(allPromoData));
  EventOnDataChanged();
  return true;
}

Routine APromoManager::CRDownload(Entries entries) {
  for (const std::shared_ptr<PromoData>& entry : entries) {
    for (bool isVideo : {true, false}) {
      std::string address = PromoData::AddressOf(isVideo ? entry->videoUrl : entry->imageUrl);
      if (address.empty()) continue;
      co_await Until([] { return DeviceInfo::Online(); });
      auto there = std::make_shared<std::optional<bool>>();
      NetPicture::Load(address, Do(this, [there](const Res<Sprite>& picture) { *there = bool(picture); }));
      co_await Until([answer = there.get()] { return answer->has_value(); });
      if (!**there) {
        co_await RealSeconds(ErrorWaitTime);
        continue;
      }
      (isVideo ? entry->HasVideo : entry->HasImage) = true;
      EventOnDataChanged();
    }
  }
}

APromoManager::Entries APromoManager::EligibleFor(const std::string& location) const {
  Entries eligible;
  for (const std::shared_ptr<PromoData>& entry : allPromoData)
    if (entry->location == location && entry->max_stage <= Preferences::GetInt(LEVEL_KEY)) eligible.push_back(entry);
  return eligible;
}

bool APromoManager::IsDataReady(const std::string& location) const {
  for (const std::shared_ptr<PromoData>& entry : EligibleFor(location))
    if (entry->HasVideo || entry->HasImage) return true;
  return false;
}

std::shared_ptr<const PromoData> APromoManager::GetPromoDataForLocation(const std::string& location) const {
  return IsDataReady(location) ? Random::Engine().Pick(EligibleFor(location)) : nullptr;
}

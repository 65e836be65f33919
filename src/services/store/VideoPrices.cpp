// VideoPrices.cpp: finds the price of a pack in videos.
#include "services/store/VideoPrices.h"

#include <algorithm>
#include <cmath>

#include "config/PriceConvertConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "services/store/IAPPackages.h"
#include "startup/GameManager.h"

FIELDS_OF(IapConfigExt, Key, Count)

bool VideoPrices::IsIAPOfferAds(const std::string& packName) { return GameRemoteConfig::I->IsIAPOfferAds(packName); }

void VideoPrices::InitPack() {
  IapConfigExt.clear();
  for (const PackageInfo& pack : IAPPackages::I->CurrentData()) IapConfigExt.emplace_back().Key = pack.PackageName;
}

void VideoPrices::UpdateIapConfigExt(const Map<std::string, int>& adsCounts) {
  for (::IapConfigExt& pack : IapConfigExt) {
    const int* count = adsCounts.Find(pack.Key);
    if (count) pack.Count = *count;
  }
}

// In China all packs are paid with videos, except those that would cost too many. The tables of offers ask for as many
// videos a dollar.
static int PriceInChina(const PackageInfo& pack) {
  constexpr int VIDEOS_PER_DOLLAR = 6, MOST_VIDEOS = 120;
  const auto videos = int(std::lround(PriceConvertConfig::I->GetPriceConvert(pack) * VIDEOS_PER_DOLLAR));
  return videos <= MOST_VIDEOS ? videos : 0;
}

int VideoPrices::VideoPrice(const PackageInfo* pack) {
  if (!pack) return 0;
  const auto byServer = std::ranges::find(IapConfigExt, pack->PackageName, &::IapConfigExt::Key);
  if (byServer != IapConfigExt.end() && byServer->Count > 0) return byServer->Count;
  return GameManager::IsChina ? PriceInChina(*pack) : 0;
}

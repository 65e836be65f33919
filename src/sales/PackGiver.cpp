// PackGiver.cpp: gives goods by the event that sells them, or directly.
#include "sales/PackGiver.h"

#include "config/BoosterType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventTracking.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/IAPPackages.h"
#include "services/store/PackSale.h"

// What the player gets comes from two sources: the pack's own lines are given here, and what the
// sale names is given by HandOver. GoodsOf leaves `own` empty when the sale names rewards, so
// nobody gets both. `goods.coins` already includes the coins of both sources, so it must not be
// given on top.
void PackGiver::GivePack(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType, const std::string& eventId) {
  ExportResourceManager::Detail price({.priceType = ePriceType::IAP, .packName = pack.PackageName});
  const Goods goods = GoodsOf(pack, sale);
  if (goods.removesAds) RemoveAds();
  for (const PrimitiveRewardInfo& line : goods.own) {
    // RewardsOf puts only coins and boosters into the list, so whatever isn't a coin can be
    // converted to a booster.
    if (IsCoinType(line.Type)) GameData::I->CoinEarn(line.Amount, eTLocationType::shop, eTEarnLocation::shop);
    else GameData::I->AddBooster(ConvertToBoosterType(line.Type), line.Amount, eTLocationType::shop, eTEarnLocation::buy_booster);
  }
  HandOver(sale, eventType, eventId);
}

// An event gives its goods itself.
void PackGiver::HandOver(const PackSale& sale, eDynamicEventType eventType, const std::string& eventId) {
  // If the event can't be found, the sale is claimed as if it had none, so the player still gets
  // the goods.
  BaseDynamicEvent* event = eventType == eDynamicEventType::None ? nullptr : BaseDynamicEvent::Find(eventType);
  if (event) Guarded("GrantPack", [&] { event->GrantPack(sale, eventId); });
  else sale.Claim();
}

// There is no PackageInfo here, so neither lines of a pack nor the removal of ads can come from
// this path.
void PackGiver::GiveSale(const PackSale& sale, eDynamicEventType eventType) {
  HandOver(sale, eventType, DynamicEventManager::GetBaseEventId(eventType));
  ReportEventSale(eventType, sale, sale.packName.empty() ? sale.content : sale.packName);
}

void PackGiver::UnlockPack(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType) {
  // No money was paid here. A pack that has a price in money was paid with videos.
  const ePriceType paidWith = sale.priceType == ePriceType::IAP ? ePriceType::Ads : sale.priceType;
  ExportResourceManager::Detail price({.priceType = paidWith});
  GivePack(pack, sale, eventType, DynamicEventManager::GetBaseEventId(eventType));
  ReportEventSale(eventType, sale, pack.PackageName);
}

// ShowBanner tests for removed ads only when a banner is asked for, so one that is already on the
// screen has to be hidden separately.
void PackGiver::RemoveAds() {
  AdsManager::I->PurchaseRemoveAds();
  AdsManager::I->HideBanner();
  GameAds::OnRemoveAdsChanged();
}

void PackGiver::ReportEventSale(eDynamicEventType eventType, const PackSale& sale, const std::string& name) {
  // A sale with the parts A and B makes two reports, and `name` isn't used. Without parts there is
  // one report, under `name`.
  for (const std::string& part : sale.parts) EventTracking::TrackEventBuy(eventType, part);
  if (sale.parts.empty()) EventTracking::TrackEventBuy(eventType, name);
}

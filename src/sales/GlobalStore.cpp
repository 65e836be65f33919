// GlobalStore.cpp: asks the events what they change in the shop, and counts what the player has paid.
#include "sales/GlobalStore.h"

#include <algorithm>
#include <cmath>

#include "config/GlobalConstants.h"
#include "engine/core/Text.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "sales/GameIAP.h"
#include "sales/ShopConfigExt.h"
#include "services/ads/AdsManager.h"
#include "services/store/EvaluateUserManager.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

// ---- Packs

std::vector<BaseDynamicEvent*> GlobalStore::Events() {
  const DynamicEventManager* manager = DynamicEventManager::I;
  return manager ? manager->GetListBaseEvent() : std::vector<BaseDynamicEvent*>();
}

// The pack that an event sells under this name; "" if none does.
static std::string PackOfEvents(const std::string& packName) {
  // The order of the list matters: the first event that names a pack wins, and later ones aren't
  // asked.
  for (const BaseDynamicEvent* event : GlobalStore::Events()) {
    const std::string packOfEvent = event->PackOf(packName);
    if (!packOfEvent.empty()) return packOfEvent;
  }
  return "";
}

const PackageInfo* GlobalStore::CheckPackNameDynamic(const PackageInfo* info, const std::string& packageName) {
  const std::string packOfEvent = PackOfEvents(packageName);
  // The event's pack replaces even an `info` that the caller has passed. If this lookup gives
  // null, the next line falls back to `packageName`.
  if (!packOfEvent.empty()) info = GameIAP::GetPack(packOfEvent);
  return info ? info : GameIAP::GetPack(packageName);
}

// The first event that has something to say about this pack decides.
static eShopPlace PlaceInShop(const std::string& packName) {
  for (const BaseDynamicEvent* event : GlobalStore::Events()) {
    const eShopPlace place = event->PlaceInShop(packName);
    if (place != eShopPlace::Usual) return place;
  }
  return eShopPlace::Usual;
}

void GlobalStore::UpdateConfigExt(std::vector<ShopConfigExt>& shopConfigExt, const std::vector<std::string>& hideShopList) {
  // Coins and all other packs have the same number of places each.
  int coinPacks = 0, otherPacks = 0;
  // Places go to packs in the order of the list, so reordering it changes which ones show while
  // the shop is folded.
  for (ShopConfigExt& pack : shopConfigExt) {
    pack.AlwaysShow = false;
    const eShopPlace place = PlaceInShop(pack.Name);
    const bool isHidden = place == eShopPlace::Hidden || std::ranges::count(hideShopList, pack.Name) > 0;
    // Leaves before the counting, so a hidden pack uses up no place and keeps the false set above.
    if (isHidden) continue;
    const bool isCoinPack = Text::Contains(pack.Name, "Coin");
    int& packsOfKind = isCoinPack ? coinPacks : otherPacks;
    // Compared before the count goes up: with a limit of 3, the packs that find 0, 1 or 2 get a
    // place, and the fourth finds 3.
    const bool hasPlace = packsOfKind < GlobalConstants::MaxShowBundlePack;
    packsOfKind++;
    // An event can show a pack beyond the limit, but not a coin pack. Such a pack is counted too,
    // so an early one leaves fewer places for those after it.
    pack.AlwaysShow = hasPlace || (!isCoinPack && place == eShopPlace::Shown);
  }
}

bool GlobalStore::CheckShowBoardAds(const std::vector<Ref<Object>>& boards) {
  const bool hasAds = !SubScriptionManager::I->IsHaveSubScription() && !AdsManager::I->IsAdsRemoved();
  const bool isShown = hasAds && !GameManager::IsChina;
  for (const Ref<Object>& board : boards) board->SetActive(isShown);
  return isShown;
}

// ---- Payments

float GlobalStore::GetTotalPay() { return EvaluateUserManager::I->TotalIAPValue(); }

float GlobalStore::GetNextValueTrackIAP(float totalValue) {
  // The maximum keeps a total of 0 from giving step 0. With steps of 10, 0 gives 10 and 12 gives
  // 20.
  return std::max(std::ceil(totalValue / GlobalConstants::StepValueTrackIAP), 1.0f) * GlobalConstants::StepValueTrackIAP;
}

float GlobalStore::GetIAPValueToTrack(float totalValue) {
  constexpr float BELOW_FIRST_STEP = 1;
  // Without this, the maximum in GetNextValueTrackIAP would report a full first step for a total
  // that hasn't reached it.
  if (totalValue < GlobalConstants::StepValueTrackIAP) return BELOW_FIRST_STEP;
  // Going back one step turns the next step into the one already passed: with steps of 10, 25
  // becomes 15, which rounds up to 20.
  return GetNextValueTrackIAP(totalValue - GlobalConstants::StepValueTrackIAP);
}

// GlobalStore.cpp: the shared rules of the shop and of the club.
#include "shop/sales/GlobalStore.h"

#include <algorithm>
#include <cmath>

#include "config/GlobalConstants.h"
#include "config/remote/GameRemoteConfig.h"
#include "downloads/DLCManager.h"
#include "downloads/DLCMenus.h"
#include "engine/core/Text.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/DynamicEventManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "services/ads/AdsManager.h"
#include "shop/sales/Club.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GameIAP.h"
#include "shop/sales/ShopConfigExt.h"
#include "shop/sales/SubShowItem.h"
#include "shop/store/EvaluateUserManager.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

// ---- Subscriptions

void GlobalStore::BuySub(const PackageInfo& packageInfo, const std::string& purchaseLocation, Action<> onFail) {
  Club::Buy(packageInfo, purchaseLocation, onFail);
}

// A coroutine: the caller gets a Task back and the callbacks come frames later, so whatever they
// capture has to live that long.
Task<> GlobalStore::OnSuccesBuying(Action<> onStart, Action<> callback) {
  // The popup gets a frame to appear first; without this, the wait below could find none open and
  // end at once.
  co_await NextFrame();
  co_await Until([] { return !BaseMenu::IsShow("Popup/PurchasedSuccessPopup"); });
  co_await NextFrame();
  onStart();
  // Looked up only after onStart has run, so a welcome popup that onStart itself opens also holds
  // back callback.
  if (!BaseMenu::IsShow("Popup/SubScriptionCongratulationsPopup")) callback();
}

// Uses the same server setting as CheckShowSubItem, so the rewards belong to the same set as the
// benefits on display. The result refers to the config's own list and isn't a copy.
const std::vector<SubSighUpRewardConfig>& GlobalStore::GetListDataSighUpReward() {
  const SubScriptionConfig& config = *SubScriptionConfig::I;
  return GameRemoteConfig::I->isNewRewardsVip() ? config.DataSighUpRewardNew : config.DataSighUpRewardOld;
}

static void SetAllActive(const std::vector<Ref<Object>>& objects, bool active) {
  for (const Ref<Object>& object : objects) object->SetActive(active);
}

// "No ads" is a benefit only for players who meet ads: not before the ads begin, and not after a purchase that has removed
// them.
static bool IsBenefitNow(eSubShowItemType benefit) {
  if (benefit != eSubShowItemType::RemoveAds) return true;
  return GameAds::IsUnlockedAdsIntern() && !GameAds::IsAdsRemovedSaveData();
}

void GlobalStore::CheckShowSubItem(eSubShowItemMenuType menuType, const std::vector<Ref<Object>>& holder01,
                                   const std::vector<Ref<Object>>& holder02, const std::vector<Ref<SubShowItem>>& listItemTop,
                                   const std::vector<Ref<SubShowItem>>& listItemBottom) {
  bool isNew = GameRemoteConfig::I->isNewRewardsVip();
  // Exactly one of the two groups of holders is visible after these two calls.
  SetAllActive(holder01, !isNew);
  SetAllActive(holder02, isNew);
  for (const Ref<Object>& holder : holder01)
    for (SubShowItem* item : holder->GetAllInChildren<SubShowItem>(true)) item->SetActive(IsBenefitNow(item->itemType));
  // The two item lists belong to the newer set, so they stay untouched while the older one holds.
  if (!isNew) return;
  // The first row for this menu decides, and the return below ends the search. If no row fits, the
  // items keep the state they had.
  for (const SubScriptionItemShowConfig& row : SubScriptionConfig::I->DataShowItem) {
    if (row.menuType != menuType) continue;
    for (const Ref<SubShowItem>& item : listItemTop)
      item->SetActive(item->itemType == row.showTopType && IsBenefitNow(item->itemType));
    for (const Ref<SubShowItem>& item : listItemBottom) {
      // Being listed isn't enough: a listed RemoveAds item still stays hidden from a player for
      // whom it is no benefit now.
      const bool isListed = std::ranges::count(row.listShowBottomType, item->itemType) > 0;
      item->SetActive(isListed && IsBenefitNow(item->itemType));
    }
    return;
  }
}

// ---- Packs

const PackageInfo* GlobalStore::CheckPackNameDynamic(const PackageInfo* info, const std::string& packageName) {
  std::string packOfEvent;
  const bool isReplaced = DynamicEventManager::Any([&](const BaseDynamicEvent& event) {
    // An empty answer means that this event doesn't replace the pack, and the search goes on. The
    // last answer stays in packOfEvent for the lookup below.
    packOfEvent = event.PackOf(packageName);
    return !packOfEvent.empty();
  });
  if (isReplaced) info = GameIAP::GetPack(packOfEvent);
  // If the event's pack isn't found, info is null here even if the caller passed one, and the
  // store's own pack of that name is used.
  return info ? info : GameIAP::GetPack(packageName);
}

// The first event that has something to say about this pack decides.
static eShopPlace PlaceInShop(const std::string& packName) {
  eShopPlace place = eShopPlace::Usual;
  DynamicEventManager::Any([&](const BaseDynamicEvent& event) {
    place = event.PlaceInShop(packName);
    return place != eShopPlace::Usual;
  });
  return place;
}

void GlobalStore::UpdateConfigExt(std::vector<ShopConfigExt>& shopConfigExt, const std::vector<std::string>& hideShopList) {
  // Coins and all other packs have the same number of places each.
  int coinPacks = 0, otherPacks = 0;
  for (ShopConfigExt& pack : shopConfigExt) {
    // Reset before the check for hidden packs, so that a pack hidden now doesn't keep the flag
    // from an earlier call.
    pack.AlwaysShow = false;
    const eShopPlace place = PlaceInShop(pack.Name);
    const bool isHidden = place == eShopPlace::Hidden || std::ranges::count(hideShopList, pack.Name) > 0;
    // Hidden packs leave before the counting and use up no place, so the next pack of their kind
    // moves up.
    if (isHidden) continue;
    const bool isCoinPack = Text::Contains(pack.Name, "Coin");
    int& packsOfKind = isCoinPack ? coinPacks : otherPacks;
    const bool hasPlace = packsOfKind < GlobalConstants::MaxShowBundlePack;
    // Counts packs that an event shows, too. If the limit were 2, the first two visible coin packs
    // would get the flag and the third wouldn't.
    packsOfKind++;
    // An event can show a pack beyond the limit, but not a coin pack: for those the limit is
    // strict.
    pack.AlwaysShow = hasPlace || (!isCoinPack && place == eShopPlace::Shown);
  }
}

float GlobalStore::GetTotalPay() { return EvaluateUserManager::I->TotalIAPValue(); }

float GlobalStore::GetNextValueTrackIAP(float totalValue) {
  // Rounds up to a whole number of steps, but to at least one. If a step were 5, a total of 12
  // would give 15, and 0 would give 5 instead of 0.
  return std::max(std::ceil(totalValue / GlobalConstants::StepValueTrackIAP), 1.0f) * GlobalConstants::StepValueTrackIAP;
}

float GlobalStore::GetIAPValueToTrack(float totalValue) {
  constexpr float BELOW_FIRST_STEP = 1;
  // Without this case a total of 3, with steps of 5, would be reported as 5, because
  // GetNextValueTrackIAP never returns less than one step.
  if (totalValue < GlobalConstants::StepValueTrackIAP) return BELOW_FIRST_STEP;
  // Going back one step turns rounding up into the step already passed: with steps of 5, a total
  // of 12 becomes 7, which rounds up to 10.
  return GetNextValueTrackIAP(totalValue - GlobalConstants::StepValueTrackIAP);
}

bool GlobalStore::CheckShowBoardAds(const std::vector<Ref<Object>>& boards) {
  bool show = !GameManager::IsChina && !SubScriptionManager::I->IsHaveSubScription() && !AdsManager::I->IsAdsRemoved();
  SetAllActive(boards, show);
  return show;
}

// ---- Events

bool GlobalStore::CheckDownLoadDataDLC(bool isHasDataDLC, eDynamicEventType eventType, Action<> callbackDownLoad) {
  if (isHasDataDLC) return true;
  // The function doesn't wait for the player. It returns false at once, and the download is left
  // to callbackDownLoad, which the popup gets as its confirm action.
  DownloadContentPopup::Show({.size = DLCManager::I->GetAtlasDownloadSize(eventType), .onConfirm = callbackDownLoad});
  return false;
}

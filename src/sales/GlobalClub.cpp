// GlobalClub.cpp: the benefits of the club, as screens show them, and the steps after a purchase.
#include "sales/GlobalClub.h"

#include <algorithm>

#include "config/remote/GameRemoteConfig.h"
#include "framework/menus/BaseMenu.h"
#include "sales/Club.h"
#include "sales/GameAds.h"
#include "sales/SubShowItem.h"

void GlobalClub::BuySub(const PackageInfo& packageInfo, const std::string& purchaseLocation, Action<> onFail) {
  Club::Buy(packageInfo, purchaseLocation, onFail);
}

Task<> GlobalClub::OnSuccesBuying(Action<> onStart, Action<> callback) {
  co_await NextFrame();
  co_await Until([] { return !BaseMenu::IsShow("Popup/PurchasedSuccessPopup"); });
  co_await NextFrame();
  onStart();
  if (!BaseMenu::IsShow("Popup/SubScriptionCongratulationsPopup")) callback();
}

// ---- What members get

static bool HasNewBenefits() { return GameRemoteConfig::I->isNewRewardsVip(); }

const std::vector<SubSighUpRewardConfig>& GlobalClub::GetListDataSighUpReward() {
  const SubScriptionConfig& config = *SubScriptionConfig::I;
  return HasNewBenefits() ? config.DataSighUpRewardNew : config.DataSighUpRewardOld;
}

// "No ads" is a benefit only for players who meet ads: not before the ads begin, and not after a purchase that has removed
// them.
static bool IsBenefitNow(eSubShowItemType benefit) {
  if (benefit != eSubShowItemType::RemoveAds) return true;
  return GameAds::IsUnlockedAdsIntern() && !GameAds::IsAdsRemovedSaveData();
}

static void ShowOldBenefits(const std::vector<Ref<Object>>& holders) {
  for (const Ref<Object>& holder : holders)
    for (SubShowItem* item : holder->GetAllInChildren<SubShowItem>(true)) item->SetActive(IsBenefitNow(item->itemType));
}

// The table names one large benefit for the top of each kind of screen, and several for its bottom.
static void ShowNewBenefits(const SubScriptionItemShowConfig& row, const std::vector<Ref<SubShowItem>>& top,
                            const std::vector<Ref<SubShowItem>>& bottom) {
  for (const Ref<SubShowItem>& item : top) item->SetActive(item->itemType == row.showTopType && IsBenefitNow(item->itemType));
  for (const Ref<SubShowItem>& item : bottom) {
    const bool isListed = std::ranges::count(row.listShowBottomType, item->itemType) > 0;
    item->SetActive(isListed && IsBenefitNow(item->itemType));
  }
}

void GlobalClub::CheckShowSubItem(eSubShowItemMenuType menuType, const std::vector<Ref<Object>>& holder01,
                                  const std::vector<Ref<Object>>& holder02, const std::vector<Ref<SubShowItem>>& listItemTop,
                                  const std::vector<Ref<SubShowItem>>& listItemBottom) {
  const bool isNew = HasNewBenefits();
  for (const Ref<Object>& holder : holder01) holder->SetActive(!isNew);
  for (const Ref<Object>& holder : holder02) holder->SetActive(isNew);
  ShowOldBenefits(holder01);
  const std::vector<SubScriptionItemShowConfig>& rows = SubScriptionConfig::I->DataShowItem;
  const auto row = std::ranges::find(rows, menuType, &SubScriptionItemShowConfig::menuType);
  if (isNew && row != rows.end()) ShowNewBenefits(*row, listItemTop, listItemBottom);
}

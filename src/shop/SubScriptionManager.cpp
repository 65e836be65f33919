/*
 * Keeps one flag, `subscribed`, which a payment sets at once and the store's report later confirms
 * or clears. Both raise EventOnUpdateUISubScription, but the report does so only when the flag has
 * changed.
 */
#include "shop/SubScriptionManager.h"

#include "shop/GameIAP.h"
#include "startup/GameManager.h"
#include "startup/records/GameDataProfile.h"
#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(SubScriptionManager, subscribed)

bool SubScriptionManager::IsHaveSubScription() const { return GameManager::IsPremium || subscribed; }

int SubScriptionManager::GetMultipDailyReward() const { return subscribed && !GameRemoteConfig::I->isNewRewardsVip() ? 2 : 1; }

void SubScriptionManager::SaveSubInfo(const std::string& packageName) {
  subscribed = true;
  EventOnUpdateUISubScription();
}

void SubScriptionManager::OnPaid(const PackageInfo& pack) {
  SaveSubInfo(pack.PackageName);
  GameDataProfile::I->AddVipAvatar();
  GameDataProfile::I->AddVipFrame();
}

void SubScriptionManager::OnStoreReport() {
  bool runs = false;
  for (const auto& [name, pack] : GameIAP::I->DefaultPackages())
    runs |= pack->Type == eProductType::Subscription && GameIAP::I->IsBoughtPackage(pack->StoreId());
  // std::exchange stores the new state and returns the old one, so listeners already find the new
  // value.
  if (runs == std::exchange(subscribed, runs)) return;
  EventOnUpdateUISubScription();
}

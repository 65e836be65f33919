// AreaSubscription.cpp: shows the three prices of the club, and sells it.
#include "shop/AreaSubscription.h"

#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/ui/Label.h"
#include "sales/Club.h"
#include "sales/GameIAP.h"
#include "sales/GlobalClub.h"
#include "sales/SubShowItem.h"
#include "services/store/SubScriptionManager.h"

FIELDS_OF(AreaSubscription, BuyWeekButton, PriceWeekText, PriceMonthText, PriceYearText, ContentPolicyText, listHolder01,
          listHolder02, listItemTop, listItemBottom)
METHODS_OF(AreaSubscription, OnBuy)

// The name of the pack for a "Week", a "Month" or a "Year".
static std::string DealFor(const std::string& time) { return "SubScription " + time + " Deal"; }

// If a membership begins or ends while the page is open, only the buy button follows; prices wait
// for the next UpdateUI.
void AreaSubscription::OnEnable() { Listen(SubScriptionManager::EventOnUpdateUISubScription, &AreaSubscription::UpdateButtonBuy); }

void AreaSubscription::UpdateUI() {
  // Only this and a failed purchase lift the lock, so after a successful one it holds until the
  // page is opened anew.
  isBuying = false;
  UpdateButtonBuy();
  PriceWeekText->SetValue("ValuePrice", GameIAP::GetDisplayPrice(DealFor("Week")));
  PriceMonthText->SetValue("ValuePrice", GameIAP::GetDisplayPrice(DealFor("Month")));
  PriceYearText->SetValue("ValuePrice", GameIAP::GetDisplayPrice(DealFor("Year")));
  ContentPolicyText->SetTerm(GlobalTexts::GetContentSubPolicy());
  GlobalClub::CheckShowSubItem(eSubShowItemMenuType::Popup, listHolder01, listHolder02, listItemTop, listItemBottom);
}

void AreaSubscription::UpdateButtonBuy() {
  // Hidden for members, which includes premium players, and whenever the remote settings switch
  // the club off.
  BuyWeekButton->SetActive(GameRemoteConfig::I->IsShowVip() && !SubScriptionManager::I->IsHaveSubScription());
}

void AreaSubscription::OnBuy(const std::string& time) {
  const PackageInfo* pack = GameIAP::GetPack(DealFor(time));
  // An unknown pack leaves before the lock is set, so the buttons keep working.
  if (!pack || isBuying) return;
  // Set before Club::Buy, because a failure reported at once would otherwise clear the lock first
  // and leave it stuck.
  isBuying = true;
  const Action<> onFail = Do(this, [this] { isBuying = false; });
  Club::Buy(*pack, "AreaMenuSubscription", onFail);
}

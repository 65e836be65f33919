// PurchaseBonusPopup.cpp: fills the list of rewards, and claims them.
#include "offers/purchasebonus/PurchaseBonusPopup.h"

#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TrackList.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/PopupDetour.h"
#include "offers/purchasebonus/PurchaseBonusManager.h"

// Init closes the popup at once if its event is not available, and otherwise UpdateUI draws the
// total, the bar and the track from PurchaseBonusManager. A tap on the track leads to Claim, which
// asks the manager for the rewards and then draws again. The popup keeps no progress of its own,
// and isAds() decides whether amounts are shown as counts of videos or as money.
FIELDS_OF(PurchaseBonusPopup, moneyProgressFill, textContent, textTotal, track)
FIELDS_OF(PurchaseBonusMain)
METHODS_OF(PurchaseBonusPopup, OnGo)
const eDynamicEventType PurchaseBonusPopup::TYPE = eDynamicEventType::PurchaseBonus;

void PurchaseBonusPopup::Awake() {
  track->onTap = Do(this, [this](int step, bool) { Claim(step); });
  track->onOther = Do(this, [this](int step, bool) {
    const PurchaseBonusManager& bonus = *PurchaseBonusManager::I;
    // Steps count from 0 and milestone numbers here from 1, so step 2 asks about milestone 3. A
    // claimed milestone shows no message.
    if (bonus.IsMilestoneClaimed(step + 1)) return;
    TextFlyPopup::Show({.term = bonus.isAds() ? "PurchaseBonusClosedVideos_Name" : "PurchaseBonusClosed_Name"});
  });
}

void PurchaseBonusPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  if (!event()->IsAvailable()) return Close();
  UpdateUI();
}

void PurchaseBonusPopup::UpdateUI() {
  const PurchaseBonusManager& bonus = *PurchaseBonusManager::I;
  auto amount = [&](float money) { return bonus.isAds() ? std::to_string(std::lround(money)) : bonus.DisplayMoney(money); };
  textContent->SetTerm(bonus.isAds() ? "UI_purchase_bonus_ads_dics" : "PurchaseBonusDes_Name");
  textTotal->SetTerm(bonus.isAds() ? "UI_total_ads_Name" : "TotalPurchases_Name", {{"x", amount(bonus.CurMoney())}});
  // A maximum of zero gives an empty bar instead of a division by zero, and a total beyond the
  // maximum stays at a full one.
  moneyProgressFill->SetFill(bonus.MaxMoney() > 0 ? Clamp01(bonus.CurMoney() / bonus.MaxMoney()) : 0);

  std::vector<Milestone> steps;
  int current = -1;
  for (const PurchaseBonusManager::PackInfo& row : bonus.ConfigPack) {
    const bool isReached = bonus.IsMilestonePassed(row.milestone);
    const bool isClaimed = bonus.IsMilestoneClaimed(row.milestone);
    // Keeps the index of the first unclaimed row: with two rows claimed and the third not, it is
    // 2. If all are claimed it stays -1, and the track gets 0.
    if (current < 0 && !isClaimed) current = int(steps.size());
    Milestone& step = steps.emplace_back(Milestone{.number = row.milestone, .isReached = isReached});
    step.text = Terms::Get(bonus.isAds() ? "PurchaseBonusVideos_Name" : "PurchaseBonusStep_Name",
                           {{"x", amount(bonus.RequirementOf(row))}});
    step.free.rewards = row.RewardInfos();
    // Inside this loop `bonus` is an entry of the row and hides the manager.
    for (const auto& bonus : row.Bonuses()) step.free.isRare.push_back(bonus.isRare);
    // Claimed goes before Ready. A reached row without rewards keeps the default state.
    if (isClaimed) step.free.state = eMilestoneState::Claimed;
    else if (isReached && !step.free.rewards.empty()) step.free.state = eMilestoneState::Ready;
  }
  track->Show(std::move(steps), std::max(0, current));
}

void PurchaseBonusPopup::Claim(int step) {
  PurchaseBonusManager& bonus = *PurchaseBonusManager::I;
  GivenRewards given = bonus.ClaimPack(bonus.ConfigPack.at(size_t(step)).milestone);
  if (given.IsEmpty()) return;
  // The given rewards are shown before UpdateUI replaces the steps of the track.
  track->ShowGiven(step, false, given);
  UpdateUI();
}

void PurchaseBonusPopup::OnGo() {
  PopupDetour::Go(this, [] { BaseMenu::Show("Popup/ShopPopup"); });
}

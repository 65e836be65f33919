// OfferProgressPackPopup.cpp: fills the list of steps, and claims them.
#include "offers/progress/OfferProgressPackPopup.h"

#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TrackList.h"
#include "menus/home/Home.h"
#include "menus/popups/TextFlyPopup.h"
#include "offers/progress/OfferProgressPackManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

FIELDS_OF(OfferProgressPackPopup, text, track, pack, play)
FIELDS_OF(OfferProgressPackMain)
METHODS_OF(OfferProgressPackPopup, OnPlay)
const eDynamicEventType OfferProgressPackPopup::TYPE = eDynamicEventType::OfferProgress;

void OfferProgressPackPopup::Awake() {
  // The list's second argument is ignored, since the steps here fill only the free side of each
  // milestone.
  track->onTap = Do(this, [this](int step, bool) { Claim(step); });
  track->onOther = Do(this, [this](int step, bool) { OnOther(step); });
  // After the payment the same popup swaps the price for the play button and unbars the steps.
  pack->onPaid = Do(this, [this] { UpdateUI(); });
}

void OfferProgressPackPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const OfferProgressPackManager& progress = *OfferProgressPackManager::I;
  // ProgressPack is only the starting point: the pack, price type and price are then replaced by
  // what HandleConfig has put into the save.
  PackOffer offer = OfferOf(GameIAP::ProgressPack, {}, eTEarnLocation::progress_pack_offer);
  offer.pack = GameIAP::GetPackOr(progress.saveData.packageName, GameIAP::ProgressPack);
  offer.sale.priceType = progress.saveData.priceType;
  offer.price = progress.saveData.price;
  pack->SetOffer(offer);
  // Runs after SetOffer, so that its choice whether the price is visible comes last.
  UpdateUI();
}

void OfferProgressPackPopup::UpdateUI() {
  const OfferProgressPackManager& progress = *OfferProgressPackManager::I;
  const bool isBought = progress.isHaveBuyPack();
  // A free bundle shows no price, even before it is taken.
  const bool canBuy = !isBought && progress.saveData.priceType != ePriceType::Free;
  pack->price->SetActive(canBuy);
  play->SetActive(isBought);
  const int wonLevels = progress.saveData.maxLevelPlayed;
  text->SetTerm(isBought ? "OfferProgressWon_Name" : "OfferProgressText_Name", {{"x", std::to_string(wonLevels)}});

  std::vector<Milestone> steps;
  // Once all steps are taken this is the last index, not one past it, so the list still has a row
  // to start from.
  int current = progress.GetDataIndexUnlock();
  for (const OfferProgressPackConfig& row : progress.Steps()) {
    int index = int(steps.size());
    // Compares the wins directly instead of asking the manager, whose IsReached also says yes when
    // the offer isn't available.
    Milestone& step = steps.emplace_back(Milestone{.number = index + 1, .isReached = wonLevels >= row.target});
    step.text = Terms::Get(row.target > 0 ? "OfferProgressStep_Name" : "OfferProgressAtOnce_Name",
                           {{"x", std::to_string(row.target)}});
    step.free.rewards = {row.Reward()};
    step.free.isBarred = !isBought;
    // Claimed is tested first, because after the last claim that step is still the current one and
    // would otherwise look ready. Example: bought, targets 0, 3 and 5, 4 wins, 1 taken. Step 0 is
    // claimed, step 1 is ready, and step 2 keeps the default state.
    if (index < progress.Taken()) step.free.state = eMilestoneState::Claimed;
    else if (isBought && index == current && step.isReached) step.free.state = eMilestoneState::Ready;
  }
  track->Show(std::move(steps), current);
}

void OfferProgressPackPopup::Claim(int step) {
  GivenRewards given = OfferProgressPackManager::I->Claim(step);
  // The manager refuses a step that is out of order, not reached or not paid for. Then nothing was
  // marked, and the list stays as it is.
  if (given.IsEmpty()) return;
  track->ShowGiven(step, false, given);
  UpdateUI();
}

// Explains why a step can't be claimed, with the first reason that applies: no purchase, missing
// wins, or an earlier step still open. A step that was already taken gets no message.
void OfferProgressPackPopup::OnOther(int step) {
  const OfferProgressPackManager& progress = *OfferProgressPackManager::I;
  if (!progress.isHaveBuyPack()) return TextFlyPopup::Show({.term = "OfferProgressClosed_Name"});
  // A target of 5 with 4 wins leaves 1. Zero or less means that the wins suffice. The index must
  // be one of Steps(), as at() throws otherwise.
  const int missingWins = progress.Steps().at(size_t(step)).target - progress.saveData.maxLevelPlayed;
  if (missingWins > 0) TextFlyPopup::Show({.text = Terms::Get("OfferProgressMissing_Name", {{"x", std::to_string(missingWins)}})});
  else if (step > progress.GetDataIndexUnlock()) TextFlyPopup::Show({.term = "ClaimPreviousOffer_Name"});
}

void OfferProgressPackPopup::OnPlay() {
  // The level starts only when the popup has finished hiding.
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// OfferWelcomeBackPopup.cpp: fills the cards of the packs, and greets the player at home.
#include "offers/welcomeback/OfferWelcomeBackPopup.h"

#include "engine/ui/Label.h"
#include "liveops/EventTracking.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "offers/welcomeback/OfferWelcomeBackManager.h"
#include "offers/welcomeback/WelcomeBackRewardPopup.h"
#include "player/times/FreeAgain.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "shop/PackChain.h"

// Greets a returning player at home and fills the popup with packs. HandInStep registers
// CRShowAtHome, which shows the gift first, then this popup, and finally resets the date from
// which an absence is counted. Init puts the packs on sale and starts the chain after those
// already claimed.
FIELDS_OF(OfferWelcomeBackPopup, chain)
FIELDS_OF(OfferWelcomeBackMain)
const eDynamicEventType OfferWelcomeBackPopup::TYPE = eDynamicEventType::WelcomeBack;

void OfferWelcomeBackPopup::Init(const MenuParams& initParams) {
  OfferWelcomeBackManager& back = *OfferWelcomeBackManager::I;
  callback = initParams.Get<Action<>>(0);
  // Does nothing while a sale runs, so opening the popup again doesn't prolong it.
  back.OpenPacks();
  OfferPopup::Init(initParams);
  std::vector<PackOffer> offers;
  std::vector<std::string> tags;
  for (const std::string& name : ConfigEventItemManager::GetContents(back.listConfig)) {
    std::vector<ConfigOfferWelcomeBackRecord> rows;
    // A pack may span several rows, one for each reward. Its price and tag come from the first of
    // them.
    std::ranges::copy_if(back.listConfig, std::back_inserter(rows), [&](const auto& row) { return row.content == name; });
    PackOffer offer = OfferOf(name, GetRewards(rows), eTEarnLocation::welcomeback);
    offer.pack = GameIAP::GetPack(name);
    offer.price = rows[0].adsChina;
    offers.push_back(offer);
    tags.push_back(std::to_string(rows[0].tagValue));
  }
  chain->onEnd = Do(this, [this] { Close(); });
  size_t claimed = size_t(back.saveData.isClaimPack_1) + size_t(back.saveData.isClaimPack_2);
  // The cards begin with the first unclaimed pack. With one of two packs claimed, card 0 gets
  // tags[1], and the loop stops before tags[2].
  for (size_t i = 0; i < chain->cards.size() && claimed + i < tags.size(); i++)
    chain->cards[i]->object->FindDeep("tag")->Get<Label>()->SetTerm("WelcomeBackTimes_Name", {{"Times", tags[claimed + i]}});
  chain->SetOffers(offers, int(claimed));
  EventTracking::TrackEventWelcomeBackStart(back.OfflineTimeDay());
}

// ---- At home

static Routine CRShowAtHome() {
  static int dayOfLastGreeting = 0;  // The packs greet only once on each day.
  OfferWelcomeBackManager& back = *OfferWelcomeBackManager::I;
  if (!back.IsAvailable() || !FreeAgain::IsTimeSettled()) co_return;
  if (dayOfLastGreeting != TimeOnline::Today() && back.IsReturning()) {
    if (back.saveData.isFirstReward) {
      co_await Home::CRWaitToShowPopup(WelcomeBackRewardPopup::identifier);
      co_await Home::CRWaitUntilFree();
      if (back.saveData.isFirstReward) co_return;  // The player hasn't claimed the gift, so it comes again.
    }
    if (back.hasShowWelcomebackPack) {
      // Noted before the wait, so that another run of this step meanwhile doesn't greet again.
      dayOfLastGreeting = TimeOnline::Today();
      OfferTurn::NoteGreeting(OfferWelcomeBackPopup::TYPE);
      co_await Home::CRWaitToShowPopup(OfferWelcomeBackPopup::identifier);
    }
  } else if (!TimeOnline::IsServerTimeReady() && back.HasBeenAway()) {
    co_return;  // The greeting waits for the server's time.
  }
  // Ordinary visits get here too, so the next absence counts from now. The early returns skip
  // this, which keeps a greeting due.
  back.SetDateNow();
}

// Tells only whether the event is available. CRShowAtHome itself checks whether the player was
// away.
static int PriorityAtHome() { return OfferWelcomeBackManager::I->IsAvailable() ? HomeTurn::NOW : 0; }

void OfferWelcomeBackPopup::HandInStep() {
  Home::SetStep(eHomeStep::WelcomeBack, {.run = &CRShowAtHome, .priority = &PriorityAtHome});
}

bool OfferWelcomeBackMain::CanShow() const { return PopupMain::CanShow() && OfferWelcomeBackManager::I->isShowMain(); }

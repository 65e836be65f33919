// OfferAllInOnePopup.cpp: fills the cards of the packs.
#include "offers/allinone/OfferAllInOnePopup.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "offers/allinone/OfferAllInOneManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

FIELDS_OF(OfferAllInOnePopup, packs)
FIELDS_OF(OfferAllInOneMain)
const eDynamicEventType OfferAllInOnePopup::TYPE = eDynamicEventType::OfferAllInOne;

void OfferAllInOnePopup::Init(const MenuParams& initParams) {
  // One entry for each card, in the order of eOfferAllInOneType. The index i below is card, type
  // and entry at once, so there may be at most three cards.
  static constexpr const char* USUAL_PACKS[] = {GameIAP::AllInOne1, GameIAP::AllInOne2, GameIAP::AllInOneBoth};
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const OfferAllInOneManager& allInOne = *OfferAllInOneManager::I;
  std::vector<PrimitiveRewardInfo> rewardsOfAll;
  for (size_t i = 0; i < packs.size(); i++) {
    std::string content = NameOf(eOfferAllInOneType(i));
    std::vector<OfferAllInOneConfig> rows = allInOne.RowsOf(content);
    packs[i]->SetActive(!rows.empty());
    // A pack without rows has no card, and rows[0] below needs at least one row.
    if (rows.empty()) continue;
    // Collects as the loop goes, so the card for both must come last: at i = 2 the list holds the
    // rewards of cards 0 and 1, and then the total's own rows.
    std::ranges::copy(GetRewards(rows), std::back_inserter(rewardsOfAll));
    bool isTotal = eOfferAllInOneType(i) == eOfferAllInOneType::All_In_One_Total;
    // With i = 2, the parts are cards 0 and 1.
    if (isTotal) packs[i]->parts.assign(packs.begin(), packs.begin() + int(i));
    PackOffer offer = OfferOf(content, isTotal ? rewardsOfAll : GetRewards(rows), eTEarnLocation::allin_offer);
    offer.title = content + "_Name";
    offer.pack = GameIAP::GetPackOr(rows[0].packageName, USUAL_PACKS[i]);
    offer.price = rows[0].adsChina;
    if (allInOne.GetClaimed(content)) offer.state = ePackState::Sold;
    packs[i]->onPaid = Do(this, [this] { Close(); });
    packs[i]->SetOffer(offer);
  }
}

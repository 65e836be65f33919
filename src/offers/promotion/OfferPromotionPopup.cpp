// OfferPromotionPopup.cpp: fills the cards of packs and gifts.
#include "offers/promotion/OfferPromotionPopup.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "offers/promotion/OfferPromotionManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

FIELDS_OF(OfferPromotionPopup, packs, hint)
FIELDS_OF(OfferPromotionMain)
FIELDS_OF(HashTagsOfferPromotion)
const eDynamicEventType OfferPromotionPopup::TYPE = eDynamicEventType::PromotionPack;

// A claimed pack or gift counts as sold before anything else is asked. Only gifts can be locked,
// until the purchase that opens them.
static ePackState StateOf(const std::string& content, bool isPack) {
  const OfferPromotionManager& promotion = *OfferPromotionManager::I;
  if (promotion.GetClaimed(content)) return ePackState::Sold;
  return isPack || promotion.AreGiftsOpen() ? ePackState::OnSale : ePackState::Locked;
}

void OfferPromotionPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const OfferPromotionManager& promotion = *OfferPromotionManager::I;
  std::vector<std::string> contents = promotion.Packs();
  // Cards and contents are paired by index. Spare cards are hidden and get no offer; contents
  // beyond the last card aren't shown.
  for (size_t i = 0; i < packs.size(); i++) {
    packs[i]->SetActive(i < contents.size());
    if (i >= contents.size()) continue;
    std::vector<ConfigOfferPromotion> rows = promotion.RowsOf(contents[i]);
    PackOffer offer = OfferOf(contents[i], {}, eTEarnLocation::promotionpack);
    OfferPromotionManager::Fill(offer.sale, rows);
    // The first row decides for the whole group whether it is sold or a gift, so each content
    // needs at least one row.
    if (rows[0].isPack) offer.pack = GameIAP::GetPack(contents[i]);
    else offer.sale.priceType = ePriceType::Free;
    offer.price = rows[0].adsChina;
    offer.state = StateOf(contents[i], rows[0].isPack);
    packs[i]->onPaid = Do(this, [this] { OnPaid(); });
    packs[i]->SetOffer(offer);
  }
  hint->SetActive(!promotion.AreGiftsOpen());
}

// A purchase may have opened the gifts, so all cards are shown anew.
void OfferPromotionPopup::OnPaid() {
  // Hidden cards are skipped, since Init gave them no offer. The offer's pack serves as isPack
  // here, because Init sets it only for packs that are sold.
  for (const Ref<PackCard>& card : packs)
    if (card->ActiveInTree()) card->SetState(StateOf(card->Offer().sale.content, card->Offer().pack));
  hint->SetActive(!OfferPromotionManager::I->AreGiftsOpen());
  // Gifts that are still unclaimed keep the popup open after a purchase.
  if (OfferPromotionManager::I->isClaimedAllPack()) Close();
}

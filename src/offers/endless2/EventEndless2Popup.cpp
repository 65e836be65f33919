#include "offers/endless2/EventEndless2Popup.h"

#include "engine/core/Text.h"
#include "offers/endless2/EventEndless2Manager.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/GameIAP.h"
#include "shop/PackChain.h"

FIELDS_OF(EventEndless2Popup, chain)

void EventEndless2Popup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const EventEndless2Manager& ladder = *EventEndless2Manager::I;
  std::vector<PackOffer> offers;
  for (const std::string& content : ladder.Packs()) {
    std::vector<ConfigEventEndless2Record> rows = ladder.RowsOf(content);
    const ConfigEventEndless2Record& first = rows[0];
    PackOffer offer = OfferOf(content, GetRewards(rows), eTEarnLocation::endless2);
    offer.title = first.title;
    switch (first.BuyType()) {
      case eEventEndless2::FREE: offer.sale.priceType = ePriceType::Free; break;
      case eEventEndless2::ADS:
        offer.sale.priceType = ePriceType::Ads;
        offer.price = Text::ToInt(first.amountContent).value_or(0);
        break;
      case eEventEndless2::IAP:
      case eEventEndless2::None:  // a name that says nothing sells nothing: no pack of the store is called so
        offer.pack = GameIAP::GetPack(first.amountContent);
        offer.price = first.adsChina;
    }
    offers.push_back(offer);
  }
  chain->onEnd = Do(this, [this] { Close(); });
  chain->SetOffers(offers, ladder.isClaimedAllPack() ? int(offers.size()) : ladder.GetCurrentIndexData());
}

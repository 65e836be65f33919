#include "offers/endless/EventEndlessSalePopup.h"

#include "offers/endless/EventEndlessManager.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/GameIAP.h"
#include "shop/PackChain.h"
#include "startup/config/GlobalLooks.h"

FIELDS_OF(EventEndlessSaleThemeType, themeType)
FIELDS_OF(EventEndlessSalePopup, chain, listTheme)

static ePriceType HowPaid(EventEndlessManager::ePayType payType) {
  using enum EventEndlessManager::ePayType;
  return payType == Free ? ePriceType::Free : payType == Ads ? ePriceType::Ads : ePriceType::IAP;
}

void EventEndlessSalePopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const EventEndlessManager& sale = *EventEndlessManager::I;
  GlobalLooks::UpdateTheme(listTheme, sale.saveData.themeType);
  std::vector<PackOffer> offers;
  for (const EventEndlessManager::PackInfo& pack : sale.ConfigPack) {
    PackOffer offer = OfferOf(EventEndlessManager::ContentOf(int(offers.size())), pack.Rewards(), eTEarnLocation::endless);
    offer.sale.priceType = HowPaid(pack.payType);
    if (offer.sale.priceType == ePriceType::IAP) offer.pack = GameIAP::GetPack(pack.payAdditionalInfo);
    offer.price = pack.chinaAdsCount;
    offers.push_back(offer);
  }
  chain->onEnd = Do(this, [this] { Close(); });
  chain->SetOffers(offers, sale.saveData.curPackId);
}

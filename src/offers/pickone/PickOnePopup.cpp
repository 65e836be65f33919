// PickOnePopup.cpp: fills the cards of the packs.
#include "offers/pickone/PickOnePopup.h"

#include "config/GlobalLooks.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/pickone/PickOneManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

// Fills a card for each pack and one that sells all together. Init goes through the packs once:
// each gives its own card an offer, and adds its rewards and its store name to the joint offer,
// which is handed over after the loop.
FIELDS_OF(PickOneThemeType, themeType)
FIELDS_OF(PickOnePopup, packs, all, listTheme)
FIELDS_OF(PickOneMain)
FIELDS_OF(HashTagsOfferPickOne)
const eDynamicEventType PickOnePopup::TYPE = eDynamicEventType::PickOne;

void PickOnePopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  PickOneManager& pick = *PickOneManager::I;
  // Past this line, cachedCardIds has an entry for each pack, which the loop relies on.
  if (!pick.IsAvailable() || !pick.TryPrepareCardsForPacks()) return Close();

  GlobalLooks::UpdateTheme(listTheme, pick.saveData.themeType);

  PackOffer together = OfferOf(PickOneManager::ALL, {}, eTEarnLocation::pack_pickone);
  for (size_t i = 0; i < packs.size(); i++) {
    // Cards of the popup beyond the number of packs are hidden.
    packs[i]->SetActive(i < pick.ConfigPack.size());
    if (i >= pick.ConfigPack.size()) continue;
    const PickOneManager::PackInfo& row = pick.ConfigPack[i];
    // The order is named by the bare index, which AdsOf reads back. The name for the player counts
    // from 1: order "0" is "PickOne 1".
    PackOffer offer = OfferOf(std::to_string(i), row.Rewards(), eTEarnLocation::pack_pickone);
    std::string name = "PickOne " + std::to_string(i + 1);
    offer.title = name + "_Name";
    offer.pack = GameIAP::GetPackOr(row.packageName, name);
    offer.sale.rewards.push_back(PrimitiveRewardInfo::Card(pick.saveData.cachedCardIds[i]));
    offer.sale.priceType = row.priceType;
    offer.price = row.price;
    packs[i]->onPaid = Do(this, [this] { Close(); });
    packs[i]->SetOffer(offer);
    // This comes after the collection card was added, so that the joint sale includes it.
    std::ranges::copy(offer.sale.rewards, std::back_inserter(together.sale.rewards));
    together.sale.parts.push_back(offer.pack ? offer.pack->PackageName : name);
  }

  all->parts = packs;
  all->SetActive(pick.saveData.isShowBtnBuyAll);
  together.pack = GameIAP::GetPackOr(pick.saveData.packageName, GameIAP::PickOneAll);
  together.sale.priceType = pick.saveData.priceType;
  together.price = pick.saveData.price;
  all->onPaid = Do(this, [this] { Close(); });
  all->SetOffer(together);
}

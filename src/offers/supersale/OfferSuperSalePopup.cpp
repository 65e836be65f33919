// OfferSuperSalePopup.cpp: fills the card with the pack of the day.
#include "offers/supersale/OfferSuperSalePopup.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/widgets/TitleBannerItem.h"
#include "offers/supersale/OfferSuperSaleManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

// Fills one card with the pack that the manager names for today. Init and the manager's OnNewPack
// both lead to ShowToday, which reads the table, the day and the claims afresh, so an open popup
// moves on to the next pack. A payment closes the popup.
FIELDS_OF(OfferSuperSalePopup, ribbon, text, emblem, scenes, pack)
FIELDS_OF(OfferSuperSaleMain)
const eDynamicEventType OfferSuperSalePopup::TYPE = eDynamicEventType::SuperSale;

void OfferSuperSalePopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  ShowToday();
}

// The popup may be open at midnight, when the next pack comes.
void OfferSuperSalePopup::OnEnable() {
  OfferPopup::OnEnable();
  Listen(OfferSuperSaleManager::OnNewPack, &OfferSuperSalePopup::ShowToday);
}

void OfferSuperSalePopup::ShowToday() {
  const OfferSuperSaleManager& sale = *OfferSuperSaleManager::I;
  const std::string today = sale.currentPackToday();
  std::vector<ConfigOfferSuperSaleRecord> rows = sale.RowsOf(today);
  // Without a table the name is "" and nothing can be sold. The rows[0] below also needs at least
  // one row.
  if (rows.empty()) return Close();

  // A row without a season has None, which is -1 and no valid index. The clamp makes it 0, Spring.
  int season = std::clamp(int(rows[0].seasonsType), 0, int(eFourSeasons::Winter));
  ribbon->SetTitle(NameOf(eFourSeasons(season)) + " time_Name");
  emblem->SetSprite(scenes.at(size_t(season)));
  const int day = sale.IndexToday() + 1;
  // The table limits the last day. On day 3 with 10 days to come and 7 packs, 13 becomes 7.
  const int lastDay = std::min(day + DaysToCome(), int(sale.Packs().size()));
  text->SetTerm(day < lastDay ? "SuperSaleDay_Name" : "SuperSaleLastDay_Name",
                {{"x", std::to_string(day)}, {"y", std::to_string(lastDay)}});

  PackOffer offer = OfferOf(today, GetRewards(rows), eTEarnLocation::supersale_pack);
  // The fallback index stops at 6, as DAYS is 7, even if the table has more packs.
  offer.pack = GameIAP::GetPackOr(today, GameIAP::ArrayPackDay[std::min(sale.IndexToday(), OfferSuperSaleManager::DAYS - 1)]);
  offer.price = rows[0].adsChina;
  if (sale.GetClaimed(today)) offer.state = ePackState::Sold;
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(offer);
}

bool OfferSuperSaleMain::CanShow() const {
  const OfferSuperSaleManager& sale = *OfferSuperSaleManager::I;
  return PopupMain::CanShow() && !sale.GetClaimed(sale.currentPackToday());
}

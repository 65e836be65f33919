// EventEndless2Manager.cpp: reads the packs, and finds the rung that a purchase belongs to.
#include "offers/endless2/EventEndless2Manager.h"

#include "engine/core/Text.h"
#include "liveops/EventTracking.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/endless2/EventEndless2Popup.h"
#include "sales/GameIAP.h"
#include "shop/OfferTag.h"

ENUM_NAMES(eEventEndless2)
FIELDS_OF(ConfigEventEndless2Record, content, amountContent, title, rewardType, amount, addType, adsChina)
FIELDS_OF(EventEndless2Manager::SaveData, listCheckClaimed)
FIELDS_OF(EventEndless2Manager, saveData)
const eDynamicEventType EventEndless2Manager::TYPE = eDynamicEventType::Endless2;

eEventEndless2 ConfigEventEndless2Record::BuyType() const {
  for (eEventEndless2 type : {eEventEndless2::FREE, eEventEndless2::ADS, eEventEndless2::IAP})
    if (Text::Contains(content, NameOf(type), true)) return type;
  return eEventEndless2::None;
}

void EventEndless2Manager::Awake() {
  HandInTrack<EventEndless2Manager, EventEndless2Popup>(eHomeStep::Endless2, eHomeStep::Endless2Rest);
}

std::vector<PackOffer> EventEndless2Manager::PacksOf(const std::string& eventId) const {
  std::vector<ConfigEventEndless2Record> table = TableOf(eventId, listConfig);
  std::vector<PackOffer> packs;
  for (const std::string& content : ConfigEventItemManager::GetContents(table)) {
    std::vector<ConfigEventEndless2Record> rows = RowsOf(table, content);
    const ConfigEventEndless2Record& first = rows[0];
    PackOffer& pack = packs.emplace_back(PackNamed(content, EventEndless2Popup::identifier));
    pack.sale.rewards = GetRewards(rows);
    pack.title = first.title;
    switch (first.BuyType()) {
      case eEventEndless2::FREE: pack.sale.priceType = ePriceType::Free; break;
      case eEventEndless2::ADS:
        pack.sale.priceType = ePriceType::Ads;
        pack.price = int(Text::ToInt(first.amountContent).value_or(0));
        break;
      case eEventEndless2::IAP:
      case eEventEndless2::None:  // The store has no pack of such a name, so nothing is sold.
        pack.pack = GameIAP::GetPack(first.amountContent);
        pack.price = first.adsChina;
    }
  }
  return packs;
}

// The rung of a pack. If the table has renamed the pack, or no longer has it, while the player paid for it, the next rung
// counts.
size_t EventEndless2Manager::RungOf(const std::string& pack) const {
  std::vector<std::string> rungs = Packs();
  const size_t next = size_t(Taken());
  const bool isNext = next < rungs.size() && rungs[next] == pack;  // Asked first, since two packs may have the same name.
  const size_t rung = size_t(std::ranges::find(rungs, pack) - rungs.begin());
  const bool isUnknown = rung == rungs.size();
  return isNext || isUnknown ? next : rung;
}

void EventEndless2Manager::OnPackBought(const PackSale& sale) {
  // The player may pay a second time for a rung while the first payment is still on its way.
  const bool isPaidTwice = RungOf(sale.content) < size_t(Taken());
  if (isPaidTwice) return;
  ConfigEventItemManager::ClaimNext(Marks());
  EventTracking::TrackEventEndless2(Taken());
}

void EventEndless2Manager::TakeOver(const SaveData& last) {
  for (const ValueClaimInfo& pack : last.listCheckClaimed) *AdsOf(pack.content) = pack.value;
}

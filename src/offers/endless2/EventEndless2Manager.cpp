#include "offers/endless2/EventEndless2Manager.h"

#include "engine/core/Text.h"
#include "liveops/EventSlip.h"
#include "liveops/EventTracking.h"
#include "liveops/eDynamicEventType.h"
#include "offers/endless2/EventEndless2Popup.h"
#include "shop/OfferTag.h"
#include "shop/sales/GameIAP.h"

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

EventSlip EventEndless2Manager::Problem() const {
  return FirstSlip(KEY_CONFIG_URL, listConfig, [](const ConfigEventEndless2Record& row) {
    return row.BuyType() == eEventEndless2::None ? "\"" + row.content + "\" doesn't say how it is paid; with FREE, ADS or IAP in it"
                                                 : "";
  });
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
      case eEventEndless2::None:  // a name that says nothing sells nothing: no pack of the store is called so
        pack.pack = GameIAP::GetPack(first.amountContent);
        pack.price = first.adsChina;
    }
  }
  return packs;
}

// One that has another name by now, or was cut off while he paid for it, is the next one.
size_t EventEndless2Manager::RungOf(const std::string& pack) const {
  std::vector<std::string> rungs = Packs();
  size_t next = size_t(Taken()), rung = size_t(std::ranges::find(rungs, pack) - rungs.begin());
  bool isNext = rung == rungs.size() || (next < rungs.size() && rungs[next] == pack);
  return isNext ? next : rung;
}

// What is paid a second time, while the first payment took its time, is no other rung.
void EventEndless2Manager::OnPackBought(const PackSale& sale) {
  if (RungOf(sale.content) < size_t(Taken())) return;
  ConfigEventItemManager::ClaimNext(Marks());
  EventTracking::TrackEventEndless2(Taken());
}

int* EventEndless2Manager::AdsOf(const std::string& pack) {
  size_t rung = RungOf(pack);
  if (Marks().size() <= rung) Marks().resize(rung + 1);
  return &Marks()[rung].value;
}

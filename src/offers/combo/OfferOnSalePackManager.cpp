#include "offers/combo/OfferOnSalePackManager.h"

#include "engine/core/Text.h"
#include "liveops/EventSlip.h"
#include "liveops/FormerWindows.h"
#include "liveops/OwedPrizes.h"
#include "liveops/eDynamicEventType.h"
#include "offers/combo/OfferOnSalePackPopup.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/OfferTag.h"

FIELDS_OF(ConfigOfferOnSalePackRecord, Named(content, "namePack"), rewardType, amount, addType, adsChina)
FIELDS_OF(OfferOnSalePackManager::SaveData, checkClaimedBonus)
FIELDS_OF(OfferOnSalePackManager, saveData)
const eDynamicEventType OfferOnSalePackManager::TYPE = eDynamicEventType::ComboPack;

void OfferOnSalePackManager::Awake() { HandInGreeting<OfferOnSalePackPopup>(eHomeStep::ComboPack); }

// A fourth one isn't sold: nobody could buy it.
std::vector<std::string> OfferOnSalePackManager::PacksIn(const std::vector<ConfigOfferOnSalePackRecord>& table) {
  std::vector<std::string> packs = ConfigEventItemManager::GetContents(table);
  std::erase(packs, BONUS);
  if (packs.size() > ROOM) packs.resize(ROOM);
  return packs;
}

EventSlip OfferOnSalePackManager::Problem() const {
  return FirstSlip(KEY_CONFIG_URL, listConfig, [this](const ConfigOfferOnSalePackRecord& row) {
    return row.content == BONUS || std::ranges::count(Packs(), row.content) > 0
               ? ""
               : Text::Format("\"{0}\" isn't sold: there is room for {1} packs", row.content, ROOM);
  });
}

// The chest is his with the last pack. Its coins wait for the window that opens it; where there is none, they count at once.
void OfferOnSalePackManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  if (!TakesChest()) return;
  GivenRewards given = GivenRewards::Give(BonusRewards(), eTLocationType::offer, eTEarnLocation::combopack);
  if (BaseMenu::IsShow(OfferOnSalePackPopup::identifier)) chest = std::move(given);
}

// The pack that he lacked has been taken out.
void OfferOnSalePackManager::OnRunning() {
  if (!TakesChest()) return;
  GivenRewards given = EndClaim(BonusRewards(), eTLocationType::offer, eTEarnLocation::combopack);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
  if (BaseMenu::IsShow(OfferOnSalePackPopup::identifier))
    BaseMenu::Hide(OfferOnSalePackPopup::identifier);  // it still sells that pack
}

// Paid when the next window has begun: with the last pack of its own, that one's chest is his, too.
void OfferOnSalePackManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  PackListEvent::GrantPack(sale, eventId);
  std::string record = eventId == CurrentEventId() ? "" : FormerWindows::TakeBack(TYPE, eventId);
  if (record.empty()) return;
  auto former = Json::ReadNew<SaveData>(record);
  ConfigEventItemManager::Claim(former.listCheckClaimed, sale.content);
  auto table = GetConfigOf<ConfigOfferOnSalePackRecord>(eventId, KEY_CONFIG_URL);
  if (table.empty()) table = listConfig;
  bool hasAll = ConfigEventItemManager::AreAllClaimed(former.listCheckClaimed, PacksIn(table).size());
  if (hasAll && !std::exchange(former.checkClaimedBonus.isClaimed, true))
    PrimitiveRewardInfo::ClaimAll(GetRewards(RowsOf(table, BONUS)), eTLocationType::offer, eTEarnLocation::combopack);
  FormerWindows::Keep(TYPE, eventId, Json::Write(former));
}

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
  EventSlip slip = FirstSlip(KEY_CONFIG_URL, listConfig, [this](const ConfigOfferOnSalePackRecord& row) {
    return row.content == BONUS || std::ranges::count(Packs(), row.content) > 0
               ? ""
               : Text::Format("\"{0}\" isn't sold: there is room for {1} packs", row.content, ROOM);
  });
  if (slip || !BonusRewards().empty()) return slip;
  return {KEY_CONFIG_URL, Text::Format("no row is called \"{0}\", so who has bought all packs finds nothing in the chest", BONUS)};
}

// The chest is his with the last pack. Its coins wait for the window that opens it; where there is none, they count at once.
void OfferOnSalePackManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  if (!TakesChest()) return;
  GivenRewards given = GivenRewards::Give(BonusRewards(), eTLocationType::offer, eTEarnLocation::combopack);
  if (BaseMenu::IsShow(OfferOnSalePackPopup::identifier)) chest = std::move(given);
}

void OfferOnSalePackManager::GiveChest() {
  GivenRewards given = EndClaim(BonusRewards(), eTLocationType::offer, eTEarnLocation::combopack);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
}

// The pack that he lacked has been taken out, or the chest was empty that evening.
void OfferOnSalePackManager::OnRunning() {
  if (!TakesChest()) return;
  GiveChest();
  if (BaseMenu::IsShow(OfferOnSalePackPopup::identifier))
    BaseMenu::Hide(OfferOnSalePackPopup::identifier);  // it still sells that pack
}

// The next one's chest, if that of his own is still empty.
void OfferOnSalePackManager::PayOwed(const std::string& window) {
  auto read = [this](const std::string& id) { listConfig = GetConfigOf<ConfigOfferOnSalePackRecord>(id, KEY_CONFIG_URL); };
  read(window);
  if (!isClaimedAllPack() || saveData.checkClaimedBonus.isClaimed) return;
  if (BonusRewards().empty()) read(EventInfo->id);
  if (TakesChest()) GiveChest();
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
  std::vector<PrimitiveRewardInfo> bonus = GetRewards(RowsOf(table, BONUS));
  bool hasAll = ConfigEventItemManager::AreAllClaimed(former.listCheckClaimed, PacksIn(table).size());
  if (hasAll && !bonus.empty() && !std::exchange(former.checkClaimedBonus.isClaimed, true))
    PrimitiveRewardInfo::ClaimAll(bonus, eTLocationType::offer, eTEarnLocation::combopack);
  FormerWindows::Keep(TYPE, eventId, Json::Write(former));
}

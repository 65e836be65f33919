// OfferOnSalePackManager.cpp: the packs on sale, and the chest for all of them.
#include "offers/combo/OfferOnSalePackManager.h"

#include "engine/core/Text.h"
#include "liveops/FormerWindows.h"
#include "liveops/OwedPrizes.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "offers/combo/OfferOnSalePackPopup.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/OfferTag.h"

FIELDS_OF(ConfigOfferOnSalePackRecord, Named(content, "namePack"), rewardType, amount, addType, adsChina)
FIELDS_OF(OfferOnSalePackManager::SaveData, checkClaimedBonus)
FIELDS_OF(OfferOnSalePackManager, saveData)
const eDynamicEventType OfferOnSalePackManager::TYPE = eDynamicEventType::ComboPack;

void OfferOnSalePackManager::Awake() { HandInGreeting<OfferOnSalePackPopup>(eHomeStep::ComboPack); }

// The popup has no card for a fourth pack, so that one doesn't count: nobody could buy it.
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

// Marks the chest as taken. False if packs are missing, or if the player has the chest already.
bool OfferOnSalePackManager::TryMarkChest() {
  if (!isClaimedAllPack() || saveData.checkClaimedBonus.isClaimed) return false;
  saveData.checkClaimedBonus.isClaimed = true;
  return true;
}

// The last pack brings the chest. If the popup is open, it shows the chest later, and its coins count only then.
void OfferOnSalePackManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  if (!TryMarkChest()) return;
  GivenRewards given = GivenRewards::Give(BonusRewards(), eTLocationType::offer, eTEarnLocation::combopack);
  if (BaseMenu::IsShow(OfferOnSalePackPopup::identifier)) chest = std::move(given);
}

void OfferOnSalePackManager::GiveChest() {
  GivenRewards given = GiveMarked(BonusRewards(), eTLocationType::offer, eTEarnLocation::combopack);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
}

// With a new table, the player may have all packs, since one was taken out of it.
void OfferOnSalePackManager::OnRunning() {
  if (!TryMarkChest()) return;
  GiveChest();
  const bool isPopupOutdated = BaseMenu::IsShow(OfferOnSalePackPopup::identifier);
  if (isPopupOutdated) BaseMenu::Hide(OfferOnSalePackPopup::identifier);
}

// The player may have all packs of the last window, but not its chest.
void OfferOnSalePackManager::PayOwed(const std::string& window) {
  listConfig = GetConfigOf<ConfigOfferOnSalePackRecord>(window, KEY_CONFIG_URL);
  if (TryMarkChest()) GiveChest();
}

// A pack may be paid only after its window has ended. If it was the last one that the player lacked there, that window's
// chest comes with it.
void OfferOnSalePackManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  PackListEvent::GrantPack(sale, eventId);
  const bool isOfFormerWindow = eventId != CurrentEventId();
  const std::string record = isOfFormerWindow ? FormerWindows::TakeBack(TYPE, eventId) : "";
  if (record.empty()) return;
  auto former = Json::ReadNew<SaveData>(record);
  ConfigEventItemManager::Claim(former.listCheckClaimed, sale.content);
  const auto table = GetConfigOf<ConfigOfferOnSalePackRecord>(eventId, KEY_CONFIG_URL);
  const std::vector<PrimitiveRewardInfo> bonus = GetRewards(RowsOf(table, BONUS));
  const bool hasAllPacks = ConfigEventItemManager::AreAllClaimed(former.listCheckClaimed, PacksIn(table).size());
  if (hasAllPacks && !former.checkClaimedBonus.isClaimed) {
    former.checkClaimedBonus.isClaimed = true;
    PrimitiveRewardInfo::ClaimAll(bonus, eTLocationType::offer, eTEarnLocation::combopack);
  }
  FormerWindows::Keep(TYPE, eventId, Json::Write(former));
}

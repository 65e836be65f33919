#include "offers/combo/OfferOnSalePackManager.h"

#include "liveops/FormerWindows.h"
#include "liveops/eDynamicEventType.h"
#include "offers/combo/OfferOnSalePackPopup.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/OfferTag.h"

FIELDS_OF(ConfigOfferOnSalePackRecord, Named(content, "namePack"), rewardType, amount, addType, adsChina)
FIELDS_OF(OfferOnSalePackManager::SaveData, checkClaimedBonus)
FIELDS_OF(OfferOnSalePackManager, saveData)
const eDynamicEventType OfferOnSalePackManager::TYPE = eDynamicEventType::ComboPack;

void OfferOnSalePackManager::Awake() { HandInGreeting<OfferOnSalePackPopup>(eHomeStep::ComboPack); }

std::vector<std::string> OfferOnSalePackManager::Packs() const {
  std::vector<std::string> packs = PackListEvent::Packs();
  std::erase(packs, BONUS);
  return packs;
}

// The chest is his with the last pack. Its coins wait for the window that opens it; where there is none, they count at once.
void OfferOnSalePackManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  if (!isClaimedAllPack() || std::exchange(saveData.checkClaimedBonus.isClaimed, true)) return;
  GivenRewards given = GivenRewards::Give(BonusRewards(), eTLocationType::offer, eTEarnLocation::combopack);
  if (BaseMenu::IsShow(OfferOnSalePackPopup::identifier)) chest = std::move(given);
}

// Paid when the next window has begun: with the last pack of its own, that one's chest is his, too.
void OfferOnSalePackManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  PackListEvent::GrantPack(sale, eventId);
  std::string record = eventId == CurrentEventId() ? "" : FormerWindows::TakeBack(TYPE, eventId);
  if (record.empty()) return;
  auto former = Json::ReadNew<SaveData>(record);
  ConfigEventItemManager::Claim(former.listCheckClaimed, sale.content);
  if (ConfigEventItemManager::AreAllClaimed(former.listCheckClaimed) && !std::exchange(former.checkClaimedBonus.isClaimed, true)) {
    auto table = GetConfigOf<ConfigOfferOnSalePackRecord>(eventId, KEY_CONFIG_URL);
    std::vector<PrimitiveRewardInfo> bonus = GetRewards(RowsOf(table.empty() ? listConfig : table, BONUS));
    PrimitiveRewardInfo::ClaimAll(bonus, eTLocationType::offer, eTEarnLocation::combopack);
  }
  FormerWindows::Keep(TYPE, eventId, Json::Write(former));
}

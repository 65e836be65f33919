// OfferPromotionManager.cpp: which purchase opens the gifts, and what is in them.
#include "offers/promotion/OfferPromotionManager.h"

#include "cards/CollectionConfigs.h"
#include "engine/core/Text.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "offers/promotion/OfferPromotionPopup.h"
#include "shop/OfferTag.h"

FIELDS_OF(ConfigOfferPromotion, isPack, rewardType, amount, addType, cardId, adsChina)
FIELDS_OF(OfferPromotionManager::SaveData, areGiftsOpen)
FIELDS_OF(OfferPromotionManager, saveData)
const eDynamicEventType OfferPromotionManager::TYPE = eDynamicEventType::PromotionPack;

void OfferPromotionManager::Awake() {
  HandInTrack<OfferPromotionManager, OfferPromotionPopup>(eHomeStep::Promotion, eHomeStep::PromotionRest);
}

static bool IsCard(int id) { return CollectionSetCardConfig::I->cardDict.Contains(id); }

EventSlip OfferPromotionManager::Problem() const {
  return FirstSlip(KEY_CONFIG_URL, listConfig, [](const ConfigOfferPromotion& row) {
    return row.cardId < 0 || IsCard(row.cardId) ? "" : Text::Format("the collection has no card {0}", row.cardId);
  });
}

void OfferPromotionManager::Fill(PackSale& sale, const Rows& pack) {
  for (const ConfigOfferPromotion& row : pack) {
    if (IsCard(row.cardId)) sale.rewards.push_back(PrimitiveRewardInfo::Card(row.cardId));
    if (row.amount > 0) sale.rewards.emplace_back(row.rewardType, row.amount, row.addType);
  }
}

// ---- The gifts

// The first pack that is sold: buying it opens the gifts. "" if none is sold.
static std::string PackThatOpensGifts(const OfferPromotionManager::Rows& table) {
  auto first = std::ranges::find(table, true, &ConfigOfferPromotion::isPack);
  return first != table.end() ? first->content : "";
}

bool OfferPromotionManager::AreGiftsOpen() const {
  // Games from before 26 December 2026 have noted only which packs were bought. In their records, any pack opens the gifts.
  const bool areOpen = saveData.areGiftsOpen.value_or(std::ranges::any_of(Marks(), &PackClaimInfo::isClaimed));
  return areOpen || GetClaimed(PackThatOpensGifts(Table()));
}

// If the table lacks the gifts, the answer is no: another table may bring them.
bool OfferPromotionManager::IsPaidAhead() const {
  return AreGiftsOpen() && std::ranges::any_of(Table(), [](const ConfigOfferPromotion& row) { return !row.isPack; });
}

void OfferPromotionManager::OnPackBought(const PackSale& sale) {
  // A pack that the table has renamed while the player paid for it may have been the one that opens the gifts.
  const bool isRenamed = std::ranges::count(Table(), sale.content, &ConfigOfferPromotion::content) == 0;
  saveData.areGiftsOpen = AreGiftsOpen() || isRenamed || sale.content == PackThatOpensGifts(Table());
  PackListEvent::OnPackBought(sale);
}

void OfferPromotionManager::TakeOver(const SaveData&) {
  const bool isNewWindow = saveData.eventId.empty();
  if (isNewWindow) saveData.areGiftsOpen = false;
}

std::vector<std::string> OfferPromotionManager::OpenGifts() const {
  std::vector<std::string> gifts;
  if (!AreGiftsOpen()) return gifts;
  for (const ConfigOfferPromotion& pack : ConfigEventItemManager::GetListDataByDifferentType(Table()))
    if (!pack.isPack && !GetClaimed(pack.content)) gifts.push_back(pack.content);
  return gifts;
}

PackSale OfferPromotionManager::TakeOpen() {
  PackSale all;
  for (const std::string& gift : OpenGifts()) {
    ConfigEventItemManager::Claim(Marks(), gift);
    Fill(all, RowsOf(Table(), gift));
  }
  return all;
}

PackSale OfferPromotionManager::OpenedBy(const PackSale& sale, const std::string& eventId) const {
  Rows table = TableOf(eventId, listConfig);
  PackSale gifts;
  if (sale.content != PackThatOpensGifts(table)) return gifts;
  std::erase_if(table, [](const ConfigOfferPromotion& row) { return row.isPack; });
  Fill(gifts, table);
  return gifts;
}

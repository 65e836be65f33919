#include "offers/promotion/OfferPromotionManager.h"

#include "collection/CollectionManager.h"
#include "offers/promotion/OfferPromotionPopup.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/config/GlobalRewards.h"

FIELDS_OF(ConfigOfferPromotion, isPack, rewardType, amount, addType, cardId, adsChina)
FIELDS_OF(OfferPromotionManager::SaveData)
FIELDS_OF(OfferPromotionManager, saveData)

void OfferPromotionManager::Awake() { HandInTrack<OfferPromotionManager, OfferPromotionPopup>(eHomeStep::Promotion, eHomeStep::PromotionRest); }

OfferPromotionManager::Rows OfferPromotionManager::Table() const {
  return listConfig.empty() ? GetConfigOf<ConfigOfferPromotion>(Window(), KEY_CONFIG_URL, true) : listConfig;
}

void OfferPromotionManager::Fill(PackSale& sale, const Rows& pack) {
  for (const ConfigOfferPromotion& row : pack) {
    if (row.cardId >= 0) sale.cards.push_back(row.cardId);
    if (row.amount > 0) sale.rewards.emplace_back(row.rewardType, row.amount, row.addType);
  }
}

// ---- The gifts

// The pack that opens them; "" when none is sold.
static std::string KeyOf(const OfferPromotionManager::Rows& table) {
  auto first = std::ranges::find(table, true, &ConfigOfferPromotion::isPack);
  return first != table.end() ? first->content : "";
}

bool OfferPromotionManager::AreGiftsOpen() const { return GetClaimed(KeyOf(Table())); }

std::vector<std::string> OfferPromotionManager::OpenGifts() const {
  std::vector<std::string> gifts;
  if (!AreGiftsOpen()) return gifts;
  for (const ConfigOfferPromotion& pack : ConfigEventItemManager::GetListDataByDifferentType(Table()))
    if (!pack.isPack && !GetClaimed(pack.content)) gifts.push_back(pack.content);
  return gifts;
}

GivenRewards OfferPromotionManager::ClaimOpen() {
  std::vector<std::string> gifts = OpenGifts();
  if (gifts.empty()) return {};
  PackSale all;
  for (const std::string& gift : gifts) {
    ConfigEventItemManager::Claim(Marks(), gift);
    Fill(all, ConfigEventItemManager::GetListDataByContent(Table(), gift));
  }
  for (int card : all.cards) CollectionManager::I->IncreaseCardQuantity(card);
  Rewards rewards;
  for (const PrimitiveRewardInfo& reward : all.rewards) GlobalRewards::AddRewardItem(rewards, reward.Type, reward.Amount, reward.AddType);
  return EndClaim(rewards, eTLocationType::offer, eTEarnLocation::promotionpack);
}

// Paid when the next window has begun: nobody can open gifts of the earlier one any more, so they come with the pack.
void OfferPromotionManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  TrackOffer::GrantPack(sale, eventId);
  if (eventId == CurrentEventId()) return;
  Rows table = GetConfigOf<ConfigOfferPromotion>(eventId, KEY_CONFIG_URL, true);
  if (table.empty()) table = Table();
  if (sale.content != KeyOf(table)) return;
  std::erase_if(table, &ConfigOfferPromotion::isPack);
  PackSale gifts{.locationType = eTLocationType::offer, .reason = eTEarnLocation::promotionpack, .priceType = ePriceType::Free};
  Fill(gifts, table);
  gifts.Claim();
}

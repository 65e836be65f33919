#include "offers/endless/EventEndlessManager.h"

#include <span>

#include "engine/core/Text.h"
#include "menus/widgets/eButtonMainType.h"
#include "offers/endless/EventEndlessSalePopup.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackSale.h"
#include "startup/config/GlobalRewards.h"

NAMES_OF(eThemeEventEndLessType, Default, Tropical, Xmas, NewYear)
NAMES_OF(EventEndlessManager::ePayType, Free, Ads, IAP)
FIELDS_OF(EventEndlessManager::PackInfo, milestone, reward1Type, reward1Amount, reward1AddType, reward2Type, reward2Amount, reward2AddType, payType,
          payAdditionalInfo, chinaAdsCount)
FIELDS_OF(EventEndlessManager::SaveData, curPackId, isComplete, themeType, watchedAdsCount)
FIELDS_OF(EventEndlessManager, saveData)

std::vector<PrimitiveRewardInfo> EventEndlessManager::PackInfo::Rewards() const {
  std::vector<PrimitiveRewardInfo> rewards;
  if (reward1Type) rewards.emplace_back(*reward1Type, reward1Amount, reward1AddType);
  if (reward2Type) rewards.emplace_back(*reward2Type, reward2Amount, reward2AddType);
  return rewards;
}

void EventEndlessManager::Awake() { HandInTrack<EventEndlessManager, EventEndlessSalePopup>(eHomeStep::OfferEndless, eHomeStep::EndlessRest); }

void EventEndlessManager::HandleConfig() {
  auto theme = Parse<eThemeEventEndLessType>(KeyDict.Get(KEY_THEME_TYPE), true);
  if (!theme) return SetEventStatus(eEventStatus::Error);
  saveData.themeType = *theme;
  SetDataChanged();
  ConfigPack = GetConfig<PackInfo>(KEY_CONFIG_URL);
  if (ConfigPack.empty()) SetEventStatus(eEventStatus::Error);
  else CheckAvailable();
}

std::vector<float> EventEndlessManager::GetEventProgress() const {
  if (ConfigPack.empty()) return {};
  return {std::min(1.f, float(saveData.curPackId) / float(ConfigPack.size()))};
}

int EventEndlessManager::GetClaimableRewardCount() const {
  if (!IsAvailable() || size_t(saveData.curPackId) >= ConfigPack.size()) return 0;
  return int(ConfigPack[size_t(saveData.curPackId)].payType == ePayType::Free);
}

std::vector<EventEndlessManager::PackInfo> EventEndlessManager::Table() const {
  return ConfigPack.empty() ? GetConfigOf<PackInfo>(Window(), KEY_CONFIG_URL) : ConfigPack;
}

void EventEndlessManager::MoveOn(int packs) {
  saveData.curPackId += packs;
  saveData.isComplete = size_t(saveData.curPackId) >= Table().size();
}

// ---- What comes with a paid one

using Packs = std::span<const EventEndlessManager::PackInfo>;

// The free ones from there on, until one is to be paid for.
static Packs FreeFrom(Packs table, int pack) {
  Packs rest = table.subspan(std::min(size_t(std::max(0, pack)), table.size()));
  auto isPaid = [](const auto& info) { return info.payType != EventEndlessManager::ePayType::Free; };
  return rest.first(size_t(std::ranges::find_if(rest, isPaid) - rest.begin()));
}

static std::vector<PrimitiveRewardInfo> RewardsOf(Packs packs) {
  std::vector<PrimitiveRewardInfo> all;
  for (const EventEndlessManager::PackInfo& pack : packs)
    for (const PrimitiveRewardInfo& reward : pack.Rewards()) GlobalRewards::AddRewardItem(all, reward.Type, reward.Amount, reward.AddType);
  return all;
}

int EventEndlessManager::CountOpen() const {
  std::vector<PackInfo> table = Table();
  bool hasPaid = size_t(saveData.curPackId) > FreeFrom(table, 0).size();
  return hasPaid ? int(FreeFrom(table, saveData.curPackId).size()) : 0;
}

GivenRewards EventEndlessManager::ClaimOpen() {
  int open = CountOpen();
  if (open == 0) return {};
  std::vector<PackInfo> table = Table();
  std::vector<PrimitiveRewardInfo> rewards = RewardsOf(FreeFrom(table, saveData.curPackId));
  MoveOn(open);
  return EndClaim(rewards, eTLocationType::offer, eTEarnLocation::endless);
}

// Paid when the next window has begun.
void EventEndlessManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  TrackOffer::GrantPack(sale, eventId);
  if (eventId == CurrentEventId()) return;
  std::vector<PackInfo> table = GetConfigOf<PackInfo>(eventId, KEY_CONFIG_URL);
  if (table.empty()) table = Table();
  int pack = int(Text::ToInt(sale.content).value_or(int(table.size())));
  PrimitiveRewardInfo::ClaimAll(RewardsOf(FreeFrom(table, pack + 1)), eTLocationType::offer, eTEarnLocation::endless);
}

void EventEndlessManager::OnPackBought(const PackSale& sale) {
  if (sale.content != ContentOf(saveData.curPackId)) return;
  MoveOn(1);
  AreaMenuMain::OnUpdateIcon(eButtonMainType::Endless);
  GameTracking::TrackEventEndlessSale(saveData.curPackId);
}

int* EventEndlessManager::AdsOf(const std::string& pack) {
  size_t index = size_t(Text::ToInt(pack).value_or(0));
  if (index >= saveData.watchedAdsCount.size()) saveData.watchedAdsCount.resize(index + 1);
  return &saveData.watchedAdsCount[index];
}

// EventEndlessManager.cpp: reads the packs, and counts those that were taken.
#include "offers/endless/EventEndlessManager.h"

#include "config/eButtonMainType.h"
#include "engine/core/Text.h"
#include "liveops/EventTracking.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "offers/endless/EventEndlessSalePopup.h"
#include "sales/GameIAP.h"
#include "shop/OfferTag.h"

ENUM_NAMES(eThemeEventEndLessType)
ENUM_NAMES(EventEndlessManager::ePayType)
FIELDS_OF(EventEndlessManager::PackInfo, milestone, reward1Type, reward1Amount, reward1AddType, Optional(reward2Type),
          Optional(reward2Amount), Optional(reward2AddType), payType, payAdditionalInfo, chinaAdsCount)
FIELDS_OF(EventEndlessManager::SaveData, curPackId, themeType, listCheckClaimedChina, watchedAdsCount,
          Named(isFinished, "isComplete"))
FIELDS_OF(EventEndlessManager, saveData)
const eDynamicEventType EventEndlessManager::TYPE = eDynamicEventType::Endless;

// Either reward may be missing from a row, and then it is left out. A row with neither gives an
// empty list.
std::vector<PrimitiveRewardInfo> EventEndlessManager::PackInfo::Rewards() const {
  std::vector<PrimitiveRewardInfo> rewards;
  if (reward1Type) rewards.emplace_back(*reward1Type, reward1Amount, reward1AddType);
  if (reward2Type) rewards.emplace_back(*reward2Type, reward2Amount, reward2AddType);
  return rewards;
}

void EventEndlessManager::Awake() {
  HandInTrack<EventEndlessManager, EventEndlessSalePopup>(eHomeStep::OfferEndless, eHomeStep::EndlessRest);
}

bool EventEndlessManager::HandleConfig() {
  // The season may be one for which the sale has no look of its own.
  const auto theme = Parse<eThemeEventEndLessType>(KeyDict.Get(KEY_THEME_TYPE), true);
  saveData.themeType = theme.value_or(eThemeEventEndLessType::Default);
  // The table must be read before the loop below, since AdsOf looks up the pack's store name in
  // it.
  ConfigPack = GetConfig<PackInfo>(KEY_CONFIG_URL);
  // Moves video counts that were saved by index to the marks that are kept by store name. Each old
  // count becomes 0 as it is moved, so running this again adds nothing: a 2 at index 0 adds 2 to
  // the first pack's mark once. Counts beyond the table's end stay where they are.
  for (size_t i = 0; i < std::min(saveData.watchedAdsCount.size(), ConfigPack.size()); i++)
    *AdsOf(std::to_string(i)) += std::exchange(saveData.watchedAdsCount[i], 0);
  return !ConfigPack.empty();
}

std::vector<float> EventEndlessManager::GetEventProgress() const {
  if (ConfigPack.empty()) return {};
  // With 3 of 12 packs taken this is 0.25. The limit of 1 matters if the table has become shorter
  // than the player's progress.
  return {std::min(1.f, float(saveData.curPackId) / float(ConfigPack.size()))};
}

// At most 1, because packs are taken in order and just the one at curPackId can be next. Once
// curPackId has passed the last row there is nothing left to claim.
int EventEndlessManager::GetClaimableRewardCount() const {
  if (!IsAvailable() || size_t(saveData.curPackId) >= ConfigPack.size()) return 0;
  return int(ConfigPack[size_t(saveData.curPackId)].payType == ePayType::Free);
}

static ePriceType HowPaid(EventEndlessManager::ePayType payType) {
  switch (payType) {
    case EventEndlessManager::ePayType::Free: return ePriceType::Free;
    case EventEndlessManager::ePayType::Ads: return ePriceType::Ads;
    case EventEndlessManager::ePayType::IAP: break;
  }
  // IAP leaves the switch to end here, and so would a value outside the enum, which is thus not
  // given away as free.
  return ePriceType::IAP;
}

// Orders know a pack by its index.
std::vector<PackOffer> EventEndlessManager::PacksOf(const std::string& eventId) const {
  std::vector<PackOffer> packs;
  for (const PackInfo& info : TableOf(eventId, ConfigPack)) {
    // The size is read before the new pack is added, so the first pack is named "0". OnPackBought
    // compares this name with curPackId, and AdsOf turns it back into an index.
    PackOffer& pack = packs.emplace_back(PackNamed(std::to_string(packs.size()), EventEndlessSalePopup::identifier));
    pack.sale.rewards = info.Rewards();
    pack.sale.priceType = HowPaid(info.payType);
    // For these packs payAdditionalInfo is the name in the store. Free packs and those for videos
    // get no store pack.
    if (pack.sale.priceType == ePriceType::IAP) pack.pack = GameIAP::GetPack(info.payAdditionalInfo);
    pack.price = info.chinaAdsCount;
  }
  return packs;
}

void EventEndlessManager::OnPackBought(const PackSale& sale) {
  // Progress moves one pack at a time. If curPackId is 3, a sale of "3" makes it 4, and a second
  // report of the same sale changes nothing.
  const bool isNextPack = sale.content == std::to_string(saveData.curPackId);
  if (!isNextPack) return;
  saveData.curPackId++;
  Home::UpdateButton(eButtonMainType::Endless);
  // Sent after the increase, so it reports how many packs were taken: 1 for the pack with index 0.
  EventTracking::TrackEventEndlessSale(saveData.curPackId);
}

// Designers may move the rows of the table while the sale runs, so the store's name of the pack counts, not its place.
int* EventEndlessManager::AdsOf(const std::string& pack) {
  // A name that isn't a number is treated as index 0.
  const size_t index = size_t(Text::ToInt(pack).value_or(0));
  const std::string storeName = index < ConfigPack.size() ? ConfigPack[index].payAdditionalInfo : "";
  // The pointer leads into the save, so callers change the count in place. Rows with the same
  // payAdditionalInfo share one count.
  return &ConfigEventItemManager::MarkOf(saveData.listCheckClaimedChina, storeName).value;
}

// PickOneManager.cpp: reads the packs, and chooses their cards.
#include "offers/pickone/PickOneManager.h"

#include "cards/CollectionManager.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "framework/util/TextValues.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/pickone/PickOnePopup.h"
#include "player/GameData.h"
#include "shop/OfferTag.h"

// Turns the offer's settings into packs, chooses a card for each, and finds the counter of watched
// videos for an order. HandleConfig must have filled ConfigPack before TryPrepareCardsForPacks
// runs, because the number of packs decides how many cards are drawn. One index means the same
// pack in ConfigPack, cachedCardIds and watchedAdsCount.
ENUM_NAMES(eThemePickOneType)
FIELDS_OF(PickOneManager::PackInfo, milestone, reward1Type, reward1Amount, reward1AddType, Optional(reward1SecondRewardType),
          reward2Type, reward2Amount, reward2AddType, Optional(reward2SecondRewardType), reward3Type, reward3Amount, reward3AddType,
          Optional(reward3SecondRewardType), packageName, priceType, price)
FIELDS_OF(PickOneManager::SaveData, isComplete, cachedCardIds, themeType, watchedAdsCount, packageName, priceType, price,
          watchedAdsCountAll, isShowBtnBuyAll)
FIELDS_OF(PickOneManager, saveData)
const eDynamicEventType PickOneManager::TYPE = eDynamicEventType::PickOne;

std::vector<PrimitiveRewardInfo> PickOneManager::PackInfo::Rewards() const {
  std::vector<PrimitiveRewardInfo> rewards = {PrimitiveRewardInfo(reward1Type, reward1Amount, reward1AddType),
                                              PrimitiveRewardInfo(reward2Type, reward2Amount, reward2AddType),
                                              PrimitiveRewardInfo(reward3Type, reward3Amount, reward3AddType)};
  // These columns are optional: a reward without a second type keeps an empty value.
  rewards[0].SecondRewardType = reward1SecondRewardType;
  rewards[1].SecondRewardType = reward2SecondRewardType;
  rewards[2].SecondRewardType = reward3SecondRewardType;
  return rewards;
}

// The offer greets only players who can pay for one of the packs: those for coins need enough coins.
static int PriorityAtHome() {
  auto canPay = [](const PickOneManager::PackInfo& pack) {
    return pack.priceType != ePriceType::Coin || GameData::I->IsEnoughCoin(pack.price);
  };
  // One pack within reach is enough. Without packs, any_of is false and the priority is 0.
  return std::ranges::any_of(PickOneManager::I->ConfigPack, canPay) ? GreetingPriority<PickOnePopup>() : 0;
}

void PickOneManager::Awake() { HandInGreeting<PickOnePopup>(eHomeStep::OfferPickOne, &PriorityAtHome); }

bool PickOneManager::HandleConfig() {
  // A value that can't be parsed leaves the saved one in place. The same goes for the price type
  // and the price, but the package name is copied as it is.
  saveData.themeType = Parse<eThemePickOneType>(KeyDict.Get(KEY_THEME_TYPE), true).value_or(saveData.themeType);
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  saveData.priceType = Parse<ePriceType>(KeyDict.Get(KEY_PRICE_TYPE), true).value_or(saveData.priceType);
  saveData.price = int(Text::ToInt(KeyDict.Get(KEY_PRICE)).value_or(saveData.price));
  saveData.isShowBtnBuyAll = SharedHelper::IsBoolean(KeyDict.Get(KEY_IS_SHOW_BTN_BUY_ALL));
  ConfigPack = GetConfig<PackInfo>(KEY_CONFIG_URL);
  // Orders know packs by their index, so an empty one can't be left out: then nothing is sold.
  auto givesAnything = [](const PackInfo& pack) { return PrimitiveRewardInfo::GiveAnything(pack.Rewards()); };
  return !ConfigPack.empty() && std::ranges::all_of(ConfigPack, givesAnything);
}

bool PickOneManager::TryPrepareCardsForPacks() {
  // Cards stay the same as long as there is one for each pack, so the popup shows the same choice
  // when it opens again.
  if (saveData.cachedCardIds.size() == ConfigPack.size()) return true;
  const CollectionManager& collection = *CollectionManager::I;
  std::vector<CollectionCardData> best = collection.GetEmptyCardsInUnlockedSets();
  // Duplicates count only if not a single card is lacking. The two lists are never mixed.
  if (best.empty()) best = collection.GetDuplicateCards();
  std::ranges::stable_sort(best, std::greater(), &CollectionCardData::star);
  std::vector<int> spare = collection.GetAllClaimedCards();
  std::vector<int> chosen;
  // With three packs and two cards in `best`, of 5 and 4 stars, `chosen` becomes 5 stars, 4 stars,
  // a random claimed card. Reversed, the third pack has the 5 stars.
  for (size_t i = 0; i < ConfigPack.size(); i++) {
    if (i < best.size()) {
      chosen.push_back(best[i].id);
      continue;
    }
    // Nothing has been saved yet, so the next call starts afresh.
    if (spare.empty()) return false;
    const auto drawn = spare.begin() + Random::Game().Range(0, int(spare.size()));
    chosen.push_back(*drawn);
    // A drawn entry leaves the list, so that it can't be drawn for a second pack.
    spare.erase(drawn);
  }
  std::ranges::reverse(chosen);  // The best card goes to the last pack.
  saveData.cachedCardIds = chosen;
  SetDataChanged();
  return true;
}

int* PickOneManager::AdsOf(const std::string& pack) {
  if (pack == ALL) return &saveData.watchedAdsCountAll;
  size_t index = size_t(Text::ToInt(pack).value_or(0));
  // The list grows on demand: the first order for pack 2 makes it three long, with zeros. The
  // returned pointer holds only until the list grows again, so don't keep it.
  if (index >= saveData.watchedAdsCount.size()) saveData.watchedAdsCount.resize(index + 1);
  return &saveData.watchedAdsCount[index];
}

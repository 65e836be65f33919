// CollectionConfigs.cpp: checks the tables of cards, and draws by the chances in them.
#include "collection/managers/CollectionConfigs.h"

#include "collection/managers/CollectionManager.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionCardData, id, setId, displayName, image, imageName, star)
FIELDS_OF(CollectionSetData, id, displayName, unlockLevel, iconCard, rewardString, rewards, colorType, isVip, cardIds)
FIELDS_OF(CollectionSetCardConfig, setDict, cardDict)
FIELDS_OF(CollectionPackData, packType, displayName, mysteryPackRate, racingRankRate, cardQuantityRate, starRate,
          helpPackMaxStarAmount, imageTearBottom, imageTearTop, imageOpen, color, vipRate)
FIELDS_OF(CollectionPackConfig, packDict)
FIELDS_OF(CollectionColorData, colorType, imgCard, imgGlow, imgBoardTop, imgCircleOut, imgCircleIn, mateialTileBanner, imgBook)
FIELDS_OF(CollectionColorConfig, collectionColorDict)

// ---- Sets and cards

void CollectionSetData::InitRewardsFromString() {
  // Reads entries such as "X-100;Y-5": semicolons part the entries, and a dash parts the type from
  // the amount. An entry with an unknown type, or without exactly one amount, is logged and left
  // out, and the others still count. An empty text leaves the rewards as they were.
  if (rewardString.empty()) return Log::Error(displayName + " has empty reward");
  rewards.clear();
  for (const std::string& entry : Text::Split(rewardString, ';')) {
    std::vector<std::string> parts = Text::Split(entry, '-');
    auto type = Parse<ePrimitiveRewardType>(parts[0], true);
    auto amount = parts.size() == 2 ? Text::ToInt(parts[1], true) : std::nullopt;
    if (type && amount) rewards.emplace_back(*type, int(*amount));
    else Log::Error(displayName + ": no reward " + entry);
  }
}

// Afterwards every album has cards, and every card lies in exactly one album, once. Cards and albums for which that isn't
// possible are removed.
void CollectionSetCardConfig::SetupData() {
  // The first set that lists a card keeps it. If card 7 stands in two sets, the one visited first
  // gets it, and the other goes on without. A second mention in the same set is dropped likewise.
  int memberSets = 0;
  Map<int, CollectionCardData> cardsInSets;
  for (auto& [id, set] : setDict) {
    set.id = id;
    set.Cards.clear();
    for (int cardId : set.cardIds) {
      const CollectionCardData* found = cardDict.Find(cardId);
      if (!found || cardsInSets.Contains(cardId)) continue;
      CollectionCardData card = *found;
      card.id = cardId;
      card.setId = id;
      // The set and the dictionary hold separate copies, so the ids are filled in before both are
      // made. A later change to one doesn't reach the other.
      set.Cards.push_back(card);
      cardsInSets.Set(cardId, card);
    }
    // Made anew from Cards, so that both lists have the same length and order.
    set.cardIds.clear();
    for (const CollectionCardData& card : set.Cards) set.cardIds.push_back(card.id);
    // iconCard is a place in Cards, not a card's id. It is checked after the removals, because the
    // list may be shorter now.
    const bool isIconThere = set.iconCard >= 0 && size_t(set.iconCard) < set.Cards.size();
    if (!isIconThere) set.iconCard = 0;
    set.InitRewardsFromString();
    if (set.isVip) memberSets++;
  }
  cardDict = std::move(cardsInSets);

  // The ids are gathered first, because removing from the dictionary could disturb a loop over it.
  std::vector<int> emptySets;
  for (const auto& [id, set] : setDict)
    if (set.Cards.empty()) emptySets.push_back(id);
  for (int id : emptySets) setDict.Remove(id);
  if (memberSets > MAX_VIP_SET_COUNT) Log::Error("VipSets.Count > MAX_VIP_SET_COUNT");
}

bool CollectionSetCardConfig::IsUnlockVip() {
  if (!CollectionManager::I->hasShowVip) return false;
  return GameManager::IsChina ? CollectionManager::I->IsUnlockVipChina() : SubScriptionManager::I->IsHaveSubScription();
}

// The pointers lead into setDict, so don't keep them beyond a change to it.
std::vector<const CollectionSetData*> CollectionSetCardConfig::GetShownSets(bool isVip) const {
  std::vector<const CollectionSetData*> sets;
  if (isVip && !CollectionManager::I->hasShowVip) return sets;
  for (const auto& [id, set] : setDict)
    if (set.isVip == isVip) sets.push_back(&set);
  return sets;
}

std::vector<const CollectionSetData*> CollectionSetCardConfig::GetUnlockedSets() const {
  std::vector<const CollectionSetData*> sets;
  for (const auto& [id, set] : setDict) {
    const bool isForPlayer = !set.isVip || IsUnlockVip();
    if (isForPlayer && CollectionManager::I->HasOpened(set)) sets.push_back(&set);
  }
  return sets;
}

// ---- Packs

static constexpr int NOTHING_DRAWN = -1;

// Draws an index by these chances in percent. If they add up to less than 100, the result may be NOTHING_DRAWN.
static int DrawByPercent(const std::vector<float>& percents) {
  // Adds up the chances until they reach the roll. With 50, 30 and 20, a roll of 65 passes 50 and
  // stops at 80, which is index 1. If they add up to just 90, a roll of 95 finds nothing.
  const float roll = Random::Game().Range(0.0f, 100.0f);
  float sum = 0;
  for (size_t i = 0; i < percents.size(); i++) {
    sum += percents[i];
    if (roll <= sum) return int(i);
  }
  return NOTHING_DRAWN;
}

// The first chance is that of one card, so index 1 means 2 cards. 0 tells the caller that nothing
// was drawn.
int CollectionPackConfig::GetRandomCardQuantity(ECollectionPack packType) const {
  const int index = DrawByPercent(packDict.At(packType).cardQuantityRate);
  if (index != NOTHING_DRAWN) return index + 1;
  Log::Error(Text::Format("Cannot GetRandomCardQuantity({0})", NameOf(packType)));
  return 0;
}

int CollectionPackConfig::GetRandomCardStar(ECollectionPack packType) const {
  const int index = DrawByPercent(packDict.At(packType).starRate);
  if (index != NOTHING_DRAWN) return index + 1;
  Log::Error(Text::Format("Cannot GetRandomCardStar({0})", NameOf(packType)));
  return 0;
}

ECollectionPack CollectionPackConfig::ConvertMysteryPackToNormalPack() const {
  std::vector<float> percents;
  // The chances are listed in the dictionary's order, and the index is looked up in Entries in
  // that same order, so no pack may be skipped here.
  for (const auto& [type, pack] : packDict) percents.push_back(pack.mysteryPackRate);
  const int index = DrawByPercent(percents);
  if (index != NOTHING_DRAWN) return packDict.Entries()[size_t(index)].second.packType;
  Log::Error("Cannot ConvertMysteryPackToNormalPack()");
  return ECollectionPack::SHOOTER;
}

ECollectionPack CollectionPackConfig::GetPackByRacingRank(ERacingRank rank) const {
  std::vector<float> percents;
  for (const auto& [type, pack] : packDict) {
    const std::vector<float>& rates = pack.racingRankRate;
    // A pack without a chance for this rank adds 0, which keeps the indexes in step with Entries.
    percents.push_back(size_t(rank) < rates.size() ? rates[size_t(rank)] : 0);
  }
  const int index = DrawByPercent(percents);
  if (index != NOTHING_DRAWN) return packDict.Entries()[size_t(index)].second.packType;
  Log::Error(Text::Format("Cannot GetPackByRacingRank({0})", int(rank)));
  return ECollectionPack::SHOOTER;
}

// Takes the first pack whose limit reaches the stars, so the order of the packs matters: with
// limits 5, 10 and 20, 7 stars give the second pack.
ECollectionPack CollectionPackConfig::GetPackByStar(int star) const {
  for (const auto& [type, pack] : packDict)
    if (pack.helpPackMaxStarAmount >= float(star)) return type;
  Log::Error(Text::Format("Cannot GetPackByStar({0})", star));
  return ECollectionPack::SHOOTER;
}

// ---- Colors

Color CollectionColorData::GetColor(const std::string& text) {
  // "FF8800-50" gives that color with an alpha of 0.5. A second part that isn't a number counts as
  // 100, and an empty text gives opaque white.
  Color color(1, 1, 1, 1);
  if (text.empty()) return color;
  std::vector<std::string> parts = Text::Split(text, '-');
  FromText("#" + parts[0], color);
  if (parts.size() > 1) color.a = float(Text::ToInt(parts[1], true).value_or(100)) / 100;
  return color;
}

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

// An album has cards, all of which exist, and each card lies in one album, once. What doesn't fit is left out, and so is an empty
// album or a card without one.
void CollectionSetCardConfig::SetupData() {
  int vipSets = 0;
  Map<int, CollectionCardData> cards;
  for (auto& [id, set] : setDict) {
    set.id = id;
    set.Cards.clear();
    std::erase_if(set.cardIds, [&](int cardId) {
      const CollectionCardData* card = cardDict.Find(cardId);
      if (!card || cards.Contains(cardId)) return true;
      set.Cards.push_back(*card);
      set.Cards.back().id = cardId, set.Cards.back().setId = id;
      cards.Set(cardId, set.Cards.back());
      return false;
    });
    if (set.iconCard < 0 || size_t(set.iconCard) >= set.Cards.size()) set.iconCard = 0;
    set.InitRewardsFromString();
    vipSets += set.isVip;
  }
  cardDict = std::move(cards);
  for (size_t i = setDict.Count(); i-- > 0;)
    if (const auto& [id, set] = setDict.Entries()[i]; set.Cards.empty()) setDict.Remove(int(id));
  if (vipSets > MAX_VIP_SET_COUNT) Log::Error("VipSets.Count > MAX_VIP_SET_COUNT");
}

bool CollectionSetCardConfig::IsUnlockVip() {
  if (!CollectionManager::I->hasShowVip) return false;
  return GameManager::IsChina ? CollectionManager::I->IsUnlockVipChina() : SubScriptionManager::I->IsHaveSubScription();
}

std::vector<const CollectionSetData*> CollectionSetCardConfig::GetShownSets(bool isVip) const {
  std::vector<const CollectionSetData*> sets;
  for (const auto& [id, set] : setDict)
    if (set.isVip == isVip && (!isVip || CollectionManager::I->hasShowVip)) sets.push_back(&set);
  return sets;
}

std::vector<const CollectionSetData*> CollectionSetCardConfig::GetUnlockedSets() const {
  std::vector<const CollectionSetData*> sets;
  for (const auto& [id, set] : setDict)
    if (CollectionManager::I->HasOpened(set) && (!set.isVip || IsUnlockVip())) sets.push_back(&set);
  return sets;
}

// ---- Packs

// The first entry at which the running sum reaches the roll; -1 when all of them don't.
template <class L, class F>
static int Draw(const L& entries, F rate) {
  float roll = Random::Game().Range(0.0f, 100.0f), sum = 0;
  int place = 0;
  for (const auto& entry : entries) {
    sum += rate(entry);
    if (roll <= sum) return place;
    place++;
  }
  return -1;
}

int CollectionPackConfig::GetRandomCardQuantity(ECollectionPack packType) const {
  int place = Draw(packDict.At(packType).cardQuantityRate, [](float rate) { return rate; });
  if (place < 0) Log::Error(Text::Format("Cannot GetRandomCardQuantity({0})", NameOf(packType)));
  return place + 1;
}

int CollectionPackConfig::GetRandomCardStar(ECollectionPack packType) const {
  int place = Draw(packDict.At(packType).starRate, [](float rate) { return rate; });
  if (place < 0) Log::Error(Text::Format("Cannot GetRandomCardStar({0})", NameOf(packType)));
  return place + 1;
}

ECollectionPack CollectionPackConfig::ConvertMysteryPackToNormalPack() const {
  int place = Draw(packDict, [](const auto& entry) { return entry.second.mysteryPackRate; });
  if (place >= 0) return packDict.Entries()[size_t(place)].second.packType;
  Log::Error("Cannot ConvertMysteryPackToNormalPack()");
  return ECollectionPack::SHOOTER;
}

ECollectionPack CollectionPackConfig::GetPackByRacingRank(ERacingRank rank) const {
  int place = Draw(packDict, [rank](const auto& entry) {
    const std::vector<float>& rates = entry.second.racingRankRate;
    return size_t(rank) < rates.size() ? rates[size_t(rank)] : 0;
  });
  if (place >= 0) return packDict.Entries()[size_t(place)].second.packType;
  Log::Error(Text::Format("Cannot GetPackByRacingRank({0})", int(rank)));
  return ECollectionPack::SHOOTER;
}

ECollectionPack CollectionPackConfig::GetPackByStar(int star) const {
  for (const auto& [type, pack] : packDict)
    if (pack.helpPackMaxStarAmount >= float(star)) return type;
  Log::Error(Text::Format("Cannot GetPackByStar({0})", star));
  return ECollectionPack::SHOOTER;
}

// ---- Colours

Color CollectionColorData::GetColor(const std::string& text) {
  Color color(1, 1, 1, 1);
  if (text.empty()) return color;
  std::vector<std::string> parts = Text::Split(text, '-');
  FromText("#" + parts[0], color);
  if (parts.size() > 1) color.a = float(Text::ToInt(parts[1], true).value_or(100)) / 100;
  return color;
}

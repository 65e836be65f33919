// CollectionPackConfig.cpp: draws by the chances in the table.
#include "cards/CollectionPackConfig.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"

// Turns the percentages of the pack table into random results. Quantity and stars are drawn from a
// list of one pack, while the mystery pack and the racing rank gather one chance from each pack in
// table order, so that the drawn index leads back to its entry. GetPackByStar draws nothing and
// compares limits instead.
FIELDS_OF(CollectionPackData, packType, displayName, worth, mysteryPackRate, racingRankRate, cardQuantityRate, starRate,
          helpPackMaxStarAmount, imageTearBottom, imageTearTop, imageOpen, color, vipRate)
FIELDS_OF(CollectionPackConfig, packDict)

// Draws an index by these chances in percent. If they add up to less than 100, it may find none, and logs that.
static std::optional<size_t> DrawByPercent(const std::vector<float>& percents, const std::string& what) {
  const float roll = Random::Game().Range(0.0f, 100.0f);
  float sum = 0;
  for (size_t i = 0; i < percents.size(); i++) {
    sum += percents[i];
    // The roll falls into the first chance whose running sum reaches it: with chances of 60, 30
    // and 10, a roll of 75 passes 60, stops at 90 and gives index 1.
    if (roll <= sum) return i;
  }
  Log::Error("Cannot " + what);
  return {};
}

// ---- What is in a pack

int CollectionPackConfig::GetRandomCardQuantity(ECollectionPack packType) const {
  const std::string what = Text::Format("GetRandomCardQuantity({0})", NameOf(packType));
  const std::optional<size_t> index = DrawByPercent(packDict.At(packType).cardQuantityRate, what);
  // Index 0 means one card, so 1 is added, and 0 stays free for a failed draw.
  return index ? int(*index) + 1 : 0;
}

int CollectionPackConfig::GetRandomCardStar(ECollectionPack packType) const {
  const std::string what = Text::Format("GetRandomCardStar({0})", NameOf(packType));
  const std::optional<size_t> index = DrawByPercent(packDict.At(packType).starRate, what);
  return index ? int(*index) + 1 : 0;
}

// ---- Which pack

static ECollectionPack DrawPack(const CollectionPackConfig& config, const std::vector<float>& percents, const std::string& what) {
  const std::optional<size_t> index = DrawByPercent(percents, what);
  // The index counts entries of packDict, so `percents` must hold one chance for each pack, in the
  // same order.
  return index ? config.packDict.Entries()[*index].second.packType : ECollectionPack::SHOOTER;
}

ECollectionPack CollectionPackConfig::ConvertMysteryPackToNormalPack() const {
  std::vector<float> percents;
  for (const auto& [type, pack] : packDict) percents.push_back(pack.mysteryPackRate);
  return DrawPack(*this, percents, "ConvertMysteryPackToNormalPack()");
}

ECollectionPack CollectionPackConfig::GetPackByRacingRank(ERacingRank rank) const {
  std::vector<float> percents;
  for (const auto& [type, pack] : packDict) {
    const std::vector<float>& rates = pack.racingRankRate;
    // A pack without a chance for this rank still adds a 0. Leaving it out would shift the indices
    // of the packs behind it.
    percents.push_back(size_t(rank) < rates.size() ? rates[size_t(rank)] : 0);
  }
  return DrawPack(*this, percents, Text::Format("GetPackByRacingRank({0})", int(rank)));
}

// The table begins with the packs for the fewest stars.
ECollectionPack CollectionPackConfig::GetPackByStar(int star) const {
  // The first fit wins, so the order of the table matters: with limits of 5, 10 and 20, 7 stars
  // give the second pack.
  for (const auto& [type, pack] : packDict)
    if (pack.helpPackMaxStarAmount >= float(star)) return type;
  Log::Error(Text::Format("Cannot GetPackByStar({0})", star));
  return ECollectionPack::SHOOTER;
}

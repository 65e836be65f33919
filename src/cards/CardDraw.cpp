/*
 * Draws a pack by sorting the open albums' cards into a normal pool and one for members, shuffling
 * each, and then taking the first card with the drawn number of stars. The shuffle thus makes the
 * random choice. A drawn card leaves its pool, so it can't come twice.
 */
#include "cards/CardDraw.h"

#include "cards/CollectionCache.h"
#include "cards/CollectionPackConfig.h"
#include "engine/core/Random.h"

using Cards = std::vector<CollectionCardData>;

// All cards of these albums in a random order. Those whose picture is on the device come first.
static void Shuffle(Cards& cards) {
  Random::Engine().Shuffle(cards);
  // The partition must come second and be stable, so that both groups keep their random order.
  std::ranges::stable_partition(cards, &CollectionCache::HasIcon);
}

static void TakeFirst(Cards& pool, int star, Cards& drawn) {
  const auto card = std::ranges::find(pool, star, &CollectionCardData::star);
  if (card == pool.end()) return;
  drawn.push_back(*card);
  pool.erase(card);
}

Cards CardDraw::Draw(ECollectionPack pack, const std::vector<const CollectionSetData*>& openSets) {
  const CollectionPackConfig& packs = *CollectionPackConfig::I;
  // Must come first, since the quantity, stars and rate below are looked up by pack.
  if (pack == ECollectionPack::MYSTERY) pack = packs.ConvertMysteryPackToNormalPack();

  Cards normalPool, memberPool;
  for (const CollectionSetData* set : openSets) {
    Cards& pool = set->isVip ? memberPool : normalPool;
    pool.insert(pool.end(), set->Cards.begin(), set->Cards.end());
  }
  Shuffle(normalPool);
  Shuffle(memberPool);

  Cards drawn;
  const int count = packs.GetRandomCardQuantity(pack);
  for (int i = 0; i < count; i++) {
    const int star = packs.GetRandomCardStar(pack);
    // A star that the chosen pool lacks isn't sought in the other pool.
    const bool isForMembers = !memberPool.empty() && Random::Engine().Value() * 100 <= packs.packDict.At(pack).vipRate;
    TakeFirst(isForMembers ? memberPool : normalPool, star, drawn);
  }
  return drawn;
}

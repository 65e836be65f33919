// CardDraw.h: draws the cards of a pack.
#pragma once
#include "cards/CollectionConfigs.h"

namespace CardDraw {
// `openSets` are the albums whose cards the pack may hold. For each card, first its number of stars is drawn, and whether it is
// one for members. If no such card is left in these albums, the pack holds one card less. No card comes twice.
std::vector<CollectionCardData> Draw(ECollectionPack pack, const std::vector<const CollectionSetData*>& openSets);
}  // namespace CardDraw

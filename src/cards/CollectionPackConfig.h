// CollectionPackConfig.h: the table of card packs, with the chances of what they hold.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "player/collection/CollectionEnums.h"

// The player's rank in the racing event, which gives packs.
enum class ERacingRank : int { STONE, BRONZE, SILVER, GOLD, DIMOND };

struct CollectionPackData {
  FIELDS(CollectionPackData)
  ECollectionPack packType = ECollectionPack::None;
  std::string displayName;
  int worth = 0;  // The coins that the player gets, too, if no card is missing in the open albums.
  // All rates are chances in percent.
  float mysteryPackRate = 0;            // That a mystery pack becomes this pack.
  std::vector<float> racingRankRate;    // That the racing event gives this pack, by ERacingRank.
  std::vector<float> cardQuantityRate;  // That it holds 1, 2, 3 … cards.
  std::vector<float> starRate;          // That a card in it has 1, 2, 3 … stars.
  float helpPackMaxStarAmount = 0;      // The pack maker makes this pack from cards with up to so many stars together.
  Res<Sprite> imageTearBottom, imageTearTop, imageOpen;
  Color color;        // The color of its paper.
  float vipRate = 0;  // That a card in it is one for members.
};

class CollectionPackConfig : public AssetConfig<CollectionPackConfig> {
  FIELDS(CollectionPackConfig)
  Map<ECollectionPack, CollectionPackData> packDict;

  const CollectionPackData* GetPackData(ECollectionPack packType) const { return packDict.Find(packType); }
  // What the pack maker makes from cards with so many stars together.
  ECollectionPack GetPackByStar(int star) const;
  // The following functions draw by chance, for packs that the table has. If the chances in it don't add up to 100, they may find
  // nothing: then they log that, and return 0 or the simplest pack.
  int GetRandomCardQuantity(ECollectionPack packType) const;
  int GetRandomCardStar(ECollectionPack packType) const;
  ECollectionPack ConvertMysteryPackToNormalPack() const;
  ECollectionPack GetPackByRacingRank(ERacingRank rank) const;
};

// CollectionConfigs.h: the tables of the card collection: sets with their cards, packs with their chances, colours.
#pragma once
#include "collection/records/CollectionEnums.h"
#include "config/PrimitiveRewardInfo.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "framework/core/AssetConfig.h"

enum class ERacingRank : int { STONE, BRONZE, SILVER, GOLD, DIMOND };

struct CollectionCardData {
  FIELDS(CollectionCardData)
  int id = 0, setId = 0;
  std::string displayName;
  Res<Sprite> image;
  std::string imageName;  // on the server
  int star = 1;

  std::string Term() const { return displayName + "_Name"; }
};

struct CollectionSetData {
  FIELDS(CollectionSetData)
  int id = 0;
  std::string displayName;
  int unlockLevel = 0;
  int iconCard = 0;                       // the card on its cover, from 0
  std::string rewardString;               // "Coin-500;Bomb-2"
  std::vector<PrimitiveRewardInfo> rewards;
  ECollectionColor colorType = ECollectionColor::GREEN;
  bool isVip = false;
  std::vector<int> cardIds;               // in album order
  std::vector<CollectionCardData> Cards;  // of those ids; made by SetupData

  std::string Term() const { return displayName + "_Name"; }
  void InitRewardsFromString();
};

class CollectionSetCardConfig : public AssetConfig<CollectionSetCardConfig> {
  FIELDS(CollectionSetCardConfig)
  static constexpr int MAX_VIP_SET_COUNT = 3;
  Map<int, CollectionSetData> setDict;
  Map<int, CollectionCardData> cardDict;

  void SetupData();  // once, before anything else is asked
  // Of the player's level; those of members only for members.
  std::vector<const CollectionSetData*> GetUnlockedSets() const;
  // All that are on the shelf: the usual ones, or those of members.
  std::vector<const CollectionSetData*> GetShownSets(bool isVip) const;
  static bool IsUnlockVip();
};

struct CollectionPackData {
  FIELDS(CollectionPackData)
  ECollectionPack packType = ECollectionPack::None;
  std::string displayName;
  // Chances in percent: that a mystery pack becomes this one; by racing rank; of 1, 2, 3 … cards; of 1, 2, 3 … stars; of a
  // card for members.
  float mysteryPackRate = 0;
  std::vector<float> racingRankRate, cardQuantityRate, starRate;
  float helpPackMaxStarAmount = 0;
  Res<Sprite> imageTearBottom, imageTearTop, imageOpen;
  Color color;  // of its paper
  float vipRate = 0;
};

class CollectionPackConfig : public AssetConfig<CollectionPackConfig> {
  FIELDS(CollectionPackConfig)
  Map<ECollectionPack, CollectionPackData> packDict;

  const CollectionPackData* GetPackData(ECollectionPack packType) const { return packDict.Find(packType); }
  ECollectionPack GetPackByStar(int star) const;
  // Draws. What finds nothing is logged, and gives 0 or the simplest pack.
  int GetRandomCardQuantity(ECollectionPack packType) const;
  int GetRandomCardStar(ECollectionPack packType) const;
  ECollectionPack ConvertMysteryPackToNormalPack() const;
  ECollectionPack GetPackByRacingRank(ERacingRank rank) const;
};

struct CollectionColorData {
  FIELDS(CollectionColorData)
  ECollectionColor colorType = ECollectionColor::GREEN;
  // "FF8800", or with 50 % alpha "FF8800-50": the cover, what shines behind it, an open album's page, and the rings around its
  // picture.
  std::string imgCard, imgGlow, imgBoardTop, imgCircleOut, imgCircleIn;
  Res<Material> mateialTileBanner;  // of the open album's ribbon
  Res<Sprite> imgBook;              // the album's cover

  static Color GetColor(const std::string& text);
};

class CollectionColorConfig : public AssetConfig<CollectionColorConfig> {
  FIELDS(CollectionColorConfig)
  Map<ECollectionColor, CollectionColorData> collectionColorDict;
};

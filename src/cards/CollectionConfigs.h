// CollectionConfigs.h: the tables of the card collection: the sets with their cards, and the colors of the albums. Each set fills
// one album.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Material.h"
#include "framework/core/AssetConfig.h"
#include "player/collection/CollectionEnums.h"

struct CollectionCardData {
  FIELDS(CollectionCardData)
  int id = 0, setId = 0;
  std::string displayName;
  Res<Sprite> image;      // Null if the picture isn't a part of the game, but is downloaded; see CollectionCache.
  std::string imageName;  // The name of its file on the server.
  int star = 1;

  std::string Term() const { return displayName + "_Name"; }
};

struct CollectionSetData {
  FIELDS(CollectionSetData)
  int id = 0;
  std::string displayName;
  int unlockLevel = 0;                       // The album opens when this level is the player's next one.
  int iconCard = 0;                          // The card on the album's cover, as an index of `Cards`.
  std::string rewardString;                  // What a full album brings, for instance "Coin-500;Bomb-2".
  std::vector<PrimitiveRewardInfo> rewards;  // The same; InitRewardsFromString makes it.
  ECollectionColor colorType = ECollectionColor::GREEN;
  bool isVip = false;                     // The album is only for members of the club.
  std::vector<int> cardIds;               // In the order in which they stand in the album.
  std::vector<CollectionCardData> Cards;  // The same cards; SetupData makes the list.

  std::string Term() const { return displayName + "_Name"; }
  void InitRewardsFromString();
};

class CollectionSetCardConfig : public AssetConfig<CollectionSetCardConfig> {
  FIELDS(CollectionSetCardConfig)
  static constexpr int MAX_VIP_SET_COUNT = 3;
  Map<int, CollectionSetData> setDict;
  Map<int, CollectionCardData> cardDict;

  // Corrects and completes the tables. CollectionManager calls this once at the start, before anything else is asked.
  void SetupData();
  // The sets whose albums are open, and whose cards packs can hold.
  std::vector<const CollectionSetData*> GetUnlockedSets() const;
  // All albums that the player sees, locked ones included: either those for members, or all others.
  std::vector<const CollectionSetData*> GetShownSets(bool isVip) const;
  // Whether the members' albums are open for the player.
  static bool IsUnlockVip();
};

struct CollectionColorData {
  FIELDS(CollectionColorData)
  ECollectionColor colorType = ECollectionColor::GREEN;
  // Colors are written as "FF8800", or as "FF8800-50" with an alpha of 50 percent.
  std::string imgCard, imgGlow;           // The cover, and the light behind it.
  std::string imgBoardTop;                // The page of the open album.
  std::string imgCircleOut, imgCircleIn;  // The rings around the picture on that page.
  Res<Material> mateialTileBanner;        // For the ribbon of the open album.
  Res<Sprite> imgBook;                    // The cover.

  // White if the text is empty.
  static Color GetColor(const std::string& text);
};

class CollectionColorConfig : public AssetConfig<CollectionColorConfig> {
  FIELDS(CollectionColorConfig)
  Map<ECollectionColor, CollectionColorData> collectionColorDict;
};

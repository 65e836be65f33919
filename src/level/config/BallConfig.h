// BallConfig.h: sets of balls that the player can choose. Some of them have to be downloaded first.
#pragma once
#include "framework/core/AssetConfig.h"
#include "level/balls/BallSkin.h"

// Where the frames of one color are in a downloaded atlas.
struct BallSpritePath {
  FIELDS(BallSpritePath)
  std::string spritePath;
  std::vector<std::string> textureNames;
};

struct BallGroupInfor {
  FIELDS(BallGroupInfor)
  int ballGroupId = 0;
  bool useInNormalMode = false;
  bool isDownloadData = false;  // Its sprites are downloaded.
  std::string ballName, atlasName;
  int levelUnlock = 0;
  Res<Sprite> ballIconInCollectionSprite;
  std::string animationNameInUI;
  Ref<Object> headData;                  // template of the chain's head
  std::vector<SpritesBall> ballSprites;  // by colour
  std::vector<BallSpritePath> ballSpritePaths;
  std::vector<Res<Sprite>> ballIconSprites;  // by colour
  Res<Sprite> clearAllBallSprite;
  std::vector<Res<Material>> ballBreakEffectMaterials;

  void AddSpriteByBallSpritePath(const std::string& spritePath, const std::string& textureName, Res<Sprite> sprite);
  bool HasAllSprites() const;
};

class BallConfig : public AssetConfig<BallConfig> {
  FIELDS(BallConfig)
  std::vector<BallGroupInfor> ballGroupInfors;
  std::vector<int> useInCollectionBallIndexs;
  // Set by DLCManager: takes the pictures of a set from the device, or downloads them.
  static inline void (*fetchPictures)(const std::string& atlasName) = nullptr;

  // These return null if there is no such set.
  const BallGroupInfor* GetConfig(int groupId) const;
  const BallGroupInfor* GetConfigByListIndex(int index) const;
  const BallGroupInfor* GetConfigByAtlasName(const std::string& atlasName) const;
  std::vector<const BallGroupInfor*> GetHasDownloadConfigs() const;
  void ClearBallSpriteForDLC();
  const std::vector<int>& GetUseInCollectionBallIndexs() const { return useInCollectionBallIndexs; }
  int ListInfoCount() const { return int(ballGroupInfors.size()); }
};

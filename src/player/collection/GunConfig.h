// GunConfig.h: the catalogue of guns. The player gets fragments (pieces) of guns. With enough fragments of a gun, the player can
// play with it. GunChestDraw.h draws the fragments that chests hold.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"
#include "player/collection/GunFragmentConfig.h"

ENUM(GunUnlockType, COLLECT, IAP)

struct GunInfor {
  FIELDS(GunInfor)
  int gunIndex = 0;       // The number by which the game knows it. The numbers begin with 0, and have no gaps.
  bool isUse = true;      // False takes it out of the game: it isn't shown, and chests don't hold it.
  int maxFragAmount = 1;  // How many fragments the player needs.
  std::string gunName, gunCodeName;
  ::GunNameType gunNameType = ::GunNameType::None;
  std::string packageName;  // The pack of the store that sells it.
  GunRarity gunRarity = GunRarity::Common;
  Res<Sprite> iconGunSprite;
  Vec2 iconGunUiPosition;  // Where the picture stands on the gun's card.
  Ref<Object> gunTemplate;
  bool rotateOnWin = false;
};

struct GunRarityConfig {
  FIELDS(GunRarityConfig)
  GunRarity Rarity = GunRarity::Common;
  Color BackgroundColor;
  int GemValue = 1;           // What a fragment is worth if the player doesn't need it.
  int FragNormalPercent = 0;  // The chance that a fragment in a free chest has this rarity,
  int FragVipPercent = 0;     // and in a golden chest.
};

class GunConfig : public AssetConfig<GunConfig> {
  FIELDS(GunConfig)
  int defaultGunIndex = 0;
  std::vector<GunInfor> gunInfors;
  std::vector<int> sortGunIndexs;  // The order in which guns are shown.
  std::vector<GunRarityConfig> rarityConfigs;
  GunFragmentConfig gunFragmentConfig;

  // Null if there is no gun of this number.
  const GunInfor* GetGunInfor(int gunIndex) const;
  // The gun of new players. There is always one, even if the table lacks it.
  const GunInfor& DefaultGun() const;
  int GetGunNumber() const { return int(gunInfors.size()); }
  std::vector<const GunInfor*> GetGunInforFollowSortList() const;
  // Any gun that is in use; null if there is none.
  const GunInfor* GetRandomUseGunInfor() const;
  // Any gun of this rarity that chests may hold; null if there is none.
  const GunInfor* GetRandomGunInfoByRarity(GunRarity rarity) const;
  // The next three return the default gun if none fits.
  int GetGunIndexByGunCodeName(const std::string& codename) const;
  int GetGunIndexByGunNameType(GunNameType gunNameType) const;
  int GetGunIndexBy(const GunFragmentRewardConfigItem& configItem) const;
  const GunRarityConfig* GetRarityConfigByType(GunRarity rarity) const;
  int GetGemValueByRarity(GunRarity rarity) const;
  Color GetBackgroundColorByRarity(GunRarity rarity) const;

  // The guns of this rarity that chests may hold. The crossbow is only in chests whose tables name it.
  std::vector<const GunInfor*> DrawableGuns(GunRarity rarity) const;
};

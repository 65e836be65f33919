// GunConfig.h: the catalogue of guns, and the contents of gun chests. Chests hold fragments (pieces) of guns. When the
// player has enough fragments of a gun, they can play with it.
#pragma once
#include "collection/records/GunFragmentConfig.h"
#include "engine/render/Sprite.h"
#include "framework/core/AssetConfig.h"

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

  // ---- What a chest holds (in GunConfig.Chests.cpp)
  // Maps go from a gun's number to a number of fragments. `isVip` means the golden chest, otherwise it is the free one.
  // `openCount` says which chest of its kind the player opens: 1 for the first.

  // Draws the contents of a chest by chance.
  Map<int, int> GetRandomGunFragInPack(bool isVip, const GunFragmentConfig& config, int openCount) const;
  // Exchanges drawn fragments that the player doesn't need, because the gun would have too many, for fragments of guns in
  // `lacking`. If possible they are of the same rarity, and no gun gets more than `maximum`. Among several guns, the one
  // that lacks the fewest fragments gets them, so that one gun after another is completed.
  Map<int, int> KeepLacking(Map<int, int> drawn, const Map<int, int>& lacking, int maximum) const;
  // How many fragments a chest holds, if the player needs that many.
  static int CountInPack(bool isVip, const GunFragmentConfig& config, int openCount);
  // The fragments that the tables promise for a player's first chest.
  Map<int, int> GetFirstOpenGunPack(bool isVip, const GunFragmentConfig& config) const;
  // Draws the rarities of `totalGunFrag` fragments, and sorts them from common to legendary. With `isAddGuaranteedFrags`,
  // those that the tables promise are among them, even if these are more.
  std::vector<GunRarity> GetRandomGunFragRarityInPack(bool isVip, const GunFragmentConfig& config, int openCount, int totalGunFrag,
                                                      bool isAddGuaranteedFrags) const;
  // The rarities of the fragments that the tables promise for this chest.
  static std::vector<GunRarity> GetListGuaranteedFragConfig(int openCount, bool isVip, const GunFragmentConfig& config);

  // ---- Reading the server's texts. What can't be read is skipped.
  // "3;5;0;2" promises 5 common, no rare and 2 epic fragments for every third chest.
  static std::vector<FragmentGuaranteedConfig> GetGuaranteedConfig(const std::vector<std::string>& texts);
  // "Epic;4" promises 4 fragments of epic guns for the first chest, and "Mask;10" promises 10 of the mask.
  static std::vector<GunFragmentRewardConfigItem> GetFirstOpenList(const std::vector<std::string>& texts);

 private:
  // The guns of this rarity that chests may hold. The crossbow is only in chests whose tables name it.
  std::vector<const GunInfor*> DrawableGuns(GunRarity rarity) const;
  int DrawGun(GunRarity rarity, const Map<int, int>& drawn, int maximum) const;
};

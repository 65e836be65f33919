// GunConfig.h: the catalogue of guns. The player collects fragments of a gun until there are enough to have it.
#pragma once
#include "collection/records/GunFragmentConfig.h"
#include "engine/render/Sprite.h"
#include "framework/core/AssetConfig.h"

ENUM(GunUnlockType, COLLECT, IAP)

struct GunInfor {
  FIELDS(GunInfor)
  int gunIndex = 0;        // from 0 without gaps
  bool isUse = true;       // in play
  int maxFragAmount = 1;   // fragments that unlock it
  std::string gunName, gunCodeName;
  ::GunNameType gunNameType = ::GunNameType::None;
  std::string packageName; // the pack that sells it
  GunRarity gunRarity = GunRarity::Common;
  Res<Sprite> iconGunSprite;
  Vec2 iconGunUiPosition;  // inside its card
  Ref<Object> gunTemplate;
  bool rotateOnWin = false;
};

struct GunRarityConfig {
  FIELDS(GunRarityConfig)
  GunRarity Rarity = GunRarity::Common;
  Color BackgroundColor;
  int GemValue = 1;                              // for each fragment too many
  int FragNormalPercent = 0, FragVipPercent = 0; // in chests
};

class GunConfig : public AssetConfig<GunConfig> {
  FIELDS(GunConfig)
  int defaultGunIndex = 0;
  std::vector<GunInfor> gunInfors;
  std::vector<int> sortGunIndexs;  // as they are shown
  std::vector<GunRarityConfig> rarityConfigs;
  GunFragmentConfig gunFragmentConfig;

  const GunInfor* GetGunInfor(int gunIndex) const;  // none when there is none
  const GunInfor& DefaultGun() const;               // whatever the table lacks
  int GetGunNumber() const { return int(gunInfors.size()); }
  std::vector<const GunInfor*> GetGunInforFollowSortList() const;
  const GunInfor* GetRandomUseGunInfor() const;     // one that is in play
  const GunInfor* GetRandomGunInfoByRarity(GunRarity rarity) const;
  // The default gun when there is none.
  int GetGunIndexByGunCodeName(const std::string& codename) const;
  int GetGunIndexByGunNameType(GunNameType gunNameType) const;
  int GetGunIndexBy(const GunFragmentRewardConfigItem& configItem) const;
  const GunRarityConfig* GetRarityConfigByType(GunRarity rarity) const;
  int GetGemValueByRarity(GunRarity rarity) const;
  Color GetBackgroundColorByRarity(GunRarity rarity) const;

  // ---- What a chest holds: fragments by gun. `openCount` is 1 for the first chest of its kind. (.Chests)
  Map<int, int> GetRandomGunFragInPack(bool isVip, const GunFragmentConfig& config, int openCount) const;
  // As drawn, for a player who lacks these: what would be too much becomes pieces of other guns, if he lacks any. Of the same rarity,
  // and not more than `maximum` of one, as long as there are such; of these the gun that is nearest to complete.
  Map<int, int> KeepLacking(Map<int, int> drawn, const Map<int, int>& lacking, int maximum) const;
  // So many fragments it holds, for who lacks that many.
  static int CountInPack(bool isVip, const GunFragmentConfig& config, int openCount);
  Map<int, int> GetFirstOpenGunPack(bool isVip, const GunFragmentConfig& config) const;
  // So many rarities, the common ones first. Those that the chest surely holds are among them, or more.
  std::vector<GunRarity> GetRandomGunFragRarityInPack(bool isVip, const GunFragmentConfig& config, int openCount, int totalGunFrag,
                                                      bool isAddGuaranteedFrags) const;
  static std::vector<GunRarity> GetListGuaranteedFragConfig(int openCount, bool isVip, const GunFragmentConfig& config);

  // From texts: "3;5;0;2" is what the third chest surely holds, by rarity; "Epic;4" and "Mask;10" are first rewards. What
  // can't be read is skipped.
  static std::vector<FragmentGuaranteedConfig> GetGuaranteedConfig(const std::vector<std::string>& texts);
  static std::vector<GunFragmentRewardConfigItem> GetFirstOpenList(const std::vector<std::string>& texts);

 private:
  // Those that chests may hold; a crossbow is only given by name.
  std::vector<const GunInfor*> DrawableGuns(GunRarity rarity) const;
  int DrawGun(GunRarity rarity, const Map<int, int>& drawn, int maximum) const;
};

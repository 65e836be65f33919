// GameplayConfigs.h: small tables for all levels, from assets/Configs: sets of balls that the player can choose, scores, the
// looks of combo texts, gates and themes, and a few numbers by key.
#pragma once
#include "framework/core/AssetConfig.h"
#include "gameplay/balls/BallColors.h"
#include "gameplay/session/RollixGlobalConfig.h"

enum class BoosterType : int;
NAMES(BoosterType)

// ---- Sets of balls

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

// ---- Scores

struct BoosterScore {
  FIELDS(BoosterScore)
  BoosterType Type{-1};  // none
  int Score = 0;
};
struct EnergyBoosterScore {
  FIELDS(EnergyBoosterScore)
  BallStyle Type = NO_BALL;
  int Score = 0;
};

// All scores are multiples of the base.
class ScoreEarnConfig : public AssetConfig<ScoreEarnConfig> {
  FIELDS(ScoreEarnConfig)
  int comboBaseScore = 10;
  int shootOnBossScore = 10;
  int coinScore = 10;
  std::vector<BoosterScore> boosterScore;
  std::vector<EnergyBoosterScore> energyBstScore;

  int GetComboScore(int combo, bool hasFairy) const;
  int ShootOnBossScore() const { return comboBaseScore * shootOnBossScore; }
  int CoinScore() const { return comboBaseScore * coinScore; }
  int GetBoosterScore(BoosterType type) const;
  int GetEnergyScore(BallStyle type) const;
};

// ---- Looks

// The colours of a text's corners.
struct ColorGradient {
  FIELDS(ColorGradient)
  Color topLeft, topRight, bottomLeft, bottomRight;
};

// A combo text has up to four layers, from the lowest.
struct ComboFxConfigItem {
  FIELDS(ComboFxConfigItem)
  ColorGradient under1Gradient;
  Color under2VertexColor, above1VertexColor;
  ColorGradient above2Gradient;
};

class ComboFxConfig : public AssetConfig<ComboFxConfig> {
  FIELDS(ComboFxConfig)
  std::vector<ComboFxConfigItem> listConfig;

  // Begins again after the last one.
  const ComboFxConfigItem& GetConfigByCombo(int combo) const { return listConfig.at(size_t(combo) % listConfig.size()); }
};

ENUM(LayerType, Ball, OverBridge, Fly)

// What is added to sorting orders.
class GameLayerConfig : public AssetConfig<GameLayerConfig> {
  FIELDS(GameLayerConfig)
  Map<LayerType, int> configDict;
};

struct GateConfigItem {
  FIELDS(GateConfigItem)
  std::string bgName;            // of the background that it belongs to
  Res<Sprite> sprite1, sprite2;  // of the end
  Res<Sprite> startSprite;
};
class GateConfigs : public AssetConfig<GateConfigs> {
  FIELDS(GateConfigs)
  std::vector<GateConfigItem> gateHoleConfigs;  // the first one serves wherever none fits
  const GateConfigItem* Find(const std::string& bgName) const;
};

struct ThemeConfig {
  FIELDS(ThemeConfig)
  MapStyle mapStyle = MapStyle::RainForest1;
  Res<Sprite> background;
  std::vector<std::string> music;  // its tune, by names of clips; now and then its levels change to the next arrangement
  float matchPitch = 1;            // of the notes that matches sing over it
  Map<AdornmentStyle, Res<Sprite>> adornmentSprites;
};
class ThemeConfigList : public AssetConfig<ThemeConfigList> {
  FIELDS(ThemeConfigList)
  std::vector<std::shared_ptr<ThemeConfig>> themes;

  std::shared_ptr<ThemeConfig> Find(MapStyle style) const;  // null if there is none
};

// ---- Numbers by key

ENUM(Global_Key, Theme_Count, Level_Count, Prop_Duration, Prop_Space, Shoot_Space, Revive_Count, Revive_Cost, Base_Score,
     Combo_Score, Obstacle_Score, PropClear_Multiple, EndDis_Score, SpaceClear_Score, Step_Score, PathPush_Score, Base_Energy,
     Combo_Energy, Prop_Energy, MaxCombo_Energy, AceClear_Energy, GapClear_Energy, Question_Count, Life_MaxValue, Life_AddTime,
     Life_UnlimiedTime, Life_FillUpCoin, Magnifier_MaxValue, Magnifier_AddTime, Magnifier_FillUpCoin, UnlockTreasureLevel,
     ShopVideoCoins, GameLosePropWeight, GameLosePropUnlockLevel, ReturnReward, ChipConvertGainBall, SkinFreeBoxTime, SkinCoinPrice,
     SkinFreeDebris, SkinCoinDebris)

struct GlobalConfigData {
  FIELDS(GlobalConfigData)
  Global_Key id = Global_Key::Theme_Count;
  int value_int = 0;
  std::string value_string;
  std::vector<int> value_int_array;
};
class GlobalConfigSO : public AssetConfig<GlobalConfigSO> {
  FIELDS(GlobalConfigSO)
  std::vector<GlobalConfigData> dataArray;

  int GetInt(Global_Key id, int missing = 0) const;
};

// RollixGlobalConfig.h: what all levels need beside their records: the templates of all things, the pictures of the balls
// that the player has chosen, icons and some numbers. Its layout, Prefabs/Level/RollixGlobalConfig, fills it.
#pragma once
#include "framework/core/Singleton.h"
#include "level/balls/BallSkin.h"
#include "level/config/LevelTemplates.h"

struct BallBreakConfig {
  FIELDS(BallBreakConfig)
  std::vector<Res<Sprite>> sprites;
  Color color;
  Res<Material> breakMaterial;
};

struct TargetIconConfig {
  FIELDS(TargetIconConfig)
  TargetType targetType = TargetType::ClearAll;
  BallStyle ballStyle{};
  Res<Sprite> icon;
};

struct PropConfigItem {
  FIELDS(PropConfigItem)
  ExtraPropType type = ExtraPropType::Slow;
  std::vector<Res<Sprite>> colors;
};

class RollixGlobalConfig : public SingletonMono<RollixGlobalConfig>, public BallSkin {
  FIELDS(RollixGlobalConfig)
  static inline int botDataIndex = 0;  // In a match this path is the computer's.
  int bombCounterTarget = 40;  // points that bring a bomb
  float gameRadius = 40;  // A ball that flies farther from the middle is lost.
  std::vector<SpritesBall> spritesBalls, ver2SpritesBalls, dragonSpriteBalls, dragonScalesBallSprites, spritesDiamondBalls,
      barrelBalls;
  std::vector<Res<Sprite>> dragonIconSprites, dragonScalesBallIconSprites;
  std::vector<Res<Sprite>> crytalLeft, crytalRight, crytalBottomLeft, crytalBottomRight;
  std::vector<BallBreakConfig> ballBreakConfigs, propellerBallBreakConfigs;
  std::vector<Color> aimColors;
  Color botColor, normalColor;  // of amounts that fly up
  std::vector<Res<Sprite>> aimColorSprites, ballChangeSprites;
  std::vector<Res<Sprite>> propellerNormalHeliSprites, propellerFlyHeliSprites, propellerBodySprites;
  Res<Material> normalMaterial, botMaterial;
  Map<std::string, float> dictCustomLines;  // widths
  std::string customeLineGalaxy = "18_Tex_Galaxy";
  RollixObject rollixObject;
  RollixFx rollixFx;
  Map<BossStyle, Ref<Object>> bossDict;
  Map<BallStyle, Ref<Object>> ballDict;  // templates of styles that have no field in rollixObject
  std::vector<TargetIconConfig> targetIconConfigs;
  Map<ExtraPropType, PropConfigItem> propConfig;

  // The template of a ball of this style, or of a cover. Null if there is none.
  Object* BallTemplate(BallStyle style) const;
  Object* ObstacleTemplate(ExtraObstacleType type) const { return rollixObject.extraObstacle.Find(type); }

  const std::vector<Res<Sprite>>& GetDragonScalesBallSprites(BallStyle style) const {
    return dragonScalesBallSprites.at(size_t(style)).sprites;
  }

  // ---- Icons. These return null if there is no such picture
  Res<Sprite> GetBallCollectionIcon(BallStyle style) const;  // of a color
  Res<Sprite> GetBallTargetCollection(BallStyle style) const;  // of anything that can be collected
  Res<Sprite> GetBallTargetCollectionInPvp(BallStyle style) const;
  Res<Sprite> GetTargetIcon(const LevelTargetInfo& target, bool isPvP) const;
  Res<Sprite> GetPropellerBodySprite(int colorIndex) const;
  Res<Material> GetBallBreakEffectMaterial(BallStyle color) const;  // for the pieces of a burst ball

  // ---- The balls that the player has chosen: see BallSkin.h
  void OnGameManagerFinishLoadData();  // The player's choice is known now.
  void UpdateBallSpritesByGameRemoteConfig();  // The server may want other pictures.

  void Awake() override;

 private:
  Res<Sprite> FindTargetIcon(TargetType type, BallStyle style) const;
  void OnInternetStatusChanged(bool online);
};

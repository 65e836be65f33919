// RollixGlobalConfig.h: what in-level code needs beside the level's record: templates of everything that is made in a level,
// the pictures of the chosen balls, icons and some numbers. Filled in by its layout, Prefabs/Level/RollixGlobalConfig.
#pragma once
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/LevelConfig.h"

// The frames of one ball colour.
struct SpritesBall {
  FIELDS(SpritesBall)
  std::string name;
  std::vector<Res<Sprite>> sprites;
};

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

struct DecoInfo {
  FIELDS(DecoInfo)
  AdornmentStyle id = AdornmentStyle::Tower;
  Res<Sprite> sprite;
  Ref<Object> prefab;
};

// Templates of covers.
struct ExtraObstacle {
  FIELDS(ExtraObstacle)
  Ref<Object> chain, vine, snow, ice;
};

// Templates of objects; those that are not drawn yet are none.
struct RollixObject {
  FIELDS(RollixObject)
  Ref<Object> path, ballHolder, TNTBombBall, bombBooster, hammerBooster, coinBall, hole, prop, normalBall, grassBall, sandBall,
      stone, blastFairyBall, circleBall, discolourBall, diamondBall, lavaBall, cloudBall, bubbleBall, boomerangBall, gainBombBall,
      coloursBall, randomBall, gainRocketBall, shellBall, octopusBall, arrowBall, barrel, boneycombBall, ghostBall, crystalBall,
      thunderBall;
  ExtraObstacle extraObstacle;
  Ref<Object> comboBoomerangRocket, gunHolder, gunGoldMining, slideLine, ballBreakNormal, deco, bugBall, thunderBullet, startGate,
      endGate;
  std::vector<DecoInfo> decoList;
  Ref<Object> mapItem;

  const DecoInfo* GetDeco(AdornmentStyle id) const;
};

// Templates of effects.
struct RollixFx {
  FIELDS(RollixFx)
  Ref<Object> bossDie, bossDie2, explosiveEndGame, holeWarningFx, shootFx, bombExplosive, FillBombFx, BombBoosterCreateFx,
      BombSpawnedFx, AceClearTxt, GapClearTxt, ComboTxt;
  std::vector<Ref<Object>> changeFx;
};

class RollixGlobalConfig : public SingletonMono<RollixGlobalConfig> {
  FIELDS(RollixGlobalConfig)
  static inline int botDataIndex = 0;  // the bot's path
  int bombCounterTarget = 40;
  float gameRadius = 40;               // a ball that flies farther is lost
  std::vector<SpritesBall> spritesBalls, ver2SpritesBalls, dragonSpriteBalls, dragonScalesBallSprites, spritesDiamondBalls,
      barrelBalls;
  std::vector<Res<Sprite>> dragonIconSprites, dragonScalesBallIconSprites;
  std::vector<Res<Sprite>> crytalLeft, crytalRight, crytalBottomLeft, crytalBottomRight;
  std::vector<BallBreakConfig> ballBreakConfigs, propellerBallBreakConfigs;
  std::vector<Color> aimColors;
  Color botColor, normalColor;         // of amounts that fly up
  std::vector<Res<Sprite>> aimColorSprites, ballChangeSprites;
  std::vector<Res<Sprite>> propellerNormalHeliSprites, propellerFlyHeliSprites, propellerBodySprites;
  Res<Material> normalMaterial, botMaterial;
  Map<std::string, float> dictCustomLines;  // widths
  std::string customeLineGalaxy = "18_Tex_Galaxy";
  RollixObject rollixObject;
  RollixFx rollixFx;
  Map<BossStyle, Ref<Object>> bossDict;
  Map<BallStyle, Ref<Object>> ballDict;  // of styles that have no place in rollixObject
  std::vector<TargetIconConfig> targetIconConfigs;
  Map<ExtraPropType, PropConfigItem> propConfig;

  // ---- Of the balls that the player has chosen
  std::vector<SpritesBall> currentSpriteBalls;
  std::vector<Res<Sprite>> ballCollectionIcons;
  Res<Sprite> clearAllBallIcon;
  std::vector<Res<Material>> ballBreakEffectMaterials;

  // The template of a style's ball, or of a cover; none when there is none.
  Object* BallTemplate(BallStyle style) const;
  Object* ObstacleTemplate(ExtraObstacleType type) const;

  const std::vector<Res<Sprite>>& GetBallSprites(int color) const { return currentSpriteBalls.at(size_t(color)).sprites; }
  const std::vector<Res<Sprite>>& GetDragonScalesBallSprites(BallStyle style) const {
    return dragonScalesBallSprites.at(size_t(style)).sprites;
  }
  int BallSpriteCount() const;  // frames of a ball's roll

  // These give none when there is none.
  Res<Sprite> GetBallCollectionIcon(BallStyle style) const;
  Res<Sprite> GetBallTargetCollection(BallStyle style) const;
  Res<Sprite> GetBallTargetCollectionInPvp(BallStyle style) const;
  Res<Sprite> GetTargetIcon(const LevelTargetInfo& target, bool isPvP) const;
  Res<Material> GetBallBreakEffectMaterial(BallStyle style) const;
  Res<Sprite> GetPropellerBodySprite(int colorIndex) const;

  // Where their pictures are missing, as on a new phone, they are fetched, and the classic ones stand in.
  void SetNormalBallData(int ballGroupIndex);
  void CheckNormalBallData();  // they may have come; asked where no ball is seen
  void OnGameManagerFinishLoadData();
  void UpdateBallSpritesByGameRemoteConfig();

  void Awake() override;

 private:
  Res<Sprite> FindTargetIcon(TargetType type, BallStyle style) const;
  void OnInternetStatusChanged(bool online);

  int missingBalls = 0;  // chosen, but the classic ones stand in; 0: none
  Map<BallStyle, Ref<Object>> rollixObjectDict;
  Map<ExtraObstacleType, Ref<Object>> obstacleDict;
};

// RollixGlobalConfig.h: what all levels need beside their records: templates of everything that is made in a level, the pictures of the
// balls that the player has chosen, icons and some numbers. Its layout, Prefabs/Level/RollixGlobalConfig, fills it.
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

// Templates of objects. Those that aren't drawn yet are null.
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

  // ---- Looks of the balls that the player has chosen
  std::vector<SpritesBall> currentSpriteBalls;
  std::vector<Res<Sprite>> ballCollectionIcons;
  Res<Sprite> clearAllBallIcon;
  std::vector<Res<Material>> ballBreakEffectMaterials;

  // The template of a ball of this style, or of a cover. Null if there is none.
  Object* BallTemplate(BallStyle style) const;
  Object* ObstacleTemplate(ExtraObstacleType type) const;

  const std::vector<Res<Sprite>>& GetBallSprites(int color) const { return currentSpriteBalls.at(size_t(color)).sprites; }
  const std::vector<Res<Sprite>>& GetDragonScalesBallSprites(BallStyle style) const {
    return dragonScalesBallSprites.at(size_t(style)).sprites;
  }
  int BallSpriteCount() const;  // frames of a ball's roll

  // These return null if there is no such picture.
  Res<Sprite> GetBallCollectionIcon(BallStyle style) const;
  Res<Sprite> GetBallTargetCollection(BallStyle style) const;
  Res<Sprite> GetBallTargetCollectionInPvp(BallStyle style) const;
  Res<Sprite> GetTargetIcon(const LevelTargetInfo& target, bool isPvP) const;
  Res<Material> GetBallBreakEffectMaterial(BallStyle style) const;
  Res<Sprite> GetPropellerBodySprite(int colorIndex) const;

  // The player has chosen this set of balls. If its pictures aren't on the device yet, they are fetched, and the classic balls are shown
  // until then.
  void SetNormalBallData(int ballGroupIndex);
  // Takes the pictures that were missing if they have come. To be called while no ball is seen.
  void CheckNormalBallData();
  void OnGameManagerFinishLoadData();
  void UpdateBallSpritesByGameRemoteConfig();

  void Awake() override;

 private:
  Res<Sprite> FindTargetIcon(TargetType type, BallStyle style) const;
  void OnInternetStatusChanged(bool online);

  int missingBalls = 0;  // The chosen set of balls whose pictures are still missing, or 0.
  Map<BallStyle, Ref<Object>> rollixObjectDict;
  Map<ExtraObstacleType, Ref<Object>> obstacleDict;
};

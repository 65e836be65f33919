// RollixGlobalConfig.cpp: finds templates by the styles of records, and pictures by the balls that the player has chosen.
#include "gameplay/session/RollixGlobalConfig.h"

#include "config/remote/GameRemoteConfig.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/GameplayConfigs.h"
#include "online/transport/InternetChecker.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

// Answers two kinds of question for a level: which template a style is built from, and which
// picture or material shows it. Awake turns the separate template fields into two maps, which
// BallTemplate and ObstacleTemplate then read. The player's look lives in four fields that
// SetNormalBallData fills from one set of balls; the icon and material getters try that look or a
// dragon list first and then fall back to the configured tables. A set with missing pictures is
// remembered in missingBalls, so that a later CheckNormalBallData can try it again.
FIELDS_OF(SpritesBall, name, sprites)
FIELDS_OF(BallBreakConfig, sprites, color, breakMaterial)
FIELDS_OF(TargetIconConfig, targetType, ballStyle, icon)
FIELDS_OF(PropConfigItem, type, colors)
FIELDS_OF(DecoInfo, id, sprite, prefab)
FIELDS_OF(ExtraObstacle, Optional(chain), Optional(vine), Optional(snow), Optional(ice))
FIELDS_OF(RollixObject, path, ballHolder, Optional(TNTBombBall), Optional(bombBooster), Optional(hammerBooster), Optional(coinBall),
          Optional(hole), Optional(prop), normalBall, Optional(grassBall), Optional(sandBall), Optional(stone),
          Optional(blastFairyBall), Optional(circleBall), Optional(discolourBall), Optional(diamondBall), Optional(lavaBall),
          Optional(cloudBall), Optional(bubbleBall), Optional(boomerangBall), Optional(gainBombBall), Optional(coloursBall),
          Optional(randomBall), Optional(gainRocketBall), Optional(shellBall), Optional(octopusBall), Optional(arrowBall),
          Optional(barrel), Optional(boneycombBall), Optional(ghostBall), Optional(crystalBall), Optional(thunderBall),
          extraObstacle, Optional(comboBoomerangRocket), gunHolder, Optional(gunGoldMining), Optional(slideLine),
          Optional(ballBreakNormal), Optional(deco), Optional(bugBall), Optional(thunderBullet), startGate, endGate, decoList,
          Optional(mapItem))
FIELDS_OF(RollixFx, Optional(bossDie), Optional(bossDie2), Optional(explosiveEndGame), Optional(holeWarningFx), Optional(shootFx),
          Optional(bombExplosive), Optional(FillBombFx), Optional(BombBoosterCreateFx), Optional(BombSpawnedFx),
          Optional(AceClearTxt), Optional(GapClearTxt), Optional(ComboTxt), changeFx)
FIELDS_OF(RollixGlobalConfig, bombCounterTarget, gameRadius, spritesBalls, ver2SpritesBalls, dragonSpriteBalls,
          dragonScalesBallSprites, spritesDiamondBalls, barrelBalls, dragonIconSprites, dragonScalesBallIconSprites, crytalLeft,
          crytalRight, crytalBottomLeft, crytalBottomRight, ballBreakConfigs, propellerBallBreakConfigs, Optional(botColor),
          Optional(normalColor), aimColors, aimColorSprites, ballChangeSprites, propellerNormalHeliSprites, propellerFlyHeliSprites,
          propellerBodySprites, normalMaterial, botMaterial, dictCustomLines, customeLineGalaxy, rollixObject, rollixFx, bossDict,
          ballDict, targetIconConfigs, propConfig)

const DecoInfo* RollixObject::GetDeco(AdornmentStyle id) const {
  // The first entry with this id wins. The result points into decoList itself, so it holds only as
  // long as that list isn't changed.
  for (const DecoInfo& deco : decoList)
    if (deco.id == id) return &deco;
  return nullptr;
}

void RollixGlobalConfig::Awake() {
  const RollixObject& from = rollixObject;
  // Several styles share a template: the seven colours use normalBall, and both lavas, clouds and
  // barrels use one each. The template alone therefore doesn't tell which style was asked for.
  rollixObjectDict = {
      {BallStyle::Bomb, from.bombBooster},
      {BallStyle::Coin, from.coinBall},
      {BallStyle::Orange, from.normalBall},
      {BallStyle::Yellow, from.normalBall},
      {BallStyle::Blue, from.normalBall},
      {BallStyle::Red, from.normalBall},
      {BallStyle::Green, from.normalBall},
      {BallStyle::Purple, from.normalBall},
      {BallStyle::White, from.normalBall},
      {BallStyle::Sprite, from.blastFairyBall},
      {BallStyle::Stone, from.stone},
      {BallStyle::Grass, from.grassBall},
      {BallStyle::GainBomb, from.gainBombBall},
      {BallStyle::Sand, from.sandBall},
      {BallStyle::CircleBall, from.circleBall},
      {BallStyle::Discolour, from.discolourBall},
      {BallStyle::Diamonds, from.diamondBall},
      {BallStyle::Lava, from.lavaBall},
      {BallStyle::Lava2, from.lavaBall},
      {BallStyle::Cloud, from.cloudBall},
      {BallStyle::WhiteCloud, from.cloudBall},
      {BallStyle::Bubble, from.bubbleBall},
      {BallStyle::Thunder, from.thunderBall},
      {BallStyle::Shell, from.shellBall},
      {BallStyle::OctopusBall, from.octopusBall},
      {BallStyle::GainRocket, from.gainRocketBall},
      {BallStyle::ColoursBall, from.coloursBall},
      {BallStyle::Random, from.randomBall},
      {BallStyle::FairyRandom, from.blastFairyBall},
      {BallStyle::Arrow, from.arrowBall},
      {BallStyle::Barrel, from.barrel},
      {BallStyle::Barrel2, from.barrel},
      {BallStyle::Honeycomb, from.boneycombBall},
      {BallStyle::Ghost, from.ghostBall},
      {BallStyle::Crystall, from.crystalBall},
      {BallStyle::Bommerang, from.boomerangBall},
  };
  // This has to follow the assignment above, which replaces the whole map and would drop these
  // entries.
  for (const auto& [style, ball] : ballDict) rollixObjectDict.Set(style, ball);
  const ExtraObstacle& covers = from.extraObstacle;
  // Both layer counts of a chain or a vine lead to the same template, so the number of layers
  // can't be read from it.
  obstacleDict = {
      {ExtraObstacleType::ChainOneLayer, covers.chain}, {ExtraObstacleType::ChainTowLayer, covers.chain},
      {ExtraObstacleType::VineTowLayer, covers.vine},   {ExtraObstacleType::VineOneLayer, covers.vine},
      {ExtraObstacleType::Snow, covers.snow},           {ExtraObstacleType::Ice, covers.ice},
  };
  // Gives GetBallSprites something to read before a set has been chosen.
  currentSpriteBalls = spritesBalls;
  InternetChecker::OnInternetStatusChanged.Add(this, &RollixGlobalConfig::OnInternetStatusChanged);
  GameRemoteConfig::OnBallVersion.Add(this, &RollixGlobalConfig::UpdateBallSpritesByGameRemoteConfig);
}

Object* RollixGlobalConfig::BallTemplate(BallStyle style) const { return rollixObjectDict.Get(style); }
Object* RollixGlobalConfig::ObstacleTemplate(ExtraObstacleType type) const { return obstacleDict.Get(type); }

// Looks at the first colour only, so the other colours need as many frames for the number to fit
// them too. It is 0 while there are no sprites.
int RollixGlobalConfig::BallSpriteCount() const {
  return currentSpriteBalls.empty() ? 0 : int(currentSpriteBalls[0].sprites.size());
}

// ---- The player's skin of the balls

void RollixGlobalConfig::SetNormalBallData(int ballGroupIndex) {
  const BallGroupInfor* group = BallConfig::I->GetConfig(ballGroupIndex);
  if (group && group->isDownloadData) BallConfig::fetchPictures(group->atlasName);
  // 0 means that nothing is missing, and is also the index of the fallback set. If set 3 is
  // incomplete, missingBalls becomes 3 and set 0 is shown; an unknown index shows set 0 as well,
  // but leaves 0 here, so it isn't tried again.
  missingBalls = group && !group->HasAllSprites() ? ballGroupIndex : 0;
  if (!group || missingBalls) group = BallConfig::I->GetConfig(0);
  // Without a set 0 the previous look stays as it was.
  if (!group) return;
  // These four change together, so that balls, icons and burst materials come from the same set.
  currentSpriteBalls = group->ballSprites;
  ballCollectionIcons = group->ballIconSprites;
  clearAllBallIcon = group->clearAllBallSprite;
  ballBreakEffectMaterials = group->ballBreakEffectMaterials;
}

// Runs the whole choice again with the remembered index. If pictures are still missing, set 0
// stays and the index is kept for the next call.
void RollixGlobalConfig::CheckNormalBallData() {
  if (missingBalls) SetNormalBallData(missingBalls);
}

void RollixGlobalConfig::OnInternetStatusChanged(bool online) {
  // Only fetches; the look is changed later by CheckNormalBallData. The config needs no null
  // check, because missingBalls is set only for an index whose config was found.
  if (online && missingBalls) BallConfig::fetchPictures(BallConfig::I->GetConfig(missingBalls)->atlasName);
}

void RollixGlobalConfig::OnGameManagerFinishLoadData() {
  if (GameData::I) SetNormalBallData(GameData::I->BallGroupIndex());
}

void RollixGlobalConfig::UpdateBallSpritesByGameRemoteConfig() {
  if (!GameRemoteConfig::IsInstanceValid()) return;
  // Replaces the sprites alone; icons and burst materials stay those of the current set. An empty
  // ver2 list counts as no ver2, and the player's own set is applied instead.
  if (GameRemoteConfig::I->BallVersion() == "ver2" && !ver2SpritesBalls.empty()) currentSpriteBalls = ver2SpritesBalls;
  else OnGameManagerFinishLoadData();
}

// ---- Icons and materials

// Null if the list doesn't have a picture for each color.
static Res<Sprite> OfColor(const std::vector<Res<Sprite>>& icons, BallStyle style) {
  // The style's value serves as the index. The length test is for the whole list: if it is one
  // picture short, even colours that have one get null.
  return IsColor(style) && icons.size() >= COLOR_COUNT ? icons[size_t(style)] : nullptr;
}

Res<Sprite> RollixGlobalConfig::FindTargetIcon(TargetType type, BallStyle style) const {
  for (const TargetIconConfig& config : targetIconConfigs)
    if (config.targetType == type && config.ballStyle == style) return config.icon;
  return nullptr;
}

Res<Sprite> RollixGlobalConfig::GetBallCollectionIcon(BallStyle style) const { return OfColor(ballCollectionIcons, style); }

// Styles that aren't colours get no icon from the set, so they go straight to the configured
// table.
Res<Sprite> RollixGlobalConfig::GetBallTargetCollection(BallStyle style) const {
  Res<Sprite> icon = GetBallCollectionIcon(style);
  return icon ? icon : FindTargetIcon(TargetType::Collect, style);
}

// Uses the dragon icons whatever set the player has chosen.
Res<Sprite> RollixGlobalConfig::GetBallTargetCollectionInPvp(BallStyle style) const {
  Res<Sprite> icon = OfColor(dragonIconSprites, style);
  return icon ? icon : FindTargetIcon(TargetType::Collect, style);
}

Res<Sprite> RollixGlobalConfig::GetTargetIcon(const LevelTargetInfo& target, bool isPvP) const {
  Res<Sprite> icon;
  if (target.type == TargetType::Collect) {
    // The instance is tested before it is read. Once the dragon list is picked, a colour it can't
    // serve falls through to the table, not to the player's own icons.
    const bool areDragonBalls = isPvP && !dragonScalesBallIconSprites.empty() && GameManager::IsInstanceValid() &&
                                GameManager::I->useDragonBallInPvp;
    icon = OfColor(areDragonBalls ? dragonScalesBallIconSprites : ballCollectionIcons, target.subType);
  } else if (target.type == TargetType::ClearAll) {
    icon = clearAllBallIcon;
  }
  // Target types other than the two above come here with a null icon, so the table alone decides.
  return icon ? icon : FindTargetIcon(target.type, target.subType);
}

Res<Material> RollixGlobalConfig::GetBallBreakEffectMaterial(BallStyle style) const {
  Res<Material> material;
  // An empty list or a null entry leads to ballBreakConfigs. A list that isn't empty must reach as
  // far as this style, since at() throws beyond its end.
  if (!ballBreakEffectMaterials.empty()) material = ballBreakEffectMaterials.at(size_t(style));
  return material ? material : ballBreakConfigs.at(size_t(style)).breakMaterial;
}

Res<Sprite> RollixGlobalConfig::GetPropellerBodySprite(int colorIndex) const {
  // The test for negative numbers must come before the cast to size_t, which would turn -1 into a
  // huge index. With three pictures, 0 to 2 are known, and 3 gives null.
  const bool isKnown = colorIndex >= 0 && colorIndex < int(propellerBodySprites.size());
  return isKnown ? propellerBodySprites[size_t(colorIndex)] : nullptr;
}

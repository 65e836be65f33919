// RollixGlobalConfig.cpp: finds templates and icons by the styles that records name.
#include "level/config/RollixGlobalConfig.h"

#include "config/remote/GameRemoteConfig.h"
#include "level/balls/BallStyle.h"
#include "player/GameData.h"
#include "services/server/InternetChecker.h"
#include "startup/GameManager.h"

// Answers which template, icon or material belongs to a style, from tables that the layout fills.
// Icons are looked up in steps: first in a list with one picture for each color, then among
// targetIconConfigs, and null is the last answer. It also picks the set of ball pictures: the
// layout's first set at the start, later the player's group or the server's version, as the events
// for them arrive.
FIELDS_OF(BallBreakConfig, sprites, color, breakMaterial)
FIELDS_OF(TargetIconConfig, targetType, ballStyle, icon)
FIELDS_OF(PropConfigItem, type, colors)
FIELDS_OF(RollixGlobalConfig, bombCounterTarget, gameRadius, spritesBalls, ver2SpritesBalls, dragonSpriteBalls,
          dragonScalesBallSprites, spritesDiamondBalls, barrelBalls, dragonIconSprites, dragonScalesBallIconSprites, crytalLeft,
          crytalRight, crytalBottomLeft, crytalBottomRight, ballBreakConfigs, propellerBallBreakConfigs, Optional(botColor),
          Optional(normalColor), aimColors, aimColorSprites, ballChangeSprites, propellerNormalHeliSprites, propellerFlyHeliSprites,
          propellerBodySprites, normalMaterial, botMaterial, dictCustomLines, customeLineGalaxy, rollixObject, rollixFx, bossDict,
          ballDict, targetIconConfigs, propConfig)

void RollixGlobalConfig::Awake() {
  currentSpriteBalls = spritesBalls;
  InternetChecker::OnInternetStatusChanged.Add(this, &RollixGlobalConfig::OnInternetStatusChanged);
  GameRemoteConfig::OnBallVersion.Add(this, &RollixGlobalConfig::UpdateBallSpritesByGameRemoteConfig);
}

Object* RollixGlobalConfig::BallTemplate(BallStyle style) const {
  // An entry in ballDict goes before the field in rollixObject. This holds for an empty entry too:
  // it gives null, and FindBall isn't asked.
  const Ref<Object>* listed = ballDict.Find(style);
  return listed ? listed->Get() : rollixObject.FindBall(style);
}

// ---- The balls that the player has chosen

void RollixGlobalConfig::OnInternetStatusChanged(bool online) {
  if (online) FetchMissing();
}

void RollixGlobalConfig::OnGameManagerFinishLoadData() {
  if (GameData::I) SetNormalBallData(GameData::I->BallGroupIndex());
}

void RollixGlobalConfig::UpdateBallSpritesByGameRemoteConfig() {
  if (!GameRemoteConfig::IsInstanceValid()) return;
  // The server's "ver2" goes before the player's choice, but only if the layout has those
  // pictures. With any other version the player's group is applied again.
  if (GameRemoteConfig::I->BallVersion() == "ver2" && !ver2SpritesBalls.empty()) currentSpriteBalls = ver2SpritesBalls;
  else OnGameManagerFinishLoadData();
}

// ---- Icons and materials

// Null if the list doesn't have a picture for each color.
static Res<Sprite> OfColor(const std::vector<Res<Sprite>>& icons, BallStyle style) {
  // The style's value is the index, so colors have to be numbered from 0 up to below COLOR_COUNT.
  // A shorter list isn't used at all, not even for the colors it has.
  return IsColor(style) && icons.size() >= COLOR_COUNT ? icons[size_t(style)] : nullptr;
}

Res<Sprite> RollixGlobalConfig::FindTargetIcon(TargetType type, BallStyle style) const {
  // Both type and style have to match, and the first such entry wins. Entries for ClearAll
  // therefore need the same ballStyle as the target's subType.
  for (const TargetIconConfig& config : targetIconConfigs)
    if (config.targetType == type && config.ballStyle == style) return config.icon;
  return nullptr;
}

Res<Sprite> RollixGlobalConfig::GetBallCollectionIcon(BallStyle style) const { return OfColor(ballCollectionIcons, style); }

Res<Sprite> RollixGlobalConfig::GetBallTargetCollection(BallStyle style) const {
  Res<Sprite> icon = GetBallCollectionIcon(style);
  // Stone, for example, isn't a color, so the first lookup gives null and the entry for Collect
  // and Stone decides.
  return icon ? icon : FindTargetIcon(TargetType::Collect, style);
}

Res<Sprite> RollixGlobalConfig::GetBallTargetCollectionInPvp(BallStyle style) const {
  Res<Sprite> icon = OfColor(dragonIconSprites, style);
  return icon ? icon : FindTargetIcon(TargetType::Collect, style);
}

Res<Sprite> RollixGlobalConfig::GetTargetIcon(const LevelTargetInfo& target, bool isPvP) const {
  Res<Sprite> icon;
  if (target.type == TargetType::Collect) {
    // Dragon pictures need a match, a filled list and the game's flag. The instance is checked
    // before the flag is read from it.
    const bool areDragonBalls = isPvP && !dragonScalesBallIconSprites.empty() && GameManager::IsInstanceValid() &&
                                GameManager::I->useDragonBallInPvp;
    icon = OfColor(areDragonBalls ? dragonScalesBallIconSprites : ballCollectionIcons, target.subType);
  } else if (target.type == TargetType::ClearAll) {
    icon = clearAllBallIcon;
  }
  return icon ? icon : FindTargetIcon(target.type, target.subType);
}

Res<Material> RollixGlobalConfig::GetBallBreakEffectMaterial(BallStyle color) const {
  Res<Material> material;
  // A filled list has to reach to this color, because at() throws beyond the end. Only an empty
  // list, or an empty place in it, leads on to ballBreakConfigs, which then needs an entry for the
  // color.
  if (!ballBreakEffectMaterials.empty()) material = ballBreakEffectMaterials.at(size_t(color));
  return material ? material : ballBreakConfigs.at(size_t(color)).breakMaterial;
}

Res<Sprite> RollixGlobalConfig::GetPropellerBodySprite(int colorIndex) const {
  // The sign is checked before the cast, since -1 as size_t would be a huge index.
  const bool isKnown = colorIndex >= 0 && colorIndex < int(propellerBodySprites.size());
  return isKnown ? propellerBodySprites[size_t(colorIndex)] : nullptr;
}

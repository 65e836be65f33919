// GameplayConfigs.cpp: looks up entries of the tables for all levels.
#include "gameplay/session/GameplayConfigs.h"

#include "engine/core/Log.h"

// Searches the tables by id, name, type or style, and works out scores from what it finds. Nearly
// all lookups go through FindIf, which takes the first entry that fits, so an earlier duplicate
// hides a later one. What a missing entry means is up to each caller: null, a score of 0, a given
// number or the first gate. For downloaded sets of balls, ClearBallSpriteForDLC makes empty
// places, AddSpriteByBallSpritePath fills them one by one, and HasAllSprites tells when none is
// left empty.
ENUM_NAMES(LayerType)
ENUM_NAMES(Global_Key)

FIELDS_OF(BallSpritePath, spritePath, textureNames)
FIELDS_OF(BallGroupInfor, ballGroupId, useInNormalMode, isDownloadData, ballName, atlasName, levelUnlock,
          ballIconInCollectionSprite, animationNameInUI, headData, ballSprites, ballSpritePaths, ballIconSprites,
          clearAllBallSprite, ballBreakEffectMaterials)
FIELDS_OF(BallConfig, ballGroupInfors, useInCollectionBallIndexs)
FIELDS_OF(BoosterScore, Type, Score)
FIELDS_OF(EnergyBoosterScore, Type, Score)
FIELDS_OF(ScoreEarnConfig, comboBaseScore, shootOnBossScore, coinScore, boosterScore, energyBstScore)
FIELDS_OF(ColorGradient, topLeft, topRight, bottomLeft, bottomRight)
FIELDS_OF(ComboFxConfigItem, under1Gradient, under2VertexColor, above1VertexColor, above2Gradient)
FIELDS_OF(ComboFxConfig, listConfig)
FIELDS_OF(GameLayerConfig, configDict)
FIELDS_OF(GateConfigItem, bgName, sprite1, sprite2, startSprite)
FIELDS_OF(GateConfigs, gateHoleConfigs)
FIELDS_OF(ThemeConfig, mapStyle, background, music, matchPitch, adornmentSprites)
FIELDS_OF(ThemeConfigList, themes)
FIELDS_OF(GlobalConfigData, id, value_int, value_string, value_int_array)
FIELDS_OF(GlobalConfigSO, dataArray)

// Null if no entry fits.
template <class T, class F>
static const T* FindIf(const std::vector<T>& list, F fits) {
  auto found = std::find_if(list.begin(), list.end(), fits);
  // Points into the list itself, so the result is valid only until the list grows or is replaced.
  return found == list.end() ? nullptr : &*found;
}

// ---- Sets of balls

void BallGroupInfor::AddSpriteByBallSpritePath(const std::string& spritePath, const std::string& textureName, Res<Sprite> sprite) {
  const BallSpritePath* path = FindIf(ballSpritePaths, [&](const auto& each) { return each.spritePath == spritePath; });
  if (!path) return;
  const std::string* name = FindIf(path->textureNames, [&](const auto& each) { return each == textureName; });
  if (!name) return;
  // The distance from the start of a list is the index. It serves for ballSprites as well, because
  // both lists have the same order of colors and frames.
  const size_t color = size_t(path - ballSpritePaths.data());
  const size_t frame = size_t(name - path->textureNames.data());
  // The places must exist already, which ClearBallSpriteForDLC sees to; otherwise at() throws.
  Res<Sprite>& place = ballSprites.at(color).sprites.at(frame);
  // Only reports the double; the new sprite still replaces the old one.
  if (place) Log::Error("Sprite Path " + spritePath + " with textureName " + textureName + " has Sprite");
  place = sprite;
}

bool BallGroupInfor::HasAllSprites() const {
  const auto isWhole = [](const SpritesBall& color) { return std::ranges::count(color.sprites, nullptr) == 0; };
  // A set without any colors is not complete, though all_of alone would say so.
  return !ballSprites.empty() && std::ranges::all_of(ballSprites, isWhole);
}

const BallGroupInfor* BallConfig::GetConfig(int groupId) const {
  return FindIf(ballGroupInfors, [&](const auto& group) { return group.ballGroupId == groupId; });
}

const BallGroupInfor* BallConfig::GetConfigByListIndex(int index) const {
  // The test for negative numbers must come before the cast, which would turn -1 into a huge
  // index.
  return index >= 0 && index < ListInfoCount() ? &ballGroupInfors[size_t(index)] : nullptr;
}

const BallGroupInfor* BallConfig::GetConfigByAtlasName(const std::string& atlasName) const {
  return FindIf(ballGroupInfors, [&](const auto& group) { return group.atlasName == atlasName; });
}

std::vector<const BallGroupInfor*> BallConfig::GetHasDownloadConfigs() const {
  // These point into ballGroupInfors, so they must not be kept beyond a change of that list.
  std::vector<const BallGroupInfor*> groups;
  for (const BallGroupInfor& group : ballGroupInfors)
    if (group.isDownloadData && group.useInNormalMode) groups.push_back(&group);
  return groups;
}

void BallConfig::ClearBallSpriteForDLC() {
  for (BallGroupInfor& group : ballGroupInfors) {
    if (!group.isDownloadData) continue;
    // Drops all old sprites and gives each path one color. Two paths with 8 texture names each
    // lead to 2 colors with 8 empty places.
    group.ballSprites.assign(group.ballSpritePaths.size(), {});
    for (size_t color = 0; color < group.ballSprites.size(); color++)
      group.ballSprites[color].sprites.resize(group.ballSpritePaths[color].textureNames.size());
  }
}

// ---- Scores

int ScoreEarnConfig::GetComboScore(int combo, bool hasFairy) const {
  // Without a fairy the score grows with the square of the combo: at a base of 10, a combo of 3
  // gives 90 and one of 4 gives 160. With a fairy each further combo adds the same 20.
  return hasFairy ? 2 * combo * comboBaseScore : combo * combo * comboBaseScore;
}

int ScoreEarnConfig::GetBoosterScore(BoosterType type) const {
  const BoosterScore* entry = FindIf(boosterScore, [&](const auto& each) { return each.Type == type; });
  // The table holds multiples: a Score of 5 at a base of 10 gives 50. A type without an entry
  // earns nothing.
  return entry ? entry->Score * comboBaseScore : 0;
}

int ScoreEarnConfig::GetEnergyScore(BallStyle type) const {
  const EnergyBoosterScore* entry = FindIf(energyBstScore, [&](const auto& each) { return each.Type == type; });
  return entry ? entry->Score * comboBaseScore : 0;
}

// ---- Looks and numbers

std::shared_ptr<ThemeConfig> ThemeConfigList::Find(MapStyle style) const {
  // Reads through each pointer, so the list must not hold null themes.
  const auto* theme = FindIf(themes, [&](const auto& each) { return each->mapStyle == style; });
  return theme ? *theme : nullptr;
}

int GlobalConfigSO::GetInt(Global_Key id, int missing) const {
  const GlobalConfigData* entry = FindIf(dataArray, [&](const auto& each) { return each.id == id; });
  // An entry whose value is 0 counts as found and gives 0, not the number for missing ones.
  return entry ? entry->value_int : missing;
}

const GateConfigItem* GateConfigs::Find(const std::string& bgName) const {
  for (const GateConfigItem& item : gateHoleConfigs)
    if (item.bgName == bgName) return &item;
  // The first entry stands in for an unknown background, so null comes back only from an empty
  // table.
  return gateHoleConfigs.empty() ? nullptr : &gateHoleConfigs[0];
}

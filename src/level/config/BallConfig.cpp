// BallConfig.cpp: finds sets of balls, and puts downloaded pictures into them.
#include "level/config/BallConfig.h"

#include "engine/core/Log.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Material.h"

// Lookups by id, position or atlas name return pointers into ballGroupInfors, which hold only
// until that vector is resized. For downloaded sets, ClearBallSpriteForDLC gives ballSprites the
// shape of ballSpritePaths, with empty places. AddSpriteByBallSpritePath then fills one place per
// call, and HasAllSprites tells whether none is empty any more. The two vectors are matched by
// index, first the color and then the frame.
FIELDS_OF(BallSpritePath, spritePath, textureNames)
FIELDS_OF(BallGroupInfor, ballGroupId, useInNormalMode, isDownloadData, ballName, atlasName, levelUnlock,
          ballIconInCollectionSprite, animationNameInUI, headData, ballSprites, ballSpritePaths, ballIconSprites,
          clearAllBallSprite, ballBreakEffectMaterials)
FIELDS_OF(BallConfig, ballGroupInfors, useInCollectionBallIndexs)

// ---- One set

void BallGroupInfor::AddSpriteByBallSpritePath(const std::string& spritePath, const std::string& textureName, Res<Sprite> sprite) {
  for (size_t color = 0; color < ballSpritePaths.size(); color++) {
    if (ballSpritePaths[color].spritePath != spritePath) continue;
    const std::vector<std::string>& names = ballSpritePaths[color].textureNames;
    const auto name = std::ranges::find(names, textureName);
    // Only the first color with this path is searched, and a name that it doesn't list is dropped
    // without a message.
    if (name == names.end()) return;
    // Both indexes come from ballSpritePaths, so ballSprites must already have the same shape, or
    // at() throws. With the names {a, b, c}, c goes to place 2.
    Res<Sprite>& place = ballSprites.at(color).sprites.at(size_t(name - names.begin()));
    if (place) Log::Error("Sprite Path " + spritePath + " with textureName " + textureName + " has Sprite");
    // A second picture for the same place is logged above, but still replaces the first.
    place = sprite;
    return;
  }
}

bool BallGroupInfor::HasAllSprites() const {
  const auto isWhole = [](const SpritesBall& color) { return std::ranges::count(color.sprites, nullptr) == 0; };
  // all_of is true for an empty list, so a set without colors has to be ruled out first.
  return !ballSprites.empty() && std::ranges::all_of(ballSprites, isWhole);
}

// ---- All sets

const BallGroupInfor* BallConfig::GetConfig(int groupId) const {
  const auto group = std::ranges::find(ballGroupInfors, groupId, &BallGroupInfor::ballGroupId);
  return group == ballGroupInfors.end() ? nullptr : &*group;
}

const BallGroupInfor* BallConfig::GetConfigByListIndex(int index) const {
  return index >= 0 && index < ListInfoCount() ? &ballGroupInfors[size_t(index)] : nullptr;
}

const BallGroupInfor* BallConfig::GetConfigByAtlasName(const std::string& atlasName) const {
  const auto group = std::ranges::find(ballGroupInfors, atlasName, &BallGroupInfor::atlasName);
  return group == ballGroupInfors.end() ? nullptr : &*group;
}

std::vector<const BallGroupInfor*> BallConfig::GetHasDownloadConfigs() const {
  std::vector<const BallGroupInfor*> groups;
  for (const BallGroupInfor& group : ballGroupInfors)
    if (group.isDownloadData && group.useInNormalMode) groups.push_back(&group);
  return groups;
}

void BallConfig::ClearBallSpriteForDLC() {
  for (BallGroupInfor& group : ballGroupInfors) {
    if (!group.isDownloadData) continue;
    // Replaces the colors as a whole, so sprites from an earlier download don't stay in their
    // places.
    group.ballSprites.assign(group.ballSpritePaths.size(), {});
    for (size_t color = 0; color < group.ballSprites.size(); color++)
      group.ballSprites[color].sprites.resize(group.ballSpritePaths[color].textureNames.size());
  }
}

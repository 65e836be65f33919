// BallSkin.cpp: takes the pictures of a set of balls, or fetches them.
#include "level/balls/BallSkin.h"

#include "level/config/BallConfig.h"
#include "level/config/RollixGlobalConfig.h"

// A chosen set that isn't complete is remembered in `missingSet` while set 0 is shown in its
// place, and CheckNormalBallData makes the same choice again later.
FIELDS_OF(SpritesBall, name, sprites)

void BallSkin::SetNormalBallData(int ballGroupIndex) {
  const BallGroupInfor* group = BallConfig::I->GetConfig(ballGroupIndex);
  if (group && group->isDownloadData) BallConfig::fetchPictures(group->atlasName);
  // If set 5 lacks sprites, this becomes 5 and set 0 is taken below. Once set 5 is complete, it
  // becomes 0.
  missingSet = group && !group->HasAllSprites() ? ballGroupIndex : 0;
  if (!group || missingSet) group = BallConfig::I->GetConfig(0);
  // Without a set 0 the former pictures stay.
  if (!group) return;
  currentSpriteBalls = group->ballSprites;
  ballCollectionIcons = group->ballIconSprites;
  clearAllBallIcon = group->clearAllBallSprite;
  ballBreakEffectMaterials = group->ballBreakEffectMaterials;
}

void BallSkin::CheckNormalBallData() {
  if (missingSet) SetNormalBallData(missingSet);
}

void BallSkin::FetchMissing() const {
  if (missingSet) BallConfig::fetchPictures(BallConfig::I->GetConfig(missingSet)->atlasName);
}

// The first color speaks for all.
int BallSkin::BallSpriteCount() const { return currentSpriteBalls.empty() ? 0 : int(currentSpriteBalls[0].sprites.size()); }

// BallSkin.h: the pictures of the balls that the player has chosen. If they aren't on the device yet, they are fetched, and
// the classic balls are shown until a moment at which no ball is seen.
#pragma once
#include <string>
#include <vector>

#include "engine/pictures/Sprite.h"
#include "engine/render/Material.h"

// The frames of one ball color.
struct SpritesBall {
  FIELDS(SpritesBall)
  std::string name;
  std::vector<Res<Sprite>> sprites;
};

class BallSkin {
 public:
  // ---- Each list has an entry for each color
  std::vector<SpritesBall> currentSpriteBalls;
  std::vector<Res<Sprite>> ballCollectionIcons;
  std::vector<Res<Material>> ballBreakEffectMaterials;
  Res<Sprite> clearAllBallIcon;  // stands for "clear all balls"

  void SetNormalBallData(int ballGroupIndex);  // The player has chosen this set of balls.
  // Takes the pictures that were missing if they have come. To be called while no ball is seen.
  void CheckNormalBallData();
  void FetchMissing() const;  // There is a network again.

  const std::vector<Res<Sprite>>& GetBallSprites(int color) const { return currentSpriteBalls.at(size_t(color)).sprites; }
  int BallSpriteCount() const;  // frames of a ball's roll

 private:
  int missingSet = 0;  // the set that the player has chosen, while its pictures are missing; else 0
};

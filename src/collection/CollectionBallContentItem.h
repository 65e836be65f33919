// CollectionBallContentItem.h: a picture of a ball in a menu. It has the look that the player has chosen for the balls, or
// another one.
#pragma once
#include "engine/scene/Component.h"
#include "level/balls/BallColors.h"
#include "level/config/RollixGlobalConfig.h"

class Image;

class CollectionBallContentItem : public Component {
  FIELDS(CollectionBallContentItem)
  BallStyle ballStyle = NO_BALL;
  Ref<Image> ballImage;      // If the layout names none, it is the Image on the same object.
  int ballSpritesIndex = 0;  // Which picture of the rolling ball is shown; see UpdateBallImageByIndex.

  void UpdateBallImage() { UpdateBallImage(RollixGlobalConfig::I->currentSpriteBalls); }
  void UpdateBallImage(const std::vector<SpritesBall>& spritesBalls) { UpdateBallImageByIndex(spritesBalls, ballSpritesIndex); }
  // A rolling ball consists of up to 280 pictures. If this look has fewer of them, and `index` is too large for it, the
  // picture is shown that comes at the same time of the roll.
  void UpdateBallImageByIndex(const std::vector<SpritesBall>& spritesBalls, int index);

  void Awake() override;
};

// CollectionNormalBallDestroyEffect: a bursting ball, in the look that the player has chosen.
class CollectionNormalBallDestroyEffect : public Component {
  FIELDS(CollectionNormalBallDestroyEffect)
  BallStyle ballStyle = NO_BALL;
  std::vector<Ref<class ParticleSystem>> breakSystemRenerers;

  void UpdateMaterial();
};

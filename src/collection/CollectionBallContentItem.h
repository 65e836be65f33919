// CollectionBallContentItem.h: a still picture of a colour ball, in the look that the player has chosen or in another one.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/balls/BallColors.h"
#include "gameplay/session/RollixGlobalConfig.h"

class Image;

class CollectionBallContentItem : public Component {
  FIELDS(CollectionBallContentItem)
  BallStyle ballStyle = NO_BALL;
  Ref<Image> ballImage;      // its own one, unless told
  int ballSpritesIndex = 0;  // in a roll of 280 pictures; shorter ones show the one that lies there

  void UpdateBallImage() { UpdateBallImage(RollixGlobalConfig::I->currentSpriteBalls); }
  void UpdateBallImage(const std::vector<SpritesBall>& spritesBalls) { UpdateBallImageByIndex(spritesBalls, ballSpritesIndex); }
  void UpdateBallImageByIndex(const std::vector<SpritesBall>& spritesBalls, int index);

  void Awake() override;
};

// CollectionNormalBallDestroyEffect: a ball that bursts, in the look that the player has chosen.
class CollectionNormalBallDestroyEffect : public Component {
  FIELDS(CollectionNormalBallDestroyEffect)
  BallStyle ballStyle = NO_BALL;
  std::vector<Ref<class ParticleSystem>> breakSystemRenerers;

  void UpdateMaterial();
};

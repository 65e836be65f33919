// ChangeBallOfTutorialGunAnimation.h: gives the gun of a tutorial's animation the balls that the player has chosen, one
// colour after the other.
#pragma once
#include "engine/render/SpriteRenderer.h"

class ChangeBallOfTutorialGunAnimation : public Component {
  FIELDS(ChangeBallOfTutorialGunAnimation)
  Ref<SpriteRenderer> turorialFirstBallSpriteRenderer, tutorialSecondBallSpriteRenderer, changeBallSpriteRenderer;

  // Called by the clip at each change.
  void OnChangeBallInTutorialGunAnimation();
  void OnEnable() override;

 private:
  std::vector<Res<Sprite>> ballSprites;
  size_t currentIndex = 0;
};

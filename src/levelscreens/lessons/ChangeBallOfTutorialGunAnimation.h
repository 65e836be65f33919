// ChangeBallOfTutorialGunAnimation.h: for the gun in a lesson's clip. The clip swaps the gun's two balls again and again,
// and this component gives them another color each time. They look like the balls that the player has chosen.
#pragma once
#include "engine/render/SpriteRenderer.h"

class ChangeBallOfTutorialGunAnimation : public Component {
  FIELDS(ChangeBallOfTutorialGunAnimation)
  Ref<SpriteRenderer> turorialFirstBallSpriteRenderer, tutorialSecondBallSpriteRenderer, changeBallSpriteRenderer;

  void OnChangeBallInTutorialGunAnimation();  // The clip calls this at each swap.
  void OnEnable() override;

 private:
  std::vector<Res<Sprite>> ballSprites;  // one for each color
  size_t currentIndex = 0;  // the color of the second ball
};

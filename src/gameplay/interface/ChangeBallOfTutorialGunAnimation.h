// ChangeBallOfTutorialGunAnimation.h: gives the gun of a tutorial's animation the balls that the player has chosen, one
// colour after the other.
#pragma once
#include "engine/render/SpriteRenderer.h"

class ChangeBallOfTutorialGunAnimation : public Component {
  FIELDS(ChangeBallOfTutorialGunAnimation)
  Ref<SpriteRenderer> _turorialFirstBallSpriteRenderer, _tutorialSecondBallSpriteRenderer, _changeBallSpriteRenderer;

  // Called by the clip at each change.
  void OnChangeBallInTutorialGunAnimation();
  void OnEnable() override;

 private:
  void LoadSprites();
  std::vector<Res<Sprite>> _ballSprites;
  size_t _currentIndex = 0;
  int _currentBallGroupIndex = -1;
};

// ChangeBallOfTutorialGunAnimation.cpp: colors the balls in a lesson's clip.
#include "levelscreens/lessons/ChangeBallOfTutorialGunAnimation.h"

#include "level/config/RollixGlobalConfig.h"

// Collects one picture for each ball color when enabled, then moves two balls through that list,
// one step per call. The second ball of one call becomes the first of the next, and after the last
// picture the list starts over.
FIELDS_OF(ChangeBallOfTutorialGunAnimation, turorialFirstBallSpriteRenderer, tutorialSecondBallSpriteRenderer,
          Optional(changeBallSpriteRenderer))
METHODS_OF(ChangeBallOfTutorialGunAnimation, OnChangeBallInTutorialGunAnimation)

void ChangeBallOfTutorialGunAnimation::OnEnable() {
  constexpr int COLORS = 6;
  currentIndex = 0;
  ballSprites.clear();
  for (int color = 0; color < COLORS; color++) {
    const auto& frames = RollixGlobalConfig::I->GetBallSprites(color);
    // A color without pictures is skipped, so currentIndex is a place in this list and not always
    // a color.
    if (!frames.empty()) ballSprites.push_back(frames[0]);
  }
}

void ChangeBallOfTutorialGunAnimation::OnChangeBallInTutorialGunAnimation() {
  if (ballSprites.empty()) return;
  turorialFirstBallSpriteRenderer->sprite = ballSprites[currentIndex];
  currentIndex = (currentIndex + 1) % ballSprites.size();
  tutorialSecondBallSpriteRenderer->sprite = ballSprites[currentIndex];
  const auto& signs = RollixGlobalConfig::I->ballChangeSprites;
  if (!changeBallSpriteRenderer || signs.empty()) return;
  // The sign is one step ahead of the second ball. With 6 signs, index 4 gives sign 5, and index 5
  // gives sign 0.
  const size_t nextIndex = currentIndex + 1 < signs.size() ? currentIndex + 1 : 0;
  changeBallSpriteRenderer->sprite = signs[nextIndex];
}

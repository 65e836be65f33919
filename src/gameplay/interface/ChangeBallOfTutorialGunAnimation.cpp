/*
 * Steps two balls through the sprites of the colours, so that the second ball of one change is the
 * first ball of the next.
 */
#include "gameplay/interface/ChangeBallOfTutorialGunAnimation.h"

#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(ChangeBallOfTutorialGunAnimation, turorialFirstBallSpriteRenderer, tutorialSecondBallSpriteRenderer,
          Optional(changeBallSpriteRenderer))
METHODS_OF(ChangeBallOfTutorialGunAnimation, OnChangeBallInTutorialGunAnimation)

void ChangeBallOfTutorialGunAnimation::OnEnable() {
  constexpr int COLORS = 6;
  currentIndex = 0;
  ballSprites.clear();
  // A colour without frames is skipped, so an index into ballSprites need not be the colour's
  // number.
  for (int color = 0; color < COLORS; color++)
    if (const auto& frames = RollixGlobalConfig::I->GetBallSprites(color); !frames.empty()) ballSprites.push_back(frames[0]);
}

void ChangeBallOfTutorialGunAnimation::OnChangeBallInTutorialGunAnimation() {
  if (ballSprites.empty()) return;
  turorialFirstBallSpriteRenderer->sprite = ballSprites[currentIndex];
  // With six sprites, index 5 wraps to 0: the first ball shows sprite 5, the second sprite 0, and
  // the change takes changes[1] if there is one.
  currentIndex = (currentIndex + 1) % ballSprites.size();
  tutorialSecondBallSpriteRenderer->sprite = ballSprites[currentIndex];
  const auto& changes = RollixGlobalConfig::I->ballChangeSprites;
  if (changeBallSpriteRenderer && !changes.empty())
    changeBallSpriteRenderer->sprite = changes[currentIndex + 1 < changes.size() ? currentIndex + 1 : 0];
}

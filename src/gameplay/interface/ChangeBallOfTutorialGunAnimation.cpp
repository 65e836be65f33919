#include "gameplay/interface/ChangeBallOfTutorialGunAnimation.h"

#include "gameplay/session/RollixGlobalConfig.h"
#include "startup/records/GameData.h"

FIELDS_OF(ChangeBallOfTutorialGunAnimation, _turorialFirstBallSpriteRenderer, _tutorialSecondBallSpriteRenderer,
          Optional(_changeBallSpriteRenderer))
METHODS_OF(ChangeBallOfTutorialGunAnimation, OnChangeBallInTutorialGunAnimation)

void ChangeBallOfTutorialGunAnimation::OnEnable() {
  int group = GameData::I ? GameData::I->BallGroupIndex() : 0;
  if (_ballSprites.empty() || _currentBallGroupIndex != group) LoadSprites();
  _currentBallGroupIndex = group;
  _currentIndex = 0;
}

void ChangeBallOfTutorialGunAnimation::LoadSprites() {
  constexpr int COLORS = 6;
  _ballSprites.clear();
  for (int color = 0; color < COLORS; color++)
    if (const auto& frames = RollixGlobalConfig::I->GetBallSprites(color); !frames.empty()) _ballSprites.push_back(frames[0]);
}

void ChangeBallOfTutorialGunAnimation::OnChangeBallInTutorialGunAnimation() {
  if (_ballSprites.empty()) return;
  _turorialFirstBallSpriteRenderer->sprite = _ballSprites[_currentIndex];
  _currentIndex = (_currentIndex + 1) % _ballSprites.size();
  _tutorialSecondBallSpriteRenderer->sprite = _ballSprites[_currentIndex];
  const auto& changes = RollixGlobalConfig::I->ballChangeSprites;
  if (_changeBallSpriteRenderer && !changes.empty())
    _changeBallSpriteRenderer->sprite = changes[_currentIndex + 1 < changes.size() ? _currentIndex + 1 : 0];
}

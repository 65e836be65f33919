// ScoreBar.cpp: counts points, fills the bar, and drops stars onto it.
#include "levelscreens/hud/ScoreBar.h"

#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"

// Moves the text, the bar and the stars towards a score. A level begins with Clear and PlaceStars,
// and Show then takes each new score. The target and the number on screen are kept apart, so a
// score that arrives during the count goes on from what the player sees. Bar and stars share
// FilledPart, which takes the last star's score as a full bar.
FIELDS_OF(ScoreBar, scoreText, progressBar, stars)

void ScoreBar::Clear() {
  // No score from 0 up equals -1, so even a first score of 0 gets drawn.
  shownScore = -1;
  countedScore = 0;
  Tweens::Kill(progressBar.Get());
  progressBar->fillAmount = 0;
}

// The part of the bar that this score fills.
static float FilledPart(int score, const std::vector<int>& scoresForStars) {
  // With stars at 1000, 2000 and 4000, a score of 1000 fills a quarter, and more than 4000 stays
  // at 1. The max avoids a division by zero. The list must not be empty.
  return Clamp01(float(score) / float(std::max(1, scoresForStars.back())));
}

void ScoreBar::PlaceStars(const std::vector<int>& scoresForStars) {
  for (size_t i = 0; i < stars.size() && i < scoresForStars.size(); i++) {
    Object* slot = stars[i]->object->Parent();
    const float barWidth = slot->Parent()->Size().x;
    const float starWidth = slot->Size().x;
    const float place = FilledPart(scoresForStars[i], scoresForStars) * barWidth;
    // No star sticks out at the left end, and none by more than a quarter at the right one.
    slot->SetAnchoredPosition({Clamp(place, starWidth / 2, barWidth - starWidth / 4), slot->AnchoredPosition().y});
    stars[i]->SetActive(false);
  }
}

void ScoreBar::Show(int score, const std::vector<int>& scoresForStars, float seconds) {
  if (score == shownScore) return;
  shownScore = score;
  Tweens::Kill(scoreText.Get());
  // If the text has reached 120 on its way to 300 and 500 arrives, it counts from 120 to 500.
  Tweens::Value(scoreText.Get(), countedScore, score, seconds, [this](int counted) {
    countedScore = counted;
    scoreText->SetText(Text::Format("{0:N0}", counted));
  });
  if (scoresForStars.empty()) return;
  Tweens::Kill(progressBar.Get());
  Tweens::Field<&Image::fillAmount>(progressBar.Get(), FilledPart(score, scoresForStars), seconds);
  ShowStars(score, scoresForStars);
}

void ScoreBar::ShowStars(int score, const std::vector<int>& scoresForStars) {
  constexpr eSoundInfoType SOUNDS[] = {eSoundInfoType::play_star1, eSoundInfoType::play_star2, eSoundInfoType::play_star3};
  constexpr float START_SCALE = 2.2f, SECONDS = 0.3f;
  size_t newestStar = 0;  // from 1 on
  for (size_t i = 0; i < stars.size() && i < scoresForStars.size(); i++) {
    Object* star = stars[i]->object;
    const bool isEarned = score >= scoresForStars[i];
    // Only stars whose state changes go on, so an earned star doesn't drop again with each new
    // score.
    if (isEarned == star->ActiveSelf()) continue;
    star->SetActive(isEarned);
    if (!isEarned) continue;
    star->SetLocalScale(START_SCALE);
    Tweens::Scale(star, 1, SECONDS).SetEase(eEase::OutBack);
    newestStar = i + 1;
  }
  // Several stars at once make one sound, that of the highest: two new stars give newestStar 2 and
  // play SOUNDS[1].
  if (newestStar > 0) SoundController::I->PlaySound(SOUNDS[std::min(newestStar, std::size(SOUNDS)) - 1]);
}

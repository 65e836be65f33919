// ScoreBar.h: the score of a running level, and a bar that fills with it. Each star stands where the bar will end when the
// player earns it.
#pragma once
#include "engine/scene/Component.h"

class Image;
class Label;

class ScoreBar : public Component {
  FIELDS(ScoreBar)
  Ref<Label> scoreText;
  Ref<Image> progressBar;
  std::vector<Ref<Image>> stars;

  void Clear();  // for another level
  // `scoresForStars` are the scores that bring one star, two and three.
  void PlaceStars(const std::vector<int>& scoresForStars);
  // Lets the text count up to this score, and the bar fill with it. Without `scoresForStars` there are no stars, and no bar.
  void Show(int score, const std::vector<int>& scoresForStars, float seconds);

 private:
  void ShowStars(int score, const std::vector<int>& scoresForStars);
  int shownScore = -1;  // the score up to which the text counts
  int countedScore = 0;  // the number that the text shows now
};

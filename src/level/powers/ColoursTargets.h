// ColoursTargets.h: which balls a colours ball takes. The orb shoots at them one after the other, so some may have burst or
// changed their color before the last shot. This class remembers them, and tells which still count.
#pragma once
#include "level/balls/BallColors.h"
#include "level/balls/BallTarget.h"

class ColoursTargets {
 public:
  // The color that a colours ball takes if a ball of the style `hitBy` has hit it. Usually it is the color of that ball.
  static BallStyle ChooseColor(BallStyle hitBy);

  // All balls in sight that have this color.
  void TakeColor(BallStyle color);
  // The plain balls of the most frequent color, except those that another power is after.
  void TakeMostFrequent();
  // Those that are still there, and of the color that was to be taken.
  std::vector<BallTarget> Now() const;

 private:
  std::vector<BallTarget> balls;
  std::optional<BallStyle> targetStyle;  // none: they count whatever they become
};

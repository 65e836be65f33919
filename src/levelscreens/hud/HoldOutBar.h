// HoldOutBar.h: for levels that the player wins by holding out for some time. A figure walks along the bar, past marks with
// the seconds.
#pragma once
#include "engine/scene/Component.h"

class Image;
class Label;
class Sprite;

class HoldOutBar : public Component {
  FIELDS(HoldOutBar)
  Ref<Object> avatar;  // the figure
  Ref<Object> holeOn;  // glows at the end of the bar during the last seconds
  Ref<Object> livingWinEffectObject;
  Ref<Image> LivingProgress;
  std::vector<Ref<Image>> targetLivingNodes;  // the marks on the bar
  std::vector<Ref<Label>> targetLivingTimes;  // the seconds below each mark
  Res<Sprite> livingNodeActiveSprite, livingNodeDeactiveSprite;

  bool IsShown() const;
  void ResetUITargetLiving(int seconds);  // Shows the bar anew. The player has to hold out for so long.
  void Hide();
  void ShowTime(float remainingSeconds);
  void Celebrate();  // The level is won.

  // The seconds at which the marks stand on the bar of a level that lasts `seconds`. The last one is its end.
  //
  //   LivingNodes(90, 3)    30, 60, 90
  //   LivingNodes(90, 4)    15, 30, 60, 90   if `seconds` can't be divided by `count`
  static std::vector<int> LivingNodes(int seconds, int count);

 private:
  int length = 1;  // seconds
  std::vector<int> marks;  // The seconds at which the marks stand.
};

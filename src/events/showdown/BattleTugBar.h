// BattleTugBar.h: one bar for two scores, like a tug of war. The side that leads pushes the marker away from itself.
#pragma once
#include "engine/scene/Component.h"
#include "engine/tweens/Ease.h"

class Image;
class Label;

class BattleTugBar : public Component {
  FIELDS(BattleTugBar)
  Ref<Image> fillPlayer, fillOpponent;
  Ref<Object> milestone;
  Ref<Label> textQuestCountPlayer, textQuestCountOpponent;
  float maxValue = 91;        // How far the marker can move from the bar's middle to either side.
  float middle = -1.821338f;  // Where the marker stands between equal scores.
  // Seconds and course of its movement.
  float duration = 0.8f;
  eEase ease = eEase::OutQuad;

  // Where the marker stands with these scores.
  float PlaceFor(int player, int opponent) const;
  enum class eMove : int { AtOnce, Slowly };
  void Show(int player, int opponent, eMove move);

 private:
  void SetMarker(float place);
  float marker = 0;
  int lastPlayer = 0, lastOpponent = 0;
};

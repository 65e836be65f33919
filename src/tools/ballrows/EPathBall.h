// EPathBall.h: the picture of one ball in the level editor, with its cover and its number.
#pragma once
#include "engine/scene/Component.h"

class Image;
class Label;
struct FixedBallInfo;

class EPathBall : public Component {
  FIELDS(EPathBall)
  Ref<Image> underlay;     // Lies behind balls that change their color.
  Ref<Image> icon;         // Any ball but a crystal.
  Ref<Image> left, right;  // The halves of a crystal.
  Ref<Image> cover;
  Ref<Label> number;

  void Show(const FixedBallInfo& ball, int shownNumber);
  void Pulse();  // Becomes a little larger for a moment, as an answer to a click.
};

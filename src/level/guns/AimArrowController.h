// AimArrowController.h: a dotted line with an arrow at its end. It shows how far a shot of the cannon would fly, in the
// color of the loaded ball.
#pragma once
#include "engine/scene/Component.h"

class SpriteRenderer;

class AimArrowController : public Component {
  FIELDS(AimArrowController)
  Ref<SpriteRenderer> arrowRender;
  Ref<SpriteRenderer> dots;  // the dotted line. Without one, the arrow's picture is stretched.
  float runSpeed = 0.7f;  // of the dots along the line, in units a second
  float checkDistance = 9;  // the longest line
  float defaultSize = 1.5f;  // the length of the line at scale 1
  float updateLengthThreshold = 0.07f;  // A smaller change of the scale is ignored.
  bool useLerp = true;  // The line grows fast at first, then more slowly. Otherwise it grows evenly.
  float lerpSpeedIn = 10, lerpSpeedOut = 10;  // how fast the line shrinks, and grows
  bool isSpriteColor = true;  // The arrow is tinted. Otherwise it gets another picture for each color.

  void UpdateColor(int color);
  void ShowSprite();
  void HideSprite();
  void Update() override;

 private:
  void ChooseScale(float length);
  void ApproachScale();
  void PlaceDots(float length);

  float targetScale = 0.07f, shownScale = 0.07f;
  float shownAngle = 0;
  float secondsUntilGrowth = 0;
  float firstDot = 0;  // how far the first dot is away from the gun
};

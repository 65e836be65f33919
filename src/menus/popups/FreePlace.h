// FreePlace.h: keeps a line of text that floats over the screen where it hides least of what the player wants to read or tap.
// It moves the line on when something comes up below it: a popup opens, a list scrolls, a level begins.
//
//   <FreePlace with="CanvasGroup" at="bottom" size="720,136"> <Image name="line" at="fill" …/> </FreePlace>
//
// The line may move within this object, but has to stand still in its middle.
#pragma once
#include <optional>

#include "engine/scene/Component.h"

class FreePlace : public Component {
  FIELDS(FreePlace)
  void OnEnable() override;
  void Update() override;

 private:
  float BestHeight(std::optional<float> present) const;
  void FadeOver();
  void MoveTo(float lowerEdge);

  // Heights of the line's lower edge above that of the screen, in units.
  float height = 0;  // the one that the line has
  float next = 0;    // the one to which it moves; mostly the same
  float wanted = 0;  // the best one when this looked last
  double lookedAt = 0;
};

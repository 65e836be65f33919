// EHint.h: a short text on a button of the tools, which is shown while the mouse rests on the button.
#pragma once
#include "engine/scene/Component.h"

class Graphic;
class Label;

class EHint : public Component {
  FIELDS(EHint)
  std::string text;  // Also names the keys that do the same as the button.
};

// EHintBubble: shows the hints of a tool. It also lights up the button under the mouse, and moves from one box to the next when
// the designer presses Tab. Each canvas of the tools has one.
class EHintBubble : public Component {
  FIELDS(EHintBubble)
  Ref<Object> bubble;
  Ref<Label> hintText;
  float delay = 0.45f;  // Seconds that the mouse must rest before the hint appears.

  void Update() override;

 private:
  void Light(Object* over);  // Lights up the button that this object belongs to, and no other.
  void Place();
  void GoToNextBox();
  Ref<EHint> hint;
  Ref<Graphic> lit;
  Vec2 mouse;
  double restsSince = 0;
};

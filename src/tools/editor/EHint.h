// EHint.h: a word on each button of the tools, shown while the mouse rests on it.
#pragma once
#include "engine/scene/Component.h"

class Graphic;
class Label;

class EHint : public Component {
  FIELDS(EHint)
  std::string text;  // with the keys that do the same
};

// EHintBubble: shows them, lights up what can be pressed under the mouse, and leads Tab from one box to the next. One for each
// canvas of the tools.
class EHintBubble : public Component {
  FIELDS(EHintBubble)
  Ref<Object> bubble;
  Ref<Label> hintText;
  float delay = 0.45f;  // seconds that the mouse rests

  void Update() override;

 private:
  void Light(Object* over);
  void Place();
  void GoToNextBox();
  Ref<EHint> hint;
  Ref<Graphic> lit;
  Vec2 mouse;
  double restsSince = 0;
};

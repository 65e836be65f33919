// TextHyperlink.h: opens a link in its label's text when the player taps on it. The text has links in the form
// "<link=https://…>here</link>".
#pragma once
#include "engine/input/Pointer.h"

class TextHyperlink : public Component, public IPointerClick {
  FIELDS(TextHyperlink)
  void OnPointerClick(PointerEvent& event) override;
};

// TextHyperlink.h: opens the links in its label's text: "<link=https://…>here</link>".
#pragma once
#include "engine/ui/Pointer.h"

class TextHyperlink : public Component, public IPointerClick {
  FIELDS(TextHyperlink)
  void OnPointerClick(PointerEvent& event) override;
};

// EFileInfo.h: the path of a file; a click shows the file in the desktop's own browser.
#pragma once
#include "engine/input/Pointer.h"

class EFileInfo : public Component, public IPointerClick {
  FIELDS(EFileInfo)
  void OnPointerClick(PointerEvent& event) override;
};

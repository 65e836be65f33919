// EditBridgePopup.h: a bin above the bridge that the designer has selected. A click on the bin deletes the bridge, and the right
// button hides the bin.
#pragma once
#include "tools/pathtool/WorldPicker.h"

class AdornmentBrigde;

class EditBridgePopup : public Component, public IWorldDrag {
  FIELDS(EditBridgePopup)
  // Shows the bin above this bridge, or hides it for nullptr.
  void Show(AdornmentBrigde* bridge);
  void LateUpdate() override;
  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override {}

 private:
  Ref<AdornmentBrigde> bridge;
};

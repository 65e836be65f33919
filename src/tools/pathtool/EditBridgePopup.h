// EditBridgePopup.h: a bin above the bridge that a designer has chosen. The right button puts it away.
#pragma once
#include "tools/pathtool/WorldPicker.h"

class AdornmentBrigde;

class EditBridgePopup : public Component, public IWorldDrag {
  FIELDS(EditBridgePopup)
  // None: there is nothing to ask about.
  void Show(AdornmentBrigde* bridge);
  void LateUpdate() override;
  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override {}

 private:
  Ref<AdornmentBrigde> bridge;
};

// SystemLoadingPopup.h: covers everything with "Loading..." while the game can't go on. See
// CanvasManager::ShowSystemLoadingPopup.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;

class SystemLoadingPopup : public BaseUIMenu {
  FIELDS(SystemLoadingPopup)
  void Start() override;
  void Update() override;

 private:
  Ref<Label> waitText;
};

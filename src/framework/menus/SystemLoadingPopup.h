// SystemLoadingPopup.h: covers everything with "Loading..." while the game can't go on, for example until a video begins.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;

class SystemLoadingPopup : public BaseUIMenu {
  FIELDS(SystemLoadingPopup)
  // Shows or hides the cover. It is made when it is first needed.
  static void Turn(bool on);
  static bool IsShowing();
  // From now on this object is the cover.
  static void Replace(Object* cover);

  void Start() override;
  void Update() override;

 private:
  static inline Ref<Object> sSystemLoadingPopup;
  Ref<Label> waitText;
};

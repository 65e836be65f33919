// InGameLoading.h: a postcard from the level's world. It covers the screen on the way from the home into the level, and fades by
// itself. The level begins when it has started to fade.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class CanvasGroup;
class Image;
class Label;

class InGameLoading : public BaseUIMenu {
  FIELDS(InGameLoading)
  static constexpr const char* identifier = "InGameLoading";
  Ref<CanvasGroup> img;
  Ref<Image> scenery, world;
  Ref<Label> levelText;
  void Init(const MenuParams& initParams) override;
  void Update() override;
  void Pop() override;
  void OnDisable() override;

 private:
  Routine CRLeave(), CRFade();
};

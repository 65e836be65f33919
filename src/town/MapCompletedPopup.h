// MapCompletedPopup.h: celebrates a finished town. The player gets the reward when the popup opens. When it closes, by
// whatever way, it calls `onClosed`, which leads on to the next town.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Image;
class Label;

class MapCompletedPopup : public BaseUIMenu {
  FIELDS(MapCompletedPopup)
  static constexpr const char* identifier = "Popup/MapCompletedPopup";
  Ref<Image> emblem;
  Ref<Label> text;
  void Init(const MenuParams& initParams) override;
  void Pop() override;
  static void Show(const Action<>& onClosed);
  void HandleSafeChoice() override;

 private:
  Action<> callback;
};

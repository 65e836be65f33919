// MapCompletedPopup.h: a town is finished. What it gives is the player's as it opens; the callback leads to the next town, by whatever way
// it closes, since no other way leads out of this one.
#pragma once
#include "framework/ui/BaseUIMenu.h"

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

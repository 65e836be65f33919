// MapCompletedPopup.h: celebrates a finished town, and names the next one. The reward was given before: see TownCelebration.
#pragma once
#include "engine/pictures/Sprite.h"
#include "framework/menus/BaseUIMenu.h"

class Image;
class Label;

struct FinishedTown {
  Res<Sprite> emblem;
  int numberOfNext = 0;    // 0: it was the last town
  Action<> onClosed = {};  // Called when the popup closes, by whatever way.
};

class MapCompletedPopup : public BaseUIMenu {
  FIELDS(MapCompletedPopup)
  static constexpr const char* identifier = "Popup/MapCompletedPopup";
  Ref<Image> emblem;
  Ref<Label> text;
  static void Show(const FinishedTown& town);
  void Init(const MenuParams& initParams) override;
  void Pop() override;
  void HandleSafeChoice() override;

 private:
  Action<> callback;
};

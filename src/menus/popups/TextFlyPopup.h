// TextFlyPopup.h: a line of text that floats over the screen for a moment. A new line replaces the one that is shown.
//
//   TextFlyPopup::Show({.term = "NotEnoughCoins_Name"});
#pragma once
#include "engine/tweens/Tween.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/IOverlay.h"

class ClipPlayer;
class Label;

class TextFlyPopup : public BaseUIMenu, public IOverlay {
  FIELDS(TextFlyPopup)
  static constexpr const char* identifier = "Popup/TextFlyPopup";
  Ref<ClipPlayer> anim;
  std::string nameAnim = "TextFly", nameAnimLong = "TextFlyLong";  // the second one for lines that take time to read
  Ref<Label> textContent;

  // One of both: a text that is shown as it is, or a term, which is shown in the player's language.
  struct Line {
    std::string text = {}, term = {};
  };
  static void Show(const Line& line);
  void Init(const MenuParams& initParams) override;

 private:
  Routine CRLeave(double seconds);
  RoutineHandle crLeave;
};

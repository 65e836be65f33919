// TextFlyPopup.h: a line that floats over the screen for a moment. A new one takes the place of the last.
//
//   TextFlyPopup::Show({.term = "NotEnoughCoins_Name"});
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/IOverlay.h"

class ClipPlayer;
class Label;

class TextFlyPopup : public BaseUIMenu, public IOverlay {
  FIELDS(TextFlyPopup)
  static constexpr const char* identifier = "Popup/TextFlyPopup";
  Ref<ClipPlayer> anim;
  std::string nameAnim = "TextFly";
  Ref<Label> textContent;

  struct Line {
    std::string text = {};  // as it stands, or
    std::string term = {};  // in the player's language
  };
  static void Show(const Line& line);
  void Init(const MenuParams& initParams) override;

 private:
  Routine CRLeave();
  RoutineHandle crLeave;
};

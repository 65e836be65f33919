// TextFlyPopup.h: a line that floats over the screen for a moment. A new one takes the place of the last.
//
//   TextFlyPopup::Show({"Claim previous offer to unlock"});      // with true: the text is a term
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIMenu.h"

class ClipPlayer;
class Label;

class TextFlyPopup : public BaseUIMenu {
  FIELDS(TextFlyPopup)
  static constexpr const char* identifier = "Popup/TextFlyPopup";
  Ref<ClipPlayer> anim;
  std::string nameAnim = "TextFly";
  Ref<Label> textContent;

  static void Show(const MenuParams& initParams = {});
  void Init(const MenuParams& initParams) override;

 private:
  Tween tweenDelayCall;
};

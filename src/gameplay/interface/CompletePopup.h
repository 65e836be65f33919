// CompletePopup.h: the level is won. Shows its stars one by one, and leads on.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;

class CompletePopup : public BaseUIMenu {
  FIELDS(CompletePopup)
  static constexpr const char* identifier = "Popup/CompletePopup";
  Ref<Label> titleText, scoreTitle, TextScore, coinText;
  std::vector<Ref<Image>> stars;
  Ref<Object> coinGroup, rays;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnButtonQuitClick(); }
  void Update() override;

  void OnButtonNextClick();
  void OnButtonReplayClick();
  void OnButtonQuitClick();

 private:
  Routine CRRunAnim(int starCount, int score, int coins);
  bool isNextClicked = false;
};

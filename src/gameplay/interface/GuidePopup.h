// GuidePopup.h: a book of all that the player has met, opened from the pause.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;

class GuidePopup : public BaseUIMenu {
  FIELDS(GuidePopup)
  static constexpr const char* identifier = "Popup/GuidePopup";
  std::vector<Ref<Object>> tutorialControllers;  // panels that everybody has; those of the levels so far follow
  Ref<Object> tutorialParent, backButton, nextButton;
  Ref<Label> tutorialText, pageText;

  // An action is for its end.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnClickCloseButton(); }
  void OnClickBackButton() { Turn(-1); }
  void OnClickNextButton() { Turn(1); }
  void OnClickCloseButton();

 private:
  void Turn(int pages);
  void UpdateUITutorial();
  std::vector<const Object*> panels;
  int currentIndex = 0;
  Ref<Object> shown;
  Action<> callBack;
};

// GuidePopup.h: a book with the lessons of all levels up to the player's, also about tokens that the player hasn't met. The pause
// of a level opens it.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;

class GuidePopup : public BaseUIMenu {
  FIELDS(GuidePopup)
  static constexpr const char* identifier = "Popup/GuidePopup";
  std::vector<Ref<Object>> tutorialControllers;  // the first pages. The lessons of the player's levels follow them.
  Ref<Object> tutorialParent, backButton, nextButton;
  Ref<Label> tutorialText, pageText;

  void Init(const MenuParams& initParams) override;  // An optional Action<> is called when the book has closed.
  void HandleSafeChoice() override { OnClickCloseButton(); }
  void OnClickBackButton() { Turn(-1); }
  void OnClickNextButton() { Turn(1); }
  void OnClickCloseButton();

 private:
  void Turn(int pages);  // The last page is followed by the first one.
  void UpdateUITutorial();
  std::vector<const Object*> panels;  // the templates of all pages
  int currentIndex = 0;
  Ref<Object> shown;  // the open page
  Action<> callBack;
};

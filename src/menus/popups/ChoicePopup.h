// ChoicePopup.h: base of popups that tell the player something and have two buttons: one does what the popup offers, and one
// closes it. The first parameter is an action that runs when the popup has closed.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class ChoicePopup : public BaseUIMenu {
  FIELDS(ChoicePopup)
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override { Close(); }
  virtual void OnYes() { Close(); }
  void Close();

 protected:
  // `next` runs after the action above.
  void CloseThen(const Action<>& next);
  Action<> callback;
};

// PhoneSheet.h: the base of what a phone itself would show over the game: its store, an ad, the page of another app. The
// game is paused meanwhile, as if the player had left it.
#pragma once
#include "engine/core/Engine.h"
#include "framework/menus/BaseUIMenu.h"

class PhoneSheet : public BaseUIMenu {
  FIELDS(PhoneSheet)
  void Init(const MenuParams& initParams) override;
  void OnDisable() override;

 protected:
  // Closes the sheet, lets the game go on, and calls `answer`. A second call does nothing.
  void Close(Action<> answer);
  // Called instead if the sheet disappears in another way, so that whoever has opened it still gets an answer.
  virtual void OnClosedByOthers() {}

 private:
  bool open = false;
  Engine::Pause pause;
};

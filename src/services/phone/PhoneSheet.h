// PhoneSheet.h: what a phone shows over the game: its store, an ad, a question of its own. The game is paused meanwhile, as when
// the player has left it. Whatever closes it answers it.
#pragma once
#include "engine/core/Engine.h"
#include "framework/ui/BaseUIMenu.h"

class PhoneSheet : public BaseUIMenu {
  FIELDS(PhoneSheet)
  void Init(const MenuParams& initParams) override;
  void OnDisable() override;

 protected:
  // Closes it; the answer follows when the game is back.
  void Close(Action<> answer);
  virtual void OnClosedByOthers() {}

 private:
  bool open = false;
  Engine::Pause pause;
};

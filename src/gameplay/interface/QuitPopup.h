// QuitPopup.h: what the player would lose by leaving the level now.
#pragma once
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/LevelPopup.h"

class Label;

class QuitPopup : public LevelPopup {
  FIELDS(QuitPopup)
  static constexpr const char* identifier = "Popup/QuitPopup";
  enum class EReason : int { QUIT, REPLAY };
  Ref<Label> title, text, coinText;
  Ref<Object> coinGroup, fullTrack, timedBattle;  // what the last warning, that of a full track or of a battle is about

  static void Show(EReason reason) { BaseMenu::Show(identifier, {reason}); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnQuitButtonClicked();
  // The level ends here, neither won nor lost.
  static void Quit();

 private:
  void ShowNext();
  std::vector<std::string> warnings;  // terms, the next one last
};

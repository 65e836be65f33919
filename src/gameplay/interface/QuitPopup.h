// QuitPopup.h: what the player would lose by leaving the level now, and his one decision.
#pragma once
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/LevelPopup.h"

class EventCollectInfoUI;
class Label;

class QuitPopup : public LevelPopup {
  FIELDS(QuitPopup)
  static constexpr const char* identifier = "Popup/QuitPopup";
  enum class EReason : int { QUIT, REPLAY };
  Ref<Label> title, text;  // `text` where nothing is lost but the try
  Ref<EventCollectInfoUI> collectInfo;
  float height = 0;  // without it

  static void Show(EReason reason) { BaseMenu::Show(identifier, {reason}); }
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;
  void OnQuitButtonClicked();
  // The level ends here, and counts as lost.
  static void Quit();

 private:
  void ShowStakes();
};

// QuitPopup.h: asks the player before leaving a level, and shows what would be lost with it.
#pragma once
#include "framework/menus/BaseMenu.h"
#include "levelscreens/start/LevelPopup.h"

class EventCollectInfoUI;
class Label;

class QuitPopup : public LevelPopup {
  FIELDS(QuitPopup)
  static constexpr const char* identifier = "Popup/QuitPopup";
  enum class EReason : int { QUIT, REPLAY };
  Ref<Label> title, text;  // `text` is only shown if nothing is lost for events.
  Ref<EventCollectInfoUI> collectInfo;  // what would be lost for events
  float height = 0;  // of the popup without that

  static void Show(EReason reason) { BaseMenu::Show(identifier, {reason}); }
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;
  void OnQuitButtonClicked();
  static void Quit();  // ends the level, which counts as lost

 private:
  void ShowStakes();
};

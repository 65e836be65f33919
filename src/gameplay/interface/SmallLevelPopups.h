// SmallLevelPopups.h: two small popups: the stamp for a level that was won at the first try, and a message.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;
class LevelItem;

// FirstTryPopup: the stamp flies to its level on the map at home. The parameter is that LevelItem.
class FirstTryPopup : public BaseUIMenu {
  FIELDS(FirstTryPopup)
  static constexpr const char* identifier = "Popup/FirstTryPopup";
  Ref<Object> firsTryTagFake;  // the stamp that flies
  Ref<Object> targetPosY;  // The stamp first rises to this height.

  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  static void HideAndForceStopAnimFly();  // ends the flight: the level has its stamp at once
  static void HandInStep();  // tells the home when to show this popup

 private:
  void OnChangeArea() { HideAndForceStopAnimFly(); }
  void PlayAnim();
  Routine CRLeave();
  Ref<LevelItem> targetLevelItem;
};

// MessagePopup: a text. The parameter is a std::string.
class MessagePopup : public BaseUIMenu {
  FIELDS(MessagePopup)
  static constexpr const char* identifier = "Popup/MessagePopup";
  Ref<Label> dialogText;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};

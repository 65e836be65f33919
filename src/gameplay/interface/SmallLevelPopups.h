// SmallLevelPopups.h: what else is said around levels: a first try that was won, a message.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Label;
class LevelItem;

// Its stamp flies onto the level of the map. Opened with that LevelItem.
class FirstTryPopup : public BaseUIMenu {
  FIELDS(FirstTryPopup)
  static constexpr const char* identifier = "Popup/FirstTryPopup";
  Ref<Object> firsTryTagFake, targetPosY;

  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  // Whoever is in a hurry has the stamp at once.
  static void HideAndForceStopAnimFly();
  // For the home: the last level was won at its first try, and he has not seen it yet.
  static void HandInStep();

 private:
  void OnChangeArea() { HideAndForceStopAnimFly(); }
  void PlayAnim();
  Routine CRLeave();
  Ref<LevelItem> targetLevelItem;
};

class MessagePopup : public BaseUIMenu {
  FIELDS(MessagePopup)
  static constexpr const char* identifier = "Popup/MessagePopup";
  Ref<Label> dialogText;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};

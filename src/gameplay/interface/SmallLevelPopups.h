// SmallLevelPopups.h: what else is said around levels: a first try that was won, a finished town, a message.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;
class LevelItem;

// Its stamp flies onto the level of the map. Opened with that LevelItem.
class FirstTryPopup : public BaseUIMenu {
  FIELDS(FirstTryPopup)
  static constexpr const char* identifier = "Popup/FirstTryPopup";
  Ref<Object> firsTryTagFake, targetPosY;

  void Init(const MenuParams& initParams) override;
  // Whoever is in a hurry has the stamp at once.
  static void HideAndForceStopAnimFly();
  // For the home: the last level was won at its first try, and he has not seen it yet.
  static void HandInStep();

 private:
  void PlayAnim();
  Routine CRLeave();
  Ref<LevelItem> targetLevelItem;
};

// A town is finished. What it gives is the player's as it opens; the callback leads to the next town.
class MapCompletedPopup : public BaseUIMenu {
  FIELDS(MapCompletedPopup)
  static constexpr const char* identifier = "Popup/MapCompletedPopup";
  Ref<Image> emblem;
  Ref<Label> text;
  void Init(const MenuParams& initParams) override;
  static void Show(const Action<>& onClosed);
  void HandleSafeChoice() override;

 private:
  Action<> callback;
};

class MessagePopup : public BaseUIMenu {
  FIELDS(MessagePopup)
  static constexpr const char* identifier = "Popup/MessagePopup";
  Ref<Label> dialogText;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};

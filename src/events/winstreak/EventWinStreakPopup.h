// EventWinStreakPopup.h: the popups of the win streak ladder: one shows the ladder, the other one explains it.
#pragma once
#include "menus/eventbase/EventPopup.h"

class AvatarItem;
class ScrollEventWinStreakController;
class TimeBoardItem;

class EventWinStreakPopup : public EventPopup {
  FIELDS(EventWinStreakPopup)
  static constexpr const char* identifier = "Popup/EventWinStreakPopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<AvatarItem> avatarItem;  // Flies in the balloon.
  Ref<ScrollEventWinStreakController> scrollController;

  eDynamicEventType eventType() const override;
  // The first parameter is an Action<> that is called when the popup has closed, and the last rewards were shown.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnInfo();
  void OnEnable() override;
  void OnDisable() override;

  static Routine CRShowAtHome();
  static int PriorityAtHome();

 private:
  void OnEventChanged(bool isAvailable) override;
  void GiveRest();
  Action<> callback;
};

class EventWinStreakTutorialPopup : public BaseUIMenu {
  FIELDS(EventWinStreakTutorialPopup)
  static constexpr const char* identifier = "Popup/EventWinStreakTutorialPopup";
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  Action<> callback;
};

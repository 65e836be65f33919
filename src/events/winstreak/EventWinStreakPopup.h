// EventWinStreakPopup.h: the popups of the win streak ladder: the ladder itself, and how it works.
#pragma once
#include "menus/widgets/EventPopup.h"

class AvatarItem;
class ScrollEventWinStreakController;
class TimeBoardItem;

class EventWinStreakPopup : public EventPopup {
  FIELDS(EventWinStreakPopup)
  static constexpr const char* identifier = "Popup/EventWinStreakPopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<AvatarItem> avatarItem;  // on the balloon
  Ref<ScrollEventWinStreakController> scrollController;

  eDynamicEventType eventType() const override;
  // The first parameter is called after it was closed, and what was left has been shown.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnInfo();
  void OnEnable() override;
  void OnDisable() override;

  static Routine CRShowAtHome();
  static int PriorityAtHome();

 private:
  void OnEventChanged(bool isAvailable) override;
  void Leave();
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

// PinatasPopup.h: shows the piñata with its bar of candies and gifts. Gifts whose candies are there are given as the popup
// opens; the player sees them as soon as the bar is full. The piñata's button on the home stands here, too.
#pragma once
#include "config/rewards/GivenRewards.h"
#include "menus/eventbase/EventPopup.h"
#include "menus/eventbase/PopupMain.h"

class Label;
class PinatasProgress;

class PinatasPopup : public EventPopup {
  FIELDS(PinatasPopup)
  static constexpr const char* identifier = "Popup/PinatasPopup";
  static const eDynamicEventType TYPE;
  Ref<TimeBoardItem> timeBoard;
  Ref<PinatasProgress> pinatasProgress;
  Ref<Label> text;

  eDynamicEventType eventType() const override { return TYPE; }
  // The first parameter is an Action<> that is called after the player has closed the popup.
  void Init(const MenuParams& initParams) override;
  // For the home: it opens the popup once for a player who has never seen it, and whenever a gift is reached.
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  void HandleSafeChoice() override;
  void OnDisable() override;
  void OnPlay();

 private:
  void ShowText();
  void OnEventChanged(bool isAvailable) override;
  Routine CRShowProgress(int shown);
  // Shows the gifts that were given: the piñata bursts.
  void Burst(Action<> onClosed);
  // Closes the popup, then calls `next`. Gifts that the player hasn't seen yet are shown first.
  void Leave(Action<> next);
  GivenRewards given;  // Given already, but not shown yet.
  Action<> callback;
};

class EventPinatasMain : public PopupMain<PinatasPopup> {
  FIELDS(EventPinatasMain)
};

// PinatasPopup.h: the piñata, the candies so far, and the gifts that they open. Gifts that are reached are given as it opens. With its
// button on the home.
#pragma once
#include "menus/popups/BurstPopup.h"
#include "menus/widgets/EventPopup.h"
#include "menus/widgets/PopupMain.h"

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
  // The first parameter is called after it was closed by its button.
  void Init(const MenuParams& initParams) override;
  // Once, to who has never seen it, and whenever a gift is reached.
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  void HandleSafeChoice() override;
  void OnDisable() override;
  void OnPlay();

 private:
  void ShowText();
  void OnEventChanged(bool isAvailable) override;
  Routine CRShowProgress(int shown);
  void Burst(Action<> onClosed);
  void Leave(Action<> next);
  GivenRewards given;  // to be shown once the bar is full
  Action<> callback;
};

// It takes two blows, and bursts.
class PinatasRewardPopup : public BurstPopup {
  FIELDS(PinatasRewardPopup)
  static constexpr const char* identifier = "Popup/PinatasRewardPopup";
  Ref<Object> whole, burst;  // `burst`: what is seen from then on
  void HandleSafeChoice() override;

 protected:
  void Open() override;
  void PlayOpenSound() override;

 private:
  Routine CROpen();
  void Burst();
};

class EventPinatasMain : public PopupMain<PinatasPopup> {
  FIELDS(EventPinatasMain)
};

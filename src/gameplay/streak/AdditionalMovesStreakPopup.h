// AdditionalMovesStreakPopup.h: a dial that shows how many shots more the next level that limits them begins with.
#pragma once
#include "menus/widgets/EventPopup.h"

class Label;
class TimeBoardItem;

class AdditionalMovesStreakPopup : public EventPopup {
  FIELDS(AdditionalMovesStreakPopup)
  static constexpr const char* identifier = "Popup/AdditionalMovesStreakPopup";
  static const eDynamicEventType TYPE;
  Ref<TimeBoardItem> timeBoard;
  std::vector<Ref<Object>> listItem;  // the marks of the dial, from +1
  Ref<Object> arrow;
  float durationRotate = 1;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlayButtonClick();

 private:
  void PlayAnimArrow(int index);
  void OnEventChanged(bool isAvailable) override;
  void OnNextWindow() override { HandleSafeChoice(); }  // its days alternate with those of the crowns
};

// On the card of a level.
class AdditionalMovesStreakPrePlay : public BaseUIComp {
  FIELDS(AdditionalMovesStreakPrePlay)
  Ref<Label> textAddMove;
  void Show(bool countsShots);
};

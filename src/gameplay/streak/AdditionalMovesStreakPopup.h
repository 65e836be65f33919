// AdditionalMovesStreakPopup.h: a dial that shows how many shots more the next level that limits them begins with.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "startup/config/LiveOpsEnums.h"

class Label;
class TimeBoardItem;

class AdditionalMovesStreakPopup : public BaseUIMenu {
  FIELDS(AdditionalMovesStreakPopup)
  static constexpr const char* identifier = "Popup/AdditionalMovesStreakPopup";
  Ref<TimeBoardItem> timeBoard;
  std::vector<Ref<Object>> listItem;  // the marks of the dial, from +1
  Ref<Object> arrow;
  float durationRotate = 1;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlayButtonClick();
  void OnEnable() override;

 private:
  void PlayAnimArrow(int index);
  void OnAvailableChanged(eDynamicEventType type, bool isAvailable);
};

// On the card of a level.
class AdditionalMovesStreakPrePlay : public BaseUIComp {
  FIELDS(AdditionalMovesStreakPrePlay)
  Ref<Label> textAddMove;
  void Show(bool countsShots);
};

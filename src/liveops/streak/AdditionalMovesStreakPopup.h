// AdditionalMovesStreakPopup.h: explains the win streak that brings extra shots. An arrow on a dial points to how many the
// player has now. They count in levels that limit the number of shots.
#pragma once
#include "menus/eventbase/EventPopup.h"

class Label;
class TimeBoardItem;

class AdditionalMovesStreakPopup : public EventPopup {
  FIELDS(AdditionalMovesStreakPopup)
  static constexpr const char* identifier = "Popup/AdditionalMovesStreakPopup";
  static const eDynamicEventType TYPE;
  Ref<TimeBoardItem> timeBoard;
  std::vector<Ref<Object>> listItem;  // the marks of the dial. The first one is for one extra shot.
  Ref<Object> arrow;
  float durationRotate = 1;  // seconds

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlayButtonClick();

 private:
  void PlayAnimArrow(int index);
  void OnEventChanged(bool isAvailable) override;
  void OnNextWindow() override { HandleSafeChoice(); }  // The next streak may be one for crowns.
};

// AdditionalMovesStreakPrePlay: says on the card of a level how many extra shots the player has.
class AdditionalMovesStreakPrePlay : public BaseUIComp {
  FIELDS(AdditionalMovesStreakPrePlay)
  Ref<Label> textAddMove;
  void Show(bool countsShots);  // `countsShots`: this level limits the number of shots, so the extra ones count.
};

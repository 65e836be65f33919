// AdditionalMovesStreakInfoPopup.h: shows the number of extra shots large as a level begins, and lets it fly to its place beside
// the number of shots. The first parameter is an Action<>, which is called when the number arrives.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Label;

class AdditionalMovesStreakInfoPopup : public BaseUIMenu {
  FIELDS(AdditionalMovesStreakInfoPopup)
  static constexpr const char* identifier = "Popup/AdditionalMovesStreakInfoPopup";
  Ref<Object> anim;
  Ref<Label> textAddMove;
  float pointTrigger = 1.3f;  // seconds until the number sets out
  float durationAnim = 1.6f;

  void Init(const MenuParams& initParams) override;

 private:
  Routine CRFly(Action<> callback);
};

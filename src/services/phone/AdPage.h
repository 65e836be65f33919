// AdPage.h: where a tap on an ad leads: the page of what it promotes, as the phone's store slides it over the game.
#pragma once
#include "services/phone/PhoneSheet.h"

class AdPage : public PhoneSheet {
  FIELDS(AdPage)
  static constexpr const char* identifier = "Phone/AdPage";
  void HandleSafeChoice() override { OnClose(); }
  void OnClose() { Close({}); }
};

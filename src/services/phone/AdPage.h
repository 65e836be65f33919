// AdPage.h: a tap on an ad opens this page about the advertised thing. It lies over
// the game, as the page of a phone's store does.
#pragma once
#include "services/phone/PhoneSheet.h"

class AdPage : public PhoneSheet {
  FIELDS(AdPage)
  static constexpr const char* identifier = "Phone/AdPage";
  void HandleSafeChoice() override { OnClose(); }
  void OnClose() { Close({}); }
};

// EventFestivalBundlePopup.h: sells a day of double balls with something else.
#pragma once
#include "events/festival/FestivalPopup.h"

class PackCard;

class EventFestivalBundlePopup : public FestivalPopup {
  FIELDS(EventFestivalBundlePopup)
  static constexpr const char* identifier = "Popup/EventFestivalBundlePopup";
  Ref<PackCard> pack;

  // The parameter is called when it has closed.
  void Init(const MenuParams& initParams) override;
  // Once in each festival.
  static int PriorityAtHome();
  static Routine CRShowAtHome();
};

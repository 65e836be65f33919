// EventFestivalBundlePopup.h: sells the festival's bundle: a day of double balls, with something else.
#pragma once
#include "events/festival/FestivalPopup.h"

class PackCard;

class EventFestivalBundlePopup : public FestivalPopup {
  FIELDS(EventFestivalBundlePopup)
  static constexpr const char* identifier = "Popup/EventFestivalBundlePopup";
  Ref<PackCard> pack;

  // The first parameter is an Action<> that is called when the popup has closed.
  void Init(const MenuParams& initParams) override;
  // For the home: it offers the bundle once in each festival.
  static int PriorityAtHome();
  static Routine CRShowAtHome();
};

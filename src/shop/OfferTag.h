// OfferTag.h: two ways that lead the player to the popup of an offer: a tag above the popups of levels, and a greeting,
// which opens the popup by itself when the player comes home, once in each window (each run of the event). A third way, the
// home button, is made by PopupMain.h. `Popup` is the class of the popup, with the event's TYPE and the popup's
// `identifier`.
//
//   class PickOneMain : public PopupMain<PickOnePopup> { FIELDS(PickOneMain) };                     // UI/HomeButtons/PickOne.xml
//   class HashTagsOfferPickOne : public OfferTag<PickOnePopup> { FIELDS(HashTagsOfferPickOne) };    // UI/HashTags/PickOne.xml
//   void PickOneManager::Awake() { HandInGreeting<PickOnePopup>(eHomeStep::OfferPickOne); }
#pragma once
#include "menus/eventbase/HashTags.h"
#include "menus/eventbase/PopupMain.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "shop/OfferPopup.h"

template <class Popup>
class OfferTag : public HashTagsBase {
 public:
  eDynamicEventType eventType() const override { return Popup::TYPE; }
  void Open() override { BaseMenu::Show(Popup::identifier); }
};

template <class Popup>
Routine CRGreet() {
  return Home::CRWaitToShowPopup(Popup::identifier);
}

template <class Popup>
int GreetingPriority() {
  return OfferTurn::OnceInAWindow(Popup::TYPE);
}

template <class Popup>
void HandInGreeting(eHomeStep step, int (*priority)() = &GreetingPriority<Popup>) {
  Home::SetStep(step, {.run = &CRGreet<Popup>, .priority = priority, .kind = eHomeKind::Offer, .offer = Popup::TYPE});
}

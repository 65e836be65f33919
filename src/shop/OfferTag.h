// OfferTag.h: what leads to an offer whose popup sells the packs of one event, beside its button on the home (PopupMain.h): its tag above
// the popups of levels, and its greeting at home, once in each window. `Popup` has a TYPE and an `identifier`.
//
//   class PickOneMain : public PopupMain<PickOnePopup> { FIELDS(PickOneMain) };                     // UI/HomeButtons/PickOne.xml
//   class HashTagsOfferPickOne : public OfferTag<PickOnePopup> { FIELDS(HashTagsOfferPickOne) };    // UI/HashTags/PickOne.xml
//   void PickOneManager::Awake() { HandInGreeting<PickOnePopup>(eHomeStep::OfferPickOne); }
#pragma once
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/OfferTurn.h"
#include "menus/widgets/HashTags.h"
#include "menus/widgets/PopupMain.h"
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

// OfferMain.h: what leads to an offer whose popup sells the packs of one event: its button on the home with the time left, its tag
// above the popups of levels, and its greeting at home, once in each window. `Popup` has a TYPE and an `identifier`.
//
//   struct PickOneMain : OfferMain<PickOnePopup> { FIELDS(PickOneMain) };                     // UI/HomeButtons/PickOne.xml
//   struct HashTagsOfferPickOne : OfferTag<PickOnePopup> { FIELDS(HashTagsOfferPickOne) };    // UI/HashTags/PickOne.xml
//   void PickOneManager::Awake() { HandInGreeting<PickOnePopup>(eHomeStep::OfferPickOne); }
#pragma once
#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/OfferTurn.h"
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/HashTags.h"
#include "menus/widgets/TimeBoardItem.h"
#include "shop/OfferPopup.h"

template <class Popup>
class OfferMain : public ButtonMainBase {
 public:
  eDynamicEventType eventType() const override { return Popup::TYPE; }
  void OnButtonClicked() override {
    ButtonMainBase::OnButtonClicked();
    BaseMenu::Show(Popup::identifier);
  }
  void UpdateUI() override {
    ButtonMainBase::UpdateUI();
    BaseDynamicEvent::Find(Popup::TYPE)->ShowTimeOn(*timeBoard);
  }
};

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

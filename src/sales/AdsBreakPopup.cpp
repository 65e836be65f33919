/*
 * Init keeps the caller's callback and starts CRFill, which sets the ring to the passed share of
 * DelayTime, 0.5 after 1.5 of 3 seconds, and finally hides the popup.
 */
#include "sales/AdsBreakPopup.h"

#include "engine/core/Clock.h"
#include "engine/render/Mesh.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"

FIELDS_OF(AdsBreakPopup, Fill, DelayTime)

void AdsBreakPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  StartRoutine(CRFill());
}

Routine AdsBreakPopup::CRFill() {
  for (float passed = 0; passed < DelayTime; passed += Clock::RealDeltaTime()) {
    Fill->SetFill(passed / DelayTime);
    co_await NextFrame();
  }
  Fill->SetFill(1);
  BaseMenu::Hide(identifier, {.onComplete = callback});
}

// PhoneSheet.cpp: pauses the game while the sheet is open.
#include "services/phone/PhoneSheet.h"

#include "framework/menus/SelfFade.h"

FIELDS_OF(PhoneSheet)

void PhoneSheet::Init(const MenuParams& initParams) {
  open = true;
  pause = Engine::Pause::Begin();
}

void PhoneSheet::Close(Action<> answer) {
  if (!open) return;
  // Cleared before the sheet leaves, so the OnDisable that follows doesn't call OnClosedByOthers
  // on top of the answer.
  open = false;
  StartClosing();
  Get<SelfFade>()->Leave(Do(this, [this] { Pop(); }));
  // Released first, so the answer runs without this sheet's pause.
  pause = {};
  answer();
}

void PhoneSheet::OnDisable() {
  const bool wasOpen = open;
  open = false;
  if (!wasOpen || Engine::Quitting()) return;
  pause = {};
  OnClosedByOthers();
}

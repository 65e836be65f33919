#include "services/phone/PhoneSheet.h"

#include "engine/core/Engine.h"

FIELDS_OF(PhoneSheet)

void PhoneSheet::Init(const MenuParams& initParams) {
  open = true;
  Engine::SetPaused(true);
}

void PhoneSheet::Close(Action<> answer) {
  if (!std::exchange(open, false)) return;
  Pop();
  Engine::SetPaused(false);
  answer();
}

void PhoneSheet::OnDisable() {
  if (!std::exchange(open, false) || Engine::Quitting()) return;
  Engine::SetPaused(false);
  OnClosedByOthers();
}

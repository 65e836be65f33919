#include "services/phone/PhoneSheet.h"

FIELDS_OF(PhoneSheet)

void PhoneSheet::Init(const MenuParams& initParams) {
  open = true;
  pause = Engine::Pause::Begin();
}

void PhoneSheet::Close(Action<> answer) {
  if (!std::exchange(open, false)) return;
  Pop();
  pause = {};
  answer();
}

void PhoneSheet::OnDisable() {
  if (!std::exchange(open, false) || Engine::Quitting()) return;
  pause = {};
  OnClosedByOthers();
}

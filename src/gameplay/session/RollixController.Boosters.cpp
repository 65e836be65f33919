#include "gameplay/session/RollixController.h"

// The hammer is put away while one aims with it, or it would block the gun after a revival.
void RollixController::CancelBooster() {
  if (currentBoosterType == BoosterType::None) return;
  BoosterType cancelled = std::exchange(currentBoosterType, BoosterType::None);
  IsUseHammer = false;
  OnCancelBooster(cancelled);
}

/*
 * Compares the gun index of the session with the one drawn last, and switches between the pip and
 * the picture only when they differ. A gun without a config is shown as the pip.
 */
#include "collection/ChosenGun.h"

#include "collection/records/GunConfig.h"
#include "engine/ui/Graphic.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(ChosenGun, pip, other, picture)

void ChosenGun::Update() {
  int played = RollixController::I->GetGunIndex();
  if (std::exchange(shown, played) == played) return;
  const GunInfor* gun = GunConfig::I->GetGunInfor(played);
  bool isPip = !gun || gun->gunIndex == GunConfig::I->defaultGunIndex;
  pip->SetActive(isPip);
  other->SetActive(!isPip);
  if (!isPip) picture->SetSprite(gun->iconGunSprite);
}

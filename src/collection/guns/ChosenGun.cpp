/*
 * Asks in each frame which gun is in use, but touches the pictures only when the number differs
 * from the one shown last.
 */
#include "collection/guns/ChosenGun.h"

#include "engine/ui/Graphic.h"
#include "level/session/RollixController.h"
#include "player/collection/GunConfig.h"

FIELDS_OF(ChosenGun, pip, other, picture)

void ChosenGun::Update() {
  const int gunInUse = RollixController::I->GetGunIndex();
  if (gunInUse == shown) return;
  shown = gunInUse;
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunInUse);
  // A number without an entry counts as Pip too, so `gun` is never null where its sprite is read.
  bool isPip = !gun || gun->gunIndex == GunConfig::I->defaultGunIndex;
  pip->SetActive(isPip);
  other->SetActive(!isPip);
  if (!isPip) picture->SetSprite(gun->iconGunSprite);
}

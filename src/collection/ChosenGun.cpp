#include "collection/ChosenGun.h"

#include "collection/GunConfig.h"
#include "engine/ui/Graphic.h"
#include "startup/records/GameData.h"

FIELDS_OF(ChosenGun, pip, other, picture)

void ChosenGun::Update() {
  if (std::exchange(shown, GameData::I->GunIndex()) == GameData::I->GunIndex()) return;
  const GunInfor* gun = GunConfig::I->GetGunInfor(shown);
  bool isPip = !gun || gun->gunIndex == GunConfig::I->defaultGunIndex;
  pip->SetActive(isPip);
  other->SetActive(!isPip);
  if (!isPip) picture->SetSprite(gun->iconGunSprite);
}

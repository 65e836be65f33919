#include "collection/GunConfig.h"

#include "engine/core/Random.h"

FIELDS_OF(GunInfor, gunIndex, isUse, gunName, gunCodeName, gunTemplate, rotateOnWin)
FIELDS_OF(GunConfig, defaultGunIndex, gunInfors)

const GunInfor* GunConfig::GetGunInfor(int gunIndex) const {
  for (const GunInfor& gun : gunInfors)
    if (gun.gunIndex == gunIndex) return &gun;
  return nullptr;
}

const GunInfor* GunConfig::GetRandomUseGunInfor() const {
  std::vector<const GunInfor*> guns;
  for (const GunInfor& gun : gunInfors)
    if (gun.isUse) guns.push_back(&gun);
  return guns.empty() ? nullptr : Random::Engine().Pick(guns);
}

int GunConfig::GetGunIndexByGunCodeName(const std::string& codename) const {
  for (const GunInfor& gun : gunInfors)
    if (!codename.empty() && gun.gunCodeName == codename) return gun.gunIndex;
  return defaultGunIndex;
}

// GunConfig.h: the catalogue of guns.
#pragma once
#include "framework/core/AssetConfig.h"

struct GunInfor {
  FIELDS(GunInfor)
  int gunIndex = 0;
  bool isUse = true;  // in play
  std::string gunName, gunCodeName;
  Ref<Object> gunTemplate;
  bool rotateOnWin = false;
};

class GunConfig : public AssetConfig<GunConfig> {
  FIELDS(GunConfig)
  int defaultGunIndex = 0;
  std::vector<GunInfor> gunInfors;

  const GunInfor* GetGunInfor(int gunIndex) const;  // none when there is none
  const GunInfor* GetRandomUseGunInfor() const;     // one that is in play
  int GetGunIndexByGunCodeName(const std::string& codename) const;
};

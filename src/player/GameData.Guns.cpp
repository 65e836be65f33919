// GameData.Guns.cpp: the fragments of guns that the player has collected, and the gun in use.
#include "player/GameData.h"

#include <algorithm>

#include "collection/records/GunConfig.h"
#include "services/analytics/GameTracking.h"

// Notes for each complete gun that its pack is unlocked, whether the player bought the gun or collected it. RepairGun goes by
// this note: the player keeps the gun, even if a later version of the game asks for more fragments.
static void NoteCompleteGuns(GameData& player) {
  for (const GunInfor& gun : GunConfig::I->gunInfors) {
    if (gun.packageName.empty()) continue;  // Everybody has this gun from the start.
    IapUnlockInfo* pack = player.GetIapUnlockInfo(gun.packageName);
    if (!pack) pack = &player.Data.IapUnlockInfo.emplace_back(IapUnlockInfo{gun.packageName});
    pack->IsUnlocked = player.GetGunFragAmount(gun.gunIndex) >= gun.maxFragAmount;
  }
}

void GameData::RepairGun() {
  if (GunConfig::I->gunInfors.empty()) return;  // The table can't be read. The chosen gun stays chosen.
  size_t count = size_t(GunConfig::I->GetGunNumber());
  if (Data.gunFragAmounts.size() < count) Data.gunFragAmounts.resize(count);
  for (const GunInfor& gun : GunConfig::I->gunInfors) {
    const IapUnlockInfo* pack = GetIapUnlockInfo(gun.packageName);
    int held = GetGunFragAmount(gun.gunIndex);
    if (pack && pack->IsUnlocked && held >= 0) Data.gunFragAmounts[size_t(gun.gunIndex)] = std::max(held, gun.maxFragAmount);
  }
  NoteCompleteGuns(*this);
  if (!IsUnlockGun(Data.gunIndex)) UnlockGun(GunConfig::I->DefaultGun().gunIndex, true, GunUnlockType::COLLECT);
}

void GameData::UnlockGun(int gunIndex, bool changeCurrentGunIndex, GunUnlockType unlockType) {
  if (changeCurrentGunIndex) SetGunIndex(gunIndex);
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  int amount = GetGunFragAmount(gunIndex);
  if (!gun || amount < 0 || amount >= gun->maxFragAmount) return;
  SetGunFragAmount(gunIndex, gun->maxFragAmount);
  GameTracking::TrackGunCollection(gun->gunName, unlockType);
}

bool GameData::IsUnlockGun(int gunIndex) const {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  return gun && gun->isUse && GetGunFragAmount(gunIndex) >= gun->maxFragAmount;
}

int GameData::GetGunFragAmount(int gunIndex) const {
  return gunIndex >= 0 && size_t(gunIndex) < Data.gunFragAmounts.size() ? Data.gunFragAmounts[size_t(gunIndex)] : -1;
}

void GameData::SetGunFragAmount(int gunIndex, int gunFragAmount) {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  if (!gun || GetGunFragAmount(gunIndex) < 0) return;
  Store(Data.gunFragAmounts[size_t(gunIndex)], Clamp(gunFragAmount, 0, gun->maxFragAmount));
  NoteCompleteGuns(*this);
  OnGunFragAmountChange();
}

void GameData::AddGunFragAmount(int gunIndex, int addGunFragAmount) {
  SetGunFragAmount(gunIndex, Saturated(int64_t(GetGunFragAmount(gunIndex)) + addGunFragAmount));
}

void GameData::AddMultilGunFragAmount(const Map<int, int>& gunFragDatas) {
  int64_t gems = Data.Gem;
  for (const auto& [gunIndex, added] : gunFragDatas) {
    const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
    int held = GetGunFragAmount(gunIndex);
    if (!gun || held < 0) continue;
    int64_t total = std::max<int64_t>(int64_t(held) + added, 0);
    int64_t surplus = std::max<int64_t>(total - gun->maxFragAmount, 0);
    gems += surplus * GunConfig::I->GetGemValueByRarity(gun->gunRarity);
    Data.gunFragAmounts[size_t(gunIndex)] = int(total - surplus);
  }
  Store(Data.Gem, Saturated(gems));
  NoteCompleteGuns(*this);
  OnGunFragAmountChange();
}

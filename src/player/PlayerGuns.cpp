// PlayerGuns.cpp: adds fragments, and unlocks the guns that are complete.
#include "player/PlayerGuns.h"

#include <algorithm>

#include "player/Saturated.h"
#include "player/collection/GunConfig.h"
#include "services/analytics/GameTracking.h"

// Notes for each complete gun that its pack is unlocked, whether the player bought the gun or collected it. RepairGun goes by
// this note: the player keeps the gun, even if a later version of the game asks for more fragments.
void PlayerGuns::NoteCompleteGuns() {
  for (const GunInfor& gun : GunConfig::I->gunInfors) {
    if (gun.packageName.empty()) continue;  // Everybody has this gun from the start.
    IapUnlockInfo* pack = purchases.FindUnlockInfo(gun.packageName);
    if (!pack) pack = &purchases.IapUnlockInfo.emplace_back(IapUnlockInfo{gun.packageName});
    pack->IsUnlocked = GetGunFragAmount(gun.gunIndex) >= gun.maxFragAmount;
  }
}

void PlayerGuns::RepairGun() {
  if (GunConfig::I->gunInfors.empty()) return;  // The table can't be read. The chosen gun stays chosen.
  size_t count = size_t(GunConfig::I->GetGunNumber());
  if (record.gunFragAmounts.size() < count) record.gunFragAmounts.resize(count);
  for (const GunInfor& gun : GunConfig::I->gunInfors) {
    const IapUnlockInfo* pack = purchases.FindUnlockInfo(gun.packageName);
    int held = GetGunFragAmount(gun.gunIndex);
    if (pack && pack->IsUnlocked && held >= 0) record.gunFragAmounts[size_t(gun.gunIndex)] = std::max(held, gun.maxFragAmount);
  }
  NoteCompleteGuns();
  if (!IsUnlockGun(record.gunIndex)) UnlockGun(GunConfig::I->DefaultGun().gunIndex, true, GunUnlockType::COLLECT);
}

void PlayerGuns::UnlockGun(int gunIndex, bool changeCurrentGunIndex, GunUnlockType unlockType) {
  if (changeCurrentGunIndex) SetGunIndex(gunIndex);
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  int amount = GetGunFragAmount(gunIndex);
  if (!gun || amount < 0 || amount >= gun->maxFragAmount) return;
  SetGunFragAmount(gunIndex, gun->maxFragAmount);
  GameTracking::TrackGunCollection(gun->gunName, unlockType);
}

bool PlayerGuns::IsUnlockGun(int gunIndex) const {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  return gun && gun->isUse && GetGunFragAmount(gunIndex) >= gun->maxFragAmount;
}

int PlayerGuns::GetGunFragAmount(int gunIndex) const {
  return gunIndex >= 0 && size_t(gunIndex) < record.gunFragAmounts.size() ? record.gunFragAmounts[size_t(gunIndex)] : -1;
}

void PlayerGuns::SetGunFragAmount(int gunIndex, int gunFragAmount) {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  if (!gun || GetGunFragAmount(gunIndex) < 0) return;
  Store(record.gunFragAmounts[size_t(gunIndex)], Clamp(gunFragAmount, 0, gun->maxFragAmount));
  NoteCompleteGuns();
  OnGunFragAmountChange();
}

void PlayerGuns::AddGunFragAmount(int gunIndex, int addGunFragAmount) {
  SetGunFragAmount(gunIndex, Saturated(int64_t(GetGunFragAmount(gunIndex)) + addGunFragAmount));
}

void PlayerGuns::AddMultilGunFragAmount(const Map<int, int>& gunFragDatas) {
  int64_t gems = record.Gem;
  for (const auto& [gunIndex, added] : gunFragDatas) {
    const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
    int held = GetGunFragAmount(gunIndex);
    if (!gun || held < 0) continue;
    int64_t total = std::max<int64_t>(int64_t(held) + added, 0);
    int64_t surplus = std::max<int64_t>(total - gun->maxFragAmount, 0);
    gems += surplus * GunConfig::I->GetGemValueByRarity(gun->gunRarity);
    record.gunFragAmounts[size_t(gunIndex)] = int(total - surplus);
  }
  Store(record.Gem, Saturated(gems));
  NoteCompleteGuns();
  OnGunFragAmountChange();
}

// ChosenProgress.h: his account's progress takes the place of this device's. It is kept in one file, and the run ends; the next
// start puts it in place before it reads anything, and deletes the file when all is saved. So the game has one of the two, whole,
// whenever it is killed. Until then this one goes on: who plays on all the same drops the other.
#pragma once
#include "online/records/ProfileRecords.h"
#include "player/GameDataProfile.h"

struct ChosenProgress {
  FIELDS(ChosenProgress)
  ProfileFullInfos copy;
  std::vector<PaidGoods> paid;  // on this device, and missing there
  std::optional<GameDataProfile::GameDataProfileSave> looks;  // a newer name and picture, chosen on this device

  static GameDataProfile::GameDataProfileSave LooksIn(const ProfileFullInfo& copy);
  bool Keep() const;  // false: it can't be written
  static void Drop();

  // ---- The next start
  static void PutInPlace();  // before anything is read
  static Task<> Settle();    // when everybody has read his record
};

// ChosenProgress.h: the progress of the account's copy, which is to replace this device's progress.
//
// That takes a new start of the game, since all managers have read their records already:
//   1. In this run, KeepCopy() writes the copy to a file of its own, and the game asks the player to start it again.
//   2. The next start calls PutInPlace() before anything is read, and Settle() once all is read.
//   3. Settle() deletes the file when the new progress is saved.
// Whenever the game is killed in between, it has one of the two progresses, whole. If the player goes on in this run all the
// same, Drop() gives up the copy.
#pragma once
#include "player/GameDataProfile.h"
#include "services/messages/ProfileRecords.h"

struct ChosenProgress {
  FIELDS(ChosenProgress)
  ProfileFullInfos copy;
  std::vector<PaidGoods> paid;  // payments on this device that the copy lacks; their goods are given again
  bool isServersOlder = false;  // The server needs this copy: see AccountCopy::IsServersOlder.
  std::optional<GameDataProfile::GameDataProfileSave> looks;  // a name and picture, if they were chosen on this device later

  // The player's name and picture in a copy.
  static GameDataProfile::GameDataProfileSave LooksIn(const ProfileFullInfo& copy);

  [[nodiscard]] static bool KeepCopy();  // False if the file can't be written.
  static void Drop();
  static void PutInPlace();
  static Task<> Settle();
};

// SavedRecords.h: whose are the records of the save file? All are the player's, and follow him to his other devices (see
// online/accounts/PlayerProgress.h), but for those that only this device can know, as its logins, receipts and downloads:
//
//   void AuthenManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("AuthenDataSave", this); }
#pragma once
#include "framework/core/SaveGameManager.h"

namespace SavedRecords {
using Texts = Map<std::string, std::string>;

void LeaveWithDevice(const std::string& name);
template <class T>
void RegisterDeviceData(const std::string& name, T* data) {
  SaveGameManager::I->RegisterMandatoryData(name, data);
  LeaveWithDevice(name);
}

Texts OfPlayer();  // as they are at this moment
// Between registering and loading: the file gets these in place of the player's. Records that are missing begin anew.
bool PutInPlace(const Texts& records);

// The format that the files need, as they say themselves. Raised when older games can't read the records any more: those leave the
// files alone, and ask for an update. The seal below never changes, or they couldn't tell.
constexpr int FORMAT = 1;
bool AreOfNewerGame();  // before anything is loaded
// Both versions of the file were found damaged, and the game began anew. So it is until he has signed in, or doesn't want them back.
bool WereLost();
void NoteLoss();
void SettleLoss();

// The bytes of a file: scrambled, and with a sum that tells whether they are whole. Files of older versions have none, and are
// taken as they are; none when the sum doesn't fit.
std::string Seal(std::string data);
std::optional<std::string> Unseal(std::string bytes);
}  // namespace SavedRecords

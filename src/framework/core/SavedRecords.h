// SavedRecords.h: sorts the records of the save file. Most belong to the player, and follow the player to other devices (see
// online/accounts/PlayerProgress.h). Some belong to this device, because only it can know them: logins, receipts, downloads.
// These are registered here:
//
//   void AuthenManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("AuthenDataSave", this); }
#pragma once
#include "framework/core/SaveGameManager.h"

namespace SavedRecords {
using Texts = Map<std::string, std::string>;  // the text of each record, by its key

// Notes that a record belongs to this device.
void LeaveWithDevice(const std::string& name);
template <class T>
void RegisterDeviceData(const std::string& name, T* data) {
  SaveGameManager::I->RegisterMandatoryData(name, data);
  LeaveWithDevice(name);
}

// The record in which each file lists the device's records, with spaces between their names.
constexpr const char* DEVICE_LIST = "DeviceRecords";
// This list as it is to be written. What is in the present list stays there, since a newer game may have written it.
std::string ListOfDevice(const std::string& presentList);

// The player's records as they are at this moment.
Texts OfPlayer();
// Replaces the player's records in the file. Call it after the managers have registered, and before they load. Records that
// are missing here begin anew. Returns false if the file couldn't be written.
[[nodiscard]] bool PutInPlace(const Texts& records);

// The format of the records. Each file notes its own. Raise this number if older games can't read the records any more: they
// then leave the file alone, and ask the player to update the game. For that they must still be able to open the file, so
// Seal and Unseal below must never change.
constexpr int FORMAT = 1;
// Does the file have a newer format than this game can read? Asked before anything is loaded.
bool AreOfNewerGame();

// Was the progress lost, because both the file and its backup were damaged? True until the player has signed in to get it
// back, or has refused to.
bool WereLost();
void NoteLoss();
void SettleLoss();

// Seal scrambles the contents of a file and adds a checksum. Unseal gives them back, or nothing if the checksum doesn't fit.
// Files of games from before 25 December 2026 have no checksum, and are taken as they are.
std::string Seal(std::string data);
std::optional<std::string> Unseal(std::string bytes);
}  // namespace SavedRecords

// SealedFile.h: scrambled files in the folder of the game's own data, each with a checksum and a backup.
#pragma once
#include <optional>
#include <string>

#include "engine/routines/Routine.h"

namespace SealedFile {
// `hasBackup`: the former file becomes the backup. Returns false if the file couldn't be written.
[[nodiscard]] bool Write(const std::string& fileName, std::string data, bool hasBackup);
// The same, but the game goes on while the file is written.
Task<bool> WriteSoon(std::string fileName, std::string data, bool hasBackup);
// Waits until the file is written. False if its last version couldn't be.
bool Finish(const std::string& fileName);

enum class eVersion { Latest, Backup };
bool Exists(const std::string& fileName, eVersion version);
// Empty if the file is missing or damaged. Ends the program if neither version can be read: see Files::ReadOrEnd.
[[nodiscard]] std::optional<std::string> Read(const std::string& fileName, eVersion version);
// The same for a file that has no backup, and that the game can do without: if it is damaged or can't be read, it is set aside.
[[nodiscard]] std::optional<std::string> ReadOrSetAside(const std::string& fileName);
// Keeps a damaged file as "….damaged", where nothing overwrites it.
void SetAside(const std::string& fileName, eVersion version);
// Writes a damaged record into a file of its own, "NAME.damaged". Returns its path, or nothing if it couldn't be written.
std::optional<std::string> KeepDamaged(const std::string& name, const std::string& text);
void DeleteDamaged(const std::string& name);
// With its backup.
bool Delete(const std::string& fileName);
}  // namespace SealedFile

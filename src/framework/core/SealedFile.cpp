/*
 * Turns names into paths in the data folder, seals data before Files writes it, and unseals what
 * Files has read. Read only reports damage by an empty result and leaves the file where it is, so
 * its caller decides about SetAside; ReadOrSetAside does both.
 */
#include "framework/core/SealedFile.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "framework/core/SavedRecords.h"

static std::string PathOf(const std::string& fileName) { return Files::DataFolder() + fileName; }
// The backup of "save" is "_save" in the same folder.
static std::string BackupOf(const std::string& fileName) { return PathOf("_" + fileName); }
static std::string PathOf(const std::string& fileName, SealedFile::eVersion version) {
  return version == SealedFile::eVersion::Latest ? PathOf(fileName) : BackupOf(fileName);
}

bool SealedFile::Write(const std::string& fileName, std::string data, bool hasBackup) {
  return Files::Write(PathOf(fileName), SavedRecords::Seal(std::move(data)), hasBackup ? BackupOf(fileName) : "");
}

Task<bool> SealedFile::WriteSoon(std::string fileName, std::string data, bool hasBackup) {
  // Shared with the callback, so that the callback still has a place for its answer if this
  // coroutine is destroyed first. The waiting lambda needs only the bare pointer, since the
  // coroutine itself holds the result meanwhile.
  auto result = std::make_shared<std::optional<bool>>();  // Empty until the other thread has written the file.
  std::function<void(bool)> onWritten = [result](bool isWritten) { *result = isWritten; };
  const std::string backup = hasBackup ? BackupOf(fileName) : "";
  Files::WriteSoon(PathOf(fileName), SavedRecords::Seal(std::move(data)), std::move(onWritten), backup);
  co_await Until([answer = result.get()] { return answer->has_value(); });
  co_return **result;
}

bool SealedFile::Finish(const std::string& fileName) { return Files::Finish(PathOf(fileName)); }

bool SealedFile::Exists(const std::string& fileName, eVersion version) { return Files::Exists(PathOf(fileName, version)); }

std::optional<std::string> SealedFile::Read(const std::string& fileName, eVersion version) {
  const eVersion other = version == eVersion::Latest ? eVersion::Backup : eVersion::Latest;
  std::optional<std::string> bytes = Files::ReadOrEnd(PathOf(fileName, version), PathOf(fileName, other));
  // Missing and damaged look the same here. LoadFromFile therefore asks Exists first, and sets
  // aside only what is there.
  return bytes ? SavedRecords::Unseal(std::move(*bytes)) : std::nullopt;
}

std::optional<std::string> SealedFile::ReadOrSetAside(const std::string& fileName) {
  std::optional<std::string> bytes = Files::ReadOrEnd(PathOf(fileName));
  if (!bytes) return std::nullopt;
  std::optional<std::string> data = SavedRecords::Unseal(std::move(*bytes));
  if (!data) SetAside(fileName, eVersion::Latest);
  return data;
}

void SealedFile::SetAside(const std::string& fileName, eVersion version) {
  const std::string path = PathOf(fileName, version);
  Log::Error("the save file \"" + path + "\" is damaged: it is kept as \"" + Files::SetAside(path) + "\"");
}

std::optional<std::string> SealedFile::KeepDamaged(const std::string& name, const std::string& text) {
  const std::string path = Files::DamagedName(PathOf(name));
  return Files::Write(path, SavedRecords::Seal(text)) ? std::optional(path) : std::nullopt;
}
void SealedFile::DeleteDamaged(const std::string& name) { Files::DeleteDamaged(PathOf(name)); }

bool SealedFile::Delete(const std::string& fileName) {
  // Both are deleted before the results are combined: a backup left behind would be loaded by
  // LoadFromFile as if it were the save.
  const bool isFileDeleted = Files::Delete(PathOf(fileName));
  const bool isBackupDeleted = Files::Delete(BackupOf(fileName));
  return isFileDeleted && isBackupDeleted;
}

/*
 * Keeps one progress per account as JSON in a save file, and reads it back to compare it with the
 * server's copy. All three functions reach the file through the same hash of the account's id.
 */
#include "online/accounts/KeptProgress.h"

#include "engine/data/Encoding.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SealedFile.h"
#include "services/messages/ProfileRecords.h"

// The server chooses the account's id, which therefore can't name a file.
static std::string FileOf(const std::string& account) { return "account_" + Encoding::Md5(account); }

void KeptProgress::Keep(const std::string& account, const ProfileFullInfos& progress) {
  SaveGameManager::I->SaveToFileAsync(FileOf(account), Json::Write(progress), false);
}

std::optional<ProfileFullInfos> KeptProgress::NewerThan(const ProfileFullInfos& copy, const std::string& account) {
  const std::optional<std::string> text = SealedFile::ReadOrSetAside(FileOf(account));
  ProfileFullInfos kept;
  if (!text || !Guarded("the progress of an account", [&] { kept = Json::ReadNew<ProfileFullInfos>(*text); })) return std::nullopt;
  const DeviceCounts &there = copy.userData.writes, &here = kept.userData.writes;
  // The kept progress counts as newer only if it has writes that the copy lacks, and lacks none of
  // the copy's. If each side has writes of its own, or neither has, the result is none.
  const bool isNewer = there.Lacks(here) && !here.Lacks(there);
  return isNewer ? std::optional(kept) : std::nullopt;
}

void KeptProgress::Delete(const std::string& account) { SaveGameManager::I->DeleteSave(FileOf(account)); }

// AccountCopy.h: the copy of the player's progress that the server keeps with the player's account. It brings the progress
// to the player's other devices, which write to it, too.
//
//   const eBackup sent = co_await AccountCopy::I->PostProfileBackup();
//   if (sent == eBackup::Same) …                       // The copy has all that the player owns on this device.
//
// A device may only overwrite the copy that it knows. So this class remembers on which version both agreed last, and what
// the player owned then. If another device has written since, it raises OnlineManager::EventOnConflictData, and DataConflict
// settles at home which progress goes on. CopyState.h tells all cases, and explains the words "agreed", "hash" and "mark".
#pragma once
#include "framework/core/Singleton.h"
#include "online/accounts/CopyState.h"
#include "services/messages/ProfileRecords.h"

struct Agreement;

// What has come of asking the server about the copy.
enum class eBackup {
  Failed,   // There was no answer. The game tries again by itself until there is one.
  Refused,  // The server doesn't take this progress. The game sends no other before the player owns something else.
  Same,     // Device and server agree.
  Conflict  // The copy is another one than this device knows.
};

class AccountCopy : public SingletonMono<AccountCopy> {
  FIELDS(AccountCopy)
  // ---- Asking the server
  // Reads the copy. If the account has none yet, this device's progress becomes it.
  Task<eBackup> GetProfileBackup();
  // Uploads this device's progress, but never over a copy that this device doesn't know.
  Task<eBackup> PostProfileBackup();
  static bool IsUploading() { return isUploading; }
  // The same, but only if the copy lacks something that the player owns here.
  Task<eBackup> PostNewBelongings();
  // The player has chosen this device's progress in place of the copy. True if the copy has been replaced.
  Task<bool> OverwriteProfileBackup();
  // Tells the server that this device agrees with the copy as it is.
  Task<bool> PostResolveRestore();
  // Deletes all that the server has of the player, and signs the player out.
  [[nodiscard]] Task<bool> DeleteProfileBackup();

  // ---- The copy, as this run has last heard of it
  bool HasCloudData() const { return backupData.has_value(); }
  const ProfileFullInfos& Copy() const { return backupData.value(); }  // only if HasCloudData()
  const ProfileFullInfo& CloudData() const { return Copy().userData; }
  bool IsOfNewerGame() const;  // This version of the game can't read it.
  bool IsServersOlder() const { return isServersOlder; }  // The server has an older one, and needs this one.
  // A reply to some request has told that the copy is another one than this device knows.
  void OnHashNotMatch();

  // ---- How this device stands to it
  eCopyState State() const;
  bool IsBackupAgreed() const;          // It is the version on which both agreed last. The player may have won more since.
  bool HasAgreedWith(const std::string& account) const;
  bool IsDeviceOfOtherAccount() const;  // The progress here belonged to another account last.
  bool IsDeviceOfAccount() const;       // It belonged to some account last, from which the player may have signed out.
  bool OwnsWhatWasAgreed() const;       // The player has got nothing new on this device since.
  // What the player owns now counts as agreed. For goods that the player's other devices get by themselves, too: the code
  // that gives them asks OwnsWhatWasAgreed() before, and calls this afterwards if that was so.
  void CountAsAgreed();
  // Notes a payment, which stays the player's in either progress.
  void NotePaidGoods(const PaidGoods& paid);

  // ---- Changes of the account
  // The copy has replaced this device's progress.
  void OnTakenOver(const ProfileFullInfos& taken);
  void ReplaceServersCopy();  // This device's progress takes the place of the server's copy with the next upload.
  // Device and server agree on no version any more: the player has signed out, or has to choose anew. If the same account
  // signs in again, this device still knows what the player owned in its copy.
  void DropCopy();
  // Forgets that, too, since another account follows. Call it before signing out.
  void ForgetAgreement();
  // Keeps the account's progress on this device. Call it before signing out; see KeptProgress.h.
  void KeepForAccount();

  void OnApplicationPause(bool paused) override;

 private:
  static eBackup TryLater();
  void TakeKept(ProfileFullInfos& copy);
  Task<std::optional<ProfileFullData>> AskForBackup();
  Task<eBackup> UploadBackup();
  eBackup TakeUploadAnswer(ProfileFullInfos sent, const std::optional<ProfileBackupResponseData>& reply);
  ProfileFullInfos MakeCopy();
  bool IsRefused() const;
  bool HasAllThatMustLast() const;
  bool HasWonHere() const;

  void Agree(const ProfileFullInfos& confirmed);
  const DeviceCounts& KnownWrites() const;
  void RememberWrites(const DeviceCounts& writes);
  DeviceCounts NextWrites();

  std::optional<ProfileFullInfos> backupData;
  // The server has gone back to an older copy. `backupData` is what this device has kept for the account.
  bool isServersOlder = false;
  std::string refusedBelongings;  // the mark of an upload that the server refused; the same is not sent again
  static inline bool isUploading = false;
  int uploads = 0;  // begun in this run
};

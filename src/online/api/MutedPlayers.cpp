// MutedPlayers.cpp: keeps the chat's list of muted players and the device's own one together.
#include "online/api/MutedPlayers.h"

#include "online/accounts/PlayerProgress.h"
#include "online/api/OnlineManager.h"
#include "online/chat/ChatManager.h"

// Those whom the account's copy doesn't mute yet.
static std::vector<std::string>& OfDevice() { return OnlineManager::I->Data.BlockList; }

static void OnChanged() {
  OnlineManager::I->SetDataChanged();
  OnlineManager::EventOnBlockUser();
}

bool MutedPlayers::IsMuted(const std::string& userId) {
  // The player may have taken over a progress whose earlier owner had muted the player.
  if (OnlineManager::I->IsPlayer(userId)) return false;
  return ChatManager::I->IsMuted(userId);
}

void MutedPlayers::Mute(const std::string& userId) {
  if (OnlineManager::I->IsPlayer(userId) || IsMuted(userId)) return;
  ChatManager::I->Mute(userId);
  if (!std::ranges::count(OfDevice(), userId)) OfDevice().push_back(userId);
  OnChanged();
}

void MutedPlayers::Unmute(const std::string& userId) {
  const bool wasMuted = ChatManager::I->Unmute(userId);
  if (!wasMuted) return;
  std::erase(OfDevice(), userId);
  OnChanged();
}

void MutedPlayers::OnRecordLoaded() {
  const std::vector<std::string> mutedHere = OfDevice();  // Mute may add to the list.
  for (const std::string& userId : mutedHere) Mute(userId);
}

static std::vector<std::string> MutedIn(const ProfileFullInfo& copy) {
  ChatManager::ChatDataSave chat;
  const std::optional<PlayerProgress> progress = PlayerProgress::Unpack(copy.progress);
  if (progress) Guarded("whom the copy mutes", [&] { Json::Read(progress->records.Get("ChatDataSave"), chat); });
  return chat.blockedUsers;
}

void MutedPlayers::OnCopied(const ProfileFullInfo& copy) {
  if (OfDevice().empty()) return;
  for (const std::string& userId : MutedIn(copy)) std::erase(OfDevice(), userId);
}

bool MutedPlayers::AreIn(const ProfileFullInfo& copy) { return MutedIn(copy) == ChatManager::I->Muted(); }

void MutedPlayers::OnSignedIn(const ProfileFullInfo& copy) {
  for (const std::string& userId : MutedIn(copy)) Mute(userId);
}

void MutedPlayers::OnSignedOut() {
  const std::vector<std::string> muted = ChatManager::I->Muted();  // Unmute changes the list.
  for (const std::string& userId : muted) Unmute(userId);
}

void MutedPlayers::ForgetDevice() {
  OfDevice().clear();
  OnlineManager::I->SetDataChanged();
}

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

void MutedPlayers::OnCopied(const ProfileFullInfo& copy) {
  if (OfDevice().empty()) return;
  ChatManager::ChatDataSave chat;
  const std::optional<PlayerProgress> progress = PlayerProgress::Unpack(copy.progress);
  if (progress) Guarded("whom the copy mutes", [&] { Json::Read(progress->records.Get("ChatDataSave"), chat); });
  for (const std::string& muted : chat.blockedUsers) std::erase(OfDevice(), muted);
}

void MutedPlayers::ForgetDevice() {
  OfDevice().clear();
  OnlineManager::I->SetDataChanged();
}

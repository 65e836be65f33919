#include "online/api/TeamManager.h"

#include "config/remote/RemoteGates.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "social/chat/service/ChatManager.h"

void TeamManager::SetMyTeamFullInfo(const std::optional<TeamFullInfo>& team) {
  myTeamInfo = team;
  OnlineManager::I->SetCacheTeamid(TeamID());
  OnMyTeamInfoChanged(myTeamInfo);
}

bool TeamManager::IsAdminTeam() { return myTeamInfo && myTeamInfo->IsAdminTeam(OnlineManager::I->UserId()); }

bool TeamManager::IsUnlockTeam() { return GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_Teams - 1; }

void TeamManager::MannualUpdateMyTeamInfo(const std::optional<TeamFullInfo>& team, const std::optional<MyTeamInfo>& info) {
  IsMyTeamInfoUpdated = true;
  SetMyTeamFullInfo(team);
  PayForTeam();
  UpdateChatInfo(info);
  if (!info || !ChatManager::I) return;
  if (auto helps = Text::ToInt(OnlineManager::GetMyInfoValue(*info, "Helps"))) ChatManager::I->ThankForLostHelps(int(*helps));
}

// Who learns it at home, or at a start, is told when he looks for his team; nobody else is.
static constexpr const char* REMOVED = "RemovedFromTeam";
void TeamManager::NoteRemoved() { Preferences::SetText(REMOVED, OnlineManager::I->UserId()); }
bool TeamManager::TakeRemoved() {
  if (!Preferences::Has(REMOVED) || !OnlineManager::I->IsPlayer(Preferences::GetText(REMOVED))) return false;
  Preferences::Delete(REMOVED);
  return !IsInTeam();
}

void TeamManager::BeginFounding(const std::string& name) {
  OnlineManager::I->IsFoundingTeam = true;
  OnlineManager::I->SetTeamToPay(name);
}
void TeamManager::EndFounding(bool isRefused) {
  OnlineManager::I->IsFoundingTeam = false;
  if (isRefused) OnlineManager::I->SetTeamToPay("");
}

void TeamManager::PayForTeam() {
  const std::string& name = OnlineManager::I->TeamToPay();
  if (name.empty() || OnlineManager::I->IsFoundingTeam) return;
  int price = std::min(PRICE, GameData::I->Coin());  // he may have spent them before he heard that it stands
  if (TeamName() == name && IsAdminTeam()) GameData::I->CoinSpend(price, eTLocationType::progression, eTSpendReason::create_team);
  OnlineManager::I->SetTeamToPay("");
  SaveGameManager::I->SaveAsync();
}

Task<bool> TeamManager::UpdateMyTeamInfo() {
  IsMyTeamInfoUpdated = false;
  OnStartUpdateMyTeamInfo();
  if (isUpdating) co_return false;
  if (!IsUnlockTeam()) {
    IsMyTeamInfoUpdated = true;
    co_return false;
  }
  isUpdating = true;
  std::string player = OnlineManager::I->UserId();
  std::optional<MyTeamFullInfoData> reply = co_await OnlineManager::I->GetMyTeamInfo();
  isUpdating = false;
  if (!OnlineManager::I->IsPlayer(player)) {  // he is somebody else by now
    bool known = co_await UpdateMyTeamInfo();
    co_return known;
  }
  if (IsMyTeamInfoUpdated) co_return true;  // the player has joined or left one meanwhile
  if (!reply) {
    OnUpdateMyTeamInfoFailed();
    co_return false;
  }
  std::optional<TeamFullInfo> team;
  if (!reply->data.teamid.empty()) team = reply->data;
  const std::string& known = OnlineManager::I->CacheTeamid();
  if (team && !known.empty() && team->teamid != known)
    GameTracking::TrackingTeamLeave("kick", TeamName(), OnlineManager::I->DateJoinTeam());
  bool isGone = !team && !known.empty();
  if (isGone && !OnlineManager::GetMyInfoValue(reply->info, "Removed").empty()) NoteRemoved();
  MannualUpdateMyTeamInfo(team, reply->info);
  if (isGone) OnTeamForgotten();  // he may still look at its chat
  co_return true;
}

Task<bool> TeamManager::AskForMyTeamInfo() {
  co_await Until([] { return !isUpdating; });
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo});
  bool known = co_await UpdateMyTeamInfo();
  co_return known;
}

void TeamManager::UpdateChatInfo(const std::optional<MyTeamInfo>& info) {
  ChatManager* chat = ChatManager::I;
  if (!info || !chat) return;
  auto take = [&](const char* key, int& limit) {
    if (auto value = Text::ToInt(OnlineManager::GetMyInfoValue(*info, key))) limit = int(*value);
  };
  take("HelpWait", chat->Chat_AskHelpCooldown);
  take("HelpMax", chat->Chat_AskHelpRequire);
  take("PackWait", chat->Chat_AskPackCooldown);
  take("PackMax", chat->Chat_AskPackRequire);
  take("StopWait", chat->Chat_CancelWait);
}

void TeamManager::LeaveTeam() {
  OnLeaveTeam();
  ClearTeamInfo();
}

void TeamManager::ForgetTeam() {
  ClearTeamInfo();
  OnTeamForgotten();
  UpdateMyTeamInfo();
}

void TeamManager::ClearTeamInfo() {
  IsMyTeamInfoUpdated = true;
  SetMyTeamFullInfo(std::nullopt);
  OnlineManager::I->SetDateJoinTeam("");
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo, eOnlineCacheType::RankCurrentTeam,
                                          eOnlineCacheType::LocalRankPlayer, eOnlineCacheType::GlobalRankCurrentPlayer,
                                          eOnlineCacheType::GlobalRankLastPlayer, eOnlineCacheType::RankLastTeam});
  GameData::I->ClearNotifyChat();
}

// TeamManager.cpp: keeps the player's team up to date.
#include "online/api/TeamManager.h"

#include "config/remote/RemoteGates.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "framework/util/TrueWhile.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamFounding.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"

// ---- Questions

bool TeamManager::IsAdminTeam() { return myTeamInfo && myTeamInfo->IsAdminTeam(OnlineManager::I->UserId()); }

// MaxLevelPlayed counts won levels, so teams open when the player reaches the gate's level, not
// after winning it: with a gate of 21, winning level 20 is enough.
bool TeamManager::IsUnlockTeam() { return GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_Teams - 1; }

// ---- News of the team

void TeamManager::SetMyTeamFullInfo(const std::optional<TeamFullInfo>& team) {
  myTeamInfo = team;
  OnlineManager::I->SetCacheTeamid(TeamID());
  OnMyTeamInfoChanged(myTeamInfo);
}

void TeamManager::MannualUpdateMyTeamInfo(const std::optional<TeamFullInfo>& team, const std::optional<MyTeamInfo>& info) {
  isMyTeamInfoUpdated = true;
  // An answer that UpdateMyTeamInfo still awaits was asked for before this news. The new count
  // makes it drop that answer.
  changes++;
  SetMyTeamFullInfo(team);
  // Comes after SetMyTeamFullInfo, because OnTeamKnown compares the name and captain of the team
  // now known with the team that waits to be paid.
  if (TeamFounding::I) TeamFounding::I->OnTeamKnown();  // There is none while the game closes; the next run pays for the team.
  if (!info || !ChatManager::I) return;
  ChatManager::I->UpdateChatInfo(*info);
  if (auto helps = Text::ToInt(OnlineManager::GetMyInfoValue(*info, "Helps"))) ChatManager::I->ThankForLostHelps(int(*helps));
}

// True means that the player's team is known, not that it is the one asked for: after
// IsAlreadyInTeam it may be another. TeamFounding::Found therefore compares the name as well.
Task<bool> TeamManager::TakeNewTeam(std::optional<MyTeamFullInfoData> reply) {
  OnlineManager& online = *OnlineManager::I;
  using enum eOnlineCacheType;
  hasEnteredTooMany = reply && reply->Is(eResponseCode::ERR_LIMITED);
  if (!reply) online.ClearOnlineDataCache({MyTeamFullInfo});  // Maybe the request has worked: the next look asks the server.
  if (reply && reply->IsAlreadyInTeam()) {
    const bool isTeamKnown = co_await AskForMyTeamInfo();
    co_return isTeamKnown;
  }
  if (!reply || !reply->IsSuccess()) co_return false;
  const bool hasLeftAnother = IsInTeam() && !IsPlayerInTeam(reply->data.teamid);
  if (hasLeftAnother) {
    // Must precede LeaveTeam, which wipes the team and the joining date that are reported here.
    GameTracking::TrackingTeamLeave("leave", TeamName(), online.DateJoinTeam());
    LeaveTeam();
    online.UpdateGiftData();  // The cards that the player gave for open requests come back by mail.
  }
  MannualUpdateMyTeamInfo(reply->data, reply->info);
  online.SetDateJoinTeam(DateTime::UtcNow().Format());
  online.ClearOnlineDataCache({RankCurrentTeam, GlobalRankCurrentPlayer, GlobalRankLastPlayer});
  // Stored last, since LeaveTeam above also clears this kind of reply.
  online.AddOnlineDataCache(MyTeamFullInfo, *reply);
  co_return true;
}

// Listeners of OnLeaveTeam run while the old team is still known; those of OnTeamForgotten run
// after it is cleared.
void TeamManager::LeaveTeam() {
  OnLeaveTeam();
  ClearTeamInfo();
}

void TeamManager::ForgetTeam() {
  ClearTeamInfo();
  OnTeamForgotten();
  UpdateMyTeamInfo();
}

// Doesn't call TeamFounding::OnTeamKnown, so a team that waits to be paid stays noted in
// TeamToPay.
void TeamManager::ClearTeamInfo() {
  isMyTeamInfoUpdated = true;
  changes++;
  SetMyTeamFullInfo(std::nullopt);
  OnlineManager::I->SetDateJoinTeam("");
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo, eOnlineCacheType::RankCurrentTeam,
                                          eOnlineCacheType::LocalRankPlayer, eOnlineCacheType::GlobalRankCurrentPlayer,
                                          eOnlineCacheType::GlobalRankLastPlayer, eOnlineCacheType::RankLastTeam});
  GameData::I->ClearNotifyChat();
}

// ---- The captain has removed the player

static constexpr const char* REMOVED = "RemovedFromTeam";  // a preference with the id of the removed player

void TeamManager::NoteRemoved() { Preferences::SetText(REMOVED, OnlineManager::I->UserId()); }
// Tells of a removal once. A note about another player stays for that player; the player's own is
// deleted even if a new team makes the result false.
bool TeamManager::TakeRemoved() {
  if (!Preferences::Has(REMOVED) || !OnlineManager::I->IsPlayer(Preferences::GetText(REMOVED))) return false;
  Preferences::Delete(REMOVED);
  return !IsInTeam();
}

// ---- Asking the server

Task<bool> TeamManager::UpdateMyTeamInfo() {
  isMyTeamInfoUpdated = false;
  OnStartUpdateMyTeamInfo();
  // False here only means that another call is already asking. Whoever needs the result waits
  // first, as AskForMyTeamInfo does.
  if (isUpdating) co_return false;
  if (!IsUnlockTeam()) {
    isMyTeamInfoUpdated = true;
    co_return false;
  }
  const std::string player = OnlineManager::I->UserId();
  const int changesBefore = changes;
  std::optional<MyTeamFullInfoData> reply;
  {
    // The block ends before the code below calls UpdateMyTeamInfo again for another player; with
    // isUpdating still set, that call would give up at once.
    const TrueWhile updating(isUpdating);
    reply = co_await OnlineManager::I->GetMyTeamInfo();
  }
  const bool isOtherPlayer = !OnlineManager::I->IsPlayer(player);
  if (isOtherPlayer) {
    const bool isKnown = co_await UpdateMyTeamInfo();
    co_return isKnown;
  }
  const bool isAnswerOld = changes != changesBefore;  // The player has joined or left a team meanwhile.
  if (isAnswerOld) {
    isMyTeamInfoUpdated = true;  // The page of the new team may have asked again, and waits.
    co_return true;
  }
  if (!reply) {
    // The team stays as it was, and isMyTeamInfoUpdated stays false.
    OnUpdateMyTeamInfoFailed();
    co_return false;
  }
  TakeAnswer(*reply);
  co_return true;
}

void TeamManager::TakeAnswer(const MyTeamFullInfoData& reply) {
  std::optional<TeamFullInfo> team;
  if (!reply.data.teamid.empty()) team = reply.data;
  // This refers to the saved id itself, which MannualUpdateMyTeamInfo overwrites, so both
  // comparisons are made before it. With "A" saved, an answer of "B" is another team and an empty
  // one is no team; with nothing saved, neither holds.
  const std::string& knownTeam = OnlineManager::I->CacheTeamid();
  const bool isInOtherTeam = team && !knownTeam.empty() && team->teamid != knownTeam;
  const bool isInNoTeamNow = !team && !knownTeam.empty();
  if (isInOtherTeam) GameTracking::TrackingTeamLeave("kick", TeamName(), OnlineManager::I->DateJoinTeam());
  if (isInNoTeamNow && !OnlineManager::GetMyInfoValue(reply.info, "Removed").empty()) NoteRemoved();
  MannualUpdateMyTeamInfo(team, reply.info);
  if (isInNoTeamNow) OnTeamForgotten();  // The player may be looking at that team's chat.
}

Task<bool> TeamManager::AskForMyTeamInfo() {
  co_await Until([] { return !isUpdating; });
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo});
  const bool isKnown = co_await UpdateMyTeamInfo();
  co_return isKnown;
}

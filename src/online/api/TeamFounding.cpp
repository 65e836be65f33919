// TeamFounding.cpp: asks the server for a new team, and takes the player's coins for it.
#include "online/api/TeamFounding.h"

#include <cassert>

#include "framework/core/SaveGameManager.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(TeamFounding)

static constexpr const char* POST_CREATE_TEAM_API = "/api/team/create";

// The player may have asked for a team before: the answer is still missing, or was lost. True once it is known what became of
// that.
Task<bool> TeamFounding::SettleEarlierFounding() {
  co_await Until([this] { return request.Done(); });
  while (!OnlineManager::I->TeamToPay().empty()) {
    const bool isTeamKnown = co_await TeamManager::AskForMyTeamInfo();  // This also pays for the team, if it was founded.
    if (!isTeamKnown) co_return false;
    co_await Until([this] { return request.Done(); });  // The player may have asked once more meanwhile.
  }
  co_return true;
}

Task<std::optional<MyTeamFullInfoData>> TeamFounding::Ask(TeamBodyData team) {
  OnlineManager& online = *OnlineManager::I;
  online.SetTeamToPay(team.name);
  // If the game is closed before the server answers, the next run finds out whether there is a team to pay.
  co_await SaveGameManager::I->SaveAsync();
  std::optional<MyTeamFullInfoData> reply = co_await online.AskToEnter(OnlineManager::GetGameURL(POST_CREATE_TEAM_API),
                                                                       Json::Write(team));
  co_return reply;
}

Task<bool> TeamFounding::Found(TeamBodyData team) {
  assert(!team.name.empty() && "nobody would pay for it: see OnTeamKnown");
  if (!OnlineManager::CanRequestAPI()) co_return false;
  const bool isEarlierSettled = co_await SettleEarlierFounding();
  if (!isEarlierSettled) co_return false;
  const bool hasEarlierTeam = TeamManager::IsInTeam() && !TeamManager::IsPlayerInTeam(team.leave);
  if (hasEarlierTeam) co_return TeamManager::TeamName() == team.name;  // The earlier request has worked, and its team is paid.

  request = Ask(team);
  const std::optional<MyTeamFullInfoData> reply = co_await request;
  const bool isRefused = reply && !reply->IsSuccess();
  if (isRefused) OnlineManager::I->SetTeamToPay("");
  const bool isTeamKnown = co_await TeamManager::TakeNewTeam(reply);
  const bool isFounded = isTeamKnown && TeamManager::TeamName() == team.name;
  co_return isFounded;
}

void TeamFounding::OnTeamKnown() {
  const std::string& name = OnlineManager::I->TeamToPay();
  if (name.empty() || !request.Done()) return;
  const bool isFounded = TeamManager::TeamName() == name && TeamManager::IsAdminTeam();
  if (isFounded) {
    const int price = std::min(PRICE, GameData::I->Coin());  // The player may have spent the coins before the answer came.
    GameData::I->CoinSpend(price, eTLocationType::progression, eTSpendReason::create_team);
  }
  OnlineManager::I->SetTeamToPay("");
  SaveGameManager::I->SaveAsync();
}

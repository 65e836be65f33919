// TeamFounding.h: founds a team for the player, who pays for it exactly once: as soon as the server says that the team
// stands.
//
// The name of the team is saved before the server is asked. So if the answer is lost, or the game is closed before it comes,
// the player still pays as soon as the game hears of the team (OnTeamKnown).
#pragma once
#include "framework/core/Singleton.h"
#include "services/messages/TeamRecords.h"

class TeamFounding : public SingletonMono<TeamFounding> {
  FIELDS(TeamFounding)
  static constexpr int PRICE = 100;  // coins

  // True if the player is in this team afterwards. The player may be in another one, if an earlier request has worked without
  // an answer.
  Task<bool> Found(TeamBodyData team);
  // The server has told to which team the player belongs, if any. TeamManager calls this.
  void OnTeamKnown();

 private:
  Task<bool> SettleEarlierFounding();
  Task<std::optional<MyTeamFullInfoData>> Ask(TeamBodyData team);
  Task<std::optional<MyTeamFullInfoData>> request;  // the last one for a new team; not done before the server has answered
};

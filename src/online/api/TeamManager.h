// TeamManager.h: the player's own team, as far as the game knows it.
#pragma once
#include "engine/core/Routine.h"
#include "online/records/TeamRecords.h"

class TeamManager {
 public:
  static inline constinit Event<> OnLeaveTeam;
  static inline constinit Event<const std::optional<TeamFullInfo>&> OnMyTeamInfoChanged;  // none: in no team
  static inline constinit Event<> OnTeamForgotten;  // another player is here, or its captain has removed him meanwhile
  static inline constinit Event<> OnStartUpdateMyTeamInfo, OnUpdateMyTeamInfoFailed;
  static inline bool IsMyTeamInfoUpdated = false;  // it is known in this run

  static const std::optional<TeamFullInfo>& MyTeamFullInfo() { return myTeamInfo; }
  static void SetMyTeamFullInfo(const std::optional<TeamFullInfo>& team);
  static std::string TeamID() { return myTeamInfo ? myTeamInfo->teamid : ""; }
  static std::string TeamName() { return myTeamInfo ? myTeamInfo->name : ""; }
  static bool IsInTeam() { return !TeamID().empty(); }
  static bool IsAdminTeam();
  static bool IsPlayerInTeam(const std::string& teamId) { return TeamID() == teamId; }
  static bool IsAdminInTeam(const std::string& teamId) { return IsPlayerInTeam(teamId) && IsAdminTeam(); }
  static bool IsUnlockTeam();  // teams open at some level

  // What the server has just told: newer than any answer that is still on its way.
  static void MannualUpdateMyTeamInfo(const std::optional<TeamFullInfo>& team, const std::optional<MyTeamInfo>& info);
  // Asks the server. When that fails, the team stays as it was known.
  static Task<bool> UpdateMyTeamInfo();
  static Task<bool> AskForMyTeamInfo();  // also when it has answered a moment ago
  // Limits of the chat, as the server sets them for this team.
  static void UpdateChatInfo(const std::optional<MyTeamInfo>& info);
  // A team costs coins as soon as it stands, also when the game is closed before it hears so: the wish is saved first.
  static constexpr int PRICE = 100;
  static void BeginFounding(const std::string& name);
  static void EndFounding(bool isRefused);
  static void LeaveTeam();
  // Its captain has removed him. He is told once.
  static void NoteRemoved();
  static bool TakeRemoved();
  static void ForgetTeam();  // another player is here: the server is asked for his

 private:
  static void ClearTeamInfo();
  static inline std::optional<TeamFullInfo> myTeamInfo;
  static void PayForTeam();
  static inline bool isUpdating = false;
};

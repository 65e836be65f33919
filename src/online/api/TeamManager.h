// TeamManager.h: the team to which the player belongs, as far as the game knows it. OnlineManager sends the requests about
// teams, and tells their answers here.
#pragma once
#include "engine/routines/Routine.h"
#include "services/messages/TeamRecords.h"

class TeamManager {
 public:
  // The player has left the team, or the team's chat has told that the captain has removed the player. Nobody listens to this.
  static inline constinit Event<> OnLeaveTeam;
  static inline constinit Event<const std::optional<TeamFullInfo>&> OnMyTeamInfoChanged;  // none: The player is in no team.
  // The team is gone without the player's doing: another player uses this device, or the server has answered that the player is
  // in no team any more. If the chat tells first that the captain has removed the player, only OnLeaveTeam is raised.
  static inline constinit Event<> OnTeamForgotten;
  static inline constinit Event<> OnStartUpdateMyTeamInfo, OnUpdateMyTeamInfoFailed;

  // ---- The team
  static const std::optional<TeamFullInfo>& MyTeamFullInfo() { return myTeamInfo; }
  static std::string TeamID() { return myTeamInfo ? myTeamInfo->teamid : ""; }
  static std::string TeamName() { return myTeamInfo ? myTeamInfo->name : ""; }
  static bool IsInTeam() { return !TeamID().empty(); }
  static bool IsPlayerInTeam(const std::string& teamId) { return TeamID() == teamId; }
  static bool IsAdminTeam();  // The player is the captain.
  static bool IsAdminInTeam(const std::string& teamId) { return IsPlayerInTeam(teamId) && IsAdminTeam(); }
  static bool IsUnlockTeam();  // The player has come to the level from which on there are teams.

  // ---- Asking the server
  // True if the team is known afterwards. Without an answer it stays as it was known. False at once if an earlier question is
  // still on its way, whose answer then counts for this one, too.
  static Task<bool> UpdateMyTeamInfo();
  // The same, but never content with an answer that is kept from a moment ago.
  static Task<bool> AskForMyTeamInfo();
  // False from a question on until it is known to which team the player belongs.
  static bool IsMyTeamInfoUpdated() { return isMyTeamInfoUpdated; }
  // Grows with each change of the team. Whoever has asked the server compares it, since an older answer mustn't undo the
  // change.
  static int Changes() { return changes; }

  // ---- News of the team
  // Takes what the server has just told. It counts more than any answer that is still on its way.
  static void MannualUpdateMyTeamInfo(const std::optional<TeamFullInfo>& team, const std::optional<MyTeamInfo>& info);
  // Takes the answer to a request that brings the player into a team. True if the player's team is known now. It may be
  // another one than the player wanted, since an earlier request may have worked.
  static Task<bool> TakeNewTeam(std::optional<MyTeamFullInfoData> reply);
  // The answer was that the player has entered too many teams today. True once, so that the player can be told.
  [[nodiscard]] static bool TakeTooManyToday() { return std::exchange(hasEnteredTooMany, false); }
  static void SetMyTeamFullInfo(const std::optional<TeamFullInfo>& team);
  static void LeaveTeam();
  static void ForgetTeam();  // Another player uses this device: asks for that player's team.

  // ---- The captain has removed the player, who is told once, when looking for the team.
  static void NoteRemoved();
  // True if the player still has to be told. The second call gives false.
  [[nodiscard]] static bool TakeRemoved();

 private:
  static void TakeAnswer(const MyTeamFullInfoData& reply);
  static void ClearTeamInfo();

  static inline std::optional<TeamFullInfo> myTeamInfo;
  static inline bool isMyTeamInfoUpdated = false;
  static inline bool hasEnteredTooMany = false;
  static inline int changes = 0;
  static inline bool isUpdating = false;  // UpdateMyTeamInfo has asked the server.
};

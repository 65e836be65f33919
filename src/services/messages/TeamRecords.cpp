/*
 * Ties the records of teams, members and chat access to their JSON fields. Replies about the
 * player's own team and about other teams share TeamFullInfo, so a field added there concerns
 * both. The little logic here draws an icon for a new team and looks up a member's role.
 */
#include "services/messages/TeamRecords.h"

#include "engine/core/Random.h"

FIELDS_OF(TeamBodyData, name, icon, description, type, requiredLevel, requiredLeague, leave)
FIELDS_OF(TeamIdInfo, teamid)
FIELDS_OF(JoinTeamBodyData, teamid, leave)
FIELDS_OF(TeamIdData, data)
FIELDS_OF(UserIdInfo, userid)
FIELDS_OF(TeamMemberInfo, userid, username, role, avatarId, frameId, helpScore, levelMax, Optional(computed))
FIELDS_OF(TeamFullInfo, teamid, name, type, icon, description, Optional(translated), memberCount, requiredLevel, requiredLeague,
          levelChest, weeklyHelp, totalLevel, members)
FIELDS_OF(TeamFullInfoData, data)
FIELDS_OF(MyTeamKeyVal, k, v)
FIELDS_OF(MyTeamInfo, keyVals)
FIELDS_OF(MyTeamFullInfoData, data, info)
FIELDS_OF(TeamFindInfo, teamid, name, type, icon, memberCount, levelChest, requiredLevel, requiredLeague)
FIELDS_OF(TeamFindData, data)
FIELDS_OF(GameTokenResponse, accessToken, userid, roomId)

void TeamBodyData::RandomIcon() { icon = Random::Game().Range(0, ICONS); }

bool TeamFullInfo::IsAdminTeam(const std::string& userId) const {
  auto member = std::ranges::find(members, userId, &TeamMemberInfo::userid);
  // The test for the end must come first, since a user outside the team has no entry to ask; the
  // answer is then false.
  return member != members.end() && member->IsAdmin();
}

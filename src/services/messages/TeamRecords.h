// TeamRecords.h: teams and their members, as the game server describes them.
#pragma once
#include "engine/core/Map.h"
#include "services/messages/ServerRecords.h"

struct TeamBodyData {
  FIELDS(TeamBodyData)
  static constexpr int ICONS = 28;
  std::string name;
  int icon = 0;
  std::string description;
  int type = PUBLIC_TEAM, requiredLevel = 0, requiredLeague = 0;
  std::string leave;  // the id of the team that the player leaves to found this one

  void Clear() { *this = {}; }
  void RandomIcon();
  bool IsPublicTeam() const { return type == PUBLIC_TEAM; }
  bool IsPrivateTeam() const { return type == PRIVATE_TEAM; }
  void SetPublicTeam() { type = PUBLIC_TEAM; }
  void SetPrivateTeam() { type = PRIVATE_TEAM; }
};

struct TeamIdInfo {
  FIELDS(TeamIdInfo)
  std::string teamid;
};
struct JoinTeamBodyData {
  FIELDS(JoinTeamBodyData)
  std::string teamid;
  std::string leave;  // the id of the team that the player leaves for it
};
struct TeamIdData : ServerResponseData {
  FIELDS(TeamIdData)
  TeamIdInfo data;
};
struct UserIdInfo {
  FIELDS(UserIdInfo)
  std::string userid;
};

struct TeamMemberInfo {
  FIELDS(TeamMemberInfo)
  std::string userid, username;
  int role = 0, avatarId = 0, frameId = 0, helpScore = 0, levelMax = 0;
  bool computed = false;  // This member is played by the server.
  bool IsAdmin() const { return role == 1; }
  bool IsMember() const { return role == 2; }
};
struct TeamFullInfo {
  FIELDS(TeamFullInfo)
  std::string teamid, name;
  int type = 0, icon = 0;
  std::string description;
  Map<std::string, std::string> translated;  // the description by language; empty if players have written it
  int memberCount = 0, requiredLevel = 0, requiredLeague = 0, levelChest = 0, weeklyHelp = 0, totalLevel = 0;
  std::vector<TeamMemberInfo> members;
  bool IsPublicTeam() const { return type == PUBLIC_TEAM; }
  bool IsPrivateTeam() const { return type == PRIVATE_TEAM; }
  bool IsAdminTeam(const std::string& userId) const;
};
struct TeamFullInfoData : ServerResponseData {
  FIELDS(TeamFullInfoData)
  TeamFullInfo data;
};

// What the server tells of the player in the team, as pairs of key and value: limits of the chat, helps, whether the player
// was removed.
struct MyTeamKeyVal {
  FIELDS(MyTeamKeyVal)
  std::string k, v;
};
struct MyTeamInfo {
  FIELDS(MyTeamInfo)
  std::vector<MyTeamKeyVal> keyVals;
};
struct MyTeamFullInfoData : ServerResponseData {
  FIELDS(MyTeamFullInfoData)
  TeamFullInfo data;
  MyTeamInfo info;
};

struct TeamFindInfo {
  FIELDS(TeamFindInfo)
  std::string teamid, name;
  int type = 0, icon = 0, memberCount = 0, levelChest = 0, requiredLevel = 0, requiredLeague = 0;
  bool IsPublicTeam() const { return type == PUBLIC_TEAM; }
  bool IsPrivateTeam() const { return type == PRIVATE_TEAM; }
};
struct TeamFindData : ServerResponseData {
  FIELDS(TeamFindData)
  std::vector<TeamFindInfo> data;
};

// Lets the player into the team's chat.
struct GameTokenResponse : ServerResponseData {
  FIELDS(GameTokenResponse)
  std::string accessToken, userid, roomId;
};

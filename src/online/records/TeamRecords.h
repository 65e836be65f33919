// TeamRecords.h: teams as the game server tells of them. Type 1 is public, 2 private.
#pragma once
#include "engine/core/Map.h"
#include "online/records/ServerRecords.h"

// Plain records for teams: the editable body of a team, and the replies that bring a whole team, a
// list of found teams or ids. Most replies derive from ServerResponseData and keep their payload
// in `data`; GameTokenResponse holds its fields directly. The numbers for type and role have no
// enum, so the small Is… methods are where their meaning is kept.
struct TeamBodyData {
  FIELDS(TeamBodyData)
  static constexpr int ICONS = 28;
  std::string name;
  int icon = 0;
  std::string description;
  int type = 1, requiredLevel = 0, requiredLeague = 0;

  // Assigning a fresh value brings back the defaults written at the members, so the type returns
  // to 1, public, and not to 0.
  void Clear() { *this = {}; }
  void RandomIcon();
  bool IsPublicTeam() const { return type == 1; }
  bool IsPrivateTeam() const { return type == 2; }
  void SetPublicTeam() { type = 1; }
  void SetPrivateTeam() { type = 2; }
};

struct TeamIdInfo {
  FIELDS(TeamIdInfo)
  std::string teamid;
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
  // With role 0, the default, a member is neither admin nor plain member: both tests below are
  // false.
  int role = 0, avatarId = 0, frameId = 0, helpScore = 0, levelMax = 0;
  bool computed = false;  // the server plays him
  bool IsAdmin() const { return role == 1; }
  bool IsMember() const { return role == 2; }
};
struct TeamFullInfo {
  FIELDS(TeamFullInfo)
  std::string teamid, name;
  // Starts at 0, unlike in TeamBodyData: until something sets it, the team counts neither as
  // public nor as private.
  int type = 0, icon = 0;
  std::string description;
  Map<std::string, std::string> translated;  // by language; players write in one alone
  int memberCount = 0, requiredLevel = 0, requiredLeague = 0, levelChest = 0, weeklyHelp = 0, totalLevel = 0;
  std::vector<TeamMemberInfo> members;
  bool IsPublicTeam() const { return type == 1; }
  bool IsPrivateTeam() const { return type == 2; }
  bool IsAdminTeam(const std::string& userId) const;
};
struct TeamFullInfoData : ServerResponseData {
  FIELDS(TeamFullInfoData)
  TeamFullInfo data;
};

// Limits of the team's chat, as pairs of key and number.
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
  // Comes beside `data`, not inside it, so the team itself has the same shape as in
  // TeamFullInfoData.
  MyTeamInfo info;
};

struct TeamFindInfo {
  FIELDS(TeamFindInfo)
  std::string teamid, name;
  // Here, too, type 0 means not set, and both tests below are false.
  int type = 0, icon = 0, memberCount = 0, levelChest = 0, requiredLevel = 0, requiredLeague = 0;
  bool IsPublicTeam() const { return type == 1; }
  bool IsPrivateTeam() const { return type == 2; }
};
struct TeamFindData : ServerResponseData {
  FIELDS(TeamFindData)
  std::vector<TeamFindInfo> data;
};

// The key to the team's chat.
struct GameTokenResponse : ServerResponseData {
  FIELDS(GameTokenResponse)
  std::string accessToken, userid, roomId;
};

// TeamRows.h: the rows of ScrollTeamController and of TeamMemberList: a team that the player may join, and a member of a team.
#pragma once
#include "engine/lists/ListView.h"
#include "services/messages/TeamRecords.h"

class AvatarItem;
class ChestItem;
class FlagTeamItem;
class Image;
class Label;
class RowBubble;

class InfoTeamView : public ListRow {
  FIELDS(InfoTeamView)
  Ref<Image> BoardBG;
  Ref<FlagTeamItem> FlagItem;
  Ref<Label> TextName, TextMember;
  Ref<::ChestItem> ChestItem;
  Ref<Object> ButtonJoinOn, ButtonJoinOff, ButtonPrivate;

  void UpdateUI(const TeamFindInfo& to);
  void ShowInfo();
  void JoinTeam();
  void DenyJoinTeam();

 private:
  Task<> Join();
  TeamFindInfo info;
};

class MemberTeamView : public ListRow {
  FIELDS(MemberTeamView)
  Ref<Image> BoardBG, NumberRankBG;
  Ref<Label> TextNumberRank, TextNameUser, TextHelp, TextLevel;
  Ref<AvatarItem> Avatar;
  Ref<Object> leaderObject, ImgBlock, ButtonBlock, ButtonUnblock, ButtonKick;
  Ref<RowBubble> ObjBubble;

  // `isInPopup`: the row belongs to TeamInfoPopup, which makes room for a question about the member, and comes back
  // afterwards.
  void UpdateUI(const std::string& ofTeam, const TeamMemberInfo& info, int dataIndex, bool isInPopup);
  void Refresh() override { UpdateUI(teamId, memberInfo, place, inPopup); }
  void ShowBubble();
  void Block();
  void Unblock();
  void Kick();
  void OnRecycled() override;
  void OnDisable() override { OnRecycled(); }

 private:
  std::string teamId;
  TeamMemberInfo memberInfo;
  int place = 0;  // in the list, from 0
  bool inPopup = false;
};

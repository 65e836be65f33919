// TeamRows.cpp: fills the rows for teams and members, and does what their buttons say.
#include "social/teams/TeamRows.h"

#include "config/GlobalLooks.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "menus/main/BlockUI.h"
#include "menus/rankings/RowBubble.h"
#include "menus/rewards/ChestItem.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "social/teams/FlagTeamItem.h"
#include "social/teams/JoinTeam.h"
#include "social/teams/TeamPopups.h"

FIELDS_OF(InfoTeamView, BoardBG, FlagItem, TextName, TextMember, ChestItem, ButtonJoinOn, ButtonJoinOff, ButtonPrivate)
METHODS_OF(InfoTeamView, ShowInfo, JoinTeam, DenyJoinTeam)
FIELDS_OF(MemberTeamView, BoardBG, NumberRankBG, TextNumberRank, TextNameUser, TextHelp, TextLevel, Avatar, leaderObject, ImgBlock,
          ButtonBlock, ButtonUnblock, ButtonKick, ObjBubble)
METHODS_OF(MemberTeamView, ShowBubble, Block, Unblock, Kick)

// ---- A team

void InfoTeamView::UpdateUI(const TeamFindInfo& to) {
  info = to;
  // WhyNotJoin hands back an obstacle or nothing, so an empty answer means that the player can
  // join.
  const bool isOwn = TeamManager::IsPlayerInTeam(info.teamid), canJoin = !WhyNotJoin(info);
  BoardBG->SetSprite(GlobalLooks::I->RankingBoardBG.at(isOwn ? 1 : 0));
  FlagItem->SetData(info.icon);
  TextName->SetText(info.name);
  ChestItem->SetUI(ChestConfig::GetTeamChestType(info.levelChest));
  TextMember->SetText(MembersText(info.memberCount));
  // At most one of the three buttons shows. The player's own team shows none, a public team shows
  // On or Off depending on canJoin, and any other team shows ButtonPrivate.
  ButtonJoinOn->SetActive(!isOwn && info.IsPublicTeam() && canJoin);
  ButtonJoinOff->SetActive(!isOwn && info.IsPublicTeam() && !canJoin);
  ButtonPrivate->SetActive(!isOwn && !info.IsPublicTeam());
}

// A tap on a team that isn't public does nothing, unless it is the player's own.
void InfoTeamView::ShowInfo() {
  if (info.IsPublicTeam() || TeamManager::IsPlayerInTeam(info.teamid)) TeamInfoPopup::Show(info);
}

// A player who already has a team is asked first whether to leave it. Without a team, the request
// goes out at once.
void InfoTeamView::JoinTeam() {
  if (TeamManager::IsInTeam()) ChangeTeamPopup::Show(*TeamManager::MyTeamFullInfo(), info);
  else Join();
}

Task<> InfoTeamView::Join() {
  const TeamFindInfo wanted = info;  // This row may show another team when the answer comes.
  const eJoined joined = co_await ::JoinTeam(wanted.teamid, wanted.name);
  // The popups below dereference MyTeamFullInfo, so a player who is still without a team after the
  // answer must not get there.
  if (!TeamManager::IsInTeam()) co_return;
  if (joined == eJoined::Yes) TeamInfoPopup::Welcome(*TeamManager::MyTeamFullInfo());
  // JoinTeam found no team on this device, but the answer says there is one. The player now gets
  // the question that was skipped then, with the copied team as the new one.
  if (joined == eJoined::InAnother) ChangeTeamPopup::Show(*TeamManager::MyTeamFullInfo(), wanted);
}

// The obstacle is worked out again at the tap. If it has gone since the row was filled, nothing is
// told.
void InfoTeamView::DenyJoinTeam() {
  if (auto obstacle = WhyNotJoin(info)) obstacle->Tell();
}

// ---- A member

void MemberTeamView::UpdateUI(const std::string& ofTeam, const TeamMemberInfo& info, int dataIndex, bool isInPopup) {
  // These four are kept so that Refresh can fill the row again with the same values, and so that
  // the buttons know their member.
  teamId = ofTeam;
  memberInfo = info;
  place = dataIndex;
  inPopup = isInPopup;
  const bool isOwn = OnlineManager::I->IsPlayer(info.userid), isMuted = OnlineManager::I->IsBlockUser(info.userid);
  const bool canKick = TeamManager::IsAdminInTeam(teamId);
  const GameDataProfile& player = *GameDataProfile::I;
  // The player's own row takes avatar and name from the profile on this device, not from the
  // member record.
  Avatar->UpdateUI(ProfileConfig::I->GetAvatar(isOwn ? player.AvatarId() : info.avatarId));
  TextNameUser->SetText(isOwn ? player.SeenName() : info.username);
  const auto& medals = GlobalLooks::I->RankingNumBG;  // for the first places
  // With three medals, places 0 to 2 get one and place 3 gets none. The cast turns a negative
  // place into a huge number, which gets none either.
  const bool hasMedal = size_t(place) < medals.size();
  NumberRankBG->SetActive(hasMedal);
  if (hasMedal) NumberRankBG->SetSprite(medals[size_t(place)]);
  BoardBG->SetSprite(GlobalLooks::I->RankingBoardBG.at(isOwn ? 1 : 0));
  TextNumberRank->SetText(std::to_string(place + 1));
  leaderObject->SetActive(info.IsAdmin());
  TextHelp->SetText(Text::Format("{0:N0}", info.helpScore));
  TextLevel->SetText(Text::Format("{0:N0}", info.levelMax));
  ImgBlock->SetActive(isMuted);
  // A captain removes members in place of muting them, but can still unmute one who was muted before.
  ButtonBlock->SetActive(!isMuted && !canKick);
  ButtonUnblock->SetActive(isMuted);
  ButtonKick->SetActive(canKick);
  constexpr float BUBBLE_WIDTH = 420, HEIGHT_FOR_ONE_BUTTON = 190, HEIGHT_FOR_TWO = 320;
  // ButtonBlock needs a member who isn't muted and a player who can't kick, so it stands alone.
  // Only ButtonUnblock and ButtonKick can show together, and then the bubble grows from 190 to
  // 320.
  const bool hasTwoButtons = isMuted && canKick;
  ObjBubble->object->SetSize({BUBBLE_WIDTH, hasTwoButtons ? HEIGHT_FOR_TWO : HEIGHT_FOR_ONE_BUTTON});
}

void MemberTeamView::ShowBubble() {
  // The bubble opens only for fellow members of the player's own team, and not on the player's own
  // row.
  if (TeamManager::IsPlayerInTeam(teamId) && !OnlineManager::I->IsPlayer(memberInfo.userid)) ObjBubble->Lift();
}
// A recycled row will show another member, so a bubble left open would offer its buttons for the
// wrong one. OnDisable comes through here too.
void MemberTeamView::OnRecycled() { ObjBubble->Return(); }

void MemberTeamView::Block() {
  BlockWaitAPIMenu::I->DelayPop();
  OnlineManager::I->BlockUser(memberInfo.userid);
}
void MemberTeamView::Unblock() {
  BlockWaitAPIMenu::I->DelayPop();
  OnlineManager::I->UnblockUser(memberInfo.userid);
}
void MemberTeamView::Kick() {
  ObjBubble->Return();
  KickMemberPopup::Show(memberInfo.userid, memberInfo.username, inPopup);
}

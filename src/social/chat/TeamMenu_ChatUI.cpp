// TeamMenu_ChatUI.cpp: shows the channel of the chat, and passes messages between the server and the list.
#include "social/chat/TeamMenu_ChatUI.h"

#include "cards/CollectionManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "social/chat/ChatPopup.h"
#include "social/chat/ScrollChatController.h"
#include "social/chat/TeamRequests.h"
#include "social/teams/AreaMenuTeam.h"
#include "social/teams/FlagTeamItem.h"
#include "startup/GameManager.h"

FIELDS_OF(TeamMenu_ChatUI, FlagItem, TextTeamName, textWrite, content, loadingIcon, buttonChat, supportChannelButton,
          teamChannelButton, leagueButton, askPackButton, askHelpButton, camp, scrollChatController)
METHODS_OF(TeamMenu_ChatUI, ShowInputChat, OnSupportChannelButtonClicked, OnTeamChannelButtonClicked)

// ---- Coming and going

void TeamMenu_ChatUI::Awake() {
  I = this;
  scrollChatController->OnEnterLoadMoreMessageZone.Add(&olderMessages, &OlderMessages::LoadMoreMessage);
  olderMessages.onPage.Add(scrollChatController.Get(), &ScrollChatController::ShowMore);
  olderMessages.onNoPage.Add(this, &TeamMenu_ChatUI::OnNoPage);
  session.onChannelChanged.Add(this, &TeamMenu_ChatUI::ShowChannel);
  session.onJoined.Add(this, &TeamMenu_ChatUI::OnJoined);
  session.onLost.Add(&olderMessages, &OlderMessages::ForgetPage);
  session.onRefused.Add(this, &TeamMenu_ChatUI::OnRefused);
  session.onNoKey.Add(this, &TeamMenu_ChatUI::CheckStillInTeam);
}
void TeamMenu_ChatUI::OnEnable() { Listen(TeamManager::OnMyTeamInfoChanged, &TeamMenu_ChatUI::OnMyTeamInfoChanged); }
void TeamMenu_ChatUI::OnDisable() {
  isPageOpen = false;
  ClearChat();
}

void TeamMenu_ChatUI::ShowOrHide(bool isShow) {
  if (isShow && !isPageOpen) session.ForgetRefusals();
  isPageOpen = isShow;
  content->SetActive(isShow);
  keepJoined.Stop();
  keepJoined = StartRoutine(session.CRKeepJoined());
  if (!isShow) return;
  GameData::I->ClearNotifyChat();
  ShowChannel();
}

void TeamMenu_ChatUI::Update() {
  if (!isPageOpen) return;
  loadingIcon->SetActive(olderMessages.IsLoading() || ChatManager::I->Status() != CHAT_STATUS::Joined);
}

void TeamMenu_ChatUI::ShowChannel() {
  const bool isAtTeamChannel = session.Channel() == ChatSession::eChannel::Team;
  const bool canAsk = isAtTeamChannel && !GameManager::I->lockAskInTeam;
  supportChannelButton->SetActive(isAtTeamChannel);
  teamChannelButton->SetActive(!isAtTeamChannel);
  askPackButton->SetActive(canAsk && CollectionManager::I->IsUnlocked());
  askHelpButton->SetActive(canAsk);
  leagueButton->SetActive(isAtTeamChannel);
  FlagItem->SetActive(isAtTeamChannel);
  if (const auto& team = TeamManager::MyTeamFullInfo()) FlagItem->SetData(team->icon);
  textWrite->SetTerm(isAtTeamChannel ? "ChatWrite_Name" : "ChatWriteSupport_Name");
  if (isAtTeamChannel) TextTeamName->SetText(TeamManager::TeamName());
  else TextTeamName->SetTerm("ChatSupport_Name");
  scrollChatController->ShowRoom(session.Room());
}

// ---- The session

void TeamMenu_ChatUI::OnJoined(const JoinRoomMsg::Response& reply) {
  olderMessages.BeginAt(reply.info.offsetVal);
  scrollChatController->ShowNew(reply.info.msgs);
  for (const ResponseMsgInfo& message : reply.info.msgs) ChatManager::I->BookRequest(message);
  ChatManager::I->RegisterNewsMsg({this, &TeamMenu_ChatUI::OnNewMessageFromServer});
  ChatManager::I->RegisterUpdateMsg({this, &TeamMenu_ChatUI::OnUpdateMessageFromServer});
  // While the player was away, the team may have helped, and members may have come or gone.
  OnlineManager::I->UpdateGiftData();
  AreaMenuTeam::I->OnMembersChanged();
}

void TeamMenu_ChatUI::OnRefused(bool isFirst) {
  ClearChat();
  if (isFirst && isPageOpen) MessageMenu::Show(eMessageText::ErrorAPI);
}

Task<> TeamMenu_ChatUI::CheckStillInTeam() {
  constexpr double PAUSE = 20;                         // seconds
  if (Clock::SinceStart() < nextTeamCheck) co_return;  // Each answer shows the page anew, so not at every try.
  nextTeamCheck = Clock::SinceStart() + PAUSE;
  co_await TeamManager::AskForMyTeamInfo();
  if (!TeamManager::IsInTeam()) AreaMenuTeam::I->UpdateUI(true);
}

void TeamMenu_ChatUI::OnMyTeamInfoChanged() {
  if (session.IsOfOtherTeam()) ClearChat();
}

// Ends the connection, and forgets the messages of the room.
void TeamMenu_ChatUI::ClearChat() {
  olderMessages.BeginAt(0);
  scrollChatController->ClearData();
  // If a message to the support isn't sent yet, the support's room stays open, since the player looks for the message there.
  const bool hasUnsentToSupport = scrollChatController->HasUnsent(OnlineManager::I->UserId());
  session.End(hasUnsentToSupport ? ChatSession::eChannel::Support : ChatSession::eChannel::Team);
  ShowChannel();
}

// ---- What the server tells

// What a notice is about, as one of the constants NOTICE_ID_…; 0 if the message is no notice.
static int NoticeOf(const ResponseMsgInfo& message) {
  if (message.type != ChatMsg::MSG_TYPE_NOTICE_ROOM) return 0;
  const auto notice = ReadReply<ChatMsg::MsgNoticeRoom>(message.msg);
  return notice ? notice->nid : 0;
}

void TeamMenu_ChatUI::OnNewMessageFromServer(const ResponseMsgInfo& message) {
  if (IsOwnRemoval(message)) return OnRemovedByCaptain();
  ChatManager::I->BookRequest(message);
  ResponseMsgInfo shown = message;
  shown.canTween = true;
  scrollChatController->AddMessage(shown);
  const int notice = NoticeOf(message);
  if (notice == ChatMsg::NOTICE_ID_JOIN || notice == ChatMsg::NOTICE_ID_LEFT) AreaMenuTeam::I->OnMembersChanged();
  if (notice == ChatMsg::NOTICE_ID_USER_TEAM_GIFT_OFFER || notice == ChatMsg::NOTICE_ID_USER_MISSION_PASS)
    OnlineManager::I->UpdateGiftData();
}

// Has the player left the team without asking for it? The server tells that only by a notice in the room.
bool TeamMenu_ChatUI::IsOwnRemoval(const ResponseMsgInfo& message) {
  const bool hasPlayerLeft = NoticeOf(message) == ChatMsg::NOTICE_ID_LEFT && ChatManager::IsMyChat(message);
  return hasPlayerLeft && TeamManager::IsInTeam() && !OnlineManager::IsLeavingTeam();
}

void TeamMenu_ChatUI::OnRemovedByCaptain() {
  Log::Info("Is kicked by leader");
  GameTracking::TrackingTeamLeave("kick", TeamManager::TeamName(), OnlineManager::I->DateJoinTeam());
  TeamManager::LeaveTeam();
  TeamManager::NoteRemoved();
  OnlineManager::I->UpdateGiftData();  // The cards that the player gave for open requests come back by mail.
  AreaMenuTeam::I->UpdateUI(true);
}

void TeamMenu_ChatUI::OnUpdateMessageFromServer(const RespUpdateMessage& change) {
  scrollChatController->UpdateMessages(change.updateMsgs);
  scrollChatController->DeleteMessages(change.delIds);
  scrollChatController->DeleteUsersMessages(change.delUserMsgs);
  if (std::ranges::count(change.giftUsers, OnlineManager::I->UserId())) OnlineManager::I->UpdateGiftData();
}

// The player can try again by scrolling to the top once more.
void TeamMenu_ChatUI::OnNoPage() {
  if (isPageOpen) MessageMenu::Show(eMessageText::ErrorAPI);
}

// ---- What the player does

void TeamMenu_ChatUI::ShowInputChat() {
  if (TeamRequests::TellIfNotConnected()) return;
  // The message is for this room, even if the page shows the other one when the player sends it.
  const Action<std::string> send = Do(this, [this, room = session.Room()](const std::string& text) { Say(text, room); });
  ChatPopup::Show(send);
}

void TeamMenu_ChatUI::Say(const std::string& text, const std::string& toRoom) {
  scrollChatController->Say(text, toRoom);
  if (toRoom == TeamManager::TeamID()) session.SwitchChannel(ChatSession::eChannel::Team);
  else if (toRoom == OnlineManager::I->UserId()) session.SwitchChannel(ChatSession::eChannel::Support);
}

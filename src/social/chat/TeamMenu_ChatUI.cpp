#include "social/chat/TeamMenu_ChatUI.h"

#include <cmath>

#include "collection/managers/CollectionManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "social/chat/ChatPopup.h"
#include "social/chat/ScrollChatController.h"
#include "social/chat/service/ChatManager.h"
#include "social/teams/AreaMenuTeam.h"
#include "social/teams/FlagTeamItem.h"
#include "startup/GameManager.h"

FIELDS_OF(TeamMenu_ChatUI, FlagItem, TextTeamName, textWrite, content, loadingIcon, buttonChat, supportChannelButton,
          teamChannelButton, leagueButton, askPackButton, askHelpButton, camp, scrollChatController)
METHODS_OF(TeamMenu_ChatUI, ShowInputChat, OnSupportChannelButtonClicked, OnTeamChannelButtonClicked)

static constexpr double LONGEST_WAIT = 20, RETRY = 3, LONGEST_RETRY = 60;  // seconds

// ---- Coming and going

void TeamMenu_ChatUI::Awake() {
  I = this;
  scrollChatController->OnEnterLoadMoreMessageZone.Add(this, &TeamMenu_ChatUI::LoadMoreMessage);
}
void TeamMenu_ChatUI::OnEnable() { Listen(TeamManager::OnMyTeamInfoChanged, &TeamMenu_ChatUI::OnMyTeamInfoChanged); }
void TeamMenu_ChatUI::OnDisable() {
  isShowing = false;
  ClearChat();
}

void TeamMenu_ChatUI::ShowOrHide(bool isShow) {
  if (isShow && !isShowing) refusals = 0;
  isShowing = isShow;
  content->SetActive(isShow);
  keepConnected.Stop();
  keepConnected = StartRoutine(CRKeepConnected());
  if (!isShow) return;
  GameData::I->ClearNotifyChat();
  ShowChannel();
}

void TeamMenu_ChatUI::Update() {
  if (!isShowing) return;
  if (pageAsked >= 0 && Clock::SinceStart() - pageAsked > LONGEST_WAIT) pageAsked = -1;
  loadingIcon->SetActive(pageAsked >= 0 || ChatManager::I->Status() != CHAT_STATUS::Joined);
}

void TeamMenu_ChatUI::ShowChannel() {
  bool canAsk = isAtTeamChannel && !GameManager::I->lockAskInTeam;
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
}

// ---- The connection. It comes back by itself; what was cleared begins anew.

Routine TeamMenu_ChatUI::CRKeepConnected() {
  for (;;) {
    if (!ChatManager::I->IsInit && !isConnecting) Connect(++attempts);
    co_await RealSeconds(std::min(RETRY * std::pow(2, refusals), LONGEST_RETRY));
  }
}

Task<> TeamMenu_ChatUI::Connect(int attempt) {
  teamid = TeamManager::TeamID();
  if (teamid.empty() || OnlineManager::I->IsUserIdEmpty()) co_return;
  scrollChatController->ShowRoom(Room());
  isConnecting = true;
  std::string token = co_await OnlineManager::I->GetGameToken();
  if (attempt != attempts) co_return;
  isConnecting = false;
  gameToken = token;
  if (gameToken.empty()) {
    CheckStillInTeam();
    co_return;
  }
  ChatManager::I->Init({this, &TeamMenu_ChatUI::OnConnected}, Do(this, [this] {
    pageAsked = -1;
    Log::Info("ChatManager.Disconnected!");
  }));
}

// Perhaps he was removed while he was away: what is known of the team is older. Not at each try, since the page begins anew with
// the answer.
Task<> TeamMenu_ChatUI::CheckStillInTeam() {
  if (Clock::SinceStart() - teamChecked < LONGEST_WAIT) co_return;
  teamChecked = Clock::SinceStart();
  co_await TeamManager::AskForMyTeamInfo();
  if (!TeamManager::IsInTeam()) AreaMenuTeam::I->UpdateUI(true);
}

void TeamMenu_ChatUI::OnConnected() {
  Log::Info("ChatManager.Connected!");
  if (!supportRoomId.empty()) JoinRoom();
  else ChatManager::I->RequestGetInfo(OnlineManager::I->UserId(), {this, &TeamMenu_ChatUI::OnInfo});
}
void TeamMenu_ChatUI::OnInfo() {
  if (ChatManager::I->TryGetParamVal("SupportRoomId", supportRoomId)) JoinRoom();
  else Log::Error("TryGetParamVal:SupportRoomId failed!");
}

// Who wants to the support before its room is known goes there with OnInfo.
void TeamMenu_ChatUI::JoinRoom() {
  if (ChatManager::I->Status() != CHAT_STATUS::Connected || RoomId().empty()) return;
  ChatManager::I->RequestJoinRoom(OnlineManager::I->UserId(), RoomId(), gameToken, true, -1, PAGE,
                                  {this, &TeamMenu_ChatUI::OnJoined}, {this, &TeamMenu_ChatUI::OnNotJoined});
}

// The token is never written to the log.
void TeamMenu_ChatUI::OnJoined(const JoinRoomMsg::Response& reply) {
  if (!reply.IsSuccess()) {
    Log::Warning("The chat room can't be joined: " + std::to_string(reply.statusCode) + " " + reply.message);
    return OnNotJoined();
  }
  hasJoined = true;
  refusals = 0;
  Log::Info("User [" + OnlineManager::I->UserId() + "] joined room [" + RoomId() + "]");
  lastMessageOffsetValue = reply.info.offsetVal;
  scrollChatController->ShowNew(reply.info.msgs);
  for (const ResponseMsgInfo& message : reply.info.msgs) ChatManager::I->BookRequest(message);
  ChatManager::I->RegisterNewsMsg({this, &TeamMenu_ChatUI::OnNewMessageFromServer});
  ChatManager::I->RegisterUpdateMsg({this, &TeamMenu_ChatUI::OnUpdateMessageFromServer});
  OnlineManager::I->UpdateGiftData();  // mates may have helped meanwhile
  AreaMenuTeam::I->OnMembersChanged();  // and come or gone
}
// A server that has started anew doesn't know the token any more: then it goes on with another one.
void TeamMenu_ChatUI::OnNotJoined() {
  bool hadJoined = hasJoined;
  ClearChat();
  if (hadJoined) return;
  if (refusals == 0 && isShowing) MessageMenu::Show(eMessageText::ErrorAPI);
  refusals++;
}

void TeamMenu_ChatUI::OnMyTeamInfoChanged() {
  if (!teamid.empty() && TeamManager::TeamID() != teamid) ClearChat();
}

void TeamMenu_ChatUI::ClearChat() {
  attempts++;
  isConnecting = false;
  lastMessageOffsetValue = 0;
  pageAsked = -1;
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::GameToken});
  ChatManager::I->Release();
  scrollChatController->ClearData();
  // What the support hasn't got stands there, and he looks nowhere else for it.
  isAtTeamChannel = !scrollChatController->HasUnsent(OnlineManager::I->UserId());
  hasJoined = false;
  supportRoomId.clear();
  teamid.clear();
  ChatManager::I->SetCacheRoomId(TeamManager::TeamID());
  scrollChatController->ShowRoom(Room());
  ShowChannel();
}

// ---- What comes

void TeamMenu_ChatUI::OnNewMessageFromServer(const ResponseMsgInfo& message) {
  if (CheckKickByLeader(message)) return;
  ChatManager::I->BookRequest(message);
  ResponseMsgInfo shown = message;
  shown.canTween = true;
  scrollChatController->AddMessage(shown);
  int notice = message.type == ChatMsg::MSG_TYPE_NOTICE_ROOM
                   ? ReadReply<ChatMsg::MsgNoticeRoom>(message.msg).value_or(ChatMsg::MsgNoticeRoom()).nid
                   : 0;
  if (notice == ChatMsg::NOTICE_ID_JOIN || notice == ChatMsg::NOTICE_ID_LEFT) AreaMenuTeam::I->OnMembersChanged();
  if (notice == ChatMsg::NOTICE_ID_USER_TEAM_GIFT_OFFER || notice == ChatMsg::NOTICE_ID_USER_MISSION_PASS)
    OnlineManager::I->UpdateGiftData();
}

// Only the room itself tells who has left.
bool TeamMenu_ChatUI::CheckKickByLeader(const ResponseMsgInfo& message) {
  if (OnlineManager::IsLeavingTeam() || message.type != ChatMsg::MSG_TYPE_NOTICE_ROOM || !ChatManager::IsMyChat(message))
    return false;
  auto notice = ReadReply<ChatMsg::MsgNoticeRoom>(message.msg);
  if (!notice || notice->nid != ChatMsg::NOTICE_ID_LEFT || !TeamManager::IsInTeam()) return false;
  Log::Info("Is kicked by leader");
  GameTracking::TrackingTeamLeave("kick", TeamManager::TeamName(), OnlineManager::I->DateJoinTeam());
  TeamManager::LeaveTeam();
  TeamManager::NoteRemoved();
  OnlineManager::I->UpdateGiftData();  // what he gave for open requests comes back
  AreaMenuTeam::I->UpdateUI(true);
  return true;
}

void TeamMenu_ChatUI::OnUpdateMessageFromServer(const RespUpdateMessage& change) {
  scrollChatController->UpdateMessages(change.updateMsgs);
  scrollChatController->DeleteMessages(change.delIds);
  scrollChatController->DeleteUsersMessages(change.delUserMsgs);
  if (std::ranges::count(change.giftUsers, OnlineManager::I->UserId())) OnlineManager::I->UpdateGiftData();
}

// ---- Older messages

void TeamMenu_ChatUI::LoadMoreMessage() {
  if (lastMessageOffsetValue <= 0 || pageAsked >= 0) return;
  pageAsked = Clock::SinceStart();
  int offset = std::max(0, lastMessageOffsetValue - PAGE);
  ChatManager::I->RequestMsgList(offset, lastMessageOffsetValue - offset, {this, &TeamMenu_ChatUI::OnPage},
                                 {this, &TeamMenu_ChatUI::OnNoPage});
}
// The next way to the top tries again.
void TeamMenu_ChatUI::OnNoPage() {
  pageAsked = -1;
  if (isShowing) MessageMenu::Show(eMessageText::ErrorAPI);
}
void TeamMenu_ChatUI::OnPage(const ListMsg::Response& reply) {
  if (!reply.IsSuccess()) return OnNoPage();
  pageAsked = -1;
  lastMessageOffsetValue = reply.info.offsetVal;
  scrollChatController->ShowMore(reply.info.msgs);
}

// ---- What the player does

void TeamMenu_ChatUI::ShowInputChat() {
  if (ChatManager::I->Status() == CHAT_STATUS::Joined) BaseMenu::Show(ChatPopup::identifier);
}

// With the support everybody is alone. The server tells its own name for that room only to who is connected.
std::string TeamMenu_ChatUI::Room() const { return isAtTeamChannel ? TeamManager::TeamID() : OnlineManager::I->UserId(); }
void TeamMenu_ChatUI::Say(const std::string& text, const std::string& toRoom) {
  scrollChatController->Say(text, toRoom);
  bool isForTeam = toRoom == TeamManager::TeamID();
  if (isForTeam || toRoom == OnlineManager::I->UserId()) SwitchChannel(isForTeam);
}

void TeamMenu_ChatUI::SwitchChannel(bool toTeamChannel) {
  if (isAtTeamChannel == toTeamChannel) return;
  auto change = [this, toTeamChannel] {
    isAtTeamChannel = toTeamChannel;
    ShowChannel();
    scrollChatController->ShowRoom(Room());
    JoinRoom();
  };
  if (ChatManager::I->Status() == CHAT_STATUS::Joined)
    ChatManager::I->RequestExitRoom(OnlineManager::I->UserId(), RoomId(), Do(this, change));
  else change();  // joins once the connection is back
}

// TeamMenu_ChatUI.cpp: connects the chat, joins its rooms, and passes messages between the server and the list.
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

// Seconds
static constexpr double LONGEST_WAIT = 20;               // for an answer
static constexpr double RETRY = 3, LONGEST_RETRY = 60;  // between two tries to connect; each refusal doubles it

// ---- Coming and going

void TeamMenu_ChatUI::Awake() {
  I = this;
  scrollChatController->OnEnterLoadMoreMessageZone.Add(this, &TeamMenu_ChatUI::LoadMoreMessage);
}
void TeamMenu_ChatUI::OnEnable() { Listen(TeamManager::OnMyTeamInfoChanged, &TeamMenu_ChatUI::OnMyTeamInfoChanged); }
void TeamMenu_ChatUI::OnDisable() {
  isPageOpen = false;
  ClearChat();
}

void TeamMenu_ChatUI::ShowOrHide(bool isShow) {
  if (isShow && !isPageOpen) refusals = 0;
  isPageOpen = isShow;
  content->SetActive(isShow);
  keepConnected.Stop();
  keepConnected = StartRoutine(CRKeepConnected());
  if (!isShow) return;
  GameData::I->ClearNotifyChat();
  ShowChannel();
}

void TeamMenu_ChatUI::Update() {
  if (!isPageOpen) return;
  if (pageDue && Clock::SinceStart() > *pageDue) pageDue.reset();
  loadingIcon->SetActive(pageDue || ChatManager::I->Status() != CHAT_STATUS::Joined);
}

void TeamMenu_ChatUI::ShowChannel() {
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
}

// ---- The connection, in this order: CRKeepConnected, Connect, OnConnected, OnInfo, JoinRoom, OnJoined. After a loss it begins again with
// OnConnected, after ClearChat with Connect.

Routine TeamMenu_ChatUI::CRKeepConnected() {
  while (true) {
    if (!ChatManager::I->IsInit() && !isConnecting) Connect(++attempts);
    co_await RealSeconds(std::min(RETRY * std::pow(2, refusals), LONGEST_RETRY));
  }
}

Task<> TeamMenu_ChatUI::Connect(int attempt) {
  teamid = TeamManager::TeamID();
  if (teamid.empty() || OnlineManager::I->IsUserIdEmpty()) co_return;
  scrollChatController->ShowRoom(Room());
  isConnecting = true;
  std::string token = co_await OnlineManager::I->GetGameToken();
  const bool isOutdated = attempt != attempts;
  if (isOutdated) co_return;
  isConnecting = false;
  gameToken = token;
  if (gameToken.empty()) {
    CheckStillInTeam();
    co_return;
  }
  ChatManager::I->Init({this, &TeamMenu_ChatUI::OnConnected}, Do(this, [this] {
    pageDue.reset();
    Log::Info("ChatManager.Disconnected!");
  }));
}

// Without a token, the captain may have removed the player while the game was closed: asks the server for the team anew.
Task<> TeamMenu_ChatUI::CheckStillInTeam() {
  if (Clock::SinceStart() < nextTeamCheck) co_return;  // Each answer shows the page anew, so not at every try.
  nextTeamCheck = Clock::SinceStart() + LONGEST_WAIT;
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

void TeamMenu_ChatUI::JoinRoom() {
  const bool isRoomKnown = !RoomId().empty();  // Before OnInfo the support's room isn't.
  if (ChatManager::I->Status() != CHAT_STATUS::Connected || !isRoomKnown) return;
  ChatManager::I->RequestJoinRoom(OnlineManager::I->UserId(), RoomId(), gameToken, true, -1, PAGE,
                                  {this, &TeamMenu_ChatUI::OnJoined}, {this, &TeamMenu_ChatUI::OnNotJoined});
}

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
  // While the player was away, the team may have helped, and members may have come or gone.
  OnlineManager::I->UpdateGiftData();
  AreaMenuTeam::I->OnMembersChanged();
}

void TeamMenu_ChatUI::OnNotJoined() {
  // A token that has worked before is only unknown to a server that has started anew. CRKeepConnected tries at once with a new
  // one.
  const bool wasTokenGood = hasJoined;
  ClearChat();
  if (wasTokenGood) return;
  if (refusals == 0 && isPageOpen) MessageMenu::Show(eMessageText::ErrorAPI);
  refusals++;
}

void TeamMenu_ChatUI::OnMyTeamInfoChanged() {
  const bool isOtherTeam = !teamid.empty() && TeamManager::TeamID() != teamid;
  if (isOtherTeam) ClearChat();
}

// Ends the connection, and forgets the room and its messages.
void TeamMenu_ChatUI::ClearChat() {
  attempts++;
  isConnecting = false;
  lastMessageOffsetValue = 0;
  pageDue.reset();
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::GameToken});
  ChatManager::I->Release();
  scrollChatController->ClearData();
  // If a message to the support isn't sent yet, the support's room stays open, since the player looks for the message there.
  const bool hasUnsentToSupport = scrollChatController->HasUnsent(OnlineManager::I->UserId());
  isAtTeamChannel = !hasUnsentToSupport;
  hasJoined = false;
  supportRoomId.clear();
  teamid.clear();
  ChatManager::I->SetCacheRoomId(TeamManager::TeamID());
  scrollChatController->ShowRoom(Room());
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

// ---- Older messages

void TeamMenu_ChatUI::LoadMoreMessage() {
  const bool hasOlder = lastMessageOffsetValue > 0;
  if (!hasOlder || pageDue) return;
  pageDue = Clock::SinceStart() + LONGEST_WAIT;
  const int offset = std::max(0, lastMessageOffsetValue - PAGE);
  ChatManager::I->RequestMsgList(offset, lastMessageOffsetValue - offset, {this, &TeamMenu_ChatUI::OnPage},
                                 {this, &TeamMenu_ChatUI::OnNoPage});
}

// The player can try again by scrolling to the top once more.
void TeamMenu_ChatUI::OnNoPage() {
  pageDue.reset();
  if (isPageOpen) MessageMenu::Show(eMessageText::ErrorAPI);
}

void TeamMenu_ChatUI::OnPage(const ListMsg::Response& reply) {
  if (!reply.IsSuccess()) return OnNoPage();
  pageDue.reset();
  lastMessageOffsetValue = reply.info.offsetVal;
  scrollChatController->ShowMore(reply.info.msgs);
}

// ---- What the player does

void TeamMenu_ChatUI::ShowInputChat() {
  if (ChatManager::I->Status() == CHAT_STATUS::Joined) BaseMenu::Show(ChatPopup::identifier);
}

// Each player is alone with the support, so the player's id names that room. The server's name for it is known only when
// connected.
std::string TeamMenu_ChatUI::Room() const { return isAtTeamChannel ? TeamManager::TeamID() : OnlineManager::I->UserId(); }

void TeamMenu_ChatUI::Say(const std::string& text, const std::string& toRoom) {
  scrollChatController->Say(text, toRoom);
  const bool isForTeam = toRoom == TeamManager::TeamID(), isForSupport = toRoom == OnlineManager::I->UserId();
  if (isForTeam || isForSupport) SwitchChannel(isForTeam);
}

void TeamMenu_ChatUI::SwitchChannel(bool toTeamChannel) {
  if (isAtTeamChannel == toTeamChannel) return;
  auto change = [this, toTeamChannel] {
    isAtTeamChannel = toTeamChannel;
    ShowChannel();
    scrollChatController->ShowRoom(Room());
    JoinRoom();
  };
  const bool isInRoom = ChatManager::I->Status() == CHAT_STATUS::Joined;
  if (isInRoom) ChatManager::I->RequestExitRoom(OnlineManager::I->UserId(), RoomId(), Do(this, change));
  else change();  // The new room is joined when the connection is back.
}

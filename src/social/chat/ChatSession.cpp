// ChatSession.cpp: the steps into a room, in this order: Connect, OnConnected, OnInfo, JoinRoom, OnJoinAnswer. After a loss
// it goes on with OnConnected, after End with Connect.
#include "social/chat/ChatSession.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "services/server/ServerStatusChecker.h"

// Seconds
static constexpr double LONGEST_JOIN = 20;  // until the server has let the player into a room
static constexpr double RETRY = 3, LONGEST_RETRY = 60;  // between two tries; each refusal doubles it

Routine ChatSession::CRKeepJoined() {
  // If the chat stays away for so long, perhaps all servers are silent. Then the team area says so in place of the chat.
  constexpr double PATIENCE = 20;
  double nextLook = Clock::SinceStart() + PATIENCE;
  while (true) {
    const bool isJoined = ChatManager::I->Status() == CHAT_STATUS::Joined;
    const bool isLookDue = !isJoined && Clock::SinceStart() >= nextLook;
    if (isJoined || isLookDue) nextLook = Clock::SinceStart() + PATIENCE;
    if (isLookDue) ServerStatusChecker::OnCheckUpdate();
    const bool isWaitingInVain = joinDue && Clock::SinceStart() > *joinDue;
    if (isWaitingInVain) OnNotJoined();
    else if (!ChatManager::I->IsInit() && !isConnecting) Connect(++newestAttempt);
    co_await RealSeconds(std::min(RETRY * std::pow(2, refusals), LONGEST_RETRY));
  }
}

void ChatSession::End(eChannel next) {
  newestAttempt++;
  isConnecting = isLeavingRoom = hasJoined = false;
  joinDue.reset();
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::GameToken});
  ChatManager::I->Release();
  supportRoomId.clear();
  teamid.clear();
  ChatManager::I->SetCacheRoomId(TeamManager::TeamID());
  channel = next;
}

bool ChatSession::IsOfOtherTeam() const { return !teamid.empty() && TeamManager::TeamID() != teamid; }

// ---- Connecting

Task<> ChatSession::Connect(int attempt) {
  teamid = TeamManager::TeamID();
  if (teamid.empty() || OnlineManager::I->IsUserIdEmpty()) co_return;
  onChannelChanged();  // The player may have joined this team just now.
  isConnecting = true;
  std::string token = co_await OnlineManager::I->GetGameToken();
  const bool isOutdated = attempt != newestAttempt;
  if (isOutdated) co_return;
  isConnecting = false;
  gameToken = token;
  if (gameToken.empty()) {
    onNoKey();
    co_return;
  }
  ChatManager::I->Init({this, &ChatSession::OnConnected}, Do(this, [this] {
    Log::Info("ChatManager.Disconnected!");
    isLeavingRoom = false;
    joinDue.reset();
    onLost();
  }));
}

void ChatSession::OnConnected() {
  Log::Info("ChatManager.Connected!");
  joinDue = Clock::SinceStart() + LONGEST_JOIN;
  if (!supportRoomId.empty()) JoinRoom();
  else ChatManager::I->RequestGetInfo(OnlineManager::I->UserId(), {this, &ChatSession::OnInfo});
}

void ChatSession::OnInfo() {
  if (ChatManager::I->TryGetParamVal("SupportRoomId", supportRoomId)) JoinRoom();
  else Log::Error("TryGetParamVal:SupportRoomId failed!");
}

// ---- The room

void ChatSession::JoinRoom() {
  const bool isRoomKnown = !RoomId().empty();  // Before OnInfo the support's room isn't.
  if (ChatManager::I->Status() != CHAT_STATUS::Connected || !isRoomKnown) return;
  constexpr int LATEST = -1;  // an offset that stands for the newest messages
  joinDue = Clock::SinceStart() + LONGEST_JOIN;
  ChatManager::I->RequestJoinRoom(OnlineManager::I->UserId(), RoomId(), gameToken, true, LATEST, ChatRoom::LIMIT_LOAD_MSG_COUNT,
                                  {this, &ChatSession::OnJoinAnswer}, {this, &ChatSession::OnNotJoined});
}

void ChatSession::OnJoinAnswer(const JoinRoomMsg::Response& reply) {
  if (!reply.IsSuccess()) {
    Log::Warning("The chat room can't be joined: " + std::to_string(reply.statusCode) + " " + reply.message);
    return OnNotJoined();
  }
  Log::Info("User [" + OnlineManager::I->UserId() + "] joined room [" + RoomId() + "]");
  hasJoined = true;
  refusals = 0;
  joinDue.reset();
  onJoined(reply);
}

void ChatSession::OnNotJoined() {
  // A token that has worked before is only unknown to a server that has started anew. The next try has a new one, and usually
  // works.
  const bool wasTokenGood = hasJoined;
  const bool isFirstRefusal = !wasTokenGood && refusals == 0;
  if (!wasTokenGood) refusals++;
  onRefused(isFirstRefusal);
}

// Each player is alone with the support, so the player's id names that room. The server's name for it is known only when
// connected.
std::string ChatSession::Room() const { return channel == eChannel::Team ? TeamManager::TeamID() : OnlineManager::I->UserId(); }

void ChatSession::SwitchChannel(eChannel next) {
  if (channel == next || isLeavingRoom) return;
  const bool isInRoom = ChatManager::I->Status() == CHAT_STATUS::Joined;
  if (!isInRoom) return Enter(next);  // The new room is joined when the connection is back.
  isLeavingRoom = true;
  ChatManager::I->RequestExitRoom(OnlineManager::I->UserId(), RoomId(), Do(this, [this, next](const ExitRoomMsg::Response& reply) {
    isLeavingRoom = false;
    // After a refusal, what the player writes would still reach the old room. So the next room gets a connection of its own.
    if (!reply.IsSuccess()) End(next);
    Enter(next);
  }));
}

void ChatSession::Enter(eChannel next) {
  channel = next;
  onChannelChanged();
  JoinRoom();
}

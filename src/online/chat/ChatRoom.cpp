// ChatRoom.cpp: sends requests to the chat server, and hands its replies to those who asked.
#include "online/chat/ChatRoom.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/routines/MainThread.h"
#include "player/GameDataProfile.h"
#include "services/messages/ServerRecords.h"
#include "services/server/OnlineConfig.h"

// Matches the chat server's replies with their requests in two ways. Requests that go through Ask
// wait in `unanswered`, a queue for each event, and OnAnswer hands a reply to the one at the
// front. The others keep one success callback per kind, which the handlers made by Route call with
// the parsed record. Events of the socket and successful join and exit replies move `status`, and
// all requests but RequestGetInfo check it before they send. Init has to come before
// RegisterAllResponses, because handlers are added only while `isInit` is set.
ENUM_NAMES(CHAT_STATUS)

using enum CHAT_STATUS;

// ---- The connection

void ChatRoom::Init(OnConnectedCallback onConnected, OnDisconnectedCallback onDisconnected) {
  // A second call changes nothing, not even the callbacks, until Release has been called.
  if (isInit) return;
  isInit = true;
  connectedCallback = std::move(onConnected);
  disconnectedCallback = std::move(onDisconnected);
  chatSocket = std::make_unique<SocketIo>();
  // AddResponse needs both `isInit` and the socket, so these come first. The handlers are in place
  // before Open, so that no early event is missed.
  AddResponse("connect", {this, &ChatRoom::OnConnected});
  AddResponse("disconnect", {this, &ChatRoom::OnDisconnected});
  chatSocket->Open(OnlineConfig::GetURL(eOnlineDomainKey::CHAT_DOMAIN), NAMESPACE_CHAT);
}

void ChatRoom::OnConnected() {
  // Set before the callback, which may want to join a room at once. After a reconnect this also
  // takes a player who was Joined back to Connected, so he has to join again.
  status = Connected;
  connectedCallback();
}

void ChatRoom::OnDisconnected() {
  // Comes before the callbacks below: one that sends a new message request is refused at once,
  // instead of adding it to a queue that nobody will answer.
  status = CHAT_STATUS::Disconnected;
  const auto lost = std::exchange(unanswered, {});  // first, since the callbacks may ask again
  for (const auto& [event, requests] : lost)
    for (const Asked& request : requests) request.fail(ERR_SYSTEM_ERROR, "the connection is lost");
  disconnectedCallback();
}

void ChatRoom::AddResponse(const std::string& event, SocketIo::Handler handler) {
  if (isInit) chatSocket->On(event, std::move(handler));
}

// Moving the socket away leaves `chatSocket` null. From then on Status() says Disconnected and
// RequestGetInfo fails, until a new Init makes another socket.
void ChatRoom::Release() {
  if (!isInit) return;
  isInit = false;
  chatSocket->Close();
  // One of the socket's own handlers may have called this. So the socket is deleted later, when that handler has ended.
  MainThread::Post([socket = std::shared_ptr<SocketIo>(std::move(chatSocket))] {});
  status = CHAT_STATUS::Disconnected;
  unanswered.Clear();
  // Receivers of news and updates have to register again after the next Init.
  newsMsgCallback = {};
  updateMsgCallback = {};
}

template <class T, class F>
void ChatRoom::Route(const char* event, F take) {
  AddResponse(event, Do(this, [take](const std::string& text) {
    if (std::optional<T> record = ReadReply<T>(text)) take(*record);
  }));
}

// To be called once after each Init. A second call would add every handler twice, and OnAnswer
// would then take two waiting requests for one reply.
void ChatRoom::RegisterAllResponses() {
  Route<ChatInfoMsg::Response>(CHAT_EVENT_GET_INFO, [this](const auto& reply) { infoSuccessCallback(reply); });
  Route<JoinRoomMsg::Response>(CHAT_EVENT_JOIN_ROOM, [this](const auto& reply) {
    // Only a successful reply makes the player Joined, so message requests fail while the join is
    // under way. The status changes before the callback, which may then write at once. It also
    // gets replies without success and has to check them.
    if (reply.IsSuccess()) status = Joined;
    joinSuccessCallback(reply);
  });
  Route<ExitRoomMsg::Response>(CHAT_EVENT_EXIT_ROOM, [this](const auto& reply) {
    // Also before the callback, so that it can join the next room straight away.
    if (reply.IsSuccess()) status = Connected;
    exitSuccessCallback(reply);
  });
  Route<ResponseMsgInfo>(CHAT_EVENT_NEWS, [this](const auto& message) { newsMsgCallback(message); });
  Route<RespUpdateMessage>(CHAT_EVENT_UPDATE_MSG, [this](const auto& change) { updateMsgCallback(change); });
  Route<ListMsg::Response>(CHAT_EVENT_MSG_LIST, [this](const auto& reply) { listMsgSuccessCallback(reply); });
  Route<ListUpdateMsg::Response>(CHAT_UPDATE_MSG_LIST, [this](const auto& reply) { listUpdateMsgSuccessCallback(reply); });
  Route<CountUpdateMsg::Response>(CHAT_UPDATE_MSG_COUNT, [this](const auto& reply) { countMsgSuccessCallback(reply); });
  // These handlers get the raw text and not a parsed record. An unreadable reply must still use up
  // its request, or each later reply would go to the wrong caller. `event` is copied into the
  // handler, which outlives the loop.
  for (std::string event : {CHAT_EVENT_ADD_CHAT_MSG, CHAT_EVENT_ACTIVE_HELP_MSG, CHAT_EVENT_CANCEL_HELP_MSG, CHAT_EVENT_CLICK_MSG})
    AddResponse(event, Do(this, [this, event](const std::string& text) { OnAnswer(event, text); }));
}

// ---- Rooms and pages

bool ChatRoom::IsIn(CHAT_STATUS needed, const Action<>& fail) const {
  // The status must match exactly: a player who is Joined can't join another room before he has
  // left the first.
  if (Status() == needed) return true;
  fail();
  return false;
}

void ChatRoom::RequestGetInfo(const std::string& userId, ChatInfoMsg::OnResponseSuccess success,
                              ChatInfoMsg::OnResponseFailed fail) {
  // Asks only for a socket, not for an open connection, unlike the other requests.
  if (!chatSocket) return fail();
  infoSuccessCallback = std::move(success);
  chatSocket->Emit(CHAT_EVENT_GET_INFO, Json::Write(ChatInfoMsg::Request{0, userId, DeviceInfo::AppVersion()}));
}

void ChatRoom::RequestJoinRoom(const std::string& userId, const std::string& roomId, const std::string& accessToken,
                               bool isGetMsgList, int offset, int limit, JoinRoomMsg::OnResponseSuccess success,
                               JoinRoomMsg::OnResponseFailed fail) {
  if (!IsIn(Connected, fail)) return;
  joinSuccessCallback = std::move(success);
  JoinRoomMsg::Request request{userId, roomId, accessToken};
  // Without this, the option, offset and limit keep the defaults of the record, and the caller's
  // `offset` and `limit` are ignored.
  if (isGetMsgList) {
    constexpr int WITH_MESSAGES = 1;
    request.option = WITH_MESSAGES;
    request.offset = offset;
    request.limit = limit;
  }
  chatSocket->Emit(CHAT_EVENT_JOIN_ROOM, Json::Write(request));
}

void ChatRoom::RequestExitRoom(const std::string& userId, const std::string& roomId, ExitRoomMsg::OnResponseSuccess success,
                               ExitRoomMsg::OnResponseFailed fail) {
  // `fail` only tells that nothing was sent. Once the request is out, a refusal by the server
  // arrives through `success`.
  if (!IsIn(Joined, fail)) return;
  exitSuccessCallback = std::move(success);
  chatSocket->Emit(CHAT_EVENT_EXIT_ROOM, Json::Write(ExitRoomMsg::Request{userId, roomId}));
}

void ChatRoom::RequestMsgList(int offset, int limit, ListMsg::OnResponseSuccess success, ListMsg::OnResponseFailed fail) {
  if (!IsIn(Joined, fail)) return;
  // Replaces the callback of an earlier call. When two calls follow each other quickly, both
  // replies reach the second caller, so he can't assume that the first page he gets is the one he
  // asked for.
  listMsgSuccessCallback = std::move(success);
  chatSocket->Emit(CHAT_EVENT_MSG_LIST, Json::Write(ListMsg::Request{offset, limit}));
}

void ChatRoom::RequestUpdateMsgList(int64_t lastupdate, int fromId, int offset, int limit, ListUpdateMsg::OnResponseSuccess success,
                                    ListUpdateMsg::OnResponseFailed fail) {
  if (!IsIn(Joined, fail)) return;
  listUpdateMsgSuccessCallback = std::move(success);
  chatSocket->Emit(CHAT_UPDATE_MSG_LIST, Json::Write(ListUpdateMsg::Request{lastupdate, fromId, offset, limit}));
}

void ChatRoom::RequestUpdateCount(int64_t lastupdate, int fromId, CountUpdateMsg::OnResponseSuccess success,
                                  CountUpdateMsg::OnResponseFailed fail) {
  if (!IsIn(Joined, fail)) return;
  countMsgSuccessCallback = std::move(success);
  chatSocket->Emit(CHAT_UPDATE_MSG_COUNT, Json::Write(CountUpdateMsg::Request{lastupdate, fromId}));
}

// ---- Messages

// The player mostly reads only that something has gone wrong, so the log tells what.
static void LogFailure(const char* event, int statusCode, const std::string& message) {
  Log::Info(Text::Format("the chat's \"{0}\" has failed: {1} {2}", event, statusCode, message));
}

// Exactly one of the two callbacks is meant for each reply: `success` for any that can be read,
// even one with an error code, and `whenFailed` when there is none to read. So `success` has to
// check the code itself.
template <class T, class R>
void ChatRoom::Ask(const char* event, const R& record, Action<const T&> success, ChatMsg::OnResponseFailed whenFailed) {
  const ChatMsg::OnResponseFailed fail = Do(this, [event, whenFailed](int statusCode, const std::string& message) {
    LogFailure(event, statusCode, message);
    whenFailed(statusCode, message);
  });
  if (Status() != Joined) return fail(ERR_SYSTEM_ERROR, "in valid status " + NameOf(Status()));
  // Keeps `event` as a bare pointer, so callers must pass text that lives on, such as the
  // constants of the class.
  auto take = [event, success = std::move(success), fail](const std::string& text) {
    const std::optional<T> reply = ReadReply<T>(text);
    if (!reply) return fail(ERR_SYSTEM_ERROR, "unreadable reply");
    if (!reply->IsSuccess()) LogFailure(event, reply->statusCode, reply->message);
    success(*reply);
  };
  // Queued before it is sent, so that the reply finds its entry. Requests must enter the queue in
  // the order in which they are sent, since nothing but that order ties them to their replies.
  unanswered[event].push_back({std::move(take), std::move(fail)});
  chatSocket->Emit(event, Json::Write(record));
}

// The reply belongs to the oldest request of this kind.
void ChatRoom::OnAnswer(const std::string& event, const std::string& text) {
  std::vector<Asked>& requests = unanswered[event];
  // Nobody waits any more, for example because the connection broke and the request has already
  // failed.
  if (requests.empty()) return;
  // Taken out of the queue before it is called, since the callback may send another request of
  // this kind and so change the vector. With A and B waiting, the first reply goes to A and leaves
  // B at the front.
  const Asked oldest = std::move(requests.front());
  requests.erase(requests.begin());
  oldest.take(text);
}

// The payload is written as JSON text into a field of the request, which Ask then writes as JSON
// again. Chat, help, pack and notice share one event and therefore one queue; `type` tells them
// apart.
template <class T>
void ChatRoom::Post(uint8_t type, const T& payload, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  Ask(CHAT_EVENT_ADD_CHAT_MSG, ChatMsg::Request{Json::Write(payload, {.nulls = true}), type}, std::move(success), std::move(fail));
}

void ChatRoom::RequestChat(const std::string& msg, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  const GameDataProfile& player = *GameDataProfile::I;
  Post(ChatMsg::MSG_TYPE_CHAT, ChatMsg::MsgChatInfo{msg, player.SeenName(), player.AvatarId(), player.FrameId()},
       std::move(success), std::move(fail));
}

void ChatRoom::RequestHelp(int requireHelp, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  const GameDataProfile& player = *GameDataProfile::I;
  Post(ChatMsg::MSG_TYPE_HELP, ChatMsg::MsgHelpInfo{requireHelp, 0, player.SeenName(), player.AvatarId(), player.FrameId(), {}},
       std::move(success), std::move(fail));
}

void ChatRoom::RequestHelpCollectionPack(int packId, const std::vector<int>& cards, int requireHelp,
                                         ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  const GameDataProfile& player = *GameDataProfile::I;
  Post(ChatMsg::MSG_TYPE_PACK,
       ChatMsg::MsgHelpPackInfo{packId, cards, requireHelp, 0, player.SeenName(), player.AvatarId(), player.FrameId(), {}},
       std::move(success), std::move(fail));
}

void ChatRoom::RequestNoticeUser(const ChatMsg::MsgNoticeUser& notice, ChatMsg::OnResponseSuccess success,
                                 ChatMsg::OnResponseFailed fail) {
  Post(ChatMsg::MSG_TYPE_NOTICE_USER, notice, std::move(success), std::move(fail));
}

// Name, avatar and frame are read when the request is made, so the profile must exist by then.
static ChatMsg::RequestActiveHelp Helper(int msgId) {
  const GameDataProfile& player = *GameDataProfile::I;
  return {msgId, player.SeenName(), player.AvatarId(), player.FrameId()};
}

void ChatRoom::RequestActiveHelp(int msgId, ChatMsg::OnResponseActiveHelpSuccess success, ChatMsg::OnResponseFailed fail) {
  Ask(CHAT_EVENT_ACTIVE_HELP_MSG, Helper(msgId), std::move(success), std::move(fail));
}

void ChatRoom::RequestCancelHelp(int msgId, ChatMsg::OnResponseCancelHelpSuccess success, ChatMsg::OnResponseFailed fail) {
  Ask(CHAT_EVENT_CANCEL_HELP_MSG, ChatMsg::RequestCancelHelp{msgId}, std::move(success), std::move(fail));
}

// Sends the same record as RequestActiveHelp, but under another event, so the replies of the two
// can't be mixed up.
void ChatRoom::RequestClickMsg(int msgId, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  Ask(CHAT_EVENT_CLICK_MSG, Helper(msgId), std::move(success), std::move(fail));
}

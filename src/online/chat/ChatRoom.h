// ChatRoom.h: the connection to the chat server. ChatManager owns it, and nobody else talks to it.
//
// Requests fail at once while the connection can't carry them. What happens to a reply depends on the kind of request:
//   about messages  Writing, asking for help, helping, cancelling. The server answers in the order of these requests, so each
//                   caller gets the reply to its own one. If the connection breaks before, the request fails.
//   others          Rooms, and lists of messages. Only the last caller of a kind gets the reply.
#pragma once
#include "engine/net/SocketIo.h"
#include "framework/util/PlayerText.h"
#include "services/messages/ChatMsg.h"

ENUM(CHAT_STATUS, Disconnected, Connected, Joined)  // Joined: the player is in a room.

class ChatRoom : public Tracked {
 public:
  static constexpr int LIMIT_LOAD_MSG_COUNT = 30, LIMIT_MSG_CHAR_COUNT = PlayerText::LONGEST_MESSAGE, LIMIT_NOTICE_USER_QUEUE = 10;
  // Values of ChatResponse::statusCode. ERR_LIMITED: the player has to wait until the next request.
  static constexpr int ERR_SUCCESS = 0, ERR_SYSTEM_ERROR = 1, ERR_SESSION_INVALID = 4, ERR_LIMITED = 8;
  static constexpr const char *NAMESPACE_CHAT = "/chat", *CHAT_EVENT_GET_INFO = "getinfo", *CHAT_EVENT_JOIN_ROOM = "join",
                              *CHAT_EVENT_EXIT_ROOM = "exit", *CHAT_EVENT_ADD_CHAT_MSG = "chat",
                              *CHAT_EVENT_ACTIVE_HELP_MSG = "activehelp", *CHAT_EVENT_CANCEL_HELP_MSG = "cancelhelp",
                              *CHAT_EVENT_CLICK_MSG = "clickmsg", *CHAT_EVENT_MSG_LIST = "listmsg",
                              *CHAT_UPDATE_MSG_LIST = "updatelist", *CHAT_UPDATE_MSG_COUNT = "updatecount",
                              *CHAT_EVENT_NEWS = "news", *CHAT_EVENT_UPDATE_MSG = "updateMsg";
  using OnConnectedCallback = Action<>;
  using OnDisconnectedCallback = Action<>;

  // Connects, and again after each loss of the connection. `onConnected` is called each time. The player is in no room then.
  void Init(OnConnectedCallback onConnected, OnDisconnectedCallback onDisconnected);
  // Adds a handler for an event of the server. An event calls its handlers in the order in which they were added.
  void AddResponse(const std::string& event, SocketIo::Handler handler);
  void RegisterAllResponses();
  void Release();  // Callbacks of the room may call this, too.
  CHAT_STATUS Status() const { return chatSocket && chatSocket->IsOpen() ? status : CHAT_STATUS::Disconnected; }

  void RegisterNewsMsg(NewsMsg::OnResponseNews receiver) { newsMsgCallback = std::move(receiver); }
  void RegisterUpdateMsg(UpdateChatMsg::OnResponseUpdate receiver) { updateMsgCallback = std::move(receiver); }

  // ---- Rooms
  void RequestGetInfo(const std::string& userId, ChatInfoMsg::OnResponseSuccess success, ChatInfoMsg::OnResponseFailed fail);
  void RequestJoinRoom(const std::string& userId, const std::string& roomId, const std::string& accessToken, bool isGetMsgList,
                       int offset, int limit, JoinRoomMsg::OnResponseSuccess success, JoinRoomMsg::OnResponseFailed fail);
  void RequestExitRoom(const std::string& userId, const std::string& roomId, ExitRoomMsg::OnResponseSuccess success,
                       ExitRoomMsg::OnResponseFailed fail);

  // ---- Messages. The player must be in a room.
  void RequestChat(const std::string& msg, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail);
  void RequestHelp(int requireHelp, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail);
  void RequestHelpCollectionPack(int packId, const std::vector<int>& cards, int requireHelp, ChatMsg::OnResponseSuccess success,
                                 ChatMsg::OnResponseFailed fail);
  void RequestNoticeUser(const ChatMsg::MsgNoticeUser& notice, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail);
  void RequestActiveHelp(int msgId, ChatMsg::OnResponseActiveHelpSuccess success, ChatMsg::OnResponseFailed fail);
  void RequestCancelHelp(int msgId, ChatMsg::OnResponseCancelHelpSuccess success, ChatMsg::OnResponseFailed fail);
  void RequestClickMsg(int msgId, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail);
  void RequestMsgList(int offset, int limit, ListMsg::OnResponseSuccess success, ListMsg::OnResponseFailed fail);
  void RequestUpdateMsgList(int64_t lastupdate, int fromId, int offset, int limit, ListUpdateMsg::OnResponseSuccess success,
                            ListUpdateMsg::OnResponseFailed fail);
  void RequestUpdateCount(int64_t lastupdate, int fromId, CountUpdateMsg::OnResponseSuccess success,
                          CountUpdateMsg::OnResponseFailed fail);

 private:
  bool IsIn(CHAT_STATUS needed, const Action<>& fail) const;
  // Sends a request about messages. Its reply is a T.
  template <class T, class R>
  void Ask(const char* event, const R& record, Action<const T&> success, ChatMsg::OnResponseFailed whenFailed);
  void OnAnswer(const std::string& event, const std::string& text);
  template <class T>
  void Post(uint8_t type, const T& payload, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail);
  // Calls `take` with each record of this event that can be read.
  template <class T, class F>
  void Route(const char* event, F take);
  void OnConnected();
  void OnDisconnected();

  bool isInit = false;
  std::unique_ptr<SocketIo> chatSocket;
  CHAT_STATUS status = CHAT_STATUS::Disconnected;
  OnConnectedCallback connectedCallback;
  OnDisconnectedCallback disconnectedCallback;
  ChatInfoMsg::OnResponseSuccess infoSuccessCallback;
  JoinRoomMsg::OnResponseSuccess joinSuccessCallback, listMsgSuccessCallback;
  ExitRoomMsg::OnResponseSuccess exitSuccessCallback;
  // A request about messages whose reply is still missing.
  struct Asked {
    std::function<void(const std::string& text)> take;
    ChatMsg::OnResponseFailed fail;
  };
  Map<std::string, std::vector<Asked>> unanswered;  // by event, the oldest first
  ListUpdateMsg::OnResponseSuccess listUpdateMsgSuccessCallback;
  CountUpdateMsg::OnResponseSuccess countMsgSuccessCallback;
  NewsMsg::OnResponseNews newsMsgCallback;
  UpdateChatMsg::OnResponseUpdate updateMsgCallback;
};

// ChatMsg.h: what the game and the chat server tell each other. Messages of the connection are called events. Each carries
// one of these records as JSON, and its reply is an event of the same name.
//
//   event        the game sends                  the server replies
//   getinfo      ChatInfoMsg::Request            ChatInfoMsg::Response
//   join, exit   JoinRoomMsg, ExitRoomMsg        the same
//   chat         ChatMsg::Request                ChatMsg::Response: a text, a request or a notice, by its type
//   activehelp   ChatMsg::RequestActiveHelp      ChatMsg::ResponseActiveHelp
//   cancelhelp   ChatMsg::RequestCancelHelp      ChatMsg::ResponseCancelHelp
//   listmsg      ListMsg::Request                ListMsg::Response
//   news         –                               ResponseMsgInfo: a new message in the room, also the player's own
//   updateMsg    –                               RespUpdateMessage
#pragma once
#include "engine/core/Event.h"
#include "engine/types/Fields.h"

struct ResponseUpdateMsgInfo {
  FIELDS(ResponseUpdateMsgInfo)
  int id = 0;
  std::string userId, msg;
  uint8_t type = 0;
  int64_t lastupdate = 0;
  int status = 0;
};

// A message as the room keeps it.
struct ResponseMsgInfo {
  FIELDS(ResponseMsgInfo)
  int id = 0;          // unique in its room
  std::string userId;  // its author, or the player whom a notice is about
  std::string msg;     // what it says: a record below as JSON, by `type`
  uint8_t type = 0;
  int64_t createdate = 0, lastupdate = 0;  // Unix seconds
  bool canTween = false;                   // It has just arrived, and grows into the list. Never sent.

  ResponseMsgInfo() = default;
  explicit ResponseMsgInfo(const ResponseUpdateMsgInfo& info) { SetData(info); }
  template <class T>
  void SetData(const T& info) {
    id = info.id, userId = info.userId, msg = info.msg, type = info.type, lastupdate = info.lastupdate;
  }
};

// ---- Parts of replies

struct ChatResponse {
  FIELDS(ChatResponse)
  int statusCode = 0;   // see ChatRoom
  std::string message;  // why it failed; for the log
  bool IsSuccess() const { return statusCode == 0; }
};
struct ResponseListMsgInfo {
  FIELDS(ResponseListMsgInfo)
  std::string roomId;
  int totalCount = 0, offsetVal = 0;  // messages in the room; the place of the first one below among them
  std::vector<ResponseMsgInfo> msgs;  // the oldest first
};
struct ChatMsgRespInfo {
  FIELDS(ChatMsgRespInfo)
  std::string userId, roomId;
  int lastId = 0;
  std::vector<ResponseMsgInfo> msgs;  // the one that was asked about
};
struct ChatKeyVal {
  FIELDS(ChatKeyVal)
  std::string k, v;
};
struct ChatParamsInfo {
  FIELDS(ChatParamsInfo)
  std::vector<ChatKeyVal> keyVals;
};

// ---- Rooms

namespace ChatInfoMsg {
struct Request {
  FIELDS(Request)
  int opt = 0;
  std::string userId, ver;
};
struct Response : ChatResponse {
  FIELDS(Response)
  ChatParamsInfo info;
};
using OnResponseSuccess = Action<const Response&>;
using OnResponseFailed = Action<>;
}  // namespace ChatInfoMsg

namespace JoinRoomMsg {
struct Request {
  FIELDS(Request)
  std::string userId, roomId, accessToken;
  // `option` 1 also asks for messages: `limit` of them from `offset` on, or the latest ones if `offset` is -1.
  int option = 0, offset = 0, limit = 0;
};
struct Response : ChatResponse {
  FIELDS(Response)
  ResponseListMsgInfo info;
};
using OnResponseSuccess = Action<const Response&>;
using OnResponseFailed = Action<>;
}  // namespace JoinRoomMsg

namespace ExitRoomMsg {
struct Request {
  FIELDS(Request)
  std::string userId, roomId;
};
struct ResponseExitInfo {
  FIELDS(ResponseExitInfo)
  std::string roomId;
};
struct Response : ChatResponse {
  FIELDS(Response)
  ResponseExitInfo info;
};
using OnResponseSuccess = Action<const Response&>;
using OnResponseFailed = Action<>;
}  // namespace ExitRoomMsg

// ---- Messages

namespace ChatMsg {
constexpr uint8_t MSG_TYPE_CHAT = 1, MSG_TYPE_NOTICE_ROOM = 2, MSG_TYPE_HELP = 3, MSG_TYPE_NOTICE_USER = 4, MSG_TYPE_PACK = 5,
                  MSG_TYPE_USER_GIFT_SET = 6;
constexpr int NOTICE_ID_JOIN = 1, NOTICE_ID_LEFT = 2, NOTICE_ID_INACTIVE_REMOVE = 3, NOTICE_ID_USER_LEVEL = 4,
              NOTICE_ID_USER_LEVEL_CHEST_REWARD = 5, NOTICE_ID_USER_STAR_CHEST_REWARD = 6, NOTICE_ID_USER_RANK = 7,
              NOTICE_ID_USER_VIP = 8, NOTICE_ID_USER_TEAM_GIFT_OFFER = 9, NOTICE_ID_USER_MISSION_PASS = 10;
constexpr const char *RANK_TYPE_NORMAL = "normal", *RANK_TYPE_TOTAL = "total";
constexpr int HELP_REWARD_COIN = 5;         // coins for each help
constexpr const char* SUPPORT = "support";  // the user who answers in the support's room

struct Request {
  FIELDS(Request)
  std::string msg;  // one of the records below
  uint8_t type = 0;
};
struct Response : ChatResponse {
  FIELDS(Response)
  int remainTime = 0;  // seconds until the next request is allowed, if this one came too early
  ChatMsgRespInfo info;
};
struct RequestActiveHelp {
  FIELDS(RequestActiveHelp)
  int msgId = 0;
  std::string name;
  int avatar = 0, frame = 0;
};
using RequestClickMsg = RequestActiveHelp;
struct ResponseActiveHelp : ChatResponse {
  FIELDS(ResponseActiveHelp)
  int msgStatus = 0;
  ChatMsgRespInfo info;
  int helpScore = 0;
};
struct RequestCancelHelp {
  FIELDS(RequestCancelHelp)
  int msgId = 0;
};
struct ResponseCancelHelp : ChatResponse {
  FIELDS(ResponseCancelHelp)
  int msgStatus = 0;
  ChatMsgRespInfo info;
  // The cards of the request also lie in this gift, in case the answer is lost. A game that gives them by the answer notes it
  // as claimed.
  std::string giftId;
};
using OnResponseSuccess = Action<const Response&>;
using OnResponseActiveHelpSuccess = Action<const ResponseActiveHelp&>;
using OnResponseCancelHelpSuccess = Action<const ResponseCancelHelp&>;
using OnResponseFailed = Action<int, const std::string&>;  // status and message

// What messages say, by their type. Any text can be read as any of these records; fields that it lacks keep their defaults.
struct MsgChatInfo {
  FIELDS(MsgChatInfo)
  std::string msg, name;
  int avatar = 0, frame = 0;
  Map<std::string, std::string> translated;  // the text by language; empty for players, who write in one language
};
struct MsgNoticeRoom {
  FIELDS(MsgNoticeRoom)
  int nid = 0;
  std::string userId, name;
  int lv = 0, rank = 0;
  std::string note;
};
struct MsgNoticeUser {
  FIELDS(MsgNoticeUser)
  int nid = 0;
  std::string name;
  int lv = 0;
};
struct MsgHelpInfo {
  FIELDS(MsgHelpInfo)
  int rq = 0, ap = 0;  // helps that are needed, and that have come so far
  std::string name;
  int avatar = 0, frame = 0;
  std::vector<std::string> ids;  // of the helpers
};
struct MsgHelpPackInfo {
  FIELDS(MsgHelpPackInfo)
  int packId = 0;          // eRewardType
  std::vector<int> cards;  // what the player gives for the pack; they come back if the player cancels the request
  int rq = 0, ap = 0;
  std::string name;
  int avatar = 0, frame = 0;
  std::vector<std::string> ids;
};
struct MsgUserGiftSetInfo {
  FIELDS(MsgUserGiftSetInfo)
  int rq = 0, ap = 0;
  std::string giftId, name;
  int avatar = 0, frame = 0;
  std::vector<std::string> ids;
  std::string note;
};
}  // namespace ChatMsg

// ---- Pages

namespace ListMsg {
struct Request {
  FIELDS(Request)
  int offset = 0, limit = 0;
};
using Response = JoinRoomMsg::Response;
using OnResponseSuccess = Action<const Response&>;
using OnResponseFailed = Action<>;
}  // namespace ListMsg

struct ResponseListUpdateMsgInfo {
  FIELDS(ResponseListUpdateMsgInfo)
  std::string roomId;
  int totalCount = 0, offsetVal = 0;
  std::vector<ResponseUpdateMsgInfo> msgs;
};
namespace ListUpdateMsg {
struct Request {
  FIELDS(Request)
  int64_t lastupdate = 0;
  int fromId = 0, offset = 0, limit = 0;
};
struct Response : ChatResponse {
  FIELDS(Response)
  ResponseListUpdateMsgInfo info;
};
using OnResponseSuccess = Action<const Response&>;
using OnResponseFailed = Action<>;
}  // namespace ListUpdateMsg

struct MsgCountInfo {
  FIELDS(MsgCountInfo)
  int totalCount = 0;
  std::string roomId;
};
namespace CountUpdateMsg {
struct Request {
  FIELDS(Request)
  int64_t lastupdate = 0;
  int fromId = 0;
};
struct Response : ChatResponse {
  FIELDS(Response)
  MsgCountInfo info;
};
using OnResponseSuccess = Action<const Response&>;
using OnResponseFailed = Action<>;
}  // namespace CountUpdateMsg

// ---- What the server tells unasked

struct ClearUserMsgInfo {
  FIELDS(ClearUserMsgInfo)
  std::string userId;
  uint8_t type = 0;  // 0: all messages of this user
};
struct RespUpdateMessage {
  FIELDS(RespUpdateMessage)
  std::vector<ResponseMsgInfo> updateMsgs;  // as they are now
  std::vector<int> delIds;
  std::vector<ClearUserMsgInfo> delUserMsgs;
  std::vector<std::string> giftUsers;       // users for whom a gift waits
};
namespace NewsMsg {
using OnResponseNews = Action<const ResponseMsgInfo&>;
}
namespace UpdateChatMsg {
using OnResponseUpdate = Action<const RespUpdateMessage&>;
}

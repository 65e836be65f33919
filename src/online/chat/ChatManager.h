// ChatManager.h: the chat of the player's team. All other code reaches the chat server by this class alone.
//
//   ChatManager::I->Init({this, &ChatScreen::OnConnected}, {});     // Once connected, the player can join a room.
//   ChatManager::I->RequestChat("Hello", {this, &ChatScreen::OnSent}, {this, &ChatScreen::OnNotSent});
//
// It also keeps what must not depend on the connection: how long the player waits until the next request, and the ledgers of
// cards and thanks (see ChatLedgers.h). All of that follows the player to other devices.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "online/chat/ChatLedgers.h"
#include "online/chat/ChatRoom.h"

struct MyTeamInfo;

class ChatManager : public ManualSingletonMono<ChatManager>, public ISaveData {
  FIELDS(ChatManager)
  struct ChatDataSave : PaidRequests, ThankedHelps {
    FIELDS(ChatDataSave)
    std::string cacheRoomId;                               // the last room, or that of the player's team; "" while unknown
    int64_t lastAskHelpTime = 0, lastAskPackTime = 0;      // Unix seconds; 0: never
    std::vector<ChatMsg::MsgNoticeUser> QueueUserNotices;  // notices that couldn't be sent yet, the oldest first
    std::vector<std::string> blockedUsers;                 // muted players
  };
  ChatDataSave Data;  // Only this class changes it; tests read it.

  // Limits, which the server may set for each team. Waits are in seconds.
  int Chat_AskHelpCooldown = 14400, Chat_AskHelpRequire = 5;  // between two requests for help; helps that are asked for
  int Chat_AskPackCooldown = 14400, Chat_AskPackRequire = 3;  // the same for packs
  int Chat_CancelWait = 900;                                  // before the player may cancel a request
  int Chat_BonusTeamGiftRequire = 6;
  void UpdateChatInfo(const MyTeamInfo& info);  // as the server has told them for the player's team

  static inline constinit Event<int64_t> OnLastAskHelpChanged, OnLastAskPackChanged;

  // ---- The connection
  void Init(ChatRoom::OnConnectedCallback onConnected, ChatRoom::OnDisconnectedCallback onDisconnected);
  void Release();
  bool IsInit() const { return isInit; }  // Init was called, and Release wasn't since. The connection may still be missing.
  void OnDisable() override { Release(); }
  CHAT_STATUS Status() const { return chatRoom.Status(); }
  void RegisterNewsMsg(NewsMsg::OnResponseNews receiver) { chatRoom.RegisterNewsMsg(std::move(receiver)); }
  void RegisterUpdateMsg(UpdateChatMsg::OnResponseUpdate receiver) { chatRoom.RegisterUpdateMsg(std::move(receiver)); }

  // ---- Requests. Each one calls `success` with the server's reply, which may be a refusal, or `fail` if it couldn't be
  // sent. If the connection breaks before the reply, only requests about messages call `fail`.
  void RequestGetInfo(const std::string& userId, ChatInfoMsg::OnResponseSuccess success, ChatInfoMsg::OnResponseFailed fail = {});
  void RequestJoinRoom(const std::string& userId, const std::string& roomId, const std::string& accessToken, bool isGetMsgList,
                       int offset = 0, int limit = 10, JoinRoomMsg::OnResponseSuccess success = {},
                       JoinRoomMsg::OnResponseFailed fail = {});
  void RequestExitRoom(const std::string& userId, const std::string& roomId, ExitRoomMsg::OnResponseSuccess success = {},
                       ExitRoomMsg::OnResponseFailed fail = {});
  void RequestChat(const std::string& msg, ChatMsg::OnResponseSuccess success = {}, ChatMsg::OnResponseFailed fail = {});
  void RequestHelp(ChatMsg::OnResponseSuccess success = {}, ChatMsg::OnResponseFailed fail = {});
  // `packId` is an eRewardType.
  void RequestHelpCollectionPack(int packId, const std::vector<int>& cards, ChatMsg::OnResponseSuccess success = {},
                                 ChatMsg::OnResponseFailed fail = {});
  void RequestActiveHelp(int msgId, ChatMsg::OnResponseActiveHelpSuccess success = {}, ChatMsg::OnResponseFailed fail = {});
  void RequestCancelHelp(int msgId, ChatMsg::OnResponseCancelHelpSuccess success = {}, ChatMsg::OnResponseFailed fail = {});
  void RequestClickMsg(int msgId, ChatMsg::OnResponseSuccess success = {}, ChatMsg::OnResponseFailed fail = {});
  void RequestMsgList(int offset, int limit, ListMsg::OnResponseSuccess success = {}, ListMsg::OnResponseFailed fail = {});
  void RequestUpdateMsgList(int64_t lastupdate, int fromId, int offset, int limit, ListUpdateMsg::OnResponseSuccess success = {},
                            ListUpdateMsg::OnResponseFailed fail = {});
  void RequestUpdateCount(int64_t lastupdate, int fromId, CountUpdateMsg::OnResponseSuccess success = {},
                          CountUpdateMsg::OnResponseFailed fail = {});

  // ---- Values that the server has told in its answer to RequestGetInfo, by their keys
  bool IsExistParamVal(const std::string& key) const { return FindParam(key); }
  std::string GetParamVal(const std::string& key) const;
  bool TryGetParamVal(const std::string& key, std::string& val) const;

  // ---- Notices that tell the team about the player. Without a connection they wait until the player is back in the same
  // room.
  void OnUserChestReward(bool isLevelChest);
  void OnUserVIP();
  void StoreUserNotice(const ChatMsg::MsgNoticeUser& notice);
  void ClearQueueUserNotice();
  void SendQueueUserNotice();
  const std::string& CacheRoomId() const { return Data.cacheRoomId; }
  void SetCacheRoomId(const std::string& roomId);

  // ---- The player's own requests. They are booked when the room shows them, so a lost answer costs nothing.
  // Starts the wait for the next request, and takes the cards that the player gives for a pack. Does nothing for other
  // messages.
  void BookRequest(const ResponseMsgInfo& message);
  // Takes the cards that the player gives for the request of this time, but only once for each request.
  void BookCards(int64_t givenAt, const std::vector<int>& cards);
  // True if this progress has given the cards of that request. Else another progress of the player's account has, and gets
  // them back.
  bool HasPaid(int64_t givenAt) const { return Data.HasPaid(givenAt); }

  // ---- Coins that thank the player for helping others. The server counts the player's helps (`helpScore`), so that those
  // whose answer was lost are thanked for later.
  // For an answered help. Gives the coins, and returns how many. `countWhenAsked`: CountOfHelps() when the player helped.
  int ThankForHelp(int helpScore, int countWhenAsked);
  int CountOfHelps() const { return Data.thankedHelps; }
  // For lost answers: the server has told its count with something else.
  void ThankForLostHelps(int helpScore);

  // ---- Muted players. Only the class MutedPlayers calls these.
  bool IsMuted(const std::string& userId) const { return std::ranges::count(Data.blockedUsers, userId) > 0; }
  const std::vector<std::string>& Muted() const { return Data.blockedUsers; }
  void Mute(const std::string& userId);
  bool Unmute(const std::string& userId);  // False if the player wasn't muted.

  // ---- Waits between two requests
  // Seconds by which the server's clock may be ahead of the game's. A time further ahead was written while a clock was wrong.
  static constexpr int AHEAD = 60;
  int64_t LastAskHelpTime() const { return Data.lastAskHelpTime; }
  void SetLastAskHelpTime(int64_t time);
  int64_t GetRemainAskHelpCooldown() const;
  bool IsAskHelpEnable() const { return GetRemainAskHelpCooldown() < 1; }
  void SyncRemainAskHelpWithServer(int remainTime);
  int64_t LastAskPackTime() const { return Data.lastAskPackTime; }
  void SetLastAskPackTime(int64_t time);
  int64_t GetRemainAskPackCooldown() const;
  bool IsAskPackEnable() const { return GetRemainAskPackCooldown() < 1; }
  void SyncRemainAskPackWithServer(int remainTime);

  static int64_t GetCurrentTimestamp();
  static bool IsMyChat(const ResponseMsgInfo& message);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
  void OnAllDataLoaded() override;

 private:
  const ChatKeyVal* FindParam(const std::string& key) const;
  void Tell(int noticeId);
  int Thank(int helps);

  ChatRoom chatRoom;
  bool isInit = false;
  ChatParamsInfo chatInfo;
};

// ChatManager.h: the one way to the chat of the player's team.
//
//   ChatManager::I->Init({this, &ChatScreen::OnConnected}, {});     // connects; whoever is connected may join a room
//   ChatManager::I->RequestChat("Hello", {this, &ChatScreen::OnSent}, {this, &ChatScreen::OnNotSent});
//
// Notices about the player that can't be posted now wait in the record until he is back in the same room.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "social/chat/service/ChatRoom.h"

class ChatManager : public ManualSingletonMono<ChatManager>, public ISaveData {
  FIELDS(ChatManager)
  struct ChatDataSave {
    FIELDS(ChatDataSave)
    std::string cacheRoomId;  // the room that was joined last, or the player's team; empty when unknown
    int lastAskHelpTime = 0, lastAskPackTime = 0;  // Unix seconds; 0: never
    std::string thankedPlayer;  // an account counts its own helps
    int thankedHelps = 0;       // of all that the server has counted for it
    // Requests for packs whose cards were taken from the player, by the time at which the server has made them. It is a name, whatever a
    // clock says now. All up to `paidUntil` count as paid.
    std::vector<int64_t> paidPacks;
    int64_t paidUntil = -1;  // older games don't write it: for them all up to the last one are paid
    int64_t lastPaidPack = 0;  // for those, on his other devices
    std::vector<ChatMsg::MsgNoticeUser> QueueUserNotices;  // the oldest first
    std::vector<std::string> blockedUsers;  // whose messages he doesn't want to see
  };
  ChatDataSave Data;
  bool IsInit = false;

  // Limits of the team; the server may set others. Waits are seconds.
  int Chat_AskHelpCooldown = 14400, Chat_AskHelpRequire = 5;
  int Chat_AskPackCooldown = 14400, Chat_AskPackRequire = 3;
  int Chat_CancelWait = 900;  // before a request can be taken back
  int Chat_BonusTeamGiftRequire = 6;

  static inline constinit Event<int64_t> OnLastAskHelpChanged, OnLastAskPackChanged;

  // ---- The connection
  void Init(ChatRoom::OnConnectedCallback onConnected, ChatRoom::OnDisconnectedCallback onDisconnected);
  void Release();
  void OnDisable() override { Release(); }
  CHAT_STATUS Status() const { return chatRoom.Status(); }
  void RegisterNewsMsg(NewsMsg::OnResponseNews receiver) { chatRoom.RegisterNewsMsg(std::move(receiver)); }
  void RegisterUpdateMsg(UpdateChatMsg::OnResponseUpdate receiver) { chatRoom.RegisterUpdateMsg(std::move(receiver)); }

  // ---- Requests; each tells one of its callbacks how it went. When the line breaks, only those about messages do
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
  void RequestUpdateMsgList(int lastupdate, int fromId, int offset, int limit, ListUpdateMsg::OnResponseSuccess success = {},
                            ListUpdateMsg::OnResponseFailed fail = {});
  void RequestUpdateCount(int lastupdate, int fromId, CountUpdateMsg::OnResponseSuccess success = {},
                          CountUpdateMsg::OnResponseFailed fail = {});

  // ---- What the server has told about itself; the first value of a key holds
  bool IsExistParamVal(const std::string& key) const { return FindParam(key); }
  std::string GetParamVal(const std::string& key) const;
  bool TryGetParamVal(const std::string& key, std::string& val) const;

  // ---- Notices about the player, for his team
  void OnUserChestReward(bool isLevelChest);
  void OnUserVIP();
  void StoreUserNotice(const ChatMsg::MsgNoticeUser& notice);
  void ClearQueueUserNotice();
  void SendQueueUserNotice();
  const std::string& CacheRoomId() const { return Data.cacheRoomId; }
  void SetCacheRoomId(const std::string& roomId);

  // The player's own request starts the wait for the next one, and its cards are the team's; also when its answer was lost.
  void BookRequest(const ResponseMsgInfo& message);
  // So are these, which he gave for the request of this time; however often he hears of it.
  void BookCards(int64_t givenAt, const std::vector<int>& cards);
  // Has this progress given the cards of that request? Else another one of his account has, and gets them back.
  bool HasPaid(int64_t givenAt) const;

  // Helping brings coins at once. The server also counts helps, which makes up for answers that were lost.
  // It has answered a help that was asked for at this count: gives the coins, and tells how many; none when it was paid meanwhile.
  int ThankForHelp(int helpScore, int countWhenAsked);
  int CountOfHelps() const { return Data.thankedHelps; }
  // It has told its count by the way.
  void ThankForLostHelps(int helpScore);

  // ---- Waits between two requests
  // Seconds that the server's clock may be ahead of the game's. What lies further was written by a wrong one.
  static constexpr int AHEAD = 60;
  int LastAskHelpTime() const { return Data.lastAskHelpTime; }
  void SetLastAskHelpTime(int time);
  int64_t GetRemainAskHelpCooldown() const;
  bool IsAskHelpEnable() const { return GetRemainAskHelpCooldown() < 1; }
  void SyncRemainAskHelpWithServer(int remainTime);
  int LastAskPackTime() const { return Data.lastAskPackTime; }
  void SetLastAskPackTime(int time);
  int64_t GetRemainAskPackCooldown() const;
  bool IsAskPackEnable() const { return GetRemainAskPackCooldown() < 1; }
  void SyncRemainAskPackWithServer(int remainTime);

  static int GetCurrentTimestamp();
  static bool IsMyChat(const ResponseMsgInfo& message);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
  void OnAllDataLoaded() override;

 private:
  const ChatKeyVal* FindParam(const std::string& key) const;
  void Tell(int noticeId);
  bool IsThankedPlayer();  // false when the count was another account's
  int Thank(int helps);  // gives coins

  ChatRoom chatRoom;
  ChatParamsInfo chatInfo;
};

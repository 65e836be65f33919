// ChatManager.cpp: hands requests on to the chat's connection, and books what they cost and bring.
#include "online/chat/ChatManager.h"

#include "cards/CollectionManager.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/api/MutedPlayers.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/times/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"

// Requests go straight to chatRoom, while whatever must outlast the connection stays in Data,
// which is saved with the game. Joining a room also settles the waiting notices: they go out if it
// is the room for which they were stored, and are dropped otherwise. Messages handed to
// BookRequest start the waits and take cards, and the server's counts of helps bring coins through
// Thank. Both rest on the ledgers in Data, so that a message or count that arrives twice is booked
// once. Changes of Data are marked by SetDataChanged, and where cards or coins move, the game is
// saved at once.
FIELDS_OF(ChatManager::ChatDataSave, cacheRoomId, lastAskHelpTime, lastAskPackTime, thankedPlayer, thankedHelps, paidPacks,
          paidUntil, lastPaidPack, QueueUserNotices, blockedUsers)
FIELDS_OF(ChatManager)

// ---- The connection

void ChatManager::Init(ChatRoom::OnConnectedCallback onConnected, ChatRoom::OnDisconnectedCallback onDisconnected) {
  // A second call before Release does nothing, and its callbacks are dropped.
  if (isInit) return;
  isInit = true;
  chatRoom.Init(std::move(onConnected), std::move(onDisconnected));
  // This comes before the room's own handlers, which call the one who asked. That one then reads the values from chatInfo.
  chatRoom.AddResponse(ChatRoom::CHAT_EVENT_GET_INFO, Do(this, [this](const std::string& text) {
    if (auto reply = ReadReply<ChatInfoMsg::Response>(text))
      chatInfo.keyVals.insert(chatInfo.keyVals.end(), reply->info.keyVals.begin(), reply->info.keyVals.end());
  }));
  chatRoom.RegisterAllResponses();
}

void ChatManager::Release() {
  // OnDisable calls this too, so it may come after an explicit Release, or without any Init.
  if (!isInit) return;
  isInit = false;
  chatRoom.Release();
}

// ---- Requests

void ChatManager::RequestGetInfo(const std::string& userId, ChatInfoMsg::OnResponseSuccess success,
                                 ChatInfoMsg::OnResponseFailed fail) {
  chatRoom.RequestGetInfo(userId, std::move(success), std::move(fail));
}

void ChatManager::RequestJoinRoom(const std::string& userId, const std::string& roomId, const std::string& accessToken,
                                  bool isGetMsgList, int offset, int limit, JoinRoomMsg::OnResponseSuccess success,
                                  JoinRoomMsg::OnResponseFailed fail) {
  // The comparison has to come before SetCacheRoomId. Afterwards both ids would be equal, and the
  // old team's notices would be sent to the new one. Since the id is kept even if joining fails,
  // another try for the same room leaves the queue alone.
  if (roomId != CacheRoomId()) ClearQueueUserNotice();  // The waiting notices were meant for another team.
  SetCacheRoomId(roomId);
  auto joined = Do(this, [this, success = std::move(success)](const JoinRoomMsg::Response& reply) {
    // A refusal arrives here as well, not in `fail`. The notices then stay in the queue for the
    // next try.
    if (reply.IsSuccess()) SendQueueUserNotice();
    success(reply);
  });
  chatRoom.RequestJoinRoom(userId, roomId, accessToken, isGetMsgList, offset, limit, std::move(joined), std::move(fail));
}

void ChatManager::RequestExitRoom(const std::string& userId, const std::string& roomId, ExitRoomMsg::OnResponseSuccess success,
                                  ExitRoomMsg::OnResponseFailed fail) {
  chatRoom.RequestExitRoom(userId, roomId, std::move(success), std::move(fail));
}
void ChatManager::RequestChat(const std::string& msg, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  chatRoom.RequestChat(msg, std::move(success), std::move(fail));
}
void ChatManager::RequestHelp(ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  // The number of helps is read when the request is made, so a limit that UpdateChatInfo takes
  // later counts only for later requests.
  chatRoom.RequestHelp(Chat_AskHelpRequire, std::move(success), std::move(fail));
}
void ChatManager::RequestHelpCollectionPack(int packId, const std::vector<int>& cards, ChatMsg::OnResponseSuccess success,
                                            ChatMsg::OnResponseFailed fail) {
  // No cards are taken here. BookCards does that once the request is known to stand on the server.
  chatRoom.RequestHelpCollectionPack(packId, cards, Chat_AskPackRequire, std::move(success), std::move(fail));
}
void ChatManager::RequestActiveHelp(int msgId, ChatMsg::OnResponseActiveHelpSuccess success, ChatMsg::OnResponseFailed fail) {
  chatRoom.RequestActiveHelp(msgId, std::move(success), std::move(fail));
}
void ChatManager::RequestCancelHelp(int msgId, ChatMsg::OnResponseCancelHelpSuccess success, ChatMsg::OnResponseFailed fail) {
  chatRoom.RequestCancelHelp(msgId, std::move(success), std::move(fail));
}
void ChatManager::RequestClickMsg(int msgId, ChatMsg::OnResponseSuccess success, ChatMsg::OnResponseFailed fail) {
  chatRoom.RequestClickMsg(msgId, std::move(success), std::move(fail));
}
void ChatManager::RequestMsgList(int offset, int limit, ListMsg::OnResponseSuccess success, ListMsg::OnResponseFailed fail) {
  chatRoom.RequestMsgList(offset, limit, std::move(success), std::move(fail));
}
void ChatManager::RequestUpdateMsgList(int64_t lastupdate, int fromId, int offset, int limit,
                                       ListUpdateMsg::OnResponseSuccess success, ListUpdateMsg::OnResponseFailed fail) {
  chatRoom.RequestUpdateMsgList(lastupdate, fromId, offset, limit, std::move(success), std::move(fail));
}
void ChatManager::RequestUpdateCount(int64_t lastupdate, int fromId, CountUpdateMsg::OnResponseSuccess success,
                                     CountUpdateMsg::OnResponseFailed fail) {
  chatRoom.RequestUpdateCount(lastupdate, fromId, std::move(success), std::move(fail));
}

// ---- Values of the server. If it has told a key more than once, the first value counts

const ChatKeyVal* ChatManager::FindParam(const std::string& key) const {
  // The result points into chatInfo, so it mustn't be kept: the next answer to RequestGetInfo
  // appends to the list and may move its entries.
  auto found = std::ranges::find(chatInfo.keyVals, key, &ChatKeyVal::k);
  return found == chatInfo.keyVals.end() ? nullptr : &*found;
}

std::string ChatManager::GetParamVal(const std::string& key) const {
  const ChatKeyVal* found = FindParam(key);
  return found ? found->v : "";
}

bool ChatManager::TryGetParamVal(const std::string& key, std::string& val) const {
  // `val` is overwritten even if the key is missing, and is "" then. Only the returned value tells
  // a missing key from an empty value.
  val = GetParamVal(key);
  return IsExistParamVal(key);
}

// ---- Notices

void ChatManager::Tell(int noticeId) {
  // Name and level are those of this moment. A notice that has to wait still tells them as they
  // were, even if the player has gone further since.
  const ChatMsg::MsgNoticeUser notice{noticeId, GameDataProfile::I->SeenName(), GameData::I->MaxLevelPlayed()};
  if (Status() == CHAT_STATUS::Joined && DeviceInfo::Online()) chatRoom.RequestNoticeUser(notice, {}, {});
  else StoreUserNotice(notice);
}

void ChatManager::OnUserChestReward(bool isLevelChest) {
  Tell(isLevelChest ? ChatMsg::NOTICE_ID_USER_LEVEL_CHEST_REWARD : ChatMsg::NOTICE_ID_USER_STAR_CHEST_REWARD);
}
void ChatManager::OnUserVIP() { Tell(ChatMsg::NOTICE_ID_USER_VIP); }

void ChatManager::StoreUserNotice(const ChatMsg::MsgNoticeUser& notice) {
  Data.QueueUserNotices.push_back(notice);
  // The oldest notice gives way to the new one.
  if (Data.QueueUserNotices.size() > ChatRoom::LIMIT_NOTICE_USER_QUEUE) Data.QueueUserNotices.erase(Data.QueueUserNotices.begin());
  SetDataChanged();
}

void ChatManager::ClearQueueUserNotice() {
  Data.QueueUserNotices.clear();
  SetDataChanged();
}

void ChatManager::SendQueueUserNotice() {
  if (Data.QueueUserNotices.empty()) return;
  // The queue is cleared only after the loop, which reads the notices in place.
  for (const ChatMsg::MsgNoticeUser& notice : Data.QueueUserNotices) chatRoom.RequestNoticeUser(notice, {}, {});
  ClearQueueUserNotice();
}

void ChatManager::SetCacheRoomId(const std::string& roomId) {
  if (Data.cacheRoomId == roomId) return;
  Data.cacheRoomId = roomId;
  SetDataChanged();
}

// ---- Waits

void ChatManager::UpdateChatInfo(const MyTeamInfo& info) {
  auto take = [&](const char* key, int& limit) {
    // If no number can be read for the key, the limit stays as it was. Only the beginning of a
    // wait is stored, so a new limit also changes a wait that is running: one begun at 1000 ends
    // at 8200 instead of 15400 if 14400 becomes 7200.
    if (auto value = Text::ToInt(OnlineManager::GetMyInfoValue(info, key))) limit = int(*value);
  };
  take("HelpWait", Chat_AskHelpCooldown);
  take("HelpMax", Chat_AskHelpRequire);
  take("PackWait", Chat_AskPackCooldown);
  take("PackMax", Chat_AskPackRequire);
  take("StopWait", Chat_CancelWait);
}

int64_t ChatManager::GetCurrentTimestamp() { return TimeOnline::Now(); }
bool ChatManager::IsMyChat(const ResponseMsgInfo& message) { return message.userId == OnlineManager::I->UserId(); }

// The seconds that are left of a wait which has begun at this time.
static int64_t Remaining(int64_t beginning, int64_t wait) {
  int64_t now = ChatManager::GetCurrentTimestamp();
  // With a beginning of 1030, a wait of 14400 and a clock at 1000, the end of 15430 would be 14430
  // seconds away, more than a whole wait. Counting from 1030 makes it exactly 14400. A beginning
  // that is 60 seconds or more ahead isn't evened out here, but left to Lasting::End.
  const bool isServerAhead = beginning > now && beginning < now + ChatManager::AHEAD;
  if (isServerAhead) now = beginning;
  return std::max<int64_t>(0, Lasting::End(beginning + wait, wait, now) - now);
}

int64_t ChatManager::GetRemainAskHelpCooldown() const { return Remaining(LastAskHelpTime(), Chat_AskHelpCooldown); }
int64_t ChatManager::GetRemainAskPackCooldown() const { return Remaining(LastAskPackTime(), Chat_AskPackCooldown); }
void ChatManager::SyncRemainAskHelpWithServer(int remainTime) {
  // Turns Remaining around: with 600 seconds left at 100000 and a wait of 14400, the beginning is
  // 86200, and 86200 + 14400 - 100000 gives 600 again. This holds only for the present limit, so a
  // new one must be taken before this call.
  SetLastAskHelpTime(remainTime + GetCurrentTimestamp() - Chat_AskHelpCooldown);
}
void ChatManager::SyncRemainAskPackWithServer(int remainTime) {
  SetLastAskPackTime(remainTime + GetCurrentTimestamp() - Chat_AskPackCooldown);
}

void ChatManager::BookRequest(const ResponseMsgInfo& message) {
  if (!IsMyChat(message)) return;
  const int64_t askedAt = message.createdate;
  // Only a newer request moves the time, so older messages that are shown again can't shorten the
  // wait.
  if (message.type == ChatMsg::MSG_TYPE_HELP && askedAt > LastAskHelpTime()) SetLastAskHelpTime(askedAt);
  if (message.type != ChatMsg::MSG_TYPE_PACK) return;
  if (askedAt > LastAskPackTime()) SetLastAskPackTime(askedAt);
  // This doesn't depend on the comparison above: an older request may still be unpaid in this
  // progress, and BookCards finds out by itself.
  BookCards(message.createdate, ReadReply<ChatMsg::MsgHelpPackInfo>(message.msg).value_or(ChatMsg::MsgHelpPackInfo()).cards);
}

// ---- Cards that were given for requests

void ChatManager::BookCards(int64_t givenAt, const std::vector<int>& cards) {
  // A request without cards isn't noted as paid, so its time stays free if the cards become known
  // later.
  if (cards.empty() || HasPaid(givenAt)) return;
  Data.NotePaid(givenAt, GetCurrentTimestamp() + AHEAD);
  SetDataChanged();
  // A card that is listed twice is decreased twice.
  for (int card : cards) CollectionManager::I->DecreaseCardQuantity(card);
  SaveGameManager::I->SaveAsync();  // The request stands on the server, so the cards must stay taken if the game is killed now.
}

// ---- Thanks for helping

// Gives the coins for so many helps, and returns how many. The count of helps has changed.
int ChatManager::Thank(int helps) {
  const int coins = ChatMsg::HELP_REWARD_COIN * helps;
  // This comes before the return, since the count or its player may have changed even if no coins
  // are due.
  SetDataChanged();
  if (coins == 0) return 0;
  GameData::I->CoinEarn(coins, eTLocationType::progression, eTEarnLocation::team_help);
  SaveGameManager::I->SaveAsync();
  return coins;
}

int ChatManager::ThankForHelp(int helpScore, int countWhenAsked) {
  // If the player asked at a count of 7 and the answer says 8, one help is thanked. If
  // ThankForLostHelps has brought the 8 meanwhile, this gives 0. A jump from 7 to 20 gives thanks
  // for 3, and the count still becomes 20.
  return Thank(Data.CountAnswered(OnlineManager::I->UserId(), helpScore, countWhenAsked));
}

void ChatManager::ThankForLostHelps(int helpScore) {
  const std::string& player = OnlineManager::I->UserId();
  // Must be read before CountLost, which writes the new player into the record.
  const bool isOtherPlayer = Data.thankedPlayer != player;
  const int helps = Data.CountLost(player, helpScore);
  // For another player the count begins at helpScore, so no coins are due, but Thank(0) still
  // marks the record as changed.
  if (isOtherPlayer || helps > 0) Thank(helps);
}

// ---- Muted players

void ChatManager::Mute(const std::string& userId) {
  Data.blockedUsers.push_back(userId);
  SetDataChanged();
}
bool ChatManager::Unmute(const std::string& userId) {
  // Mute doesn't look for duplicates, so all entries of this player are erased, and one call is
  // enough.
  const bool wasMuted = std::erase(Data.blockedUsers, userId) > 0;
  if (wasMuted) SetDataChanged();
  return wasMuted;
}

// ---- When the player has asked last

void ChatManager::SetLastAskHelpTime(int64_t time) {
  if (Data.lastAskHelpTime == time) return;
  Data.lastAskHelpTime = time;
  SetDataChanged();
  // Raised after the time is stored, so that a listener who asks for the remaining wait gets the
  // new one. An equal time raises nothing.
  OnLastAskHelpChanged(time);
}
void ChatManager::SetLastAskPackTime(int64_t time) {
  if (Data.lastAskPackTime == time) return;
  Data.lastAskPackTime = time;
  SetDataChanged();
  OnLastAskPackChanged(time);
}

// ---- The record

void ChatManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ChatDataSave", this); }
std::string ChatManager::GetData() { return Json::Write(Data); }
void ChatManager::SetData(const std::string& data) {
  Data = Json::ReadNew<ChatDataSave>(data);
  // Must follow the reading at once, since HasPaid relies on paidUntil. A record with -1 there and
  // a lastPaidPack of 5000 gets 5000, so cards for requests up to then aren't taken again. If
  // lastPaidPack is 9000 while the clock shows 6000, it gets only 6060.
  Data.TakeOverOlderRecord(GetCurrentTimestamp() + AHEAD);
}

// The account's copy may have replaced a progress in which the player had muted more people.
void ChatManager::OnAllDataLoaded() { MutedPlayers::OnRecordLoaded(); }

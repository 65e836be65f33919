/*
 * Passes requests on to the team's chat room, and keeps the record of what must outlive a
 * connection: waiting notices, the times of the last requests, cards already given and helps
 * already paid. Init comes first, as it connects the room and sets up the receivers. A join
 * settles whose room the waiting notices belong to, and posts them once the server has accepted
 * it. BookRequest, BookCards and the two ThankFor methods compare what the server tells with the
 * record before they take cards or give coins. Where cards or coins move, the record is not just
 * marked as changed but saved at once.
 */
#include "social/chat/service/ChatManager.h"

#include "collection/managers/CollectionManager.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/api/OnlineManager.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/Lasting.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(ChatManager::ChatDataSave, cacheRoomId, lastAskHelpTime, lastAskPackTime, thankedPlayer, thankedHelps, paidPacks,
          paidUntil, lastPaidPack, QueueUserNotices, blockedUsers)
FIELDS_OF(ChatManager)

// ---- The connection

void ChatManager::Init(ChatRoom::OnConnectedCallback onConnected, ChatRoom::OnDisconnectedCallback onDisconnected) {
  // A second call changes nothing, and its callbacks are dropped, until Release has run.
  if (std::exchange(IsInit, true)) return;
  chatRoom.Init(std::move(onConnected), std::move(onDisconnected));
  // Before the room passes the reply on: whoever asked reads it here.
  chatRoom.AddResponse(ChatRoom::CHAT_EVENT_GET_INFO, Do(this, [this](const std::string& text) {
    // Replies are appended, and FindParam takes the first match, so a later reply can add keys but
    // can't change the value of a known one.
    if (auto reply = ReadReply<ChatInfoMsg::Response>(text))
      chatInfo.keyVals.insert(chatInfo.keyVals.end(), reply->info.keyVals.begin(), reply->info.keyVals.end());
  }));
  chatRoom.RegisterAllResponses();
}

void ChatManager::Release() {
  // OnDisable calls this too, so it may come twice, or without any Init before it.
  if (std::exchange(IsInit, false)) chatRoom.Release();
}

// ---- Requests

void ChatManager::RequestGetInfo(const std::string& userId, ChatInfoMsg::OnResponseSuccess success,
                                 ChatInfoMsg::OnResponseFailed fail) {
  chatRoom.RequestGetInfo(userId, std::move(success), std::move(fail));
}

void ChatManager::RequestJoinRoom(const std::string& userId, const std::string& roomId, const std::string& accessToken,
                                  bool isGetMsgList, int offset, int limit, JoinRoomMsg::OnResponseSuccess success,
                                  JoinRoomMsg::OnResponseFailed fail) {
  // This must stand before the new id is stored, since the queue belongs to the room that the
  // record still names.
  if (roomId != CacheRoomId()) ClearQueueUserNotice();  // they are for another team
  SetCacheRoomId(roomId);
  auto joined = Do(this, [this, success = std::move(success)](const JoinRoomMsg::Response& reply) {
    // A refused join leaves the notices in the queue for the next try. `success` gets the reply in
    // both cases and has to check it.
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
  chatRoom.RequestHelp(Chat_AskHelpRequire, std::move(success), std::move(fail));
}
void ChatManager::RequestHelpCollectionPack(int packId, const std::vector<int>& cards, ChatMsg::OnResponseSuccess success,
                                            ChatMsg::OnResponseFailed fail) {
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
void ChatManager::RequestUpdateMsgList(int lastupdate, int fromId, int offset, int limit, ListUpdateMsg::OnResponseSuccess success,
                                       ListUpdateMsg::OnResponseFailed fail) {
  chatRoom.RequestUpdateMsgList(lastupdate, fromId, offset, limit, std::move(success), std::move(fail));
}
void ChatManager::RequestUpdateCount(int lastupdate, int fromId, CountUpdateMsg::OnResponseSuccess success,
                                     CountUpdateMsg::OnResponseFailed fail) {
  chatRoom.RequestUpdateCount(lastupdate, fromId, std::move(success), std::move(fail));
}

// ---- What the server has told about itself

const ChatKeyVal* ChatManager::FindParam(const std::string& key) const {
  // The pointer leads into the vector, which may move when the next reply is appended. Use it at
  // once and don't keep it.
  auto found = std::ranges::find(chatInfo.keyVals, key, &ChatKeyVal::k);
  return found == chatInfo.keyVals.end() ? nullptr : &*found;
}

std::string ChatManager::GetParamVal(const std::string& key) const {
  const ChatKeyVal* found = FindParam(key);
  return found ? found->v : "";
}

bool ChatManager::TryGetParamVal(const std::string& key, std::string& val) const {
  // `val` is overwritten even if the key is missing, and is empty then. The result tells a missing
  // key from one with an empty value.
  val = GetParamVal(key);
  return IsExistParamVal(key);
}

// ---- Notices

void ChatManager::Tell(int noticeId) {
  // Name and level are taken now, so a notice that waits tells how things were when it happened.
  ChatMsg::MsgNoticeUser notice{noticeId, GameDataProfile::I->UserName(), GameData::I->MaxLevelPlayed()};
  if (Status() == CHAT_STATUS::Joined && DeviceInfo::Online()) chatRoom.RequestNoticeUser(notice, {}, {});
  else StoreUserNotice(notice);
}

void ChatManager::OnUserChestReward(bool isLevelChest) {
  Tell(isLevelChest ? ChatMsg::NOTICE_ID_USER_LEVEL_CHEST_REWARD : ChatMsg::NOTICE_ID_USER_STAR_CHEST_REWARD);
}
void ChatManager::OnUserVIP() { Tell(ChatMsg::NOTICE_ID_USER_VIP); }

void ChatManager::StoreUserNotice(const ChatMsg::MsgNoticeUser& notice) {
  Data.QueueUserNotices.push_back(notice);
  // Each call adds one notice, so dropping a single one, the oldest, is enough to keep the limit.
  if (Data.QueueUserNotices.size() > ChatRoom::LIMIT_NOTICE_USER_QUEUE) Data.QueueUserNotices.erase(Data.QueueUserNotices.begin());
  SetDataChanged();
}

void ChatManager::ClearQueueUserNotice() {
  Data.QueueUserNotices.clear();
  SetDataChanged();
}

void ChatManager::SendQueueUserNotice() {
  if (Data.QueueUserNotices.empty()) return;
  // These go out without callbacks, and the queue is emptied right after. A notice that fails on
  // the way is not queued again.
  for (const ChatMsg::MsgNoticeUser& notice : Data.QueueUserNotices) chatRoom.RequestNoticeUser(notice, {}, {});
  ClearQueueUserNotice();
}

void ChatManager::SetCacheRoomId(const std::string& roomId) {
  if (std::exchange(Data.cacheRoomId, roomId) != roomId) SetDataChanged();
}

// ---- Waits

int ChatManager::GetCurrentTimestamp() { return int(TimeOnline::Now()); }
bool ChatManager::IsMyChat(const ResponseMsgInfo& message) { return message.userId == OnlineManager::I->UserId(); }

static int64_t Remaining(int64_t last, int64_t wait) {
  int64_t now = ChatManager::GetCurrentTimestamp();
  // The server's clock may run a little ahead. If `last` is 30 seconds after the game's time,
  // `now` is moved up to it, and a wait of 14400 is handed on as 14400 and not as 14430. From 60
  // seconds on `now` stays as it is, and Lasting::End gets the odd time to deal with.
  if (last < now + ChatManager::AHEAD) now = std::max(now, last);
  return std::max<int64_t>(0, Lasting::End(last + wait, wait, now) - now);
}

int64_t ChatManager::GetRemainAskHelpCooldown() const { return Remaining(LastAskHelpTime(), Chat_AskHelpCooldown); }
int64_t ChatManager::GetRemainAskPackCooldown() const { return Remaining(LastAskPackTime(), Chat_AskPackCooldown); }
void ChatManager::SyncRemainAskHelpWithServer(int remainTime) {
  // Turns the rest of a wait back into the time of the request. With 600 seconds left of 14400,
  // the request counts as made 13800 seconds ago.
  SetLastAskHelpTime(remainTime + GetCurrentTimestamp() - Chat_AskHelpCooldown);
}
void ChatManager::SyncRemainAskPackWithServer(int remainTime) {
  SetLastAskPackTime(remainTime + GetCurrentTimestamp() - Chat_AskPackCooldown);
}

void ChatManager::BookRequest(const ResponseMsgInfo& message) {
  if (!IsMyChat(message)) return;
  int asked = int(message.createdate);
  // The time moves forward only, so an old message from the list can't shorten the wait that a
  // newer request has started.
  if (message.type == ChatMsg::MSG_TYPE_HELP && asked > LastAskHelpTime()) SetLastAskHelpTime(asked);
  if (message.type != ChatMsg::MSG_TYPE_PACK) return;
  if (asked > LastAskPackTime()) SetLastAskPackTime(asked);
  // A text that can't be read gives no cards, and BookCards then leaves the request unpaid in the
  // record.
  BookCards(message.createdate, ReadReply<ChatMsg::MsgHelpPackInfo>(message.msg).value_or(ChatMsg::MsgHelpPackInfo()).cards);
}

static constexpr size_t MOST_PAID = 300;  // more than a month of requests; the oldest ones are known by the last of them

bool ChatManager::HasPaid(int64_t givenAt) const {
  // The list never holds a time up to `paidUntil`, because BookCards asks here before it adds one.
  return givenAt <= Data.paidUntil || std::ranges::count(Data.paidPacks, givenAt);
}

void ChatManager::BookCards(int64_t givenAt, const std::vector<int>& cards) {
  if (cards.empty() || HasPaid(givenAt)) return;
  Data.paidPacks.push_back(givenAt);
  // Keeps the latest time. One that lies more than AHEAD in the future is replaced even by an
  // earlier one, or it would stay the latest for good.
  if (Data.lastPaidPack < givenAt || Data.lastPaidPack > GetCurrentTimestamp() + AHEAD) Data.lastPaidPack = givenAt;
  if (Data.paidPacks.size() > MOST_PAID) {
    auto oldest = std::ranges::min_element(Data.paidPacks);
    // The 301st entry pushes out the smallest, which becomes the new limit. The 300 that remain
    // are all later than it, so none is lost. An unknown request from before the limit counts as
    // paid from now on, and takes no cards.
    Data.paidUntil = *oldest;
    Data.paidPacks.erase(oldest);
  }
  SetDataChanged();
  for (int card : cards) CollectionManager::I->DecreaseCardQuantity(card);
  SaveGameManager::I->SaveAsync();  // the server has made it: a kill must not bring them back
}

int ChatManager::Thank(int helps) {
  int coins = ChatMsg::HELP_REWARD_COIN * helps;
  // Both callers have just moved `thankedHelps`, so the record is marked even if there are no
  // coins to give.
  SetDataChanged();
  if (!coins) return 0;
  GameData::I->CoinEarn(coins, eTLocationType::progression, eTEarnLocation::team_help);
  SaveGameManager::I->SaveAsync();
  return coins;
}

bool ChatManager::IsThankedPlayer() {
  const std::string& player = OnlineManager::I->UserId();
  if (Data.thankedPlayer == player) return true;
  SetDataChanged();
  // The new player is entered here, so false comes just once for each change of account. The
  // caller must reset `thankedHelps` right then, or the next call would count from the other
  // account's number.
  return std::exchange(Data.thankedPlayer, player).empty();  // records from before names belong to whoever plays
}

static constexpr int MOST_LOST = 3;  // another device of his may have counted, too

int ChatManager::ThankForHelp(int helpScore, int countWhenAsked) {
  // For a new account the count starts at the server's number. The difference is 0 then, and the
  // help just given still brings its coins by the lower limit of 1.
  if (!IsThankedPlayer()) countWhenAsked = Data.thankedHelps = helpScore;
  // Asked at 10, answered with 11: if ThankForLostHelps has heard of the 11 in between,
  // `thankedHelps` is 11 already, and this help was paid there.
  bool isPaid = helpScore > countWhenAsked && helpScore <= Data.thankedHelps;
  if (isPaid) return 0;
  // From 10 to 12 pays two helps, from 10 to 20 pays three and drops the rest. A server that stays
  // at 10 still pays one.
  int helps = Clamp(helpScore - Data.thankedHelps, 1, MOST_LOST);  // not every server counts
  Data.thankedHelps = helpScore;
  return Thank(helps);
}

void ChatManager::ThankForLostHelps(int helpScore) {
  if (!IsThankedPlayer()) Data.thankedHelps = helpScore;
  // Here the lower limit is 0, as no help was asked for: an equal or smaller count gives nothing
  // and leaves the record's count alone.
  int helps = Clamp(helpScore - Data.thankedHelps, 0, MOST_LOST);
  if (!helps) return;
  Data.thankedHelps = helpScore;
  Thank(helps);
}

void ChatManager::SetLastAskHelpTime(int time) {
  // Listeners hear of real changes only, and after the record has the new time, so they can ask
  // for the remaining wait at once.
  if (std::exchange(Data.lastAskHelpTime, time) == time) return;
  SetDataChanged();
  OnLastAskHelpChanged(time);
}
void ChatManager::SetLastAskPackTime(int time) {
  if (std::exchange(Data.lastAskPackTime, time) == time) return;
  SetDataChanged();
  OnLastAskPackChanged(time);
}

// ---- The record

void ChatManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ChatDataSave", this); }
std::string ChatManager::GetData() { return Json::Write(Data); }
void ChatManager::SetData(const std::string& data) {
  Data = Json::ReadNew<ChatDataSave>(data);
  // A negative value means that the record came without this field. The limit is capped near the
  // present, because a last request dated far ahead would make all new ones count as paid until
  // then.
  if (Data.paidUntil < 0) Data.paidUntil = std::min<int64_t>(Data.lastPaidPack, GetCurrentTimestamp() + AHEAD);
}

// The account's copy may have replaced a progress in which the player had muted more people.
void ChatManager::OnAllDataLoaded() { OnlineManager::I->BlockAgain(); }

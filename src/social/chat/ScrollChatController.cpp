#include "social/chat/ScrollChatController.h"

#include "collection/managers/CollectionManager.h"
#include "config/CoinsOnTheWay.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/MessageMenu.h"
#include "menus/main/TextValidate.h"
#include "menus/popups/CoinFlyPopup.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "services/analytics/GameTracking.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/chat/service/ChatManager.h"

FIELDS_OF(ScrollChatController, chatScroller, chatMessageItemPf, mineChatMessageItemPf, chatNoticeItemPf, chatNoticeGiftItemPf,
          chatAskHelpItemPf)
METHODS_OF(ScrollChatController, Count)

static constexpr float GROWS = 0.3f;       // seconds
static constexpr float TOP_ZONE = 0.33f;   // of the view
static constexpr float COINS_LEAVE = 1;    // seconds, before a request that was helped may go

using eState = ChatItemData::eState;

void ScrollChatController::Awake() {
  chatScroller->SetSource(this);
  chatScroller->onScrolled.Add(this, &ScrollChatController::OnScrolled);
}
void ScrollChatController::OnEnable() {
  Listen(OnlineManager::EventOnBlockUser, &ScrollChatController::MeasureAll);
  Listen(OnlineManager::OnGiftInboxChanged, &ScrollChatController::RefreshVisible);
  MeasureAll();  // somebody was muted meanwhile, perhaps, or the window has another shape
}

// ---- Items

BaseChatItem* ScrollChatController::TemplateOf(const ChatItemData& item) const {
  switch (item.info.type) {
    case ChatMsg::MSG_TYPE_CHAT: return ChatManager::IsMyChat(item.info) ? mineChatMessageItemPf.Get() : chatMessageItemPf.Get();
    case ChatMsg::MSG_TYPE_HELP:
    case ChatMsg::MSG_TYPE_PACK: return chatAskHelpItemPf.Get();
    default: break;
  }
  int notice = item.Said<ChatMsg::MsgNoticeRoom>().nid;
  bool isGift = notice == ChatMsg::NOTICE_ID_USER_TEAM_GIFT_OFFER || notice == ChatMsg::NOTICE_ID_USER_MISSION_PASS;
  return isGift ? static_cast<BaseChatItem*>(chatNoticeGiftItemPf.Get()) : chatNoticeItemPf.Get();
}

// Texts of players whom the player doesn't want to hear take no room.
ScrollChatController::Item ScrollChatController::MakeItem(const ResponseMsgInfo& message) {
  auto item = std::make_shared<ChatItemData>();
  item->info = message;
  bool isBlocked = message.type == ChatMsg::MSG_TYPE_CHAT && OnlineManager::I->IsBlockUser(message.userId);
  item->cellSize = isBlocked ? 0 : TemplateOf(*item)->HeightOf(*item, chatScroller->object->Size().x);
  return item;
}

ScrollChatController::Item ScrollChatController::Find(int id) const {
  for (const Item& item : chatDataList)
    if (item->info.id == id) return item;
  return nullptr;
}

// While it grows or shrinks; one that is not to be heard any more is gone.
static void Squeeze(BaseChatItem* row) { row->object->SetLocalScale({1, row->data->cellSize > 0 ? row->data->part : 0, 1}); }

ListRow* ScrollChatController::MakeRow(ListView* list, int index) {
  const Item& item = chatDataList[size_t(index)];
  if (item->cellSize * item->part <= 0) return nullptr;
  auto* row = list->Take<BaseChatItem>(Ref<Object>(TemplateOf(*item)->object));
  row->SetData(item);
  Squeeze(row);
  return row;
}

// ---- The view

bool ScrollChatController::IsAtBottom() const { return chatScroller->ScrollPosition() >= chatScroller->ScrollSize() - 30; }

void ScrollChatController::Reload(bool toEnd) {
  // The first message in view that is still there keeps its place.
  float position = chatScroller->ScrollPosition(), offset = 0;
  Item anchor;
  for (size_t i = size_t(std::max(0, chatScroller->FirstVisible())); i < listed.size() && !anchor; i++) {
    if (std::ranges::find(chatDataList, listed[i]) == chatDataList.end()) continue;
    anchor = listed[i];
    offset = position - chatScroller->PositionOf(int(i));
  }
  // Most changes leave each row its message, so a tap that has begun on one still counts.
  bool isSame = listed.size() <= chatDataList.size() && std::equal(listed.begin(), listed.end(), chatDataList.begin());
  listed = chatDataList;
  if (!isSame) chatScroller->ReloadInPlace();
  else chatScroller->MeasureAgain();
  for (int i = chatScroller->FirstVisible(); i >= 0 && i <= chatScroller->LastVisible(); i++)
    if (auto* row = static_cast<BaseChatItem*>(chatScroller->RowAt(i))) Squeeze(row);
  if (toEnd) return chatScroller->SetScrollPosition(chatScroller->ScrollSize());
  auto found = std::ranges::find(chatDataList, anchor);
  if (found == chatDataList.end()) return;
  float to = chatScroller->PositionOf(int(found - chatDataList.begin())) + offset;
  chatScroller->SetScrollPosition(Clamp(to, 0.0f, chatScroller->ScrollSize()));
}

void ScrollChatController::Update() {
  if (chatScroller->object->Size() == measured) wasAtBottom = IsAtBottom();
  bool isMoving = false;
  float step = Clock::DeltaTime() / GROWS;
  for (const Item& item : chatDataList) {
    if (item->isLeaving && item->hideDelay > 0) item->hideDelay -= Clock::DeltaTime();
    else if (item->isLeaving) item->part = std::max(0.0f, item->part - step), isMoving = true;
    else if (item->part < 1) item->part = std::min(1.0f, item->part + step), isMoving = true;
  }
  if (!isMoving) return;
  std::erase_if(chatDataList, [](const Item& item) { return item->isLeaving && item->part <= 0; });
  Reload(wasAtBottom);
}

void ScrollChatController::OnScrolled() {
  bool isInZone = chatScroller->ScrollPosition() <= TOP_ZONE * chatScroller->ViewSize();
  if (isInZone && !std::exchange(isAtLoadingOldMessageZone, isInZone)) OnEnterLoadMoreMessageZone();
  isAtLoadingOldMessageZone = isInZone;
}

void ScrollChatController::MeasureAll() {
  measured = chatScroller->object->Size();
  for (Item& item : chatDataList) item->cellSize = MakeItem(item->info)->cellSize;
  Reload(wasAtBottom);
}

// ---- Rooms

// Whoever plays now sends nobody else's.
bool ScrollChatController::IsUnsent(const Item& item) { return item->state != eState::Sent && ChatManager::IsMyChat(item->info); }

void ScrollChatController::ShowRoom(const std::string& name) {
  if (room == name) return;
  ClearData();
  unsent[room] = std::exchange(chatDataList, {});
  room = name;
  chatDataList = std::exchange(unsent[room], {});
  std::erase_if(chatDataList, [](const Item& item) { return !IsUnsent(item); });
  Reload(false);
}

bool ScrollChatController::HasUnsent(const std::string& inRoom) const {
  return std::ranges::any_of(inRoom == room ? chatDataList : unsent.Get(inRoom), &IsUnsent);
}

// ---- From the server

void ScrollChatController::ShowNew(const std::vector<ResponseMsgInfo>& messages) {
  std::vector<Item> mine = std::exchange(chatDataList, {});
  std::erase_if(mine, [](const Item& item) { return item->state == eState::Sent; });
  for (const ResponseMsgInfo& message : messages) {
    Item item = MakeItem(message);
    // A text whose answer was lost may have arrived all the same.
    if (ChatManager::IsMyChat(message))
      std::erase_if(mine, [&](const Item& each) {
        return each->info.createdate <= message.createdate + 5 &&
               each->Said<ChatMsg::MsgChatInfo>().msg == item->Said<ChatMsg::MsgChatInfo>().msg;
      });
    chatDataList.push_back(item);
  }
  chatDataList.insert(chatDataList.end(), mine.begin(), mine.end());
  for (const Item& item : mine)
    if (item->state == eState::Waiting) Send(item);
  Reload(true);
}

void ScrollChatController::ShowMore(const std::vector<ResponseMsgInfo>& messages) {
  std::vector<Item> older;
  for (const ResponseMsgInfo& message : messages)
    if (!Find(message.id)) older.push_back(MakeItem(message));
  chatScroller->Scroll()->StopMovement();
  chatDataList.insert(chatDataList.begin(), older.begin(), older.end());
  Reload(false);
}

void ScrollChatController::AddMessage(const ResponseMsgInfo& message) {
  if (Find(message.id)) return UpdateMessages({message});
  bool isOwn = ChatManager::IsMyChat(message), toEnd = isOwn || IsAtBottom();
  // The player's own text stands there already: the server hears them in their order.
  if (isOwn && message.type == ChatMsg::MSG_TYPE_CHAT) {
    auto sent = std::ranges::find(chatDataList, eState::Sending, [](const Item& item) { return item->state; });
    if (sent != chatDataList.end()) {
      (*sent)->info = message;
      (*sent)->state = eState::Sent;
      return RefreshVisible();
    }
  }
  Item item = MakeItem(message);
  item->part = message.canTween ? 0.01f : 1;
  if (!isOwn && item->cellSize > 0 && ActiveInTree()) CoreGameSoundExt::PlaySoundOne("ChatMessage");
  chatDataList.push_back(item);
  Reload(toEnd);
}

void ScrollChatController::UpdateMessages(const std::vector<ResponseMsgInfo>& messages) {
  for (const ResponseMsgInfo& message : messages)
    if (Item item = Find(message.id)) item->info = message;
  RefreshVisible();
}

void ScrollChatController::DeleteMessages(const std::vector<int>& delIds) {
  for (int id : delIds)
    if (Item item = Find(id)) item->isLeaving = true;
}

void ScrollChatController::DeleteUsersMessages(const std::vector<ClearUserMsgInfo>& users) {
  for (const ClearUserMsgInfo& user : users)
    for (const Item& item : chatDataList)
      if (item->info.userId == user.userId && (user.type == 0 || item->info.type == user.type)) item->isLeaving = true;
}

void ScrollChatController::ClearData() {
  std::erase_if(chatDataList, [](const Item& item) { return !IsUnsent(item); });
  for (const Item& item : chatDataList) item->state = eState::Failed;
  Reload(false);
  RefreshVisible();
}

// ---- From the player

void ScrollChatController::Say(const std::string& text, const std::string& toRoom) {
  const GameDataProfile& player = *GameDataProfile::I;
  ResponseMsgInfo message;
  message.id = --ownId;
  message.userId = OnlineManager::I->UserId();
  message.type = ChatMsg::MSG_TYPE_CHAT;
  message.msg = Json::Write(ChatMsg::MsgChatInfo{text, player.UserName(), player.AvatarId(), player.FrameId()});
  message.createdate = message.lastupdate = ChatManager::GetCurrentTimestamp();
  Item item = MakeItem(message);
  item->part = 0.01f;
  item->state = eState::Waiting;
  if (toRoom != room) return unsent[toRoom].push_back(item);
  chatDataList.push_back(item);
  Send(item);
  Reload(true);
}

void ScrollChatController::SendAgain(Item item) {
  std::erase(chatDataList, item);  // it is the newest now
  chatDataList.push_back(item);
  Send(item);
  Reload(true);
  RefreshVisible();  // the red words go at once, also where it was the newest already
}

void ScrollChatController::Send(Item item) {
  item->state = eState::Sending;
  auto fail = Do(this, [this, item](int, const std::string&) {
    if (item->state == eState::Sending) item->state = eState::Failed;
    RefreshVisible();
  });
  auto answer = Do(this, [this, item](const ChatMsg::Response& reply) {
    if (!reply.IsSuccess() && item->state == eState::Sending) item->state = eState::Failed;
    RefreshVisible();
  });
  ChatManager::I->RequestChat(item->Said<ChatMsg::MsgChatInfo>().msg, answer, fail);
}

// The coins are the player's at once; then they fly.
void ScrollChatController::Help(Item item, Vec3 from) {
  if (item->isAsked || ChatManager::I->Status() != CHAT_STATUS::Joined) return;
  item->isAsked = true;
  item->hideDelay = COINS_LEAVE;
  RefreshVisible();
  auto fail = [this, item] {
    if (item->isLeaving) return;  // others were quicker
    item->isAsked = false;
    item->hideDelay = 0;
    RefreshVisible();
    if (TeamMenu_ChatUI::isShowing) MessageMenu::Show(eMessageText::ErrorAPI);
  };
  auto answer = Do(this, [fail, from, count = ChatManager::I->CountOfHelps()](const ChatMsg::ResponseActiveHelp& reply) {
    if (!reply.IsSuccess() || reply.info.msgs.empty()) return fail();
    GameTracking::TrackingTeamHelp(reply.helpScore, OnlineManager::I->DateJoinTeam());
    int thanks = ChatManager::I->ThankForHelp(reply.helpScore, count);
    if (!thanks) return;  // the team's page has told of it already
    auto coins = std::make_shared<CoinsOnTheWay>();
    coins->Add(thanks);
    CoinFlyPopup::Show({.StartPos = from, .ValCoinFly = thanks, .OnFirstCoin = Do(GameData::I.Get(), [coins] { coins->Land(); })});
  });
  ChatManager::I->RequestActiveHelp(item->info.id, answer, Do(this, [fail](int, const std::string&) { fail(); }));
}

void ScrollChatController::CancelRequest(int msgId) {
  auto wait = std::make_shared<ServerWait>(ServerWait::MayLeave);  // until the answer
  auto fail = [wait](int status, const std::string&) {
    bool isGone = status == int(eResponseCode::ERR_NOT_EXISTS);  // as when he leaves the wait, and taps once more
    if (!isGone && !wait->IsLeft()) MessageMenu::Show(eMessageText::ErrorAPI);
  };
  auto answer = [wait, fail](const ChatMsg::ResponseCancelHelp& reply) {
    if (!reply.IsSuccess() || reply.info.msgs.empty()) return fail(reply.statusCode, reply.message);
    auto request = ReadReply<ChatMsg::MsgHelpPackInfo>(reply.info.msgs[0].msg).value_or(ChatMsg::MsgHelpPackInfo());
    for (int card : request.cards) CollectionManager::I->IncreaseCardQuantity(card);
    if (!reply.giftId.empty()) OnlineManager::I->AddToDeleteGiftTeamChest(reply.giftId);
    OnlineManager::I->Save();
    OnlineManager::I->UpdateGiftData();  // some come back by mail
    if (!request.cards.empty() && !wait->IsLeft()) TextFlyPopup::Show({.term = "CardsAreBack_Name"});
  };
  ChatManager::I->RequestCancelHelp(msgId, Do(ChatManager::I.Get(), answer), Do(ChatManager::I.Get(), fail));
}

// ScrollChatController.cpp: shows, adds and deletes messages, and sends those of the player.
#include "social/chat/ScrollChatController.h"

#include "engine/core/Clock.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Label.h"
#include "level/effects/CoreGameSound.h"
#include "menus/main/MessageMenu.h"
#include "menus/main/TextValidate.h"
#include "online/api/OnlineManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameDataProfile.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/chat/TeamRequests.h"

FIELDS_OF(ScrollChatController, chatScroller, chatMessageItemPf, mineChatMessageItemPf, chatNoticeItemPf, chatNoticeGiftItemPf,
          chatAskHelpItemPf)
METHODS_OF(ScrollChatController, Count)

static constexpr float GROW_TIME = 0.3f;      // seconds in which a row grows in, or shrinks away
static constexpr float JUST_BEGUN = 0.01f;    // the part of a new row that is seen at first
static constexpr float TOP_ZONE = 0.33f;      // so many heights of the view below the top, older messages are asked for
static constexpr float COINS_LEAVE_TIME = 1;  // seconds for which a request stays after a help, since coins fly from it
static constexpr float NEAR_BOTTOM = 30;      // in points

using eState = ChatItemData::eState;

void ScrollChatController::Awake() {
  chatScroller->SetSource(this);
  chatScroller->onScrolled.Add(this, &ScrollChatController::OnScrolled);
}
void ScrollChatController::OnEnable() {
  Listen(OnlineManager::EventOnBlockUser, &ScrollChatController::MeasureAll);
  Listen(OnlineManager::OnGiftInboxChanged, &ScrollChatController::RefreshVisible);
  MeasureAll();  // Meanwhile a player may have been muted, and the view may have another size.
}

// ---- Items

BaseChatItem* ScrollChatController::TemplateOf(const ChatItemData& item) const {
  switch (item.info.type) {
    case ChatMsg::MSG_TYPE_CHAT: return ChatManager::IsMyChat(item.info) ? mineChatMessageItemPf.Get() : chatMessageItemPf.Get();
    case ChatMsg::MSG_TYPE_HELP:
    case ChatMsg::MSG_TYPE_PACK: return chatAskHelpItemPf.Get();
    default: break;
  }
  const int notice = item.Said<ChatMsg::MsgNoticeRoom>().nid;
  const bool isGift = notice == ChatMsg::NOTICE_ID_USER_TEAM_GIFT_OFFER || notice == ChatMsg::NOTICE_ID_USER_MISSION_PASS;
  if (isGift) return chatNoticeGiftItemPf.Get();
  return chatNoticeItemPf.Get();
}

// Messages of muted players have no height, and so no row.
static bool IsMuted(const ResponseMsgInfo& message) {
  return message.type == ChatMsg::MSG_TYPE_CHAT && OnlineManager::I->IsBlockUser(message.userId);
}
float ScrollChatController::HeightOf(const ChatItemData& item) const {
  return IsMuted(item.info) ? 0 : TemplateOf(item)->HeightOf(item, chatScroller->object->Size().x);
}

float ScrollChatController::RowSize(ListView*, int index) {
  const ChatItemData& item = *messages.Shown()[size_t(index)];
  return item.cellSize * item.part;
}

// Shows a row as high as it has grown. A row whose author was muted since is not seen at all.
static void Squeeze(BaseChatItem* row) {
  const ChatItemData& item = *row->data;
  const float part = item.cellSize > 0 ? item.part : 0;
  row->object->SetLocalScale({1, part, 1});
}

ListRow* ScrollChatController::MakeRow(ListView* list, int index) {
  const Item& item = messages.Shown()[size_t(index)];
  const bool hasRow = item->cellSize > 0 && item->part > 0;
  if (!hasRow) return nullptr;
  auto* row = list->Take<BaseChatItem>(Ref<Object>(TemplateOf(*item)->object));
  row->SetData(item);
  Squeeze(row);
  return row;
}

// ---- The view

bool ScrollChatController::IsAtBottom() const { return chatScroller->ScrollPosition() >= chatScroller->ScrollSize() - NEAR_BOTTOM; }

// Shows the messages as they are now. The view scrolls to the end, or the first message that was in view, and is still there,
// keeps its place.
void ScrollChatController::Reload(bool toEnd) {
  const std::vector<Item>& items = messages.Shown();
  for (const Item& item : items)
    if (item->cellSize == ChatItemData::NOT_MEASURED) item->cellSize = HeightOf(*item);

  const float position = chatScroller->ScrollPosition();
  const size_t firstInView = size_t(std::max(0, chatScroller->FirstVisible()));
  Item anchor;
  float fromAnchor = 0;  // how far the view stands below the beginning of that message
  for (size_t i = firstInView; i < listed.size() && !anchor; i++) {
    const bool isStillThere = std::ranges::find(items, listed[i]) != items.end();
    if (!isStillThere) continue;
    anchor = listed[i];
    fromAnchor = position - chatScroller->PositionOf(int(i));
  }

  ReloadRows();
  if (toEnd) return chatScroller->SetScrollPosition(chatScroller->ScrollSize());
  if (!anchor) return;
  const auto place = std::ranges::find(items, anchor);
  const float to = chatScroller->PositionOf(int(place - items.begin())) + fromAnchor;
  chatScroller->SetScrollPosition(Clamp(to, 0.0f, chatScroller->ScrollSize()));
}

void ScrollChatController::ReloadRows() {
  // Mostly messages are only added at the end. Then each row keeps its message, and a tap that has begun on it still counts.
  const std::vector<Item>& items = messages.Shown();
  const bool keepsRows = listed.size() <= items.size() && std::equal(listed.begin(), listed.end(), items.begin());
  listed = items;
  if (keepsRows) chatScroller->MeasureAgain();
  else chatScroller->ReloadInPlace();
  for (int i = chatScroller->FirstVisible(); i >= 0 && i <= chatScroller->LastVisible(); i++)
    if (auto* row = static_cast<BaseChatItem*>(chatScroller->RowAt(i))) Squeeze(row);
}

// Lets a row grow or shrink by this part. False if it does neither.
static bool MoveOn(ChatItemData& item, float part) {
  if (item.isLeaving && item.hideDelay > 0) {
    item.hideDelay -= Clock::DeltaTime();
    return false;
  }
  if (!item.isLeaving && item.part >= 1) return false;
  item.part = Clamp01(item.isLeaving ? item.part - part : item.part + part);
  return true;
}

void ScrollChatController::Update() {
  const bool isMeasured = chatScroller->object->Size() == measured;
  if (isMeasured) wasAtBottom = IsAtBottom();
  bool isAnyMoving = false;
  for (const Item& item : messages.Shown()) {
    const bool isMoving = MoveOn(*item, Clock::DeltaTime() / GROW_TIME);
    isAnyMoving = isAnyMoving || isMoving;
  }
  if (!isAnyMoving) return;
  messages.RemoveLeft();
  Reload(wasAtBottom);
}

void ScrollChatController::OnScrolled() {
  const bool wasInZone = isAtLoadingOldMessageZone;
  isAtLoadingOldMessageZone = chatScroller->ScrollPosition() <= TOP_ZONE * chatScroller->ViewSize();
  if (isAtLoadingOldMessageZone && !wasInZone) OnEnterLoadMoreMessageZone();
}

void ScrollChatController::MeasureAll() {
  measured = chatScroller->object->Size();
  for (const Item& item : messages.Shown()) item->cellSize = HeightOf(*item);
  Reload(wasAtBottom);
}

// ---- From the server

void ScrollChatController::ShowRoom(const std::string& name) {
  if (messages.Room() == name) return;
  messages.OpenRoom(name);
  Reload(false);
}

void ScrollChatController::ClearData() {
  messages.Forget();
  Reload(false);
  RefreshVisible();
}

void ScrollChatController::ShowNew(const std::vector<ResponseMsgInfo>& fromServer) {
  messages.Replace(fromServer);
  for (const Item& item : messages.Shown())
    if (item->state == eState::Waiting) Send(item);
  Reload(true);
}

void ScrollChatController::ShowMore(const std::vector<ResponseMsgInfo>& older) {
  chatScroller->Scroll()->StopMovement();
  messages.AddOlder(older);
  Reload(false);
}

void ScrollChatController::AddMessage(const ResponseMsgInfo& message) {
  if (messages.Find(message.id)) return UpdateMessages({message});
  if (messages.NoteArrival(message)) return RefreshVisible();  // It stands in the list already.
  const bool isOwn = ChatManager::IsMyChat(message);
  const bool toEnd = isOwn || IsAtBottom();
  messages.Add(message)->part = message.canTween ? JUST_BEGUN : 1;
  if (!isOwn && !IsMuted(message) && ActiveInTree()) CoreGameSoundExt::PlaySoundOne("ChatMessage");
  Reload(toEnd);
}

void ScrollChatController::UpdateMessages(const std::vector<ResponseMsgInfo>& changed) {
  for (const ResponseMsgInfo& message : changed)
    if (const Item item = messages.Find(message.id)) item->info = message;
  RefreshVisible();
}

void ScrollChatController::DeleteMessages(const std::vector<int>& delIds) {
  for (int id : delIds)
    if (const Item item = messages.Find(id)) item->isLeaving = true;
}

void ScrollChatController::DeleteUsersMessages(const std::vector<ClearUserMsgInfo>& users) {
  for (const ClearUserMsgInfo& user : users)
    for (const Item& item : messages.Shown())
      if (item->info.userId == user.userId && (user.type == 0 || item->info.type == user.type)) item->isLeaving = true;
}

// ---- From the player

void ScrollChatController::Say(const std::string& text, const std::string& toRoom) {
  const GameDataProfile& player = *GameDataProfile::I;
  ResponseMsgInfo message;
  message.userId = OnlineManager::I->UserId();
  message.type = ChatMsg::MSG_TYPE_CHAT;
  message.msg = Json::Write(ChatMsg::MsgChatInfo{text, player.SeenName(), player.AvatarId(), player.FrameId()});
  message.createdate = message.lastupdate = ChatManager::GetCurrentTimestamp();
  const Item item = messages.Write(message, toRoom);
  item->part = JUST_BEGUN;
  if (toRoom != messages.Room()) return;
  Send(item);
  Reload(true);
}

void ScrollChatController::SendAgain(Item item) {
  messages.MoveToEnd(item);
  Send(item);
  Reload(true);
  RefreshVisible();  // The words "not sent" go at once.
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

void ScrollChatController::Help(Item item, Vec3 from) {
  if (item->awaitsAnswer || TeamRequests::TellIfNotConnected()) return;
  item->awaitsAnswer = true;
  item->hideDelay = COINS_LEAVE_TIME;
  RefreshVisible();
  TeamRequests::Help(item->info.id, from, Do(this, [this, item] { OnHelpFailed(item); }));
}

void ScrollChatController::OnHelpFailed(Item item) {
  if (item->isLeaving) return;  // Others have helped before, and the request is fulfilled.
  item->awaitsAnswer = false;
  item->hideDelay = 0;
  RefreshVisible();
  if (TeamMenu_ChatUI::isShowing()) MessageMenu::Show(eMessageText::ErrorAPI);
}

// ChatItems.cpp: fills the rows for messages and notices.
#include "social/chat/ChatItems.h"

#include "config/GlobalTexts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "social/chat/ScrollChatController.h"
#include "social/teams/AreaMenuTeam.h"

FIELDS_OF(BaseChatItem)
FIELDS_OF(ChatMessageItem, Optional(avatar), Optional(textUserName), textMessage, timeText)
METHODS_OF(ChatMessageItem, OnTap)
FIELDS_OF(ChatNoticeItem, textMsg)
FIELDS_OF(ChatNoticeGiftItem, avatarItem, textMsg, btnReceive)
METHODS_OF(ChatNoticeGiftItem, OnReceive)

void BaseChatItem::SetData(std::shared_ptr<ChatItemData> to) {
  data = std::move(to);
  Guarded("a chat message", [this] { RefreshCellView(); });
}

// ---- A message

// Members that the server plays, and the support, write in the player's language. The support may also send the name of a
// term.
static std::string TextOf(const ChatItemData& data) {
  // A translation into the current language goes first; the text as written is the fallback.
  const auto said = data.Said<ChatMsg::MsgChatInfo>();
  const std::string text = said.translated.Get(Terms::Language(), said.msg);
  // Only the support's messages are looked up as terms. A member who happens to write the name of
  // a term sees it unchanged.
  const bool isTerm = data.info.userId == ChatMsg::SUPPORT && Terms::Has(text);
  return isTerm ? Terms::Get(text) : text;
}

void ChatMessageItem::RefreshCellView() {
  auto said = data->Said<ChatMsg::MsgChatInfo>();
  if (avatar) avatar->UpdateUI(ProfileConfig::I->GetAvatar(said.avatar));
  if (textUserName) textUserName->SetText(said.name);
  textMessage->SetText(TextOf(*data));
  // Update clamps the age to 0 or more, so -1 never matches and the time text is drawn anew for
  // this message.
  shownMinutes = -1;
  Update();
}

static constexpr int64_t SECONDS_OF_MINUTE = 60, SECONDS_OF_HOUR = 3600;

// "5m", "3h", "2d".
static std::string AgeText(int64_t seconds) {
  // The largest unit that fits is used, and the division drops the rest: 7199 seconds give 1 hour,
  // 90000 give 1 day.
  if (seconds >= DateTime::SECONDS_PER_DAY)
    return std::to_string(seconds / DateTime::SECONDS_PER_DAY) + GlobalTexts::GetDayLocalizeWord();
  if (seconds >= SECONDS_OF_HOUR) return std::to_string(seconds / SECONDS_OF_HOUR) + GlobalTexts::GetHourLocalizeWord();
  return std::to_string(seconds / SECONDS_OF_MINUTE) + GlobalTexts::GetMinuteLocalizeWord();
}

void ChatMessageItem::Update() {
  using enum ChatItemData::eState;
  if (!data) return;
  // The device's clock may be behind the time in the message; a negative age then counts as 0 and
  // reads as just now.
  const int64_t age = std::max<int64_t>(0, ChatManager::GetCurrentTimestamp() - data->info.lastupdate);
  const int64_t minutes = age / SECONDS_OF_MINUTE;
  // Redraws only when the minute or the state has changed: from 119 to 120 seconds the minutes go
  // from 1 to 2, from 120 to 121 nothing happens.
  if (shownMinutes == minutes && shownState == data->state) return;
  shownMinutes = minutes;
  shownState = data->state;
  // The state is tested before the age, since an age means something only for a message that has
  // been sent.
  if (data->state == Failed) timeText->SetTerm("ChatNotSent_Name");
  else if (data->state != Sent) timeText->SetTerm("ChatSending_Name");
  else if (minutes == 0) timeText->SetTerm("ChatJustNow_Name");
  else timeText->SetText(AgeText(age));
  constexpr Color RED(0.8f, 0.16f, 0.21f, 1), BROWN(0.49f, 0.31f, 0.17f, 1);
  timeText->SetColor(data->state == Failed ? RED : BROWN);
}

// Works on the template, whose text it overwrites. What the template has beside its text stays the
// same at any width: if it is 600 wide with a text of 450, a row of 700 leaves 550 for the text.
float ChatMessageItem::HeightOf(const ChatItemData& of, float width) {
  const float besideText = object->Size().x - textMessage->object->Size().x;
  const float textWidth = width - besideText;
  // One letter gives the height of a single line, measured at the same width and with the same
  // font as the real text.
  textMessage->SetText("A");
  const float lineHeight = textMessage->PreferredExtent(textWidth).y;
  textMessage->SetText(TextOf(of));
  const float textHeight = textMessage->PreferredExtent(textWidth).y;
  // Only the lines beyond the first add height: a template of 100 with lines of 30 becomes 160 for
  // three lines. A text lower than one line doesn't shrink the row.
  return object->Size().y + std::max(0.0f, textHeight - lineHeight);  // The template has room for one line.
}

// Waiting and sending messages are left alone, as sending them again here could post them twice.
void ChatMessageItem::OnTap() {
  if (data->state == ChatItemData::eState::Failed) GetInParents<ScrollChatController>()->SendAgain(data);
}

// ---- Notices

static std::string NoticeText(const ChatItemData& data) {
  using namespace ChatMsg;
  auto notice = data.Said<MsgNoticeRoom>();
  // Both values go to each text below; only the notice of a rank adds more.
  TermValues values = {{"ValueName", notice.name}, {"ValueLevel", std::to_string(notice.lv)}};
  switch (notice.nid) {
    case NOTICE_ID_JOIN: return Terms::Get("JoinedTheTeam_Name", values);
    case NOTICE_ID_LEFT: return Terms::Get("LeftTheTeam_Name", values);
    case NOTICE_ID_USER_LEVEL: return Terms::Get("ReachedLevel_Name", values);
    case NOTICE_ID_USER_LEVEL_CHEST_REWARD: return Terms::Get("UI_message_noti_level_chest_Name", values);
    case NOTICE_ID_USER_STAR_CHEST_REWARD: return Terms::Get("UI_message_noti_star_chest_Name", values);
    case NOTICE_ID_USER_VIP: return Terms::Get("UI_message_noti_vip_member_Name", values);
    case NOTICE_ID_USER_RANK:
      values.Set("ValueRankPlace", std::to_string(notice.rank));
      // The name of the ranking is a term itself, so it is translated before it is put into the
      // sentence.
      values.Set("ValueRankName", Terms::Get(notice.note == RANK_TYPE_TOTAL ? "GlobalTopPlayers_Name" : "LocalTopPlayers_Name"));
      return Terms::Get("NoticeUserRank_Name", values);
    // A notice with an id that isn't handled here gets an empty text.
    default: return "";
  }
}

void ChatNoticeItem::RefreshCellView() { textMsg->SetText(NoticeText(*data)); }

// None if this player is not in the team any more.
static const TeamMemberInfo* FindMember(const std::string& userId) {
  // The team is read only after this check. The result points into the team's own list of members,
  // so use it at once and don't keep it: a change of that list can make it invalid.
  if (!TeamManager::IsInTeam()) return nullptr;
  const std::vector<TeamMemberInfo>& members = TeamManager::MyTeamFullInfo()->members;
  auto member = std::ranges::find(members, userId, &TeamMemberInfo::userid);
  return member == members.end() ? nullptr : &*member;
}

// One row serves two kinds of gift: the notice's id selects both the text and the type that is
// searched for in the inbox.
void ChatNoticeGiftItem::RefreshCellView() {
  const auto notice = data->Said<ChatMsg::MsgNoticeRoom>();
  const bool isPass = notice.nid == ChatMsg::NOTICE_ID_USER_MISSION_PASS;
  textMsg->SetTerm(isPass ? "NoticePassGift_Name" : "NoticeTeamGift_Name", {{"ValueName", notice.name}});
  const eOnlineGiftType type = isPass ? eOnlineGiftType::TeamMemberShareMissionPass : eOnlineGiftType::TeamMemberShareIAP;
  // The search goes by type, not by sender: a waiting gift of the same type from another member
  // also enables the button.
  const bool isGiftWaiting = std::ranges::any_of(OnlineManager::I->GiftInbox(), [type](const OnlineGiftInfo& gift) {
    return gift.GetGiftType() == type && gift.CanBeGiven();
  });
  // The buyer gets no button on the own notice.
  btnReceive->object->SetActive(!OnlineManager::I->IsPlayer(notice.userId));
  btnReceive->SetInteractable(isGiftWaiting);

  const TeamMemberInfo* buyer = FindMember(notice.userId);
  // The notice has the buyer's name but the picture comes from the list of members, so it is
  // hidden once the buyer has left.
  avatarItem->SetActive(buyer);
  if (buyer) avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(buyer->avatarId));
}

// Nothing is claimed here; the player is passed on to the mail of the team area.
void ChatNoticeGiftItem::OnReceive() { AreaMenuTeam::I->Mail(); }

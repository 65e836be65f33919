#include "social/chat/ChatItems.h"

#include "collection/managers/CollectionConfigs.h"
#include "config/ChestConfig.h"
#include "config/GameConfig.h"
#include "config/GlobalLooks.h"
#include "config/GlobalTexts.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "menus/popups/YesNoPopup.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/chat/ScrollChatController.h"
#include "social/chat/service/ChatManager.h"
#include "social/teams/AreaMenuTeam.h"

FIELDS_OF(BaseChatItem)
FIELDS_OF(ChatMessageItem, Optional(avatar), Optional(textUserName), textMessage, timeText)
METHODS_OF(ChatMessageItem, OnTap)
FIELDS_OF(ChatNoticeItem, textMsg)
FIELDS_OF(ChatNoticeGiftItem, avatarItem, textMsg, btnReceive)
METHODS_OF(ChatNoticeGiftItem, OnReceive)
FIELDS_OF(ChatAskHelpItem, board, progressFill, packUI, avatarItem, contentText, progressText, helpOnButton, helpOffButton,
          cancelButton)
METHODS_OF(ChatAskHelpItem, OnHelpButtonClicked, OnCancelButtonClicked)

void BaseChatItem::SetData(std::shared_ptr<ChatItemData> to) {
  data = std::move(to);
  Guarded("a chat message", [this] { RefreshCellView(); });
}

// ---- A text

// Computed mates and the support speak the player's language; the support may name a term.
static std::string TextOf(const ChatItemData& data) {
  auto said = data.Said<ChatMsg::MsgChatInfo>();
  std::string text = said.translated.Get(Terms::Language(), said.msg);
  return data.info.userId == ChatMsg::SUPPORT && Terms::Has(text) ? Terms::Get(text) : text;
}

void ChatMessageItem::RefreshCellView() {
  auto said = data->Said<ChatMsg::MsgChatInfo>();
  if (avatar) avatar->UpdateUI(ProfileConfig::I->GetAvatar(said.avatar));
  if (textUserName) textUserName->SetText(said.name);
  textMessage->SetText(TextOf(*data));
  minutes = -1;
  Update();
}

// "5m", "3h", "2d".
static std::string AgeText(int64_t seconds) {
  if (seconds >= 86400) return std::to_string(seconds / 86400) + GlobalTexts::GetDayLocalizeWord();
  if (seconds >= 3600) return std::to_string(seconds / 3600) + GlobalTexts::GetHourLocalizeWord();
  return std::to_string(seconds / 60) + GlobalTexts::GetMinuteLocalizeWord();
}

void ChatMessageItem::Update() {
  using enum ChatItemData::eState;
  if (!data) return;
  int64_t age = std::max<int64_t>(0, ChatManager::GetCurrentTimestamp() - data->info.lastupdate);
  if (std::exchange(minutes, age / 60) == age / 60) return;
  if (data->state == Failed) timeText->SetTerm("ChatNotSent_Name");
  else if (data->state != Sent) timeText->SetTerm("ChatSending_Name");
  else if (age < 60) timeText->SetTerm("ChatJustNow_Name");
  else timeText->SetText(AgeText(age));
  timeText->SetColor(data->state == Failed ? Color(0.8f, 0.16f, 0.21f, 1) : Color(0.49f, 0.31f, 0.17f, 1));
}

float ChatMessageItem::HeightOf(const ChatItemData& of, float width) {
  width -= object->Size().x - textMessage->object->Size().x;
  textMessage->SetText("A");
  float line = textMessage->PreferredExtent(width).y;
  textMessage->SetText(TextOf(of));
  return object->Size().y + std::max(0.0f, textMessage->PreferredExtent(width).y - line);
}

void ChatMessageItem::OnTap() {
  if (data->state == ChatItemData::eState::Failed) GetInParents<ScrollChatController>()->SendAgain(data);
}

// ---- Notices

static std::string NoticeText(const ChatItemData& data) {
  using namespace ChatMsg;
  auto notice = data.Said<MsgNoticeRoom>();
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
      values.Set("ValueRankName", Terms::Get(notice.note == RANK_TYPE_TOTAL ? "GlobalTopPlayers_Name" : "LocalTopPlayers_Name"));
      return Terms::Get("NoticeUserRank_Name", values);
    default: return "";
  }
}

void ChatNoticeItem::RefreshCellView() { textMsg->SetText(NoticeText(*data)); }

void ChatNoticeGiftItem::RefreshCellView() {
  auto notice = data->Said<ChatMsg::MsgNoticeRoom>();
  bool isPass = notice.nid == ChatMsg::NOTICE_ID_USER_MISSION_PASS;
  textMsg->SetTerm(isPass ? "NoticePassGift_Name" : "NoticeTeamGift_Name", {{"ValueName", notice.name}});
  eOnlineGiftType type = isPass ? eOnlineGiftType::TeamMemberShareMissionPass : eOnlineGiftType::TeamMemberShareIAP;
  bool isWaiting = std::ranges::any_of(OnlineManager::I->GiftInbox(),
                                       [type](const OnlineGiftInfo& gift) { return gift.GetGiftType() == type; });
  btnReceive->object->SetActive(!OnlineManager::I->IsPlayer(notice.userId));
  btnReceive->SetInteractable(isWaiting);
  static const std::vector<TeamMemberInfo> nobody;
  const auto& members = TeamManager::IsInTeam() ? TeamManager::MyTeamFullInfo()->members : nobody;
  auto buyer = std::ranges::find(members, notice.userId, &TeamMemberInfo::userid);
  avatarItem->SetActive(buyer != members.end());
  if (buyer != members.end()) avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(buyer->avatarId));
}
void ChatNoticeGiftItem::OnReceive() { AreaMenuTeam::I->Mail(); }

// ---- Requests

void ChatAskHelpItem::RefreshCellView() {
  auto said = data->Said<ChatMsg::MsgHelpPackInfo>();  // plain help has no pack
  bool isPack = data->info.type == ChatMsg::MSG_TYPE_PACK, isMyChat = ChatManager::IsMyChat(data->info);
  bool hasHelped = data->isAsked || std::ranges::count(said.ids, OnlineManager::I->UserId());
  isMyPack = isPack && isMyChat;
  board->SetSprite(GlobalLooks::I->RankingBoardBG.at(isMyChat ? 1 : 0));
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(said.avatar));
  if (isMyChat) contentText->SetTerm(isPack ? "YouAskForPack_Name" : "YouAskForHelp_Name");
  else contentText->SetTerm(isPack ? "AsksForPack_Name" : "AsksForHelp_Name", {{"ValueName", said.name}});
  progressText->SetText(Text::Format("{0}/{1}", said.ap, said.rq));
  progressFill->SetFill(said.rq > 0 ? float(said.ap) / float(said.rq) : 0);
  // What it brings: the pack, or a chest by mail.
  ePrimitiveRewardType pack = isPack ? ConvertRewardTypeToPrimitiveRewardType(eRewardType(said.packId))
                                     : ePrimitiveRewardType::None;
  if (IsCollectionPackType(pack))
    packUI->SetSprite(CollectionPackConfig::I->packDict.At(ConvertToCollectionPackType(pack)).imageOpen);
  else packUI->SetSprite(GameConfig::I->chestConfig->GetRecord(eChestType::Chest01)->imgChest);
  helpOnButton->SetActive(!isMyChat && !hasHelped);
  helpOffButton->SetActive(!isMyChat && hasHelped);
  Update();
}

bool ChatAskHelpItem::CanCancel() const {
  int64_t age = ChatManager::GetCurrentTimestamp() - data->info.createdate;
  return age >= ChatManager::I->Chat_CancelWait || age < -ChatManager::AHEAD;
}
void ChatAskHelpItem::Update() {
  if (data) cancelButton->SetActive(isMyPack && CanCancel());
}

void ChatAskHelpItem::OnHelpButtonClicked() { GetInParents<ScrollChatController>()->Help(data, helpOnButton->Position()); }
void ChatAskHelpItem::OnCancelButtonClicked() {
  if (ChatManager::I->Status() != CHAT_STATUS::Joined) return;
  YesNoPopup::Show(
      {.title = Terms::Get("CancelRequest_Name"),
       .text = Terms::Get("CancelRequestDes_Name"),
       .yes = "TakeBack_Name",
       .no = "Keep_Name",
       .isYesGreen = false,
       .onYes = Do(GetInParents<ScrollChatController>(), [id = data->info.id] { ScrollChatController::CancelRequest(id); })});
}

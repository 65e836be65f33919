// ChatAskHelpItem.cpp: shows what is asked for, and how much of it the team has given.
#include "social/chat/ChatAskHelpItem.h"

#include "cards/CollectionConfigs.h"
#include "cards/CollectionPackConfig.h"
#include "config/GameConfig.h"
#include "config/GlobalLooks.h"
#include "config/rewards/ChestConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "menus/popups/YesNoPopup.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"
#include "online/chat/ChatManager.h"
#include "social/chat/ScrollChatController.h"
#include "social/chat/TeamRequests.h"

FIELDS_OF(ChatAskHelpItem, board, progressFill, packUI, avatarItem, contentText, progressText, helpOnButton, helpOffButton,
          cancelButton)
METHODS_OF(ChatAskHelpItem, OnHelpButtonClicked, OnCancelButtonClicked)

// What a request brings: a pack of cards, or a chest.
static Res<Sprite> PictureOfChest() { return GameConfig::I->chestConfig->GetRecord(eChestType::Chest01)->imgChest; }
// The id from the message is converted in two steps, and the type is checked before the lookup, so
// that only pack types reach packDict.
static Res<Sprite> PictureOfPack(int packId) {
  const ePrimitiveRewardType pack = ConvertRewardTypeToPrimitiveRewardType(eRewardType(packId));
  if (!IsCollectionPackType(pack)) return PictureOfChest();  // a pack that this version of the game doesn't know
  return CollectionPackConfig::I->packDict.At(ConvertToCollectionPackType(pack)).imageOpen;
}

// Sets up the whole row from the message. The row may have shown another request before, so each
// button and picture is set in both cases, not only when it applies.
void ChatAskHelpItem::RefreshCellView() {
  const auto said = data->Said<ChatMsg::MsgHelpPackInfo>();  // Requests for help are read by the same record.
  const bool isPack = data->info.type == ChatMsg::MSG_TYPE_PACK;
  const bool isMyChat = ChatManager::IsMyChat(data->info);
  // awaitsAnswer covers the time between the tap and the server's answer; after that the player's
  // id in the list of helpers keeps the button off.
  const bool hasHelped = data->awaitsAnswer || std::ranges::count(said.ids, OnlineManager::I->UserId());
  // Kept in a field because Update needs it later, without reading the message again.
  isMyPack = isPack && isMyChat;
  board->SetSprite(GlobalLooks::I->RankingBoardBG.at(isMyChat ? 1 : 0));
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(said.avatar));
  if (isMyChat) contentText->SetTerm(isPack ? "YouAskForPack_Name" : "YouAskForHelp_Name");
  else contentText->SetTerm(isPack ? "AsksForPack_Name" : "AsksForHelp_Name", {{"ValueName", said.name}});
  progressText->SetText(Text::Format("{0}/{1}", said.ap, said.rq));
  // With 2 given of 5 the bar stands at 0.4. An unreadable message gives an empty record, and the
  // test avoids a division by zero.
  progressFill->SetFill(said.rq > 0 ? float(said.ap) / float(said.rq) : 0);
  packUI->SetSprite(isPack ? PictureOfPack(said.packId) : PictureOfChest());
  helpOnButton->SetActive(!isMyChat && !hasHelped);
  helpOffButton->SetActive(!isMyChat && hasHelped);
  Update();
}

// With a wait of 900 seconds, a request aged 899 can't be taken back yet, one aged 900 can.
bool ChatAskHelpItem::CanCancel() const {
  const int64_t age = ChatManager::GetCurrentTimestamp() - data->info.createdate;
  // A creation time further in the future than AHEAD can't be right. Without this case the player
  // couldn't cancel until the clock had caught up with it.
  const bool wasWrittenByWrongClock = age < -ChatManager::AHEAD;
  return age >= ChatManager::I->Chat_CancelWait || wasWrittenByWrongClock;
}
// The age grows while the row is on screen, so the button can appear without a new message. Before
// SetData there is no data, and CanCancel would read through a null pointer.
void ChatAskHelpItem::Update() {
  if (data) cancelButton->SetActive(isMyPack && CanCancel());
}

void ChatAskHelpItem::OnHelpButtonClicked() { GetInParents<ScrollChatController>()->Help(data, helpOnButton->Position()); }
void ChatAskHelpItem::OnCancelButtonClicked() {
  if (TeamRequests::TellIfNotConnected()) return;
  // The callback takes a copy of the id and is tied to ChatManager, not to this row: while the
  // popup is open, the row may get another message or vanish.
  YesNoPopup::Show({.title = Terms::Get("CancelRequest_Name"),
                    .text = Terms::Get("CancelRequestDes_Name"),
                    .yes = "TakeBack_Name",
                    .no = "Keep_Name",
                    .isYesGreen = false,
                    .onYes = Do(ChatManager::I.Get(), [id = data->info.id] { TeamRequests::Cancel(id); })});
}

// CollectionPackMakerPopup.cpp: lets the player select cards, and sends the request to the team.
#include "collection/CollectionPackMakerPopup.h"

#include "cards/CollectionManager.h"
#include "cards/CollectionPackConfig.h"
#include "collection/CollectionCardView.h"
#include "config/GlobalTexts.h"
#include "engine/core/DeviceInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/InfoPopup.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/accounts/ServerWait.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "services/messages/ServerRecords.h"
#include "services/server/LostConnection.h"
#include "social/chat/AskButton.h"
#include "social/chat/TeamRequests.h"

FIELDS_OF(CollectionPackMakerPopup, cardQuantityText, packNameText, packImage, fillImage, notEnoughCardGroup, noCards, askOffButton)
METHODS_OF(CollectionPackMakerPopup, HandleSafeChoice, OnAskButtonClicked, OnInfo)

// ---- Opening

// The pack maker is only for players who lack cards.
bool CollectionPackMakerPopup::TellIfNoneLacks() {
  const bool lacksNone = CollectionManager::I->GetEmptyCardsInUnlockedSets().empty();
  if (lacksNone) TextFlyPopup::Show({.term = "PackMakerNoneLacks_Name"});
  return lacksNone;
}

void CollectionPackMakerPopup::Open() {
  if (!TellIfNoneLacks()) BaseMenu::Show(identifier);
}

void CollectionPackMakerPopup::OpenInTeam() {
  if (TellIfNoneLacks()) return;
  const bool isInTeam = TeamManager::IsInTeam();
  const int64_t secondsToWait = isInTeam ? ChatManager::I->GetRemainAskPackCooldown() : 0;
  if (secondsToWait > 0) {
    const std::string time = GlobalTexts::GetTextFromTimeSpan(secondsToWait);
    return TextFlyPopup::Show({.text = Terms::Get("PackMakerWait_Name", {{"Time", time}})});
  }
  const bool hasEnoughCards = CollectionManager::I->GetDuplicateCards().size() >= MAKER_CARD_REQUIRE;
  if (!hasEnoughCards) {
    BaseMenu::Show(identifier);  // It says what is missing.
    return;
  }
  if (!DeviceInfo::Online()) return TextFlyPopup::Show({.term = LostConnection::TermOf("MessageConnectProblem_Name")});

  if (isInTeam) AskPackButton::OpenOnceActive();
  else AskPackButton::DontOpen();
  MainMenu::ChooseAreaMenu(eAreaMenu::Team);
  if (!isInTeam) TextFlyPopup::Show({.term = "PackMakerNoTeam_Name"});
}

// ---- Selecting cards

void CollectionPackMakerPopup::Init(const MenuParams&) {
  SelectedCards.clear();
  std::vector<CollectionCardData> duplicates = CollectionManager::I->GetDuplicateCards();
  std::ranges::stable_sort(duplicates, std::greater(), &CollectionCardData::star);
  notEnoughCardGroup->SetActive(duplicates.size() < MAKER_CARD_REQUIRE);
  noCards->SetActive(duplicates.empty());
  ShowCards(std::move(duplicates));
  UpdateUI();
}

void CollectionPackMakerPopup::OnRowMade(CollectionRowCardView* row) {
  row->ShowSelectedCards(SelectedCards);
  for (Button* card : row->object->GetAllInChildren<Button>(true)) card->isSwitch = true;
}

// Selects the card, or gives it free again.
void CollectionPackMakerPopup::OnCardClicked(CollectionCardView* card) {
  const bool wasSelected = std::erase(SelectedCards, card->Data.id) > 0;
  const bool isOneTooMany = !wasSelected && SelectedCards.size() >= MAKER_CARD_REQUIRE;
  if (isOneTooMany) return TextFlyPopup::Show({.term = "PackMakerEnough_Name"});
  if (!wasSelected) SelectedCards.push_back(card->Data.id);
  card->checkButton->SetActive(!wasSelected);
  UpdateUI();
}

void CollectionPackMakerPopup::UpdateUI() {
  int stars = 0;
  for (int id : SelectedCards) stars += CollectionSetCardConfig::I->cardDict.At(id).star;
  CurrentPack = CollectionPackConfig::I->GetPackByStar(stars);
  cardQuantityText->SetText(std::to_string(SelectedCards.size()) + "/" + std::to_string(MAKER_CARD_REQUIRE));
  fillImage->SetFill(float(SelectedCards.size()) / float(MAKER_CARD_REQUIRE));
  askOffButton->SetActive(SelectedCards.size() < MAKER_CARD_REQUIRE);
  packNameText->SetTerm("Collection_" + NameOf(CurrentPack) + "_Name");
  packImage->SetSprite(CollectionPackConfig::I->packDict.At(CurrentPack).imageOpen);
}

void CollectionPackMakerPopup::OnInfo() { InfoPopup::Show(Terms::Get("PackMakerInfo_Name")); }

// ---- Asking the team

// The server has numbers of its own for packs, in the same order.
static int ServerNumberOf(ECollectionPack pack) { return int(eRewardType::Shooter) + int(pack) - int(ECollectionPack::SHOOTER); }

// Sends the request to the team. The player gives the cards away as soon as the server has it.
void CollectionPackMakerPopup::OnAskButtonClicked() {
  if (SelectedCards.size() < MAKER_CARD_REQUIRE || IsClosing()) return;
  const bool hasLostTeam = !TeamManager::IsInTeam();  // It has removed the player while the popup was open.
  if (hasLostTeam) {
    BaseMenu::Hide(identifier);
    return TextFlyPopup::Show({.term = "PackMakerNoTeam_Name"});
  }
  // The chat connects again by itself. Meanwhile the popup stays open, with the selected cards.
  if (TeamRequests::TellIfNotConnected()) return;
  auto wait = std::make_shared<ServerWait>(ServerWait::MayLeave);  // Shows that the game waits, until all copies are gone.
  auto answer = Do(this, [wait](const ChatMsg::Response& reply) { OnAnswer(reply, !wait->IsLeft()); });
  auto fail = Do(this, [wait](int, const std::string&) { wait->TellError(); });
  ChatManager::I->RequestHelpCollectionPack(ServerNumberOf(CurrentPack), SelectedCards, answer, fail);
}

// `isAwaited` is false if the player has gone on without waiting for the answer.
void CollectionPackMakerPopup::OnAnswer(const ChatMsg::Response& reply, bool isAwaited) {
  const bool isTooEarly = reply.statusCode == ChatRoom::ERR_LIMITED;  // The player may only ask once in a while.
  const bool isRequestSent = reply.IsSuccess() && !reply.info.msgs.empty();
  if (isTooEarly) ChatManager::I->SyncRemainAskPackWithServer(reply.remainTime);
  if (isTooEarly || isRequestSent) BaseMenu::Hide(identifier);
  if (!isRequestSent) {
    if (isAwaited) MessageMenu::Show(eMessageText::ErrorAPI);
    return;
  }
  ChatManager::I->BookRequest(reply.info.msgs[0]);
  ChatManager::I->SetLastAskPackTime(ChatManager::GetCurrentTimestamp());
}
void CollectionPackMakerPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

#include "social/chat/AskButton.h"

#include "collection/CollectionSetPopups.h"
#include "config/GlobalTexts.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/ui/Label.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/MessageMenu.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/chat/service/ChatManager.h"

FIELDS_OF(AskButton, normalGroup, countdownGroup, countdownText)
METHODS_OF(AskButton, Ask)
FIELDS_OF(AskHelpButton)
FIELDS_OF(AskPackButton)

static constexpr double ANSWER_TIME = 20;

void AskButton::Update() {
  int64_t remaining = Remaining();
  if (std::exchange(shown, remaining) == remaining) return;
  normalGroup->SetActive(remaining < 1);
  countdownGroup->SetActive(remaining >= 1);
  if (remaining >= 1) countdownText->SetText(GlobalTexts::GetTextFromTimeSpan(remaining));
}

// ---- Help

int64_t AskHelpButton::Remaining() const { return ChatManager::I->GetRemainAskHelpCooldown(); }

void AskHelpButton::Ask() {
  ChatManager& chat = *ChatManager::I;
  if (chat.Status() != CHAT_STATUS::Joined || !chat.IsAskHelpEnable() || Clock::SinceStart() - asked < ANSWER_TIME) return;
  asked = Clock::SinceStart();
  chat.RequestHelp({this, &AskHelpButton::OnAnswer}, {this, &AskHelpButton::OnFail});
}

void AskHelpButton::OnAnswer(const ChatMsg::Response& reply) {
  asked = -ANSWER_TIME;
  if (reply.statusCode == ChatRoom::ERR_LIMITED) ChatManager::I->SyncRemainAskHelpWithServer(reply.remainTime);
  else if (reply.IsSuccess() && !reply.info.msgs.empty()) ChatManager::I->SetLastAskHelpTime(ChatManager::GetCurrentTimestamp());
  else OnFail();
}
void AskHelpButton::OnFail() {
  asked = -ANSWER_TIME;
  Log::Info("RequestHelp fail!");
  if (TeamMenu_ChatUI::isShowing) MessageMenu::Show(eMessageText::ErrorAPI);
}

void AskHelpButton::OnEnable() {
  AskButton::OnEnable();
  if (std::exchange(autoSendHelpOnActive, false)) StartRoutine(CRAutoSendHelpOnActive());
}
Routine AskHelpButton::CRAutoSendHelpOnActive() {
  co_await Seconds(0.5f);
  co_await Until([] { return ChatManager::I->Status() == CHAT_STATUS::Joined; });
  if (ChatManager::I->IsAskHelpEnable()) Ask();
  else MessageMenu::Show(eMessageText::LimitAskHelp);
}

// ---- Packs

int64_t AskPackButton::Remaining() const { return ChatManager::I->GetRemainAskPackCooldown(); }
void AskPackButton::Ask() {
  if (ChatManager::I->IsAskPackEnable()) CollectionPackMakerPopup::Open();
}

void AskPackButton::OnEnable() {
  AskButton::OnEnable();
  if (std::exchange(opensByItself, false)) StartRoutine(CROpen());
}
Routine AskPackButton::CROpen() {
  co_await Until([] { return ChatManager::I->Status() == CHAT_STATUS::Joined; });
  if (!CanvasManager::IsPopupShown()) Ask();  // else he is busy by now
}

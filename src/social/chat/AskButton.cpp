// AskButton.cpp: the player asks the team for help or for a pack, and sees how long to wait until the next time.
#include "social/chat/AskButton.h"

#include "collection/CollectionPackMakerPopup.h"
#include "config/GlobalTexts.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "framework/menus/CanvasManager.h"
#include "menus/main/MessageMenu.h"
#include "online/chat/ChatManager.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/chat/TeamRequests.h"

FIELDS_OF(AskButton, normalGroup, countdownGroup, countdownText)
METHODS_OF(AskButton, Ask)
FIELDS_OF(AskHelpButton)
FIELDS_OF(AskPackButton)

static constexpr double ANSWER_TIME = 20;  // seconds; then an answer counts as lost

// Compares the wait with the seconds last shown, so groups and text are touched only when that
// number changes. OnEnable sets shownSeconds back to -1, which makes the next Update draw again.
void AskButton::Update() {
  const int64_t remaining = Remaining();
  if (shownSeconds == remaining) return;
  shownSeconds = remaining;
  const bool mustWait = remaining >= 1;
  normalGroup->SetActive(!mustWait);
  countdownGroup->SetActive(mustWait);
  if (mustWait) countdownText->SetText(GlobalTexts::GetTextFromTimeSpan(remaining));
}

// ---- Help

int64_t AskHelpButton::Remaining() const { return ChatManager::I->GetRemainAskHelpCooldown(); }

// answerDue blocks a second request while the first is unanswered. Asked at second 100, it becomes
// 120: taps before then do nothing, unless OnAnswer or OnFail sets it to 0 earlier.
void AskHelpButton::Ask() {
  ChatManager& chat = *ChatManager::I;
  const bool isAnswerOnItsWay = Clock::SinceStart() < answerDue;
  // The connection check stands last because it may tell the player something; a tap that is
  // refused for another reason stays silent.
  if (!chat.IsAskHelpEnable() || isAnswerOnItsWay || TeamRequests::TellIfNotConnected()) return;
  answerDue = Clock::SinceStart() + ANSWER_TIME;
  chat.RequestHelp({this, &AskHelpButton::OnAnswer}, {this, &AskHelpButton::OnFail});
}

void AskHelpButton::OnAnswer(const ChatMsg::Response& reply) {
  answerDue = 0;
  // The server's limit wins over the local clock: its remaining time is taken over. A success
  // starts the wait from now, but only if the reply carries a message; anything else is a failure.
  if (reply.statusCode == ChatRoom::ERR_LIMITED) ChatManager::I->SyncRemainAskHelpWithServer(reply.remainTime);
  else if (reply.IsSuccess() && !reply.info.msgs.empty()) ChatManager::I->SetLastAskHelpTime(ChatManager::GetCurrentTimestamp());
  else OnFail();
}
void AskHelpButton::OnFail() {
  answerDue = 0;
  if (TeamMenu_ChatUI::isShowing()) MessageMenu::Show(eMessageText::ErrorAPI);
}

// The flag is static and cleared right after use, so one call of AskOnceActive leads to one
// request, not to one at each later enabling.
void AskHelpButton::OnEnable() {
  AskButton::OnEnable();
  if (autoSendHelpOnActive) StartRoutine(CRAutoSendHelpOnActive());
  autoSendHelpOnActive = false;
}
Routine AskHelpButton::CRAutoSendHelpOnActive() {
  constexpr float UNTIL_PAGE_IS_OPEN = 0.5f;  // seconds
  co_await Seconds(UNTIL_PAGE_IS_OPEN);
  co_await Until([] { return ChatManager::I->Status() == CHAT_STATUS::Joined; });
  // Ask returns without a word while the wait runs, so the player who was led here is told at this
  // point.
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
  if (opensByItself) StartRoutine(CROpen());
  opensByItself = false;
}
Routine AskPackButton::CROpen() {
  co_await Until([] { return ChatManager::I->Status() == CHAT_STATUS::Joined; });
  // Joining can take a while. If a popup is up by then, the wish is dropped, since OnEnable has
  // already cleared the flag.
  const bool hasBegunSomethingElse = CanvasManager::IsPopupShown();
  if (!hasBegunSomethingElse) Ask();
}

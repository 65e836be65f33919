// OlderMessages.cpp: asks the chat server for one page at a time.
#include "social/chat/OlderMessages.h"

#include "engine/core/Clock.h"
#include "online/chat/ChatManager.h"

void OlderMessages::BeginAt(int oldestShown) {
  lastMessageOffsetValue = oldestShown;
  ForgetPage();
}

bool OlderMessages::IsLoading() const { return pageDue && Clock::SinceStart() <= *pageDue; }

void OlderMessages::LoadMoreMessage() {
  constexpr double LONGEST_WAIT = 20;  // seconds; then the player may ask again
  const bool hasOlder = lastMessageOffsetValue > 0;
  if (!hasOlder || IsLoading()) return;
  pageDue = Clock::SinceStart() + LONGEST_WAIT;
  const int offset = std::max(0, lastMessageOffsetValue - ChatRoom::LIMIT_LOAD_MSG_COUNT);
  ChatManager::I->RequestMsgList(offset, lastMessageOffsetValue - offset, {this, &OlderMessages::OnPage},
                                 {this, &OlderMessages::OnNoPage});
}

void OlderMessages::OnPage(const ListMsg::Response& reply) {
  if (!pageDue) return;  // If a slow page was asked for twice, it comes twice.
  if (!reply.IsSuccess()) return OnNoPage();
  BeginAt(reply.info.offsetVal);
  onPage(reply.info.msgs);
}

void OlderMessages::OnNoPage() {
  ForgetPage();
  onNoPage();
}

// ServerWait.cpp: the waits that run share one sign, which appears with the first and goes with the last.
#include "online/accounts/ServerWait.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/main/MessageMenu.h"

// Keeps pointers to the running waits in one static list. The constructor adds a wait, and its end
// or its being left removes it; the sign follows whether the list is empty. A wait that was left
// lives on until its scope ends, with isLeft set.
static constexpr const char* SIMPLE_LOADING = "SimpleLoading";
static constexpr double PATIENCE = 3;  // seconds after which a wait counts as long

ServerWait::ServerWait(eLeave leave) : leave(leave), begin(Clock::RealTime()) {
  waiting.push_back(this);
  if (waiting.size() > 1) return;
  BaseUIMenu* closingSign = CanvasManager::IsSpecificUIShown(SIMPLE_LOADING);  // of a wait that has just ended
  if (closingSign) closingSign->Pop();
  BaseMenu::Show(SIMPLE_LOADING, {}, {.isShowBlackUI = false, .isPlaySound = false});
}

ServerWait::~ServerWait() {
  // A wait that was left is no longer in the list. Then erase gives 0, and the sign isn't hidden a
  // second time.
  const bool wasWaiting = std::erase(waiting, this) > 0;
  if (wasWaiting && waiting.empty() && !Engine::Quitting()) BaseMenu::Hide(SIMPLE_LOADING, {.isPlaySound = false});
}

void ServerWait::TellError() const {
  if (!isLeft) MessageMenu::Show(eMessageText::ErrorAPI);
}

bool ServerWait::IsLong() const { return Clock::RealTime() - begin >= PATIENCE; }

bool ServerWait::CanLeave() {
  // The check for an empty list is needed, as all_of is true for one. Waits of 5 and 1 seconds
  // can't be left yet: the shorter one holds up both.
  return !waiting.empty() &&
         std::ranges::all_of(waiting, [](const ServerWait* wait) { return wait->leave != Stays && wait->IsLong(); });
}

void ServerWait::Leave() {
  if (!CanLeave()) return;
  // Marks the waits before the list is cleared, since their pointers are lost with it.
  for (ServerWait* wait : waiting) wait->isLeft = true;
  waiting.clear();
  BaseMenu::Hide(SIMPLE_LOADING, {.isPlaySound = false});
}

void ServerWait::LeaveUnasked() {
  for (ServerWait* wait : waiting)
    if (wait->leave == Unasked) wait->isLeft = wait->IsLong();
  const size_t ended = std::erase_if(waiting, [](const ServerWait* wait) { return wait->isLeft; });
  if (ended > 0 && waiting.empty()) BaseMenu::Hide(SIMPLE_LOADING, {.isPlaySound = false});
}

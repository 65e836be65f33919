#include "online/accounts/ServerWait.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"

static constexpr const char* SIMPLE_LOADING = "SimpleLoading";
static constexpr double PATIENCE = 3;  // seconds

ServerWait::ServerWait(eLeave leave) : leave(leave), begin(Clock::RealTime()) {
  waiting.push_back(this);
  if (waiting.size() > 1) return;
  if (BaseUIMenu* sign = CanvasManager::IsSpecificUIShown(SIMPLE_LOADING)) sign->Pop();  // it was on its way out
  BaseMenu::Show(SIMPLE_LOADING, {}, {.isShowBlackUI = false, .isPlaySound = false});
}

ServerWait::~ServerWait() {
  bool waited = std::erase(waiting, this) > 0;
  if (waited && waiting.empty() && !Engine::Quitting()) BaseMenu::Hide(SIMPLE_LOADING, {.isPlaySound = false});
}

bool ServerWait::IsLong() const { return Clock::RealTime() - begin >= PATIENCE; }

bool ServerWait::CanLeave() {
  return !waiting.empty() &&
         std::ranges::all_of(waiting, [](const ServerWait* wait) { return wait->leave != Stays && wait->IsLong(); });
}

void ServerWait::Leave() {
  if (!CanLeave()) return;
  for (ServerWait* wait : waiting) wait->isLeft = true;
  waiting.clear();
  BaseMenu::Hide(SIMPLE_LOADING, {.isPlaySound = false});
}

void ServerWait::LeaveUnasked() {
  size_t left = std::erase_if(waiting, [](ServerWait* wait) {
    if (wait->leave == Unasked) wait->isLeft = wait->IsLong();
    return wait->isLeft;
  });
  if (left > 0 && waiting.empty()) BaseMenu::Hide(SIMPLE_LOADING, {.isPlaySound = false});
}

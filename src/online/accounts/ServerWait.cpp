#include "online/accounts/ServerWait.h"

#include "engine/core/Engine.h"
#include "framework/ui/BaseMenu.h"

static constexpr const char* SIMPLE_LOADING = "SimpleLoading";

ServerWait::ServerWait() {
  if (waiting++ == 0) BaseMenu::Show(SIMPLE_LOADING, {}, {.isShowBlackUI = false, .isPlaySound = false});
}
ServerWait::~ServerWait() {
  if (--waiting == 0 && !Engine::Quitting()) BaseMenu::Hide(SIMPLE_LOADING, {.isPlaySound = false});
}

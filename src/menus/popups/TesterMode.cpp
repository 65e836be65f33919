#include "menus/popups/TesterMode.h"

#include "engine/files/Preferences.h"
#include "framework/core/Developer.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"

static constexpr const char* TEST_MODE = "IsTestMode";  // preference

bool TesterMode::IsOn() { return (Developer::On || AuthenManager::HasAuthenUserTest()) && Preferences::GetInt(TEST_MODE) == 1; }

Task<> TesterMode::Switch() {
  const bool isOn = Preferences::GetInt(TEST_MODE) == 0;
  Preferences::SetInt(TEST_MODE, isOn ? 1 : 0);
  // Testers can move the clock. Without the tester mode they couldn't move it back, so that happens here.
  const bool mustResetClock = !isOn && OnlineManager::I->CheatAddHour() != 0;
  if (mustResetClock) OnlineManager::I->SetCheatAddHour(0);
  bool hasRegistered = false;
  if (AuthenManager::I->GetUserTestType() != eUserTestType::Beta) hasRegistered = co_await AuthenManager::I->PostRegisterTest();
  if (mustResetClock || hasRegistered) AuthenManager::I->RestartAuthentication();
}

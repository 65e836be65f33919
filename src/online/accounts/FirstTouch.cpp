#include "online/accounts/FirstTouch.h"

#include "engine/input/Input.h"
#include "framework/core/SavedRecords.h"
#include "menus/popups/LoadingMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(FirstTouch, belongings)

void FirstTouch::RegisterSaveData() { SavedRecords::RegisterDeviceData("FirstTouch", this); }

// Who ended the last run without a touch has done nothing in it, either.
void FirstTouch::Await() {
  crAwait.Stop();
  std::string now = AuthenManager::I->IsUserGuest() ? "" : OnlineManager::I->OwnMark();
  if (std::exchange(belongings, now) != now) SetDataChanged();
  if (!now.empty()) crAwait = StartRoutine(CRAwait());
}

Routine FirstTouch::CRAwait() {
  co_await Until([] { return Input::AnyKeyDown() && !LoadingMenu::IsShowing(); });  // nothing can be won there
  End();
}

void FirstTouch::End() {
  if (belongings.empty()) return;
  bool asAgreed = OnlineManager::I->OwnsWhatWasAgreed();
  belongings.clear();
  if (asAgreed) OnlineManager::I->CountAsAgreed();
  SetDataChanged();
}

void FirstTouch::Note(const std::string& mark) {
  if (belongings.empty()) return;
  belongings = mark;
  SetDataChanged();
}

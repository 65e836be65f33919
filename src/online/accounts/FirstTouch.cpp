// FirstTouch.cpp: waits for the player's first touch, and keeps the mark from before it.
#include "online/accounts/FirstTouch.h"

#include "engine/input/Input.h"
#include "framework/core/SavedRecords.h"
#include "menus/popups/LoadingMenu.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/Belongings.h"

FIELDS_OF(FirstTouch, belongings)

void FirstTouch::RegisterSaveData() { SavedRecords::RegisterDeviceData("FirstTouch", this); }

void FirstTouch::Await() {
  crAwait.Stop();
  // If the last run ended without a touch, OwnMark still gives the mark from before that run.
  // Whoever signs in next must not be asked because of goods that came overnight, so this also watches after a sign-out.
  const bool hasNoAccount = AuthenManager::I->IsUserGuest() && !AccountCopy::I->IsDeviceOfAccount();
  const std::string mark = hasNoAccount ? "" : OwnMark();
  if (belongings != mark) SetDataChanged();
  belongings = mark;
  if (!mark.empty()) crAwait = StartRoutine(CRAwait());
}

Routine FirstTouch::CRAwait() {
  co_await Until([] { return Input::AnyKeyDown() && !LoadingMenu::IsShowing(); });  // A touch while it loads wins nothing.
  End();
}

void FirstTouch::End() {
  if (belongings.empty()) return;
  const bool wasAgreed = AccountCopy::I->OwnsWhatWasAgreed();
  belongings.clear();
  if (wasAgreed) AccountCopy::I->CountAsAgreed();  // with all that has come by itself since
  SetDataChanged();
}

std::string FirstTouch::OwnMark() const { return belongings.empty() ? Belongings::OnDevice().Mark() : belongings; }

void FirstTouch::Note(const std::string& mark) {
  if (belongings.empty()) return;
  belongings = mark;
  SetDataChanged();
}

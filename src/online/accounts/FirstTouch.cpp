#include "online/accounts/FirstTouch.h"

#include "engine/input/Input.h"
#include "framework/core/SavedRecords.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/PlayerProgress.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(FirstTouch, belongings)

void FirstTouch::RegisterSaveData() { SavedRecords::RegisterDeviceData("FirstTouch", this); }

static std::string MarkOfNow() { return Belongings(OnlineManager::I->ProfileGame(), SavedRecords::OfPlayer()).Mark(); }

// Who ended the last run without a touch has done nothing in it, either.
void FirstTouch::Await() {
  crAwait.Stop();
  if (AuthenManager::I->IsUserGuest()) belongings.clear();
  else if (belongings.empty()) belongings = MarkOfNow();
  if (!belongings.empty()) crAwait = StartRoutine(CRAwait());
  SetDataChanged();
}

Routine FirstTouch::CRAwait() {
  co_await Until(&Input::AnyKeyDown);
  OnlineManager& online = *OnlineManager::I;
  if (online.OwnsWhatWasAgreed()) online.Data.AgreedBelongings = MarkOfNow();
  belongings.clear();
  online.SetDataChanged();
  SetDataChanged();
}

void FirstTouch::Note(const std::string& mark) {
  if (belongings.empty()) return;
  belongings = mark;
  SetDataChanged();
}

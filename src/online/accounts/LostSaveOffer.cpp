// LostSaveOffer.cpp: asks the player, and remembers the answer.
#include "online/accounts/LostSaveOffer.h"

#include "engine/data/Terms.h"
#include "framework/core/SavedRecords.h"
#include "framework/menus/BaseMenu.h"
#include "menus/popups/YesNoPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/QuietHome.h"
#include "online/accounts/SocialLoginPopup.h"

FIELDS_OF(LostSaveOffer)

void LostSaveOffer::Start() { StartRoutine(CROfferCopy()); }

// The account was saved in the same damaged file, so the player has to sign in again.
Routine LostSaveOffer::CROfferCopy() {
  co_await Until(&IsHomeQuiet);
  if (!AuthenManager::I->IsUserGuest()) SavedRecords::SettleLoss();
  if (!SavedRecords::WereLost()) co_return;
  YesNoPopup::Show({.title = Terms::Get("LostSave_Name"),
                    .text = Terms::Get("LostSaveContent_Name"),
                    .yes = "SignIn_Name",
                    .no = "Later_Name",
                    .onYes = Action<>([] { BaseMenu::Show(SocialLoginPopup::identifier); }),
                    .onNo = &SavedRecords::SettleLoss});
}

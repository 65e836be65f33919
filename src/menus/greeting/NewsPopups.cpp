// NewsPopups.cpp: what the popups show, and when each of them greets the player.
#include "menus/greeting/NewsPopups.h"

#include "config/GlobalConstants.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "framework/menus/BaseMenu.h"
#include "framework/util/HandleRating.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/NewVersionInstallPopup.h"
#include "menus/greeting/UpdateGift.h"
#include "menus/home/Home.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/server/ServerStatusChecker.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(NewVersionPopup, yes)
FIELDS_OF(AllowTrackingPopup)
FIELDS_OF(FollowUsPopup)

void NewVersionPopup::Init(const MenuParams& initParams) {
  // The base runs first, so the check for a store has the last word on whether yes is visible.
  ChoicePopup::Init(initParams);
  yes->SetActive(HandleRating::HasStore());
}
// The game ends, so that the store can replace it.
void NewVersionPopup::OnYes() {
  if (HandleRating::LinkToStore()) Engine::Quit();
}

// The player gives the permission in the settings of the device.
void AllowTrackingPopup::OnYes() { Engine::Quit(); }

void FollowUsPopup::OnYes() { DeviceInfo::OpenAddress(GlobalConstants::WebFacebookPage); }

// ---- When they greet

static bool IsVersionPromptDue() {
  constexpr int64_t DAY = DateTime::SECONDS_PER_DAY;
  const int64_t last = GameData::I->timeShowNewVersionPopup();
  // A negative time means that no answer is on record: Ask writes -1 when the popup went
  // unanswered.
  const bool wasNeverAnswered = last < 0;
  // Whole days are compared, not the time that has passed. With a DAY of 86400, a last of 86399 is
  // day 0 and a clock of 86400 is day 1, so the prompt is due again after one second.
  return wasNeverAnswered || TimeOnline::WallClock() / DAY != last / DAY;
}
Task<> NewVersionPopup::Ask() {
  if (!IsVersionPromptDue()) co_return;
  // The time is set before the wait, so a second Ask finds the prompt not due while the popup is
  // open. It is taken back below if the player gave no answer.
  GameData::I->SettimeShowNewVersionPopup(TimeOnline::WallClock());
  const bool isAnswered = co_await BaseMenu::ShowAndWait(identifier);
  if (!isAnswered) GameData::I->SettimeShowNewVersionPopup(-1);
}

static Routine CRUpdateVersion() {
  // Fetch isn't awaited. A gift that arrives after the next check is found when this step runs
  // again.
  UpdateGift::Fetch();
  if (UpdateGift::CanBeTaken()) {
    co_await Home::CRWaitToShowPopup("Popup/NewUpdatePopup");
    // The debt is cleared only after the wait for the popup, so a routine that ends earlier leaves
    // the gift to be told of later.
    UpdateGift::SetTold();
    co_return;
  }
  switch (ServerStatusChecker::update()) {
    case ServerStatusChecker::NO_UPDATE: co_return;
    case ServerStatusChecker::NEWER_VERSION:
      // Leaves the switch, not the routine: once the prompt has had its answer today, the gift
      // data below is still updated.
      if (!IsVersionPromptDue()) break;
      co_await Home::CRWaitUntilFree();
      co_await NewVersionPopup::Ask();
      co_return;
    default:
      if (GameRemoteConfig::I->forceUpdate()) co_return;
  }
  OnlineManager::I->TryUpdateGiftDataWithTimeConstraint();
}

// Once, to players who have come so far. At the first of these levels the chests of level 20 greet instead.
static Routine CRFollowUs() {
  constexpr int FIRST_LEVEL = 20, LAST_LEVEL = 22;
  if (std::string_view(GlobalConstants::WebFacebookPage).empty()) co_return;
  const int wonLevels = GameData::I->MaxLevelPlayed();
  // Both limits belong to the range: 19 won levels are too few, 20 to 22 pass, and 23 are too
  // many.
  if (!GameData::I->isShowFollowUs() || wonLevels < FIRST_LEVEL || wonLevels > LAST_LEVEL) co_return;
  co_await Home::CRWaitToShowPopup(FollowUsPopup::identifier);
  GameData::I->SetisShowFollowUs(false);
}

static Routine CRAllowTracking() {
  if (!GameData::I->CanShowAllowTracking()) co_return;
  co_await Home::CRWaitToShowPopup(AllowTrackingPopup::identifier);
  GameData::I->AddDayAllowTracking();
}

void SetNewsSteps() {
  Home::SetStep(eHomeStep::AllowTracking, {.run = &CRAllowTracking});
  Home::SetStep(eHomeStep::FollowUs, {.run = &CRFollowUs, .kind = eHomeKind::Leisure});
  NewVersionInstallPopup::HandInStep();
  Home::SetStep(eHomeStep::UpdateVersion, {.run = &CRUpdateVersion});
}

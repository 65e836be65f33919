#include "menus/greeting/OfflineNotice.h"

#include "engine/core/DeviceInfo.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/greeting/HomeStage.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/main/AreaMenuOnlineBase.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"

FIELDS_OF(OfflineNotice)

void OfflineNotice::OnEnable() {
  Listen(ServerStatusChecker::OnStatusChanged, &OfflineNotice::Check);
  Listen(AuthenManager::EventOnShutOutChanged, &OfflineNotice::Check);
}

void OfflineNotice::Check() {
  const bool isDue = !DeviceInfo::Online() || IsServerMissed();
  if (isDue && !hasTold && !telling.Running()) telling = StartRoutine(CRTell());
}

// A player who hasn't reached the events misses nothing.
bool OfflineNotice::IsServerMissed() {
  constexpr int LEVELS_BEFORE_EVENTS = 10;
  return AreaMenuOnlineBase::IsServerSilent() && GameData::I->MaxLevelPlayed() > LEVELS_BEFORE_EVENTS;
}

// This waits until the greeting has ended, since the text would lie over the words of a lesson.
Routine OfflineNotice::CRTell() {
  const AreaMenuMain* home = AreaMenuMain::I;
  co_await NextFrame();  // The greeting may begin in this frame.
  co_await Until([] { return !ServerStatusChecker::IsChecking(); });  // Perhaps only one call has failed.
  co_await Until([home] { return !home->greeting->IsRunning() && !home->stage->InWaitShowNextPopup(); });
  const bool isServerMissed = DeviceInfo::Online() && IsServerMissed();
  if (!isServerMissed && !home->buttons.IsAnyOutOfReach()) co_return;
  hasTold = true;
  TextFlyPopup::Show({.term = isServerMissed ? "EventsNeedServer_Name" : "EventsNeedInternet_Name"});
}

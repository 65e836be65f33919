#include "menus/greeting/OfflineNotice.h"

#include "engine/core/DeviceInfo.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/greeting/HomeStage.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/popups/TextFlyPopup.h"

FIELDS_OF(OfflineNotice)

void OfflineNotice::Check() {
  if (!DeviceInfo::Online() && !hasTold && !telling.Running()) telling = StartRoutine(CRTell());
}

// This waits until the greeting has ended, since the text would lie over the words of a lesson.
Routine OfflineNotice::CRTell() {
  const AreaMenuMain* home = AreaMenuMain::I;
  co_await NextFrame();  // The greeting may begin in this frame.
  co_await Until([home] { return !home->greeting->IsRunning() && !home->stage->InWaitShowNextPopup(); });
  if (!home->buttons.IsAnyOutOfReach()) co_return;
  hasTold = true;
  TextFlyPopup::Show({.term = "EventsNeedInternet_Name"});
}

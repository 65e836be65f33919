// GreetAgain.cpp: notices what calls for another greeting, and begins it when the home is free.
#include "menus/greeting/GreetAgain.h"

#include "engine/core/Clock.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/greeting/HomeStage.h"
#include "menus/home/Home.h"
#include "menus/main/AreaMenuBase.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "player/GameData.h"
#include "services/server/InternetChecker.h"

FIELDS_OF(GreetAgain)

void GreetAgain::Awake() {
  greeting = Get<HomeGreeting>();
  stage = Get<HomeStage>();
  GameData::OnDayPlayedChanged.Add(this, &GreetAgain::NoteReturn);
  Home::OnStartPass.Add(this, &GreetAgain::OnGreetingBegins);
}
void GreetAgain::OnEnable() { Listen(InternetChecker::OnInternetStatusChanged, &GreetAgain::OnInternetStatusChanged); }

void GreetAgain::Update() {
  if (greeting->IsOfLastDay()) greeting->Stop();  // Its rest comes with the greeting of today.
  const bool isReturnUngreeted = greeting->IsNewDay() || isBack;
  if (!isReturnUngreeted && !lateGift && !isNetworkBack) return;
  if (IsHomeBusy()) return;
  if (isReturnUngreeted) GreetReturn();
  else if (lateGift) ShowLateGift();
  else GiveLeftOut();
}

bool GreetAgain::IsHomeBusy() const { return greeting->IsRunning() || LoadingMenu::IsShowing() || stage->InWaitShowNextPopup(); }

// ---- A game that has slept

void GreetAgain::NoteReturn() { returnTime = Clock::RealTime(); }

void GreetAgain::OnApplicationPause(bool paused) {
  constexpr double SHORTEST_ABSENCE_SECONDS = 300;
  if (paused) {
    leaveTime = Clock::SinceStart();
    return;
  }
  const bool wasAway = Clock::SinceStart() - leaveTime >= SHORTEST_ABSENCE_SECONDS;
  if (!wasAway) return;
  isBack = true;
  NoteReturn();
}

// A new day is greeted as a start of the game is. On the same day only a prize calls for another greeting.
void GreetAgain::GreetReturn() {
  // Time for events to end, and for the server's new list of events to arrive.
  constexpr double SETTLING_SECONDS = 1.5, LONGEST_WAIT_FOR_LIST_SECONDS = 5;
  const double waitedSeconds = Clock::RealTime() - returnTime;
  const bool isListOnItsWay = DynamicEventManager::I->IsUpdating() && waitedSeconds < LONGEST_WAIT_FOR_LIST_SECONDS;
  if (waitedSeconds < SETTLING_SECONDS || isListOnItsWay) return;
  if (greeting->IsNewDay()) return Get<AreaMenuBase>()->UpdateUI(true);  // Refreshes the whole home, and greets.
  isBack = false;
  HomeTurn::BeginVisit();
  if (HomeTurn::IsPrizeWaiting()) greeting->Begin();
}

// ---- Something has become due

void GreetAgain::ShowLateGift() {
  const eHomeStep gift = *lateGift;
  lateGift.reset();
  const bool hasComeMeanwhile = HomeStep::Of(gift).priority() == 0;  // The greeting that has just ended has shown it.
  if (hasComeMeanwhile) return;
  HomeTurn::BeginVisit();
  greeting->Begin();
}

void GreetAgain::OnInternetStatusChanged(bool online) {
  isNetworkBack = online && !greeting->IsRunning() && MainMenu::IsHomeInFront();
}

void GreetAgain::GiveLeftOut() {
  isNetworkBack = false;
  greeting->GiveWithoutShow();
}

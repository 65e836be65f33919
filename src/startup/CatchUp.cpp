#include "startup/CatchUp.h"

#include "liveops/calendar/DynamicEventManager.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"

// Asks the server for what may have changed meanwhile: events that have ended or begun, prizes, and mail.
static void FetchNews() {
  DynamicEventManager::I->RestartDynamicEvent();
  AuthenManager::I->UpdateOnlineData();
}
static void OnNewDay(int) { FetchNews(); }

Routine CatchUp::CRBeginDay() {
  co_await Until(&FreeAgain::IsTimeSettled);
  GameData::I->CheckDay();
  // The start itself has asked the server for everything, so news are fetched from the next day on. The start can happen
  // several times in one run, but the listener must be there only once.
  GameData::OnDayPlayedChanged.Remove(&OnNewDay);
  GameData::OnDayPlayedChanged.Add(&OnNewDay);
}

void CatchUp::AfterAbsence(double secondsAway) {
  constexpr double SECONDS_UNTIL_NEWS = 3600;
  DynamicEventManager::I->CatchUp();
  const int dayBefore = GameData::I->DayPlayed();
  GameData::I->CheckDay();
  const bool hasNewDayFetchedNews = GameData::I->DayPlayed() != dayBefore;
  if (!hasNewDayFetchedNews && secondsAway >= SECONDS_UNTIL_NEWS) FetchNews();
}

// UserLeagueAtHome.cpp: decides what the home has to show now, and shows it.
#include "social/league/UserLeagueAtHome.h"

#include "engine/data/Terms.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/Home.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/FlyPopup.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "social/league/UserLeagueManager.h"
#include "social/league/UserLeaguePopups.h"

static UserLeagueManager& Races() { return *UserLeagueManager::I; }

static bool CanShowGreatResult() { return Races().HasGreatResult() && Races().IsTimeKnown() && Races().HasDataDLC(); }
static bool HasLesserResult() { return Races().HasResult() && Races().IsTimeKnown() && !CanShowGreatResult(); }

// ---- A great result, or the lesson on the league

static int PriorityAtHome() {
  if (CanShowGreatResult()) return HomeStep::URGENT + 1;
  return UserLeagueTutorialPopup::IsDue() ? HomeTurn::LESSON : 0;
}

static Routine CRShowAtHome() {
  if (!CanShowGreatResult()) return UserLeagueTutorialPopup::CRShowAtHome();
  return Home::CRWaitToShowCounted(UserLeaguePopup::ScreenNow());
}

// ---- Another result
// It is told together with its prize. Without one, a line tells it.

static std::string TextOf(const char* term) {
  const UserLeagueManager::SaveData& race = Races().saveData;
  return Terms::Get(term, {{"Race", Terms::Get(NameOf(race.LastEvent) + "_Name")},
                           {"Rank", std::to_string(Races().LastRank())},
                           {"League", Terms::Get(NameOf(race.CurrentLeague) + "League_Name")}});
}

static std::string TextOfResult() {
  const UserLeagueManager::SaveData& race = Races().saveData;
  return TextOf(race.CurrentLeague != race.LastLeague ? "UserLeagueMoved_Name" : "UserLeagueOver_Name");
}

// The account's copy may know more of the race than this device, and is compared right after the start.
static bool IsCopyCompared() { return AuthenManager::I->IsUserGuest() || AccountCopy::I->IsBackupAgreed(); }

static int PriorityOfPrize() {
  const bool hasPrize = Races().HasUntoldPrize() || (HasLesserResult() && Races().HasPrize() && IsCopyCompared());
  return hasPrize ? HomeStep::URGENT : 0;
}

static HomeGift TakePrize() {
  HomeGift gift{
      .look = {.textTitle = "UserLeague_Name", .textInfo = TextOfResult(), .chestType = Races().GetChestReward(Races().LastRank())},
      .names = {TextOf("UserLeaguePlace_Name")}};
  gift.given = Races().TakeUntoldPrize();
  if (HasLesserResult()) gift.given.Add(Races().Settle());
  Races().SetTold();
  return gift;
}

// If the result is "untold", the player has won a level since, and the next race runs.
static bool IsResultWithoutPrize() {
  if (HasLesserResult()) return !Races().HasPrize();
  return Races().saveData.IsUntold && !Races().HasUntoldPrize();
}

// Waits until all is still: the line would be lost among popups that close and coins that fly.
static Routine CRTellResult() {
  if (!IsResultWithoutPrize()) co_return;
  co_await Home::CRWaitUntilFree();
  co_await Until([] { return !FlyPopup::IsAnyShown(); });
  if (!IsResultWithoutPrize()) co_return;  // The player has opened the league meanwhile.
  const std::string text = TextOfResult();  // before Settle begins the next race
  if (HasLesserResult()) Races().Settle();
  Races().SetTold();
  TextFlyPopup::Show({.text = text});
}

void UserLeagueAtHome::HandInSteps() {
  Home::SetStep(eHomeStep::LeaguePrize, {.gift = &TakePrize, .priority = &PriorityOfPrize, .kind = eHomeKind::Gift});
  Home::SetStep(eHomeStep::LeagueResult, {.run = &CRTellResult});
  Home::SetStep(eHomeStep::TutorialUserLeague, {.run = &CRShowAtHome, .priority = &PriorityAtHome});
}

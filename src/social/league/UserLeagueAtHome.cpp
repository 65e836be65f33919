// UserLeagueAtHome.cpp: decides what the home has to show now, and shows it.
#include "social/league/UserLeagueAtHome.h"

#include "config/eButtonMainType.h"
#include "config/rewards/AddRewards.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/data/Terms.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/CoinFlyPopup.h"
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

// There is a result to tell in a line. If it is "untold", the player has won a level since, and has got the prize with that.
static bool HasResultToTell() { return HasLesserResult() || Races().saveData.IsUntold; }
static int PriorityOfPrize() { return HasResultToTell() ? HomeStep::URGENT : 0; }

static std::string TextOfResult() {
  const UserLeagueManager::SaveData& race = Races().saveData;
  const bool hasMoved = race.CurrentLeague != race.LastLeague;
  return Terms::Get(hasMoved ? "UserLeagueMoved_Name" : "UserLeagueOver_Name",
                    {{"Race", Terms::Get(NameOf(race.LastEvent) + "_Name")},
                     {"Rank", std::to_string(Races().LastRank())},
                     {"League", Terms::Get(NameOf(race.CurrentLeague) + "League_Name")}});
}

static Routine CRFlyPrize() {
  AreaMenuMain* home = AreaMenuMain::I;
  if (!HasResultToTell()) co_return;
  co_await Home::CRWaitToFly();
  if (!HasResultToTell()) co_return;  // The player has opened the league meanwhile.
  const std::string text = TextOfResult();  // before Settle begins the next race
  GivenRewards given = HasLesserResult() ? Races().Settle() : GivenRewards();
  Races().SetTold();
  TextFlyPopup::Show({.text = text});
  if (CoinsIn(given.infos) == 0) co_return;
  const ButtonMainBase* button = home->GetButton(eButtonMainType::UserLeague);
  Vec3 start = (button && button->ActiveInTree() ? button->object : home->object)->Position();
  CoinFlyPopup::Show({.StartPos = start, .OnFirstCoin = Do(home, [coins = given.coins] { coins->Land(); })});
}

// The player goes on before the home has told the result.
static void SkipPrize() {
  if (HasLesserResult()) Races().SettleUntold();
}

void UserLeagueAtHome::HandInSteps() {
  Home::SetStep(eHomeStep::LeaguePrize,
                {.run = &CRFlyPrize, .priority = &PriorityOfPrize, .skip = &SkipPrize, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::TutorialUserLeague, {.run = &CRShowAtHome, .priority = &PriorityAtHome});
}

// EventCommands.cpp: calls the events and offers that a tester wants to change or see.
#include "tools/cheats/EventCommands.h"

#include "engine/core/Text.h"
#include "events/challenge/ChallengeManager.h"
#include "events/contest/WeeklyContestManager.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/items/EventCollectItemManager.h"
#include "events/items/EventCollectItemPopup.h"
#include "events/missionpass/MissionPassManager.h"
#include "events/quest/QuestManager.h"
#include "events/teamchest/EventTeamChestManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/dailyads/EventDailyAdsBonusManager.h"
#include "offers/supersale/OfferSuperSaleManager.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/league/UserLeagueManager.h"
#include "social/teamleague/TeamChestLeagueManager.h"

// Moves events along without play. The commands call the managers of the events directly, keep no
// state of their own, and end by telling the tester the result or by closing the page. Several
// first check that their event runs, and say so if it doesn't. OnWinForEvents goes through all
// available events at once, while the others are about particular ones. AddTeamScore is the only
// command that waits for the server.
FIELDS_OF(EventCommands)
METHODS_OF(EventCommands, OnAddQuest, OnButtonResetQuestClick, Add10MissionPassScore, OnClaimItemRush, OnUpdateDate, OnWinForEvents,
           OnTeamScore, OnDuckRaceStep, OnDuckRaceRandom, OnUserLeagueEnd, OnContestEnd)

// ---- Quest, season pass, big catch

void EventCommands::OnAddQuest(int amount) {
  QuestManager& quest = *QuestManager::I;
  // Tell returns nothing, so this both shows the message and leaves the method. The other commands
  // use the same short form.
  if (!quest.IsAvailable()) return Tell("No quest runs");
  quest.CheatAddCollectAmount(amount);
  Tell(Text::Format("{0} of {1} for the quest", quest.CollectAmount(), quest.GetQuestQuantity()));
}

void EventCommands::OnButtonResetQuestClick() {
  QuestManager::I->CheatResetQuest();
  Tell("The quest begins anew");
}

void EventCommands::Add10MissionPassScore() {
  MissionPassManager& pass = *MissionPassManager::I;
  if (!pass.IsShowInMain() || pass.IsFinished()) return Tell("No season pass runs, or all its steps are full");
  // The points go in one at a time, as ten calls of 1. OnAvailableChanged is then raised by hand,
  // so that whoever listens to it hears of the pass again, although it was available before as
  // well.
  for (int i = 0; i < 10; i++) pass.AddScoreHasSetScoreNumber(1);
  pass.FinishAnimMilestone();
  BaseDynamicEvent::OnAvailableChanged(pass.EventType(), true);
  Tell(Text::Format("Step {0} of the season pass", pass.CurrentMileStone()));
}

void EventCommands::OnClaimItemRush() {
  // The popup goes away first, whether or not there turns out to be something to claim.
  BaseMenu::Hide(EventCollectItemPopup::identifier);
  const GivenRewards given = EventCollectItemManager::I->Claim(EventCollectItemManager::eShow::Chest);
  if (given.IsEmpty()) Tell("There is nothing to claim in the Big Catch");
  else ClosePage();  // It would cover the chest.
}

// ---- Events that count won levels

static constexpr const char* NO_DUCK_RACE = "No duck race runs: begin one at home first";

// Tells all events that the player has won one more level, and has gathered ten things for each event in it.
void EventCommands::OnWinForEvents() {
  constexpr int GATHERED = 10;
  int told = 0;
  for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) {
    // Events that don't run are passed over, and aren't counted in the message either.
    if (!event->IsAvailable()) continue;
    // The count is remembered because the win is only pretended. If 3 things were gathered in the
    // level so far, the event sees 13 during the two calls below, and SetCollect puts back 3
    // afterwards. Without that, a level in progress would keep the ten extra.
    int before = LevelEventCollect::GetCollectAmount(event->EventType());
    // An event without a ball to gather gets no things, but is still told of the win. The things
    // must be added before OnPreWin and OnLevelWon, or these would not find them.
    if (event->GatheredBall() != BallStyle::None) LevelEventCollect::AddCollect(event->EventType(), GATHERED);
    event->OnPreWin();
    event->OnLevelWon(true);
    LevelEventCollect::SetCollect(event->EventType(), before);
    told++;
  }
  ShowHome();
  Tell(Text::Format("Told {0} events and offers", told));
}

// The server counts the levels that a team has won together, so they are sent to it.
void EventCommands::OnTeamScore() { AddTeamScore(10); }
// OnTeamScore starts this task and doesn't wait for it, so the tester reads the result only when
// the server has answered.
Task<> EventCommands::AddTeamScore(int levels) {
  std::vector<ScoreBodyDataAddInfo> infos;
  // Each running event gets an entry of its own with the full number of levels. If both run, one
  // post carries two entries of 10, not 5 for each.
  for (eDynamicEventType type : {eDynamicEventType::TeamChest, eDynamicEventType::TeamChestLeague})
    if (const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(type); event->IsAvailable())
      infos.push_back({event->EventInfo->GetOriginId(), NameOf(type), levels});
  if (infos.empty() || !TeamManager::IsInTeam()) {
    Tell("The player is in no team, or no team event runs");
    co_return;
  }
  bool isPosted = co_await OnlineManager::I->PostScore(0, infos);
  // Both managers are updated after the answer, not before it, and also when the server has
  // refused the levels.
  EventTeamChestManager::I->UpdateListConfigItem();
  TeamChestLeagueManager::I->UpdateConfigOnline();
  Tell(isPosted ? Text::Format("{0} more levels for the player's team", levels) : "The server did not take them");
}

void EventCommands::OnDuckRaceStep() {
  // Ducks can be moved only in a race that has started, so any other state ends here with a hint.
  // OnDuckRaceRandom keeps the same rule.
  if (DuckRaceManager::I->State() != DuckRaceEventState::Started) return Tell(NO_DUCK_RACE);
  DuckRaceManager::I->Test_AddPlayerRank(1);
  Tell("The player's duck is a level farther");
}
void EventCommands::OnDuckRaceRandom() {
  if (DuckRaceManager::I->State() != DuckRaceEventState::Started) return Tell(NO_DUCK_RACE);
  DuckRaceManager::I->Test_RandomRank();
  Tell("The other ducks are up to two levels farther");
}

// The league and the contest share this value, and their messages print it, so the text stays
// right if it changes.
static constexpr int SOON = 10;  // Seconds.
void EventCommands::OnUserLeagueEnd() {
  UserLeagueManager::I->CheatUserLeagueEnd(SOON);
  Tell(Text::Format("The league's race ends in {0} seconds", SOON));
}
void EventCommands::OnContestEnd() {
  WeeklyContestManager::I->ChestSetChestEndTime(SOON);
  Tell(Text::Format("The contest ends in {0} seconds", SOON));
}

// ---- Days

void EventCommands::OnUpdateDate() {
  // Each manager is asked only if it is available. The message is the same even if none of them
  // was.
  if (ChallengeManager::I->IsAvailable()) ChallengeManager::I->UpdateDate();
  if (OfferSuperSaleManager::I->IsAvailable()) OfferSuperSaleManager::I->UpdateDate();
  if (EventDailyAdsBonusManager::I->IsAvailable()) EventDailyAdsBonusManager::I->CheckAvailable();
  Tell("All days are counted anew");
}

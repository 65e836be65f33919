// CheatMenu.Events.cpp: the testers' commands for events and offers.
#include "tools/cheats/CheatMenu.h"

#include "engine/core/Text.h"
#include "events/challenge/ChallengeManager.h"
#include "events/contest/WeeklyContestManager.h"
#include "events/dailybonus/DailyBonusChangeManager.h"
#include "events/dailybonus/DailyBonusChangePopup.h"
#include "events/dailybonus/DailyBonusPopup.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/items/EventCollectItemManager.h"
#include "events/items/EventCollectItemPopup.h"
#include "events/missionpass/MissionPassManager.h"
#include "events/quest/QuestManager.h"
#include "events/teamchest/EventTeamChestManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BallStyle.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/eDynamicEventType.h"
#include "offers/dailyads/EventDailyAdsBonusManager.h"
#include "offers/purchasebonus/PurchaseBonusManager.h"
#include "offers/supersale/OfferSuperSaleManager.h"
#include "offers/welcomeback/OfferWelcomeBackPopup.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "social/league/UserLeagueManager.h"
#include "social/teamleague/TeamChestLeagueManager.h"

static bool IsBonusOpen() {
  return BaseMenu::IsShow(DailyBonusChangePopup::identifier) || BaseMenu::IsShow(DailyBonusPopup::identifier);
}

// ---- Quest, season pass, big catch

void CheatMenu::OnAddQuest(int amount) {
  QuestManager& quest = *QuestManager::I;
  if (!quest.IsAvailable()) return Tell("No quest runs");
  quest.CheatAddCollectAmount(amount);
  Tell(Text::Format("{0} of {1} for the quest", quest.CollectAmount(), quest.GetQuestQuantity()));
}

void CheatMenu::OnButtonResetQuestClick() {
  QuestManager::I->CheatResetQuest();
  Tell("The quest begins anew");
}

void CheatMenu::Add10MissionPassScore() {
  MissionPassManager& pass = *MissionPassManager::I;
  if (!pass.IsShowInMain() || pass.IsFinished()) return Tell("No season pass runs, or all its steps are full");
  for (int i = 0; i < 10; i++) pass.AddScoreHasSetScoreNumber(1);
  pass.FinishAnimMilestone();
  BaseDynamicEvent::OnAvailableChanged(pass.EventType(), true);
  Tell(Text::Format("Step {0} of the season pass", pass.CurrentMileStone()));
}

void CheatMenu::OnClaimItemRush() {
  BaseMenu::Hide(EventCollectItemPopup::identifier);
  EventCollectItemManager::I->Claim(EventCollectItemManager::eShow::Chest);
}

// ---- Events that count won levels

// Tells all events that the player has won one more level, and has gathered ten things for each event in it.
void CheatMenu::OnWinForEvents() {
  constexpr int GATHERED = 10;
  std::vector<std::string> names;
  for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) {
    if (!event->IsAvailable()) continue;
    int before = LevelEventCollect::GetCollectAmount(event->EventType());
    if (event->GatheredBall() != BallStyle::None) LevelEventCollect::AddCollect(event->EventType(), GATHERED);
    event->OnPreWin();
    event->OnLevelWon(true);
    LevelEventCollect::SetCollect(event->EventType(), before);
    names.push_back(NameOf(event->EventType()));
  }
  ShowHome();
  Tell(Text::Format("Told {0} events and offers", names.size()));
}

// The server counts the levels that a team has won together, so they are sent to it.
void CheatMenu::OnTeamScore() { AddTeamScore(10); }
Task<> CheatMenu::AddTeamScore(int levels) {
  std::vector<ScoreBodyDataAddInfo> infos;
  for (eDynamicEventType type : {eDynamicEventType::TeamChest, eDynamicEventType::TeamChestLeague})
    if (const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(type); event->IsAvailable())
      infos.push_back({event->EventInfo->GetOriginId(), NameOf(type), levels});
  if (infos.empty() || !TeamManager::IsInTeam()) {
    Tell("The player is in no team, or no team event runs");
    co_return;
  }
  bool isPosted = co_await OnlineManager::I->PostScore(0, infos);
  EventTeamChestManager::I->UpdateListConfigItem();
  TeamChestLeagueManager::I->UpdateConfigOnline();
  Tell(isPosted ? Text::Format("{0} more levels for the player's team", levels) : "The server did not take them");
}

void CheatMenu::OnDuckRaceStep() { DuckRaceManager::I->Test_AddPlayerRank(1); }
void CheatMenu::OnDuckRaceRandom() { DuckRaceManager::I->Test_RandomRank(); }

static constexpr int SOON = 10;  // Seconds.
void CheatMenu::OnUserLeagueEnd() {
  UserLeagueManager::I->CheatUserLeagueEnd(SOON);
  Tell("The league's race ends in 10 seconds");
}
void CheatMenu::OnContestEnd() {
  WeeklyContestManager::I->ChestSetChestEndTime(SOON);
  Tell("The contest ends in 10 seconds");
}

// ---- Gifts

void CheatMenu::OnWelcomeBack() {
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
  BaseMenu::Show(OfferWelcomeBackPopup::identifier);
}

void CheatMenu::OnPurchaseBonus() {
  PurchaseBonusManager::TestShowPurchaseBonusPopup();
  if (!PurchaseBonusManager::I->IsAvailable()) Tell("It runs on some days only, and for players who have bought something");
  else if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
}

void CheatMenu::OnDailyBonusChange() {
  if (IsBonusOpen()) return;
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
  DailyBonusChangeManager::I->ResetAllSetting();
  BaseMenu::Show(DailyBonusChangePopup::identifier);
}

void CheatMenu::OnAddDailyBonus() {
  GameData& player = *GameData::I;
  if (player.isMaxDailyBonus()) {
    player.ResetStatusReward();
    player.CheatAddDailyBonus();
    return OnDailyBonusChange();
  }
  if (player.GetStatusReward(player.DailyBonusIndex())) player.CheatAddDailyBonus();
  if (cheatGroup->ActiveSelf()) OnButtonShowCheatClick();
  if (!BaseMenu::IsShow(DailyBonusPopup::identifier)) BaseMenu::Show(DailyBonusPopup::identifier);
}

void CheatMenu::OnActiveEventDailyBonus() {
  constexpr int DAYS = 12;
  EventDailyAdsBonusManager::I->AddDay(DAYS);
  EventDailyAdsBonusManager::I->CheckAvailable();
  Tell("12 days later for the bonus by video");
}

void CheatMenu::OnEventDailyBonusAddIndex() {
  EventDailyAdsBonusManager& bonus = *EventDailyAdsBonusManager::I;
  bonus.saveData.indexData++;
  bonus.SetDataChanged();
  Tell(Text::Format("{0} rewards by video are open", bonus.indexData()));
}

// ---- Days

void CheatMenu::OnUpdateDate() {
  if (ChallengeManager::I->IsAvailable()) ChallengeManager::I->UpdateDate();
  if (OfferSuperSaleManager::I->IsAvailable()) OfferSuperSaleManager::I->UpdateDate();
  if (EventDailyAdsBonusManager::I->IsAvailable()) EventDailyAdsBonusManager::I->CheckAvailable();
  Tell("All days are counted anew");
}

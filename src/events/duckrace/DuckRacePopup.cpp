// DuckRacePopup.cpp: tells the player how the race stands.
#include "events/duckrace/DuckRacePopup.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/duckrace/DuckRaceInfoPopup.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/duckrace/DuckRaceTrack.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/InstantDuelRewardColumn.h"
#include "menus/rewards/RewardTurns.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"

// UpdateUI lets the other ducks catch up, draws the lanes, marks the scores as seen and picks the
// words for the race's outcome. The same outcome decides in OnPlay what the button does, so
// WordsFor and OnPlay must agree case by case. The popup keeps no race state of its own and asks
// DuckRaceManager each time. ShowFinish opens it after a level and waits until all that follows
// has closed.
FIELDS_OF(DuckRacePopup, RaceTrack, timeBoard, textInfo, txtStage, play, rewardColumn)
METHODS_OF(DuckRacePopup, OnPlay, OnInfo)
eDynamicEventType DuckRacePopup::eventType() const { return DuckRaceManager::TYPE; }

// ---- The race

using eOutcome = DuckRaceManager::eOutcome;

struct RaceWords {
  const char *info, *button;
};
static RaceWords WordsFor(const DuckRaceManager& race) {
  switch (race.Outcome()) {
    case eOutcome::Won: return {"DuckRace_EndWinInfo", "Claim_Name"};
    // The button promises another race only while there is time for one.
    case eOutcome::Lost: return {"DuckRace_EndInfo", race.HasTimeForRace() ? "DuckRaceAgain_Name" : "Continue_Name"};
    case eOutcome::RunOut: return {"DuckRaceRunOut_Name", "Continue_Name"};
    // An open race leaves the switch and gets the words at the end of the function.
    case eOutcome::Open: break;
  }
  return {"DuckRaceRules_Name", "Play_Name"};
}

// The event may end while the player looks on, or its tables change.
void DuckRacePopup::OnEventChanged(bool) {
  // When the event no longer runs, the popup keeps what it showed last.
  if (DuckRaceManager::I->IsRunning()) UpdateUI();
}
void DuckRacePopup::OnEnable() {
  EventPopup::OnEnable();
  Listen(GameData::OnDayPlayedChanged, &DuckRacePopup::UpdateUI);  // While a laptop was closed, the others have swum on.
}
void DuckRacePopup::OnNextWindow() { BaseMenu::Hide(identifier); }  // The race belonged to the last window.

void DuckRacePopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  UpdateUI();
}

// Shows how the race stands now. The ducks swim from where the player has seen them last.
void DuckRacePopup::UpdateUI() {
  DuckRaceManager& race = *DuckRaceManager::I;
  race.UpdateBotScore();
  ShowDucks(race);
  // This must come after ShowDucks, because each swim starts at the OldScore that the player saw
  // last.
  race.SetSeen();
  DuckRaceInfoPopup::ShowStage(*txtStage);
  race.ShowRaceTimeOn(*timeBoard);
  const RaceWords words = WordsFor(race);
  textInfo->SetTerm(words.info);
  play->GetInChildren<Label>()->SetTerm(words.button);
}

void DuckRacePopup::ShowDucks(const DuckRaceManager& race) {
  std::vector<BotPlayerData> players = race.Players();
  // The list is a local one, so the race keeps its own order. The partition is stable: the others
  // stay in the order that Players gave them.
  std::ranges::stable_partition(players, &BotPlayerData::IsPlayer);  // The player swims in the first lane.
  for (size_t i = 0; i < RaceTrack.size(); i++) {
    // Lanes without a player are hidden. With five lanes and four players, the fifth goes.
    RaceTrack[i]->SetActive(i < players.size());
    if (i < players.size()) RaceTrack[i]->SetData(players[i], race.GetMedalRankIndex(players[i].Id));
  }
  const auto hasMoved = [](const BotPlayerData& player) { return player.Score != player.OldScore; };
  // One sound serves all ducks, however many move. It waits as long as the tweens in
  // DuckRaceTrack::SetData, so that it starts with the swim.
  if (std::ranges::any_of(players, hasMoved))
    Tweens::DelayedCall(DuckRaceTrack::SECONDS_BEFORE_SWIM, Do(this, [] {
      CoreGameSoundExt::PlaySound("DuckRun");
    })).SetTarget(this);
}

void DuckRacePopup::HandleSafeChoice() {
  DuckRaceManager::I->EndLostRace();
  BaseMenu::Hide(identifier);
}

// ---- What the button does

static void TakeDuckPrize() {
  // The prize is taken from the race first; the chest then shows what was given, and its end leads
  // on to the next race.
  const GivenRewards given = DuckRaceManager::I->TakePrize();
  BaseChestRewardPopup::ShowGiven(given, {.chestType = DuckRacePopup::PRIZE_CHEST, .onEnd = &DuckRaceInfoPopup::ShowNext});
}

static void CloseRace(const Action<>& next) { BaseMenu::Hide(DuckRacePopup::identifier, {.onComplete = next}); }

void DuckRacePopup::OnPlay() {
  // A second tap while the popup closes would end a lost race again and start the next step twice.
  if (IsClosing()) return;
  switch (DuckRaceManager::I->Outcome()) {
    case eOutcome::Open: return CloseRace([] { Home::PlayNextLevel(); });
    // The prize is taken only when this popup has closed, because TakeDuckPrize runs on
    // completion. A lost race is ended at once, before the closing begins.
    case eOutcome::Won: return CloseRace(&TakeDuckPrize);
    case eOutcome::Lost:
    case eOutcome::RunOut: DuckRaceManager::I->EndLostRace(); return CloseRace(&DuckRaceInfoPopup::ShowNext);
  }
}

// ---- Other buttons, and the end of a level

void DuckRacePopup::OnInfo() {
  PopupDetour::Go(this, [] { BaseMenu::Show(DuckRaceInfoPopup::identifier); });
}

void DuckRacePopup::ShowPrize(int place, const Object* at) {
  std::vector<PrimitiveRewardInfo> prize = DuckRaceManager::I->GetPrize(place);
  // A place without a prize opens no column.
  if (prize.empty()) return;
  rewardColumn->SetUI(prize);
  rewardColumn->Show(at);
}

Task<bool> DuckRacePopup::ShowFinish() {
  if (!DuckRaceManager::I->TakeFinish()) co_return false;
  BaseMenu::Show(identifier);
  // The race may lead to a chest, to a detour through the info popup or to further rewards. The
  // wait ends only when none of them is left.
  co_await Until([] { return !CanvasManager::IsPopupShown() && !PopupDetour::IsAway() && !RewardTurns::I->IsShowing(); });
  co_return false;
}

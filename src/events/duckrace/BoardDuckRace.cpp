// BoardDuckRace.cpp: the standings of the duck race below the popups of levels.
#include "events/duckrace/BoardDuckRace.h"

#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/duckrace/DuckRacePopup.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/rankings/RankList.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"
#include "services/messages/RankingRecords.h"

// Shows the race as a short ranking under a level popup, or offers to start one. UpdateUI first
// lets the manager move the computed ducks, then fills the rows from a sorted copy of the players.
// The start button leads through a detour to the race's popup.
FIELDS_OF(BoardDuckRace, itemList, grStarted, grNotStarted, maskFill, text, start, timeBoard)
METHODS_OF(BoardDuckRace, OnStart)

bool BoardDuckRace::CanShow(const std::string& popup, bool) const {
  // A replayed older level doesn't show the board, as only new wins move the player's duck.
  const DuckRaceManager& race = *DuckRaceManager::I;
  const bool isNewestLevel = GameData::I->GetCurrentLevel() == GameData::I->MaxLevelPlayed();
  return race.IsShowInMain() && race.IsEventActive() && isNewestLevel && popup != "Popup/CompletePopup";
}

void BoardDuckRace::UpdateUI() {
  DuckRaceManager& race = *DuckRaceManager::I;
  // This has to come before the players are read, since it can change scores, arrivals and the
  // state of the race.
  race.UpdateBotScore();
  grStarted->SetActive(race.IsRunning());
  grNotStarted->SetActive(!race.IsRunning());
  text->SetTerm(race.HasTimeForRace() ? "DuckRaceText_Name" : "DuckRaceLate_Name");
  start->SetActive(race.HasTimeForRace());
  race.ShowRaceTimeOn(*timeBoard);
  // Sorting works on a copy because the saved order is that of the lanes.
  std::vector<BotPlayerData> players = race.Players();
  std::ranges::stable_sort(players, {}, [&race](const BotPlayerData& player) { return race.GetMedalRankIndex(player.Id); });
  for (size_t i = 0; i < itemList.size(); i++) {
    itemList[i]->SetActive(i < players.size());
    if (i >= players.size()) continue;
    LevelScoreInfo info;
    RankPlace shown = RankPlace::Of(players[i], int(i) + 1);
    info.username = shown.name;
    info.avatarId = shown.avatarId;
    itemList[i]->SetData(info, int(i), players[i].IsPlayer());
    itemList[i]->boardNumber->SetActive(race.BearsMedal(players[i].Id));
    itemList[i]->bestScoreText->SetText(std::to_string(players[i].Score) + "/" + std::to_string(DuckRaceManager::FINISH));
  }
  constexpr float FILL_PER_DUCK = 0.18f, FILL_BEFORE_FIRST = 0.05f;  // Parts of the picture.
  const auto hasArrived = [](const BotPlayerData& player) { return player.Score >= DuckRaceManager::FINISH; };
  const int arrived = int(std::ranges::count_if(players, hasArrived));
  // Three arrived ducks fill 3 * 0.18 + 0.05 = 0.59 of the picture.
  maskFill->SetFill(float(arrived) * FILL_PER_DUCK + FILL_BEFORE_FIRST);
}

void BoardDuckRace::OnStart() {
  PopupDetour::Go(GetInParents<BaseUIMenu>(), [] {
    DuckRaceManager::I->StartRace();
    // StartRace may refuse, for example when too little time is left, so the popup opens only if a
    // race really runs.
    if (DuckRaceManager::I->IsRunning()) BaseMenu::Show(DuckRacePopup::identifier);
  });
}

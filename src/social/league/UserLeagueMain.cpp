// UserLeagueMain.cpp: shows the league's button at home as the race stands.
#include "social/league/UserLeagueMain.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "social/league/UserLeagueManager.h"
#include "social/league/UserLeaguePopups.h"
#include "startup/GameManager.h"

// Draws the league's button at home and opens the league's popup when the button is pressed.
// UpdateUI fills it from the race whose result waits, or else from the running one, then has
// ShowRank write the place and the manager set the time. When the opponents score, OnBoardChanged
// refreshes the place alone.
FIELDS_OF(UserLeagueMain, icon, item, TextRank)
eDynamicEventType UserLeagueMain::eventType() const { return UserLeagueManager::TYPE; }

void UserLeagueMain::OnEnable() {
  ScoreMain::OnEnable();
  Listen(UserLeagueManager::OnBoardChanged, &UserLeagueMain::ShowRank);
}

// The button also stays for a result that waits, when the league itself has ended.
bool UserLeagueMain::CanShow() const { return UserLeagueManager::I->State() != eUserLeagueState::None && ScoreMain::CanShow(); }
int UserLeagueMain::Score() const { return UserLeagueManager::I->CurrentScore(); }
// StartNewEvent writes a fresh StartTime, so this text tells one race from the next.
std::string UserLeagueMain::Round() const { return std::to_string(UserLeagueManager::I->saveData.StartTime); }

void UserLeagueMain::ShowRank() {
  const UserLeagueManager& league = *UserLeagueManager::I;
  const bool isOver = league.HasResult();
  const int rank = isOver ? league.LastRank() : league.CurrentRank();
  // Without a waiting result, the place stays "--" until the player has joined the race.
  const bool hasPlace = isOver || league.saveData.IsJoinEvent;
  TextRank->SetText(hasPlace ? "#" + std::to_string(rank) : "--");
}

void UserLeagueMain::UpdateUI() {
  const UserLeagueManager& league = *UserLeagueManager::I;
  const bool isOver = league.HasResult();
  // Once a race has ended, CurrentLeague is already the league of the next race, so a result needs
  // LastLeague.
  const eLeagueType shownLeague = isOver ? league.saveData.LastLeague : league.saveData.CurrentLeague;
  icon->SetSprite(league.userLeagueAssetConfig->GetSpriteMedal(shownLeague));
  item->SetSprite(league.userLeagueAssetConfig->GetSpriteTarget(league.ShownEvent()));
  ShowRank();
  league.ShowTimeOfRace(*timeBoard);
  ScoreMain::UpdateUI();
}

void UserLeagueMain::OnButtonClicked() {
  ScoreMain::OnButtonClicked();
  if (GameManager::CheckNetwork()) UserLeaguePopup::Open();
}

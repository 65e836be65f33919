#include "social/league/UserLeagueMain.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"
#include "social/league/UserLeagueManager.h"
#include "social/league/UserLeaguePopups.h"
#include "startup/GameManager.h"

FIELDS_OF(UserLeagueMain, icon, item, TextRank)
eDynamicEventType UserLeagueMain::eventType() const { return UserLeagueManager::TYPE; }

void UserLeagueMain::OnEnable() {
  ScoreMain::OnEnable();
  Listen(UserLeagueManager::OnBoardChanged, &UserLeagueMain::ShowRank);
}

// A result waits here also when there are no more races.
bool UserLeagueMain::CanShow() const { return UserLeagueManager::I->State() != eUserLeagueState::None && ScoreMain::CanShow(); }
int UserLeagueMain::Score() const { return UserLeagueManager::I->CurrentScore(); }
std::string UserLeagueMain::Round() const { return std::to_string(UserLeagueManager::I->saveData.StartTime); }

void UserLeagueMain::ShowRank() {
  const UserLeagueManager& league = *UserLeagueManager::I;
  bool isOver = league.HasResult();
  int rank = isOver ? league.LastRank() : league.CurrentRank();
  TextRank->SetText(isOver || league.saveData.IsJoinEvent ? "#" + std::to_string(rank) : "--");
}

void UserLeagueMain::UpdateUI() {
  const UserLeagueManager& league = *UserLeagueManager::I;
  bool isOver = league.HasResult();
  icon->SetSprite(
      league.userLeagueAssetConfig->GetSpriteMedal(isOver ? league.saveData.LastLeague : league.saveData.CurrentLeague));
  item->SetSprite(league.userLeagueAssetConfig->GetSpriteTarget(league.ShownEvent()));
  ShowRank();
  if (isOver) timeBoard->SetFinished();
  else timeBoard->SetTimeOfStopwatch(league.EndTime());
  ScoreMain::UpdateUI();
}

void UserLeagueMain::OnButtonClicked() {
  ScoreMain::OnButtonClicked();
  if (GameManager::CheckNetwork()) UserLeaguePopup::Open();
}

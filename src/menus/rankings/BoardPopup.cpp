/*
 * Shows an event's board with a start page and a ranking, and settles the result when the event is
 * over. UpdateUI picks the page and stores in `isOver` what the popup last showed; later changes
 * are compared with that. The scores and places come from Board(), and RankList draws the rows.
 */
#include "menus/rankings/BoardPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/boards/BoardEvent.h"
#include "menus/eventbase/StreakNodeUIController.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/rankings/RankList.h"
#include "menus/rewards/BaseChestRewardPopup.h"

FIELDS_OF(BoardPopup, groupInfo, groupRanking, groupCongratulations, textResult, timeBoard, streakLine, ranks)

eDynamicEventType BoardPopup::eventType() const { return Board().EventType(); }

void BoardPopup::Awake() {
  ranks->prizesOf = [this](int rank) { return Board().GetListRewardConfigByRank(rank); };
  streakLine->UpdateStreakNodes(Board().WinStreak());
}

void BoardPopup::OnEnable() {
  EventPopup::OnEnable();
  // Redraws the rows without a new climb.
  Listen(Board().OnBoardChanged, &BoardPopup::ShowRows);
}

void BoardPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  Board().SetResultSeen();
  UpdateUI();
}

void BoardPopup::OnEventChanged(bool) {
  // `isOver` still holds the state at the last UpdateUI, so a change that doesn't end the event
  // leaves the page alone.
  const bool hasJustEnded = Board().IsOver() != isOver;
  if (!hasJustEnded) return;
  UpdateUI();
  ranks->ShowOwn();
}

bool BoardPopup::OpensOnBoard() const { return Board().Score() > 0; }

void BoardPopup::UpdateUI() {
  // If the event has ended, the other players have played on until its end, and all places are final.
  Board().UpdateBotScore();
  // Must be set before the pages are built, since ShowRows reads it.
  isOver = Board().IsOver();
  timeBoard->SetActive(!isOver);
  if (!isOver) Board().ShowTimeOn(*timeBoard);
  groupCongratulations->SetActive(isOver);
  streakLine->SetActive(!isOver);
  // A finished event always shows its ranking, even to a player without points.
  if (isOver || OpensOnBoard()) ShowRanking();
  else ShowStart();
}

void BoardPopup::ShowStart() {
  groupInfo->SetActive(true);
  groupRanking->SetActive(false);
  streakLine->UpdateStreakNodes(Board().WinStreak());
}

// The player's own row climbs from where the player saw it last to its present place.
void BoardPopup::ShowRanking() {
  groupInfo->SetActive(false);
  groupRanking->SetActive(true);
  // Both are read before the update below, which moves them on. If the player last saw place 5 and
  // now holds 3, the row climbs from 5 to 3.
  const int lastSeenRank = Board().PlayerRank(), lastSeenScore = Board().ShownScore();
  Board().UpdateCurrentPlayerScore();
  textResult->SetTerm("BoardResult_Name", {{"Rank", std::to_string(Board().PlayerRank())}});
  ShowRows();
  ranks->Climb(lastSeenRank, lastSeenScore, Do(this, [this] { streakLine->PlayAnimStreakChanged(Board().WinStreak()); }));
}

void BoardPopup::ShowRows() {
  // The start page has no rows to refresh; ShowRanking draws them when it opens.
  if (!groupRanking->ActiveSelf()) return;
  std::vector<RankPlace> places;
  for (const BotPlayerData& player : Board().ListPlayers()) {
    // The place follows from the order of the list: the first player gets 1.
    const int rank = int(places.size()) + 1;
    places.push_back(RankPlace::Of(player, rank, Board().GetChest(rank)));
  }
  ranks->isRunning = !isOver;
  ranks->isOwnFirst = true;
  ranks->Show(places);
}

// Switches between the two pages, but doesn't leave the ranking during a climb.
void BoardPopup::Turn() {
  if (groupInfo->ActiveSelf()) ShowRanking();
  else if (!ranks->IsClimbing()) ShowStart();
}

// A result that brings nothing is settled as the player closes it. Else the event's button would go on calling.
void BoardPopup::HandleSafeChoice() {
  // The popup can't be closed this way until the climb has ended.
  if (ranks->IsClimbing()) return;
  const bool isNothingWon = isOver && !Board().HasPrize();
  if (isNothingWon) ClaimResult();
  else BaseMenu::Hide(UIIdentifier);
}

const char* BoardPopup::ClaimTerm() const { return Board().HasPrize() ? "Claim_Name" : "Continue_Name"; }

void BoardPopup::ClaimResult() {
  BoardEvent* event = &Board();
  // Bound to the event and not to the popup, which has closed by then. For the same reason
  // Window() is read now and kept in the action.
  BaseMenu::Hide(UIIdentifier, {.onComplete = Do(event, [event, window = Window()] {
    const GivenRewards given = event->Claim(window);
    BaseChestRewardPopup::ShowGiven(given, {.chestType = event->GetChest(event->PlayerRank())});
  })});
}

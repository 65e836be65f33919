// BoardWeeks.h: how far players of a competition with a board get, over many weeks.
#pragma once
#include "liveops/EventFixture.h"

// The player's rank as the board shows it when the player looks.
template <class Board>
int RankOf(Board& board) {
  board.UpdateBotScore();
  board.UpdateCurrentPlayerScore();
  return board.PlayerRank();
}

// Plays the same week 25 times. Gives the ranks after each of its seven days, and those that the player finds on coming back long
// after the end; each from the best week to the worst.
template <class Board, class Day>
std::array<std::vector<int>, 8> RanksOfManyWeeks(Board& board, const DynamicEventInfo& window, Day playDay) {
  constexpr int WEEKS = 25;
  constexpr int64_t DAY = EventPlayer::DAY;
  std::array<std::vector<int>, 8> ranks;
  for (int week = 0; week < WEEKS; week++) {
    TimeOnline::UpdateServerTime(window.fromDate + 3600);
    board.saveData.listPlayers.clear();
    board.saveData.score = board.saveData.winStreak = 0;
    board.PrepareAvailable();
    for (int day = 0; day < 7; day++) {
      TimeOnline::UpdateServerTime(window.fromDate + day * DAY + 18 * 3600);
      playDay();
      ranks[size_t(day)].push_back(RankOf(board));
    }
    TimeOnline::UpdateServerTime(window.toDate + 20 * DAY);
    ranks[7].push_back(RankOf(board));
  }
  for (std::vector<int>& each : ranks) std::ranges::sort(each);
  return ranks;
}
inline int Middle(const std::vector<int>& ranks) { return ranks[ranks.size() / 2]; }

// The next window pays what the last one owes, and all begin anew.
template <class Board, class Begin>
void ExpectTheNextWindowPays(EventPlayer& player, Begin begin) {
  player.Save();
  player.now += 35 * EventPlayer::DAY;
  player.list.data.clear();
  begin();
  int coins = GameData::I->Coin();
  player.StartAgain();
  player.SignIn();
  EXPECT_TRUE(Board::I->IsAvailable());
  EXPECT_GT(GameData::I->Coin(), coins);
  EXPECT_EQ(Board::I->Score(), 0);
  EXPECT_EQ(Board::I->PlayerRank(), Board::BOTS + 1);
}

// TimedBattle.cpp: the course of a timed battle.
#include "events/showdown/TimedBattle.h"

#include "engine/core/Random.h"
#include "player/times/Lasting.h"

ENUM_NAMES(TimedBattle::eBattleStatus)

void TimedBattle::Begin(int64_t now) {
  constexpr int FEWEST_MOVES = 2, MOST_MOVES = 4;        // How many boosters the opponent uses.
  constexpr float FIRST_MOVE = 0.1f, LAST_MOVE = 0.95f;  // When they are used, as parts of the battle's time.
  const float length = float(configDurationBattle);
  battleStatus = eBattleStatus::InBattle;
  isReadyBattle = true;
  durationBattle = now + configDurationBattle;
  battleScore = userBot.Score = 0;
  rivalMoves.clear();
  const int moves = Random::Game().Range(FEWEST_MOVES, MOST_MOVES + 1);
  for (int i = 0; i < moves; i++)
    rivalMoves.push_back(now + int64_t(Random::Game().Range(length * FIRST_MOVE, length * LAST_MOVE)));
}

int64_t TimedBattle::BattleEnd(int64_t now) const { return Lasting::End(durationBattle, configDurationBattle, now); }

bool TimedBattle::PlayOn(int64_t now) {
  const int64_t delay = BattleEnd(now) - durationBattle;  // The opponent's moves are as late as the end.
  const auto isMade = [&](int64_t move) { return move + delay <= now; };
  const int movesMade = int(std::ranges::count_if(rivalMoves, isMade));
  if (movesMade <= userBot.Score) return false;  // Moves aren't taken back, even if the clock is.
  userBot.Score = movesMade;
  return true;
}

void TimedBattle::End(int64_t now) {
  battleStatus = eBattleStatus::EndBattle;
  durationResult = now;
  userBot.Score = int(rivalMoves.size());
}

void TimedBattle::BeginResult(int64_t now) {
  const bool isRunning = now < durationResult;
  if (!isRunning) durationResult = now + configDurationResult;
}

void TimedBattle::Clear(const BotPlayerData& nextOpponent) {
  battleStatus = eBattleStatus::None;
  isReadyBattle = false;
  battleScore = 0;
  userBot = nextOpponent;
}

void TimedBattle::GoOnAfter(int64_t pause) {
  if (battleStatus == eBattleStatus::EndBattle) durationResult += pause;
  if (battleStatus != eBattleStatus::InBattle) return;
  durationBattle += pause;
  for (int64_t& move : rivalMoves) move += pause;
}

// TimedBattle.h: what is saved of the timed battle, in which the player and a computed opponent compete in who uses one kind
// of booster more often, and its rules. EventInstantShowdownManager counts the boosters, and gives the prize.
//
//   None → Begin → InBattle → End → EndBattle → Clear → None
#pragma once
#include "config/BoosterType.h"
#include "liveops/boards/BotPlayerData.h"

// A part of the event's record, which lists these fields. Times are seconds on the stopwatch (TimeOnline::Stopwatch).
struct TimedBattle {
  NESTED_ENUM(eBattleStatus, None = -1, InBattle, EndBattle)
  eBattleStatus battleStatus = eBattleStatus::None;
  bool isReadyBattle = false;                                    // True from a battle's start until its result is cleared.
  int64_t durationBattle = -1, durationResult = -1;              // When the battle ends, and when its result does.
  int64_t configDurationBattle = -1, configDurationResult = -1;  // How many seconds each of them lasts.
  BoosterType targetBoosterType = BoosterType::None;
  int battleScore = 0;    // Boosters that the player has used in won levels.
  BotPlayerData userBot;  // The opponent; it has no name before there is one.
  // When the opponent uses a booster. These times are drawn at the start, so the opponent also plays while the game is
  // closed.
  std::vector<int64_t> rivalMoves;
  int lastBattleDay = -1;  // Only in records from before 26 December 2026. Today FreeAgain knows the day of the last battle.

  void Begin(int64_t now);
  // Lets the opponent play until now. True if the opponent has used another booster.
  [[nodiscard]] bool PlayOn(int64_t now);
  void End(int64_t now);
  // The player looks at the result. Its time begins now, since the battle mostly ends while the player is in a level.
  void BeginResult(int64_t now);
  void Clear(const BotPlayerData& nextOpponent);
  void GoOnAfter(int64_t pause);

  // When the battle ends. That is later than noted if the clock was found to be wrong: see Lasting.h.
  int64_t BattleEnd(int64_t now) const;
  bool IsWon() const { return battleScore >= 1 && battleScore >= userBot.Score; }
};

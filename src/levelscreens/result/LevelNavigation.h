// LevelNavigation.h: where the player goes from the end of a level: to the same level again, to the next one, or home.
//
// Events and offers show something on the way. Their managers hand in these shows when the game starts:
//
//   LevelNavigation::SetShow(eLevelEnd::PiggyBank, [] { return CRShowPiggyBank(); });  // a Task<bool>
//
// A show decides itself whether there is anything to see. It returns true if it has led the player away, so that nothing may
// follow it: the player has paid to go on in the level, or is on another screen. What it shows was saved before.
#pragma once
#include <functional>

#include "engine/core/Map.h"
#include "engine/routines/Routine.h"

// The places of the shows, in their order.
enum class eLevelEnd : int {
  // ---- Between a win and its result
  PiggyBank,
  ArcheryArenaReward,
  OtherWin,
  // ---- Before a loss is final, if the player has shots left
  ArcheryArenaQuit,
  OtherLoss,
  // ---- After the player has left the result of a win
  LevelClear,
  // ---- After the player has left GameoverPopup
  DontGiveUp,
  // ---- On the way home, if there is a network. The level is still loaded: a show that opens a menu calls CloseLevel first.
  LavaQuest,
  DuckRace  // also on the way to the next level
};

// Where the player wants to go from the result of a won level.
enum class eAfterWin { NextLevel, Home };

class LevelNavigation {
 public:
  static void SetShow(eLevelEnd place, std::function<Task<bool>()> show) { shows[place] = std::move(show); }
  // Hands in a show that has something to see only now and then. `isDue` tells beforehand whether it would open something now.
  static void SetShow(eLevelEnd place, std::function<Task<bool>()> show, std::function<bool()> isDue);
  // Runs the shows from one place to another. Returns true if one of them has led the player away.
  [[nodiscard]] static Task<bool> RunShows(eLevelEnd first, eLevelEnd last);
  [[nodiscard]] static Task<bool> RunShow(eLevelEnd place) { return RunShows(place, place); }

  // Closes the curtain when the player leaves a result. If this show comes next, the curtain stays open until the show is over.
  static void CloseCurtainBefore(eLevelEnd next);

  // ---- With the shows on the way
  static Task<> LeaveResult(eAfterWin goal);  // from the result of a win
  static Task<> LeaveGameover();
  static void BackToMain();  // home
  static void BackToMainAfterAd(const std::string& location);

  // ---- At once
  static void PlayAgain();  // begins the level with the number RollixController::LevelIndex
  static void PlayOnMap(int levelNumber);  // begins a level of the map, also from a challenge
  static void StopToPlay();  // ends this level, because another one begins
  static void CloseLevel();  // unloads the level, for a show that opens a menu

 private:
  static Task<> GoHome();
  static void Begin();
  static inline Map<eLevelEnd, std::function<Task<bool>()>> shows;
  static inline Map<eLevelEnd, std::function<bool()>> isDueAt;  // only of shows that have something to see now and then
};

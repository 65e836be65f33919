// ShowPopupController.h: leads the player on from the end of a level: popups after a win or a loss, then the next level or
// the home.
//
// Events and offers add popups of their own, here called shows. Their managers hand them in when the game starts:
//
//   ShowPopupController::SetShow(eLevelEnd::PiggyBank, [] { return CRShowPiggyBank(); });  // a Task<bool>
//
// A show decides itself whether there is anything to see. It returns true if nothing may follow it: the player has paid to
// go on in the level, or was led to another screen. What it shows was saved before.
#pragma once
#include <functional>

#include "engine/core/Map.h"
#include "framework/core/Singleton.h"
#include "gameplay/interface/WonLevel.h"
#include "player/PuzzleState.h"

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

class ShowPopupController : public Singleton<ShowPopupController> {
 public:
  // ---- In this level
  bool hasShowOutOfBallPopup = false, hasShowRevivePopup = false;  // Each offer comes once: more shots, and a revival.
  bool showLosePopup = false;  // The level is lost for good.
  bool isLossTold = false;  // A popup has already said what the player loses with this level.
  bool inShowTargetClear = false;  // The result waits for the end of a show: see Parade.
  bool isWinBooked = false;  // The win is saved.
  PuzzleState::ePlayingMode playedIn = PuzzleState::ePlayingMode::Normal;  // Stays until the next level begins, also at home.

  WonLevel won;  // the latest win

  static void SetShow(eLevelEnd place, std::function<Task<bool>()> show) { shows[place] = std::move(show); }
  // ---- The daily challenge and matches have screens of their own for their end
  static inline constinit Event<bool> OnChallengeEnd;  // Says whether the player has won.
  static inline constinit Event<> OnChallengeQuit;  // The player wants to leave a challenge.
  static inline constinit Event<bool> OnPvpEnd;  // Says whether the player has won the match.

  // ---- The level ends
  // The level is about to be lost. Offers the player a chance to go on, if that wasn't offered before. Otherwise the level
  // is lost for good, and this returns true.
  bool ShowLose();
  void ShowGameover(bool isLose);  // after a loss, or if the player quits
  Task<> ShowWin();  // saves the win, then shows its result

  // ---- The player goes on
  static Task<> LeaveResult(eAfterWin goal);  // from the result of a win
  static Task<> LeaveGameover();
  static void PlayAgain();  // begins the level with the number RollixController::LevelIndex
  static void PlayOnMap(int levelNumber);  // begins a level of the map, also from a challenge
  static void StopToPlay();  // ends this level, because another one begins
  static void BackToMain();  // goes home, after the shows on the way
  static void BackToMainAfterAd(const std::string& location);
  static void CloseLevel();  // unloads the level, for a show that opens a menu

  void Init();  // From now on this listens to the events of levels.
  void OnNewLevel();

 private:
  // Runs the shows from one place to another. Returns true if one of them says that nothing may follow.
  static Task<bool> RunShows(eLevelEnd first, eLevelEnd last);
  Task<> LoseAfterShows();
  void NoteLoss() const;
  void KeepWin();
  static Task<> GoHome();
  static void Begin();
  static inline Map<eLevelEnd, std::function<Task<bool>()>> shows;
  bool isListening = false;
};

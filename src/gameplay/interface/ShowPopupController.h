// ShowPopupController.h: what follows the end of a level: its popups, one after the other.
//
// Events and offers put theirs in between from their own files, when their manager wakes. Each decides for itself whether it has
// anything to show, and has booked it before:
//   ShowPopupController::SetShow(eLevelEnd::PiggyBank, [] { return CRShowPiggyBank(); });   // a Task<bool>
// It answers true when nothing may follow it: the player has paid to go on, or was led elsewhere.
#pragma once
#include <functional>

#include "engine/core/Map.h"
#include "framework/core/Singleton.h"
#include "gameplay/interface/WonLevel.h"
#include "player/PuzzleState.h"

// In their order.
enum class eLevelEnd : int {
  PiggyBank,
  ArcheryArenaReward,
  OtherWin,  // the last one between a win and its result
  ArcheryArenaQuit,
  OtherLoss,   // the last one before a loss is final, while there are shots left
  LevelClear,  // after "Next" and "Quit" of the result
  DontGiveUp,  // after "Quit" of GameoverPopup
  LavaQuest,   // on the way home, when there is a network
  DuckRace     // the same, and on the way to the next level.
               // Here the level still stands: who shows a menu of his own calls CloseLevel before
};

// Where the player wants to go from the result of a won level.
enum class eAfterWin { NextLevel, Home };

class ShowPopupController : public Singleton<ShowPopupController> {
 public:
  bool hasShowOutOfBallPopup = false, hasShowRevivePopup = false, showLosePopup = false;  // in this level
  bool isLossTold = false;  // the player gives the level up, and has seen what he loses with it
  bool inShowTargetClear = false;  // holds up the result: see Parade
  bool isWinBooked = false;  // the win of this level is saved
  PuzzleState::ePlayingMode playedIn =
      PuzzleState::ePlayingMode::Normal;  // until the next level begins, also when the player is back home
  WonLevel won;              // the last one

  static void SetShow(eLevelEnd place, std::function<Task<bool>()> show) { shows[place] = std::move(show); }
  // Levels of the daily challenge end in its own popups: was it won?
  static inline constinit Event<bool> OnChallengeEnd;
  static inline constinit Event<> OnChallengeQuit;     // the player wants to leave one, and is asked first
  static inline constinit Event<bool> OnPvpEnd;        // whoever began the match shows how it has ended

  // Offers to go on, once for each reason, else shows that the level is lost. True when it is lost.
  bool ShowLose();
  // Not lost: the player quits.
  void ShowGameover(bool isLose);
  // Books the win, then shows it.
  Task<> ShowWin();
  // The level in `LevelIndex`, from its start.
  static void PlayAgain();
  // One of the map, whatever is played now.
  static void PlayOnMap(int levelNumber);
  // Ends the level for another one, or for a second try of a lost one.
  static void StopToPlay();
  // Home, unless an event has its own place there.
  static void BackToMain();
  // From the result of a won level.
  static Task<> LeaveResult(eAfterWin goal);
  static Task<> LeaveGameover();
  // The level is over and its scene put away.
  static void CloseLevel();
  // The same, maybe after an ad.
  static void BackToMainAfterAd(const std::string& location);

  // Listens to the session from now on.
  void Init();
  void OnNewLevel();

 private:
  // True when one of them says that nothing must follow.
  static Task<bool> RunShows(eLevelEnd first, eLevelEnd last);
  Task<> LoseAfterShows();
  void NoteLoss() const;
  void KeepWin();  // as soon as the level is won: its closing show may be cut off by anything
  static Task<> GoHome();
  static void Begin();
  static inline Map<eLevelEnd, std::function<Task<bool>()>> shows;
  bool isListening = false;
};

// ShowPopupController.h: which popups follow the end of a level. After a loss the player may pay to go on; after a win the
// result is shown. LevelNavigation.h leads on from there, and also knows what events and offers show in between.
#pragma once
#include "framework/core/Singleton.h"
#include "levelscreens/result/ChanceToGoOn.h"
#include "levelscreens/result/LevelNavigation.h"
#include "player/levels/PuzzleState.h"

class ShowPopupController : public Singleton<ShowPopupController>, public LevelNavigation {
 public:
  // ---- In this level
  bool isLossTold = false;  // A popup has already said what the player loses with this level.
  bool inShowTargetClear = false;  // The result waits for the end of a show: see Parade.
  bool isWinBooked = false;  // The win is saved.
  // The kind of level. It stays until the next level begins, also at home.
  PuzzleState::ePlayingMode playedIn = PuzzleState::ePlayingMode::Normal;

  // ---- The daily challenge and matches have screens of their own for their end
  static inline constinit Event<bool> OnChallengeEnd;  // Says whether the player has won.
  static inline constinit Event<> OnChallengeQuit;  // The player wants to leave a challenge.
  static inline constinit Event<bool> OnPvpEnd;  // Says whether the player has won the match.

  // ---- The level ends
  // The level is about to be lost. Offers the player a chance to go on, if that wasn't offered before. Otherwise this returns
  // true. Then only the offer of an event can still save the level, such as the arena's.
  bool ShowLose();
  void ShowGameover(bool isLose);  // after a loss, or if the player quits
  Task<> ShowWin();  // saves the win, then shows its result

  void Init();  // From now on this listens to the events of levels.
  void OnNewLevel();

 private:
  Task<> LoseAfterShows();
  void NoteLoss() const;
  void KeepWin();
  ChanceToGoOn chance;
  bool isListening = false;
};

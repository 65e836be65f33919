// ShowPopupController.h: what follows the end of a level: its popups, one after the other.
//
// Events and offers put theirs in between from their own files, when their manager wakes. Each decides for itself whether it has
// anything to show, and has booked it before:
//   ShowPopupController::SetShow(eLevelEnd::PiggyBank, [] { return CRShowPiggyBank(); });
#pragma once
#include <functional>

#include "engine/core/Map.h"
#include "framework/core/Singleton.h"
#include "gameplay/interface/WonLevel.h"

// In their order.
enum class eLevelEnd : int {
  PiggyBank, ArcheryArenaReward, OtherWin,  // between a win and its result
  ArcheryArenaQuit, OtherLoss               // before a loss is final, while there are shots left
};

class ShowPopupController : public Singleton<ShowPopupController> {
 public:
  bool hasShowOutOfBallPopup = false, hasShowRevivePopup = false, showLosePopup = false;  // in this level
  bool inShowTargetClear = false;
  bool isWinBooked = false;  // the one of this level
  WonLevel won;              // the last one

  static void SetShow(eLevelEnd place, std::function<Task<>()> show) { shows[place] = std::move(show); }
  // Levels of the daily challenge end in its own popups: was it won?
  static inline constinit Event<bool> OnChallengeEnd;

  // Offers to go on, once for each reason, else shows that the level is lost. True when it is lost.
  bool ShowLose();
  // Not lost: the player quits.
  void ShowGameover(bool isLose);
  // Books the win, then shows it.
  Task<> ShowWin();
  // As soon as the level is won: its closing show may be cut off by anything.
  void KeepWin();

  // The level in `LevelIndex`, from its start.
  static void PlayAgain();
  static void BackToMain();
  // The same, maybe after an ad.
  static void BackToMainAfterAd(const std::string& location);

  // Listens to the session from now on.
  void Init();

 private:
  static Task<> RunShows(eLevelEnd first, eLevelEnd last);
  Task<> LoseAfterShows();
  static void ShowPvpResult(bool won);
  static inline Map<eLevelEnd, std::function<Task<>()>> shows;
};

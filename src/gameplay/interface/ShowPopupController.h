// ShowPopupController.h: what follows the end of a level: its popups, one after the other.
#pragma once
#include "framework/core/Singleton.h"
#include "gameplay/interface/WonLevel.h"

class ShowPopupController : public Singleton<ShowPopupController> {
 public:
  bool hasShowOutOfBallPopup = false, hasShowRevivePopup = false, showLosePopup = false;  // in this level
  bool inShowTargetClear = false;
  WonLevel won;  // the last one

  // Offers to go on, once for each reason, else shows that the level is lost. True when it is lost.
  bool ShowLose();
  // Not lost: the player quits.
  void ShowGameover(bool isLose);
  // Books the win, then shows it.
  Task<> ShowWin();

  // The level in `LevelIndex`, from its start.
  static void PlayAgain();
  static void BackToMain();
  // The same, maybe after an ad.
  static void PlayAgainAfterAd(const std::string& location);
  static void BackToMainAfterAd(const std::string& location);

  // Listens to the session from now on.
  void Init();
};

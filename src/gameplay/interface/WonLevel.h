// WonLevel.h: what a won level brings. It is booked and saved in one go, before any popup opens: popups only show it.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "engine/core/Event.h"

struct WonLevel {
  int index = 0;            // of the level, from 0
  int stars = 0, score = 0;
  int coins = 0;            // collected in it
  bool isFirst = false;     // it had never been won
  bool newBest = false;
  bool opensNext = false;   // it was the newest level
  std::vector<PrimitiveRewardInfo> chest;  // of the bar below the result, if it is full now; given with the win

  // The level that the session has just won.
  static WonLevel Book();
  // When it was booked before its closing show had ended: what the show has added.
  void BookMore();
  static inline constinit Event<int> OnMoreStars;  // so many, of the newest level; those of the win stand in GameManager::GetStar
  // So many levels fill the chest to which this level belongs: four the first one, eight each later one.
  static int ChestSteps(int index);
  // How full that chest is after the win of this level, from 0 to 1.
  static float ChestProgress(int index);

 private:
  static void Save();
  void BookResult();
  void OpenNext();
};

// WonLevel.h: gives the player everything that a won level brings, and saves it at once. The popups after that only show it.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/core/Event.h"

struct WonLevel {
  int index = 0;  // of the level, from 0
  int stars = 0, score = 0;
  int coins = 0;  // that the player has collected in the level
  bool isFirst = false;  // The player had never won this level before.
  bool newBest = false;  // The score is the player's best one in this level.
  bool opensNext = false;  // It was the player's newest level, so the next one opens.

  // ---- The chest on the result. Several wins fill it
  std::vector<PrimitiveRewardInfo> chest;  // what was in it, if this win has filled it
  int chestSteps = 8;  // So many levels fill it.
  float chestFillBefore = 0, chestFill = 0;  // how full it was before this win, and is now: from 0 to 1

  static const WonLevel& Latest();  // the last win that was booked
  // Gives and saves everything for the level that the player has just won.
  static void Book();
  // To be called after the level's closing show: gives the points, coins and stars that the show has added.
  static void BookMore();
  static inline constinit Event<int> OnMoreStars;  // The closing show has added so many stars, in the player's newest level.
  // So many levels fill the chest to which this level belongs: four the first one, eight each later one.
  static int ChestSteps(int index);
  // How full that chest is after the win of this level, from 0 to 1.
  static float ChestProgress(int index);

 private:
  static void Save();
  void TellEvents();
  void BookResult();
  void BookCoinsOfShow();
  void BookTown();
  void OpenNext();
  void OpenChest(const std::vector<PrimitiveRewardInfo>& newBoosters);
  void NoteChest();
};

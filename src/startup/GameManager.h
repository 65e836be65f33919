// GameManager.h: starts the game and holds what belongs to the whole run.
#pragma once
#include "framework/core/Singleton.h"

class GameManager : public SingletonMono<GameManager> {
  FIELDS(GameManager)
  static constexpr bool IsChina = false;    // the edition that sells for watched ads instead of money
  static constexpr bool IsPremium = false;  // the edition in which every player counts as a subscriber
  static constexpr bool UseCheat = false;   // helps for developers

  static inline bool IsFirstOpenGame = false;       // the very first run
  static inline bool IsDeleteAllSave = false;       // the player has asked for it: nothing may be written back
  static inline bool IsSyncDataFromCloud = false;   // a backup from the server is being taken over
  static inline int CurrentLevel = 0;               // number of the level being played, from 1

  // Without a network a popup says so, with `onCallback` for its end.
  static bool CheckNetwork(const Action<>& onSuccess = {}, const Action<>& onFail = {}, const Action<>& onCallback = {});

  // The normal level whose number stands in RollixController::LevelIndex.
  void StartGame(bool isAuto, float delayHideLoading);
  void StopGame(bool hasPlaySound);
  void UnloadIngameScene();
  // Of the present score: 1 to 3.
  int GetStar() const;

  bool hasShowNight = false;  // night mode is offered
  bool useDragonBallInPvp = false;
  int tryGunIndex = -1;  // a gun that is lent for a few levels; none below 1
  bool resetLevelChestWhenGetRewardLevelChest = true;  // each level chest counts from 0
  bool startAndEndLevelChestByServer = true;           // chests open and close at levels that the server tells
  bool startAndEndStarChestByServer = true;

 private:
  Routine CRStartLevel();
};

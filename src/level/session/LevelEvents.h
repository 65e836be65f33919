// LevelEvents.h: tells the rest of the game what happens in a level.
//
//   Listen(LevelEvents::OnWin, &Parade::OnWin);
//
// Listeners ask LevelStatus.h for the state of the level. The session and its parts raise most of these events.
#pragma once
#include "engine/core/Event.h"
#include "level/balls/BallColors.h"

class AdornmentSnowMan;
enum class BoosterType : int;
enum class ExtraPropType : int;

struct LevelEvents {
  // ---- From its file to its first shot
  static inline Event<> OnLevelPreLoad, OnConfigLoaded, OnLevelLoaded, OnReady, OnStartPushDone;

  // ---- Its end
  static inline Event<> OnPreLose;   // The level is lost. The popups that say so wait as long as a SpecialAction lives.
  static inline Event<> OnLossSeen;  // The player can now be offered to go on. OnLose comes if the level stays lost.
  static inline Event<> OnPreWin;
  static inline Event<> OnWinSure;   // Nothing can take the win away any more. OnWin comes after the closing show.
  static inline Event<> OnWin, OnLose, OnExit;
  static inline Event<> OnWinPVP, OnLosePVP;  // A match is decided. The player watches its end until OnEndLevel.
  static inline Event<> OnEndLevel, OnClearLevel;

  static inline Event<> OnScreenChanged;  // The screen has another shape. What mustn't cover the chains needs a new place.

  // ---- Shots, and what they hit
  static inline Event<> OnShoot, OnRemainShootChanged, OnGunPosChanged, OnGunAppear;
  static inline Event<int> OnAddMoreMove;
  static inline Event<> OnCollect, OnCollectCoin;
  static inline Event<BallStyle> OnCollect2;
  static inline Event<BallStyle> OnDestroyBall;  // A ball of a chain bursts, but not in the closing show.
  static inline Event<AdornmentSnowMan*> OnSubCollect;
  static inline Event<ExtraPropType> OnPropCreated;

  // ---- Time and danger
  static inline Event<> OnPvpTimeChanged, OnBugMoveDone;
  static inline Event<bool> OnTriggerDangerPoint, OnTriggerNearHole;  // True: on the computer's side of a match.

  // ---- Boosters
  static inline Event<BoosterType, bool> OnActiveBooster, OnProcessBooster;
  static inline Event<BoosterType> OnCancelBooster;
  static inline Event<bool, BoosterType, Vec3> OnBoosterActiveCompleted;
  static inline Event<> OnUseHammer;
  static inline Event<bool> OnHideBlackLayer, OnShowBlackLayer;
  static inline Event<bool, bool> OnUpdateLayer;
  static inline Event<float> OnBombActivationCounterChanged;  // how full the bomb's button is, from 0 to 1
};

// LevelEvents.h: what happens in a level, for who only listens.
//
//   Listen(LevelEvents::OnWin, &Parade::OnWin);
//
// How the level stands then, LevelStatus.h tells. The session raises most of them.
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
  static inline Event<> OnPreLose;   // before the popups of a loss. They wait while a SpecialAction lives
  static inline Event<> OnLossSeen;  // the player may now be offered to go on; OnLose comes when he has lost for good
  static inline Event<> OnPreWin;
  static inline Event<> OnWinSure;   // nothing can take the win away any more. OnWin comes after the closing show
  static inline Event<> OnWin, OnLose, OnExit;
  static inline Event<> OnWinPVP, OnLosePVP;  // a match is decided; its end is seen until OnEndLevel
  static inline Event<> OnEndLevel, OnClearLevel;

  static inline Event<> OnScreenChanged;  // it has another shape now: what keeps off the chains looks for its place anew

  // ---- Shots, and what they hit
  static inline Event<> OnShoot, OnRemainShootChanged, OnGunPosChanged, OnGunAppear;
  static inline Event<int> OnAddMoreMove;
  static inline Event<> OnCollect, OnCollectCoin;
  static inline Event<BallStyle> OnCollect2;
  static inline Event<BallStyle> OnDestroyBall;  // it leaves its chain; the closing show raises none
  static inline Event<AdornmentSnowMan*> OnSubCollect;
  static inline Event<ExtraPropType> OnPropCreated;

  // ---- Time and danger
  static inline Event<> OnPvpTimeChanged, OnBugMoveDone;
  static inline Event<bool> OnTriggerDangerPoint, OnTriggerNearHole;  // is it the bot's path?

  // ---- Boosters
  static inline Event<BoosterType, bool> OnActiveBooster, OnProcessBooster;
  static inline Event<BoosterType> OnCancelBooster;
  static inline Event<bool, BoosterType, Vec3> OnBoosterActiveCompleted;
  static inline Event<> OnUseHammer;
  static inline Event<bool> OnHideBlackLayer, OnShowBlackLayer;
  static inline Event<bool, bool> OnUpdateLayer;
  static inline Event<float> OnBombActivationCounterChanged;  // 0 to 1
};

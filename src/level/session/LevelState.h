// LevelState.h: the state of a running level. Loading a level makes it anew, so nothing remains of the one before. It is a
// part of the session, RollixController. Most callers need only what stands in LevelStatus.h.
#pragma once
#include "level/balls/BallColors.h"
#include "level/chain/ChainBalls.h"
#include "level/config/LevelConfig.h"
#include "level/session/CollectGoal.h"
#include "level/session/LevelStatus.h"
#include "level/session/LevelStop.h"

class AdornmentSnowMan;
class BaseGun;
class EndGate;
class PathController;
class StartGateController;
enum class ScoreTextType : int;
struct ThemeConfig;

// A floating score text that waits for the in-level menu.
struct ScoreTextInfo {
  ScoreTextType Type{};  // a number
  std::string Text;
  Vec2 Position;
  bool IsUseBooster = false;
  bool isBot = false;
};

struct LevelState : LevelStatus, ChainBalls {
  MapStyle mapStyle = MapStyle::Beach1;
  std::shared_ptr<ThemeConfig> theme;
  bool IsLevelBonus = false;  // The gun is a gold miner's.
  bool ignoreHole = false;  // The hole only swallows balls, and nothing is lost there.
  bool isWaitBoss = false, isGunRotating = false, IsEnergyBoosterSpawning = false;  // Play begins after these.
  bool isAutoPlay = false, isSnowStorm = false;
  bool isPreview = false;    // Everything is built, and nothing starts.
  float delayCheckLose = 0;  // For so many seconds a chain at the hole isn't lost yet.
  float PlayTime = 0;        // seconds

  // ---- Shots, score and targets
  int OpponentRemainShoot = 0;
  int Score = 0;
  int scoreOfWin = 0;  // the score that the closing show reaches at least. A player who skips the show gets just this.
  std::vector<int> StarScore;
  int ComboCount = 0, FailShotCount = 0;
  bool ShotFailed = false;  // The last shot has hit nothing that it could break or match.
  float aceClearScoreFactor = 0.25f;
  std::vector<ScoreTextInfo> scoreTextQueue;
  TargetType targetType = TargetType::ClearAll;
  int targetAmount = 0;
  int collectedAmount = 0;  // It falls by 1 with each boss that dies.
  CollectGoal targetCollectDict, opponentTargetCollectDict;  // of the player, and of the computer in a match
  CollectGoal& CollectGoalOf(bool isBot) { return isBot ? opponentTargetCollectDict : targetCollectDict; }
  const CollectGoal& CollectGoalOf(bool isBot) const { return isBot ? opponentTargetCollectDict : targetCollectDict; }
  std::vector<Ref<AdornmentSnowMan>> listCollectAdorments;
  Vec3 CollectPosition;  // where collected things fly to

  // ---- Guns and gates
  std::vector<Ref<Object>> gunHolders;  // one for each place of a gun
  Ref<::BaseGun> BaseGun, AlternateGun, OpponentGun;
  Ref<EndGate> endGate;
  std::vector<Ref<EndGate>> endGateList;
  std::vector<Ref<StartGateController>> startGateList;

  // ---- Boosters, powers and matches
  bool IsEnabledPowerByCombo = false;
  bool IsPvPResultEqual = false;
  Ref<::BaseGun> winner;  // the gun that has won the level or match; none after a draw

  // ---- For LevelScore.h
  float scoreFactor = 1;  // of what a match adds to the counter of bombs
  float coinFarthestDistance = 1;
};

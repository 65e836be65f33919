// LevelState.h: the state of a running level. Loading a level makes it anew, so nothing remains of the one before.
// Private is what only the session reads and writes.
// What most callers ask stands in LevelStatus.h.
#pragma once
#include "gameplay/balls/BallColors.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStatus.h"
#include "gameplay/session/LevelStop.h"

class AdornmentSnowMan;
class BaseGun;
class EndGate;
class PathController;
class StartGateController;
enum class ScoreTextType : int;
struct ThemeConfig;

// Progress of one thing to collect.
struct TargetInfo {
  int amount = 0;
  int current = 0;  // may grow past the amount
  bool Done() const { return current >= amount; }
};

// A floating score text that waits for the in-level menu.
struct ScoreTextInfo {
  ScoreTextType Type{};  // a number
  std::string Text;
  Vec2 Position;
  bool IsUseBooster = false;
  bool isBot = false;
};

struct LevelState : LevelStatus {
  MapStyle mapStyle = MapStyle::Beach1;
  std::shared_ptr<ThemeConfig> theme;
  bool IsLevelBonus = false;          // a miner's
  bool ignoreHole = false;
  bool isWaitBoss = false, isGunRotating = false, IsEnergyBoosterSpawning = false;  // play waits for these
  bool isAutoPlay = false, isSnowStorm = false;
  bool isPreview = false;             // everything is built, and nothing starts
  float delayCheckLose = 0;
  bool isRetry = false;               // begun right after a loss: its boss is not introduced again. Set before loading
  float PlayTime = 0;

  // ---- Shots, score and targets
  int OpponentRemainShoot = 0;
  int Score = 0;
  int scoreOfWin = 0;                 // the score after the whole closing show: also for who skips it
  std::vector<int> StarScore;
  int ComboCount = 0, FailShotCount = 0;
  bool ShotFailed = false;
  float aceClearScoreFactor = 0.25f;
  std::vector<ScoreTextInfo> scoreTextQueue;
  TargetType targetType = TargetType::ClearAll;
  int targetAmount = 0;
  Map<BallStyle, TargetInfo> targetCollectDict, opponentTargetCollectDict;
  std::vector<Ref<AdornmentSnowMan>> listCollectAdorments;
  Vec3 CollectPosition;               // where collected things fly to

  // ---- Paths and guns
  std::vector<Ref<PathController>> curveControllers;
  std::vector<Ref<Object>> gunHolders;  // one for each place of a gun
  Ref<::BaseGun> BaseGun, AlternateGun, OpponentGun;
  Ref<EndGate> endGate;
  std::vector<Ref<EndGate>> endGateList;
  std::vector<Ref<StartGateController>> startGateList;

  // ---- Boosters, powers and matches
  bool IsEnabledPowerByCombo = false;
  bool IsPvPResultEqual = false;
  Ref<::BaseGun> winner;              // of a match that has ended; none after a draw

 private:
  friend class RollixController;
  bool IsSkipEndgameStep = false, isPlayedGunAnimStart = false;
  bool isNearHoleWarning = false;
  float sinceHeartbeat = 0;
  float groundOffset = 0;             // of the background, upward
  int collectedAmount = 0;
  float scoreFactor = 1;
  float coinFarthestDistance = 1;
  std::vector<ExtraPropInfo> extraProps;  // tokens that may come
  int powerUpCount = 0;
  float lastPowerUpDistancePercent = 0, powerUpChance = 1;
  double lastPowerUpSpawnTime = 0;
};

// RollixController.h: the one owner of a running level: its record, its state (LevelStatus.h, LevelState.h), and the events
// by which everything else learns what happens (LevelEvents.h). One .cpp for each job:
//
//   .Levels   where level files come from            .Load     a record becomes a running level
//   .Targets  goals and collecting                   .Score    score and combos
//   .Result   after each shot: won, lost or go on    .Revive   a lost level goes on
//   .EndShow  between the last match and the result  .Props, .Queries
//
// Beside it, each with a state of its own: LevelClock, LevelBoosters, LevelColors.
#pragma once
#include "engine/animation/Ease.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/CoreGameLayer.h"
#include "gameplay/session/LevelState.h"

class BallController;
class Camera;
class Sprite;
class SpriteRenderer;
struct CastHit;
enum class BallStyle : int;
enum class BoosterType : int;
enum class ExtraPropType : int;

class RollixController : public SingletonMono<RollixController>, public LevelState {
  FIELDS(RollixController)
  // ---- Tuning, set in the scene
  float ballSize = 0.45f;             // a ball's diameter, and its length on the path
  float ballHalfSize = 0.225f;
  Vec2 matchDelayRange = {0.05f, 0.11f};  // seconds until a ball of a match bursts
  float stoneSpeedScale = 1;
  float scaleSpeed = 1;               // of all chains
  float defaultPushSpeed = 6;         // of the opening push
  float gapClearScoreFactor = 0.1f;
  static constexpr float COMBO_FACTOR = 0.02f;
  static constexpr int SKIP_COINS = 2;  // who skips the closing show gets these
  Ref<SpriteRenderer> background;
  Ref<Object> ScreenBorder;
  uint32_t ballMask = 1u << LAYER_BALL;
  uint32_t ballAndObstacleMask = 1u << LAYER_BALL | 1u << LAYER_OBSTACLE | 1u << LAYER_BOSS | 1u << LAYER_HEAD;

  // ---- Derived from the tuning
  float ballSizeNear = 0.55f;         // closer ones touch
  float ballSizeUpdateGroup = 0.5f;   // closer ones are one group
  float defaultCameraSize = 4.8f;

  // ---- The level
  bool IsUseAlternateLevel = false;  // downloaded levels go before the built-in ones
  bool IsUseAlternatePvp = false;    // the same for duels, which have a pack of their own
  bool IsLoadRemoteLevel = false, IsPlayFromEditor = false;
  static inline std::string NormalLevelPath;  // the folder of normal levels; testers choose others
  bool hasShowBackgroundGalaxy = false, isSpaceQuest = false;

  static inline Ref<Camera> MainCamera;
  static inline Map<BallStyle, Ref<Object>> CollectPosDict, OpponentCollectPosDict;

  void Awake() override;
  void OnEnable() override;
  void Start() override;
  void Update() override;

  // Tours call these by name, which finds only methods of this class itself.
  bool IsWin() const { return LevelStatus::IsWin(); }
  bool IsLose() const { return LevelStatus::IsLose(); }

  void Advance(eLevelPhase to) { phase = std::max(phase, to); }  // told by what has ended the phase before
  bool IsShowSkipped() const { return IsSkipEndgameStep; }       // balls that have not burst by then stay
  void SetExit();                                                // the player quits: nothing is won or lost any more

  // The camera shows the level's whole width, whatever shape the window has, and for a moment so much more above and below. Nobody
  // else writes its size.
  void FitCamera();
  void SetCameraRoom(float units);
  float CameraRoom() const { return cameraRoom; }
  // Half the height of what is seen, without that.
  float FittedSize() const { return defaultCameraSize * levelConfig->cameraScale; }

  ::BaseGun* CurrentGun() const;
  void SetEndLevel();
  void OnScrolled();
  float Danger() const;  // of the chain that is worst off: see PathController. Also less than 0 while nobody plays
  int GetBossTime() const { return levelConfig ? levelConfig->levelBossTime : 0; }
  std::vector<BoosterType> GetListPowers() const;
  MapStyle GetCurrentMapStyle() const { return mapStyle; }
  // The number of the level that was last loaded for play, kept in the preferences.
  int levelIndex() const;
  void SetlevelIndex(int index);

  // ---- .Levels
  void ResetLastLoadPath();
  std::shared_ptr<LevelConfig> GetLevelConfig(int level);
  int DifficultyOf(int level);
  void LoadConfig(int level);
  bool ReadConfigFromSavePath(int level);
  bool IsLevelExist(const std::string& folderPath, int level) const;
  void LoadConfigFromFile(int level);

  // ---- .Load
  void LoadLevel(int level, ::LevelMode mode, std::shared_ptr<LevelConfig> config = nullptr);
  void ClearLevel();
  PathController* AddNewPath(int pathIndex);
  int GetGunIndex() const;
  Routine CRShowGun();
  void CheckStartSlideGun();
  Res<Sprite> GetMapItemSprite(const std::string& spriteName);

  // ---- .Targets
  void InitTarget();
  void Collect(BallStyle ballStyle, BallStyle clearStyle, Vec3 position, bool isBot);
  void CollectCoin(Vec3 position);
  void CollectCoinAnimation(Vec3 startPos, Action<> onComplete);
  bool IsCollectDictHasTarget(BallStyle style, bool isBot) const;
  std::vector<BallStyle> GetTargetCollectStyles() const;
  int GetTextTargetCollectLeft() const;

  // ---- .Result
  void CheckResult(bool isBot);
  // Is there nothing left to do? The win still waits for what flies.
  bool IsGoalReached(bool isBot) const;
  bool IsDecided() const { return IsGoalReached(false) || (IsPvp() && IsGoalReached(true)); }
  void StopCrCheckResult(bool isBot);
  // In a match `isBot` says whose win or loss it is: true for the computer's player. Who knows the winner's gun calls EndMatch.
  void SetWin(bool isBot = false);
  void SetWinWithWait(bool isBot = false);  // as soon as all has settled
  void CheatWin();
  void SetGameover(eLoseReason loseReason, bool isBot = false);
  void EndMatch(const ::BaseGun* by, eLoseReason loseReason = eLoseReason::None);  // `by`: the winner's gun, or none for a draw
  bool HasWonMatch() const;
  Routine CheckGameoverOnHeadReachTheHole(PathController* path);
  bool IsHitHole() const;  // a chain is at its mouth, or was when the level was lost
  Routine CRWaitForMatchFx();
  void OnBossDie() { collectedAmount--; }
  void CheckStartPushDone();
  // Is a chain still resolving: a shot in flight or on its way in, or a pulled group that may match?
  bool IsCurveOnCombo() const;
  void UpdatePlayStreakOnWin();
  void UpdatePlayStreakOnLose();
  void ShowPopupWhenLose();

  // ---- .Score
  void AddScoreWithText(bool isBot, int score, Vec3 position, ScoreTextType scoreType, ScoreTextType subType, int subCount);
  void AddScoreOnMatch(bool isBot, int score, int strikeCount, Vec3 position);
  void HandleBoosterActiveCompleted(bool isBot, BoosterType skill, Vec3 position);
  float GetBombActivationPointByCombo(int matchCount, int chainCount) const;
  void GetCoinFarthestCollectDistance(const std::vector<BallController*>& balls);
  float CoinFarthestDistance() const { return coinFarthestDistance; }

  // ---- .Revive
  void Revive();
  void ContinuePlayWhenOutOfBall(int addBallNumber);

  // ---- .EndShow
  // A tap ends the show, for a bonus of coins.
  void SkipStepEndGame();
  int GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const;
  static int GetConvertAmount(int balls);  // how many of those left become powers
  int ScoreOfShow() const;  // what the balls that are left now bring
  int FinalScore() const { return std::max(Score, scoreOfWin); }
  BallStyle GetConvertType(const std::vector<BoosterType>& powers) const;
  // A closing show that no level uses yet: each chain bursts from its tail on, and its bug runs to the hole for points.
  Routine ClearPathBallsOnWin();

  // ---- .Props: tokens that come onto the chains while the level runs
  float GetDistanceThresholdByPowerUpCount() const;
  float GetPowerUpChance() const { return powerUpChance; }
  int GetExtraPropSpawnCount() const;
  std::vector<BallController*> GetListBallForProp() const;  // that could take one
  void SpawnPropOnBall(BallController* ball, const ExtraPropInfo& info);

  // ---- .Queries: balls of all chains, each from its head on
  using BallsByAngle = std::vector<std::pair<int, std::vector<BallController*>>>;
  std::vector<BallController*> GetAllBalls() const;
  std::vector<BallController*> GetAllShowingBalls() const;  // that have come out of the start
  std::vector<BallController*> GetColorBalls() const;  // with diamonds
  std::vector<BallController*> GetNormalBalls() const;  // colours without a cover
  std::vector<Vec3> GetAllActiveBallPositions() const;
  bool IsInSight(Vec2 place) const;
  // The head, and wherever a new style begins.
  std::vector<BallController*> GetAllDifferenceList() const;
  std::vector<BallController*> GetDifferenceListOnPath(const PathController* path) const;
  // Runs of touching balls of one colour; some may be empty. The first ball of a path at distance `min` or less is its last.
  std::vector<std::vector<BallController*>> GetConnectBallsList(float min, bool includeHiddenBall, bool checkNormalBallOnly) const;
  // False for what shots pass: hidden balls, and a head that is dazed or ducks.
  static bool CanBeHit(const Object* thing);
  // What a shot from there meets first.
  CastHit FirstHit(Vec2 from, Vec2 direction, float reach) const;
  // What a gun at this place can hit.
  std::vector<BallController*> GetBallsInReach(Vec3 centerPosition) const;
  BallsByAngle GetMatchDict(BallStyle ballStyle, Vec3 centerPosition, bool isOrdered) const;  // runs of this colour
  BallsByAngle GetPriorityDict(Vec3 centerPosition) const;  // grass and sand
  BallsByAngle GetCoinDict(Vec3 centerPosition) const;  // coins and power balls

 private:
  void ForgetChecks() const;
  bool ShouldCreateRandomPowerUp();
  Routine RandomProp();
  void Build(int level);
  void Begin();
  void InitDeco();
  void PlaceHolders();
  void AddMapItem(int index);
  void LoadBoss();
  void PlaceGuns();
  void HandleLevelTryCount();
  void GetValueFromRemoteConfig();
  Routine CRLoadLevel();
  Routine CRStart();
  void GoOn();
  bool IsShotSettled() const;
  bool IsSettledInSight() const;
  void Judge(bool isBot);
  Routine CheckAfterShoot(bool isBot);
  Routine CRSetWinWithWait(bool isBot);
  Routine DelayWin(float delay);
  void StartClosingShow(float delay);
  Routine CRWin(float delay);
  Routine CRLose();
  void EndPvp();
  Routine CRPvpEnd();
  std::vector<BoosterType> PowersOfShow() const;
  Routine ConvertBallToPowersEndGame();
  Routine WinClearHeadAndTail();
  Routine CRSweep(Ref<PathController> path);
  Routine CRWaitAfterConvert(float duration);
  std::vector<Ref<BallController>> BallsToConvert() const;
  void ConvertToPower(BallController* ball, BallStyle power);
  bool BurstPowers();
  void ClearChain(PathController* path);
  Routine CRMoveBugBallEndGame(Ref<PathController> path, float time);
  Routine CRSpawnScoreTextEndGame(Ref<PathController> path, float time);
  Routine SpawnExplosiveEndGame(float delay, Vec3 position);
  void ShootFromEye(int eye, Object* target, float delay, float seconds, Action<> arrived);
  bool HasBug(const PathController* path) const;
  void ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound);
  Routine DelayEnableShootAfterRevive();
  Routine WattingContinuePlay(float delay);
  void UpdateWarningSpeed(float seconds);
  void QuietLoops();
  void FitScreen();
  void CoverScreen();

  // ---- Tuning, set in the scene
  float bugEndInterval = 1 / 15.0f;
  float startCamAnimSizeBegin = 5.4f, startCamZoomDuration = 0.5f;
  eEase startCamZoomEase = eEase::Linear;
  bool showAllPower = false;

  std::string lastLoadPath;
  RoutineHandle crCheckResult, crCheckResultBot, crSetWinWithWait;
  float authoredCameraSize = 4.8f, fittedAspect = 0, cameraRoom = 0;
  bool isScreenNew = false;
  enum class eLoops : int { Heard, Over, Covered } loops = eLoops::Heard;  // see QuietLoops
};

inline RollixController* Session() { return RollixController::I; }

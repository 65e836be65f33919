// RollixController.h: the one owner of a running level, which is called a session. It has the level's record and its state
// (LevelStatus.h, LevelState.h), decides when the level is won or lost, and raises the events by which everything else learns what
// happens (LevelEvents.h). Each of its jobs has a .cpp file:
//
//   .Levels    where level files come from            .Load     a record becomes a running level
//   .Targets   goals and collecting                   .Score    score and combos
//   .Result    after each shot: won, lost or go on    .Revive   a lost level goes on
//   .Queries   which balls are on the chains          .EndShow  a closing show that no level uses yet
//
// Parts of it are classes of their own: ClosingShow, LevelScreen, LevelSounds and TokenFeed. Beside it stand LevelClock, LevelBoosters
// and LevelColors.
#pragma once
#include "engine/animation/Ease.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/ClosingShow.h"
#include "gameplay/session/CoreGameLayer.h"
#include "gameplay/session/LevelScreen.h"
#include "gameplay/session/LevelSounds.h"
#include "gameplay/session/LevelState.h"
#include "gameplay/session/TokenFeed.h"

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
  float ballSize = 0.45f;  // a ball's diameter, and its length on the path
  float ballHalfSize = 0.225f;
  Vec2 matchDelayRange = {0.05f, 0.11f};  // seconds until a ball of a match bursts
  float stoneSpeedScale = 1;
  float scaleSpeed = 1;  // of all chains
  float defaultPushSpeed = 6;  // of the opening push
  float gapClearScoreFactor = 0.1f;
  static constexpr float COMBO_FACTOR = 0.02f;
  static constexpr int SKIP_COINS = 2;  // for a player who skips the closing show
  Ref<SpriteRenderer> background;
  Ref<Object> ScreenBorder;
  uint32_t ballMask = 1u << LAYER_BALL;
  uint32_t ballAndObstacleMask = 1u << LAYER_BALL | 1u << LAYER_OBSTACLE | 1u << LAYER_BOSS | 1u << LAYER_HEAD;

  // ---- Derived from the tuning
  float ballSizeNear = 0.55f;  // closer ones touch
  float ballSizeUpdateGroup = 0.5f;  // closer ones are one group

  // ---- The level
  bool IsUseAlternateLevel = false;  // Downloaded levels take the place of built-in ones.
  bool IsUseAlternatePvp = false;  // The same for matches, which have a pack of their own.
  bool IsLoadRemoteLevel = false, IsPlayFromEditor = false;
  static inline std::string NormalLevelPath;  // the folder of normal levels; testers choose others
  bool hasShowBackgroundGalaxy = false, isSpaceQuest = false;

  static inline Ref<Camera> MainCamera;
  static inline Map<BallStyle, Ref<Object>> CollectPosDict, OpponentCollectPosDict;

  void Awake() override;
  void OnEnable() override;
  void Start() override;
  void Update() override;

  // Tours call these by name. That finds only methods of this class, not those of LevelStatus.
  bool IsWin() const { return LevelStatus::IsWin(); }
  bool IsLose() const { return LevelStatus::IsLose(); }

  // The level has come to this phase. It never goes back to an earlier one.
  void Advance(eLevelPhase to) { phase = std::max(phase, to); }
  void SetExit();  // The player quits: nothing is won or lost any more.

  // ---- The camera: see LevelScreen.h. Nobody else writes its size
  void FitCamera() { screen.FitCamera(); }
  void SetCameraRoom(float units) { screen.SetRoom(units); }
  float CameraRoom() const { return screen.Room(); }
  float FittedSize() const { return screen.FittedSize(); }

  ::BaseGun* CurrentGun() const;  // the player's; with a power that brings its own gun, that one
  void SetEndLevel();  // tells all listeners that play is over
  void OnScrolled();  // A chain has begun to move.
  // That of the player's chain which is nearest to its hole: see PathController. Less than 0 also while nobody plays.
  float Danger() const;
  int GetBossTime() const { return levelConfig ? levelConfig->levelBossTime : 0; }
  std::vector<BoosterType> GetListPowers() const;
  MapStyle GetCurrentMapStyle() const { return mapStyle; }
  // The number of the level that was last loaded for play, kept in the preferences.
  int levelIndex() const;
  void SetlevelIndex(int index);

  // ---- .Levels. A `level` is an index, counted from 0
  void ResetLastLoadPath();  // The next level is read from its file even if it is the same one.
  std::shared_ptr<LevelConfig> GetLevelConfig(int level);
  int DifficultyOf(int level);
  void LoadConfig(int level);
  bool ReadConfigFromSavePath(int level);
  bool IsLevelExist(const std::string& folderPath, int level) const;
  void LoadConfigFromFile(int level);

  // ---- .Load
  // Builds the level with this index, and begins it. With a record of its own it is only a preview: everything is built, and nothing
  // starts.
  void LoadLevel(int level, ::LevelMode mode, std::shared_ptr<LevelConfig> config = nullptr);
  void ClearLevel();  // The player has left it: takes everything away.
  PathController* AddNewPath(int pathIndex);
  int GetGunIndex() const;  // of the gun that the player has chosen, or tries out
  Routine CRShowGun();
  void CheckStartSlideGun();
  Res<Sprite> GetMapItemSprite(const std::string& spriteName);

  // ---- .Targets
  void InitTarget();
  // A ball of these styles has burst there. It counts for the goal, or flies to the counter as a coin.
  void Collect(BallStyle ballStyle, BallStyle clearStyle, Vec3 position, bool isBot);
  void CollectCoin(Vec3 position);  // A coin counts, wherever it came from.
  void CollectCoinAnimation(Vec3 startPos, Action<> onComplete);
  bool IsCollectDictHasTarget(BallStyle style, bool isBot) const;
  std::vector<BallStyle> GetTargetCollectStyles() const;
  int GetTextTargetCollectLeft() const;

  // ---- .Result
  // To be called after each shot: as soon as nothing flies or bursts any more, the level is won, lost, or goes on.
  void CheckResult(bool isBot);
  // Nothing is left to do. The win may still wait for what flies.
  bool IsGoalReached(bool isBot) const;
  bool IsDecided() const { return IsGoalReached(false) || (IsPvp() && IsGoalReached(true)); }
  void StopCrCheckResult(bool isBot);
  // In a match `isBot` says whose win or loss it is: true for the computer's. Callers that know the winner's gun call EndMatch.
  void SetWin(bool isBot = false);
  void SetWinWithWait(bool isBot = false);  // as soon as all has settled
  void CheatWin();
  void SetGameover(eLoseReason loseReason, bool isBot = false);
  void EndMatch(const ::BaseGun* by, eLoseReason loseReason = eLoseReason::None);  // `by`: the winner's gun, or none for a draw
  bool HasWonMatch() const;
  Routine CheckGameoverOnHeadReachTheHole(PathController* path);
  bool IsHitHole() const;  // The head of a chain is at the hole, or was there when the level was lost.
  Routine CRWaitForMatchFx();  // until nothing in sight flies or bursts any more
  void OnBossDie() { collectedAmount--; }
  void CheckStartPushDone();
  // A shot still flies or joins a chain, or a group that is pulled back may make a match.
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

  // ---- The closing show: see ClosingShow.h
  void SkipStepEndGame() { closingShow.Skip(); }
  bool IsShowSkipped() const { return closingShow.IsSkipped(); }  // Balls that haven't burst by then stay.
  int ScoreOfShow() const { return closingShow.ScoreOfShow(); }
  int FinalScore() const { return std::max(Score, scoreOfWin); }
  // ---- .EndShow
  Routine ClearPathBallsOnWin();

  // ---- Tokens: see TokenFeed.h
  float GetPowerUpChance() const { return tokens.Chance(); }
  std::vector<BallController*> GetListBallForProp() const;  // balls that could take a token
  void SpawnPropOnBall(BallController* ball, const ExtraPropInfo& info);

  // ---- .Queries: balls of all chains, each from its head on
  using BallsByAngle = std::vector<std::pair<int, std::vector<BallController*>>>;
  std::vector<BallController*> GetAllBalls() const;
  std::vector<BallController*> GetAllShowingBalls() const;  // that have come out of the start
  std::vector<BallController*> GetColorBalls() const;  // with diamonds
  std::vector<BallController*> GetNormalBalls() const;  // plain balls without a cover
  std::vector<Vec3> GetAllActiveBallPositions() const;
  bool IsInSight(Vec2 place) const;
  // The head, and wherever a new style begins.
  std::vector<BallController*> GetAllDifferenceList() const;
  std::vector<BallController*> GetDifferenceListOnPath(const PathController* path) const;
  // Runs of touching balls of one color; some may be empty. The first ball of a path at distance `min` or less is its last.
  std::vector<std::vector<BallController*>> GetConnectBallsList(float min, bool includeHiddenBall, bool checkNormalBallOnly) const;
  // False for what shots pass: hidden balls, and a head that is dazed or ducks.
  static bool CanBeHit(const Object* thing);
  // What a shot from there meets first.
  CastHit FirstHit(Vec2 from, Vec2 direction, float reach) const;
  // What a gun at this place can hit.
  std::vector<BallController*> GetBallsInReach(Vec3 centerPosition) const;
  BallsByAngle GetMatchDict(BallStyle ballStyle, Vec3 centerPosition, bool isOrdered) const;  // runs of this color
  BallsByAngle GetPriorityDict(Vec3 centerPosition) const;  // grass and sand
  BallsByAngle GetCoinDict(Vec3 centerPosition) const;  // coins and power balls

 private:
  void ForgetChecks() const;
  void ForgetLastLevel();
  void Build();
  void BeginTokens();
  void ShowBackground();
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
  void CountForTarget(BallStyle style, bool isBot);
  void LetCoinFly(Vec3 position);
  void GoOn();
  bool IsShotSettled() const;
  bool IsSettledInSight() const;
  void Judge(bool isBot);
  Routine CheckAfterShoot(bool isBot);
  Routine CRSetWinWithWait(bool isBot);
  void StartClosingShow(float delay);
  Routine CRWin(float delay);
  Routine CRLose();
  void EndPvp();
  Routine CRPvpEnd();
  void ClearChain(PathController* path);
  Routine CRMoveBugBallEndGame(Ref<PathController> path, float time);
  Routine CRSpawnScoreTextEndGame(Ref<PathController> path, float time);
  Routine SpawnExplosiveEndGame(float delay, Vec3 position);
  Routine DelayEnableShootAfterRevive();
  Routine WattingContinuePlay(float delay);

  // ---- Tuning, set in the scene
  float bugEndInterval = 1 / 15.0f;
  float startCamAnimSizeBegin = 5.4f, startCamZoomDuration = 0.5f;
  eEase startCamZoomEase = eEase::Linear;
  bool showAllPower = false;

  // ---- Parts
  ClosingShow closingShow{*this};
  LevelScreen screen{*this};
  LevelSounds sounds;
  TokenFeed tokens{*this};

  std::string lastLoadPath;  // see .Levels
  RoutineHandle crCheckResult, crCheckResultBot, crSetWinWithWait;
};

inline RollixController* Session() { return RollixController::I; }

// RollixController.h: the one owner of a running level, which is called a session. It has the level's record and its state
// (LevelStatus.h, LevelState.h), and loads and clears levels. Everything else learns by events what happens in a
// level (LevelEvents.h).
//
// Its parts do the rest, in this order: LevelRecords reads the record, LevelBuilder places what stands in the level,
// LevelOpening lets it come in, LevelScore counts what bursts, LevelVerdict decides after each shot, LevelEnding ends the
// level, and LevelRevival lets a lost one go on. They are members of the session, so each may keep a reference to it. Other
// code asks the session, which hands its questions and orders on to them. Beside it stand LevelClock, LevelBoosters,
// LevelColors and GunColors.
#pragma once
#include "engine/tweens/Ease.h"
#include "framework/core/Singleton.h"
#include "level/config/LevelRecords.h"
#include "level/ending/LevelEnding.h"
#include "level/ending/LevelRevival.h"
#include "level/ending/LevelVerdict.h"
#include "level/guns/ShotRays.h"
#include "level/powers/TokenFeed.h"
#include "level/session/CoreGameLayer.h"
#include "level/session/LevelBuilder.h"
#include "level/session/LevelOpening.h"
#include "level/session/LevelScore.h"
#include "level/session/LevelScreen.h"
#include "level/session/LevelSounds.h"
#include "level/session/LevelState.h"

class BallController;
class Camera;
class Sprite;
class SpriteRenderer;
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
  float bugEndInterval = 1 / 15.0f;  // seconds from ball to ball in BugRun.h
  // As a level begins, the camera shows so much, and comes closer in so many seconds.
  float startCamAnimSizeBegin = 5.4f, startCamZoomDuration = 0.5f;
  eEase startCamZoomEase = eEase::Linear;
  Ref<SpriteRenderer> background;
  Ref<Object> ScreenBorder;
  uint32_t ballMask = 1u << LAYER_BALL;
  uint32_t ballAndObstacleMask = 1u << LAYER_BALL | 1u << LAYER_OBSTACLE | 1u << LAYER_BOSS | 1u << LAYER_HEAD;

  // ---- Derived from the tuning
  float ballSizeNear = 0.55f;  // closer ones touch
  float ballSizeUpdateGroup = 0.5f;  // closer ones are one group

  // ---- Where levels come from: see LevelRecords.h
  bool IsUseAlternateLevel = false;  // Downloaded levels take the place of built-in ones.
  bool IsUseAlternatePvp = false;  // The same for matches, which have a pack of their own.
  static inline std::string NormalLevelPath;  // the folder that testers have chosen; usually none
  bool IsLoadRemoteLevel = false;  // The loaded level was downloaded.
  bool IsPlayFromEditor = false;

  bool hasShowBackgroundGalaxy = false, isSpaceQuest = false;
  static inline Ref<Camera> MainCamera;
  static inline Map<BallStyle, Ref<Object>> CollectPosDict, OpponentCollectPosDict;

  LevelScreen screen{*this};  // Nobody else writes the size of the camera.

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

  // ---- Records of levels: see LevelRecords.h. A `level` is an index, counted from 0
  int DifficultyOf(int level) { return records.FactsOf(level).difficulty; }
  int StarScoreOf(int level) { return records.FactsOf(level).starScore; }  // that brings all stars
  void ResetLastLoadPath() { records.Forget(); }  // The files of levels have changed.
  bool IsLevelExist(const std::string& folderPath, int level) const { return LevelRecords::IsLevelExist(folderPath, level); }
  // These load the record of a level into the session. The first one does so for a level of the map, and returns the record.
  std::shared_ptr<LevelConfig> GetLevelConfig(int level);
  void LoadConfig(int level);
  bool ReadConfigFromSavePath(int level);  // only from a downloaded file; false if there is none
  void LoadConfigFromFile(int);  // the level that is open in the level editor, whatever the number says

  // ---- A level is loaded and cleared: see RollixController.Load.cpp
  // Builds the level with this index, and begins it. With a record of its own it is only a preview: everything is built, and
  // nothing starts.
  void LoadLevel(int level, ::LevelMode mode, std::shared_ptr<LevelConfig> config = nullptr);
  void ClearLevel();  // The player has left it: takes everything away.
  PathController* AddNewPath(int pathIndex) { return builder.AddPath(pathIndex); }
  int GetGunIndex() const;  // of the gun that the player has chosen, or tries out
  Res<Sprite> GetMapItemSprite(const std::string& spriteName);

  // ---- Its opening: see LevelOpening.h
  Routine CRShowGun() { return opening.CRShowGun(); }
  void CheckStartPushDone() { opening.CheckStartPushDone(); }
  void CheckStartSlideGun();  // A gun on rails begins to glide.

  // ---- What is collected, and points: see LevelScore.h
  void Collect(BallStyle ballStyle, BallStyle clearStyle, Vec3 position, bool isBot) {
    score.Collect(ballStyle, clearStyle, position, isBot);
  }
  void CollectCoin(Vec3 position) { score.CollectCoin(position); }
  void CollectCoinAnimation(Vec3 startPos, Action<> onComplete) { score.CollectCoinAnimation(startPos, std::move(onComplete)); }
  bool IsCollectDictHasTarget(BallStyle style, bool isBot) const { return CollectGoalOf(isBot).Wants(style); }
  std::vector<BallStyle> GetTargetCollectStyles() const { return score.GetTargetCollectStyles(); }
  int GetTextTargetCollectLeft() const { return score.GetTextTargetCollectLeft(); }
  void AddScoreWithText(bool isBot, int points, Vec3 position, ScoreTextType scoreType, ScoreTextType subType, int subCount) {
    score.AddScoreWithText(isBot, points, position, scoreType, subType, subCount);
  }
  void AddScoreOnMatch(bool isBot, int points, int strikeCount, Vec3 position) {
    score.AddScoreOnMatch(isBot, points, strikeCount, position);
  }
  float GetBombActivationPointByCombo(int matchCount, int chainCount) const {
    return score.GetBombActivationPointByCombo(matchCount, chainCount);
  }
  void GetCoinFarthestCollectDistance(const std::vector<BallController*>& balls) { score.GetCoinFarthestCollectDistance(balls); }
  float CoinFarthestDistance() const { return coinFarthestDistance; }

  // ---- The verdict: see LevelVerdict.h. In a match `isBot` says whose shot, goal, win or loss it is: true for the computer's
  void CheckResult(bool isBot) { verdict.Check(isBot); }  // to be called after each shot
  void StopCrCheckResult(bool isBot) { verdict.StopCheck(isBot); }
  bool IsGoalReached(bool isBot) const { return verdict.IsGoalReached(isBot); }
  bool IsDecided() const { return IsGoalReached(false) || (IsPvp() && IsGoalReached(true)); }
  bool IsCurveOnCombo() const { return verdict.IsCurveOnCombo(); }
  Routine CRWaitForMatchFx() { return verdict.CRWaitForMatchFx(); }  // until nothing in sight flies or bursts any more
  Routine CheckGameoverOnHeadReachTheHole(PathController* path) { return verdict.CRJudgeAtHole(path); }
  void OnBossDie() { collectedAmount--; }

  // ---- The end: see LevelEnding.h
  void SetWin(bool isBot = false) { ending.SetWin(isBot); }
  void SetWinWithWait(bool isBot = false) { ending.SetWinWithWait(isBot); }  // as soon as all has settled
  void CheatWin() { ending.CheatWin(); }
  void SetGameover(eLoseReason loseReason, bool isBot = false) { ending.SetGameover(loseReason, isBot); }
  // Ends a match for callers that know the winner's gun; none for a draw.
  void EndMatch(const ::BaseGun* winnersGun, eLoseReason loseReason = eLoseReason::None) {
    ending.EndMatch(winnersGun, loseReason);
  }
  bool HasWonMatch() const;
  bool IsHitHole() const;  // The head of a chain is at the hole, or was there when the level was lost.
  void UpdatePlayStreakOnWin();
  void UpdatePlayStreakOnLose();
  void ShowPopupWhenLose();

  // ---- A lost level goes on: see LevelRevival.h
  void Revive() { revival.Revive(); }
  void ContinuePlayWhenOutOfBall(int addBallNumber) { revival.ContinuePlayWhenOutOfBall(addBallNumber); }

  // ---- The closing show: see ClosingShow.h and ClosingScore.h
  void SkipStepEndGame() { ending.show.Skip(); }
  bool IsShowSkipped() const { return ending.show.IsSkipped(); }  // Balls that haven't burst by then stay.
  int ScoreOfShow() const;  // the points that the show would bring now
  int FinalScore() const { return std::max(Score, scoreOfWin); }
  Routine ClearPathBallsOnWin();  // another show: see BugRun.h

  // ---- What a gun at this place could shoot at: see ShotRays.h
  ShotRays::BallsByAngle GetMatchDict(BallStyle ballStyle, Vec3 centerPosition, bool isOrdered) const;  // runs of this color
  ShotRays::BallsByAngle GetPriorityDict(Vec3 centerPosition) const;  // grass and sand
  ShotRays::BallsByAngle GetCoinDict(Vec3 centerPosition) const;  // coins and power balls

  // ---- Tokens: see TokenFeed.h
  float GetPowerUpChance() const { return tokens.Chance(); }
  void SpawnPropOnBall(BallController* ball, const ExtraPropInfo& info);

 private:
  void HandleBoosterActiveCompleted(bool isBot, BoosterType skill, Vec3) { score.AddBoosterScore(skill); }
  // ---- A level is loaded
  void ForgetLastLevel();
  void ReadRecord(int level);
  void Build();
  void TakeRules();
  void BeginTokens();
  void Begin();
  void HandleLevelTryCount();
  void GetValueFromRemoteConfig();

  bool showAllPower = false;  // set in the scene: All kinds of tokens come, whatever the record says.

  // ---- Parts
  LevelRecords records{*this};
  LevelBuilder builder{*this};
  LevelOpening opening{*this};
  LevelScore score{*this};
  LevelVerdict verdict{*this};
  LevelEnding ending{*this, verdict};
  LevelRevival revival{*this};
  LevelSounds sounds;
  TokenFeed tokens{*this};
};

inline RollixController* Session() { return RollixController::I; }

// LevelAnalytics.cpp: counts what happens in a level, and reports it.
#include "gameplay/interface/LevelAnalytics.h"

#include "collection/records/GunConfig.h"
#include "config/BoosterType.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "gameplay/balls/BossFight.h"
#include "gameplay/balls/SpawnEnergyBooster.h"
#include "gameplay/interface/PrePlayPopup.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"
#include "player/TestPlay.h"
#include "services/analytics/GameTracking.h"
#include "shop/store/EvaluateUserManager.h"
#include "startup/GameManager.h"

FIELDS_OF(LevelAnalytics)

using eMode = PuzzleState::ePlayingMode;

void LevelAnalytics::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &LevelAnalytics::OnLevelLoaded);
  Listen(LevelEvents::OnWin, &LevelAnalytics::OnWin);
  Listen(LevelEvents::OnLose, &LevelAnalytics::OnLose);
  Listen(LevelEvents::OnExit, &LevelAnalytics::OnExit);
  Listen(LevelEvents::OnActiveBooster, &LevelAnalytics::OnActiveBooster);
  Listen(LevelEvents::OnBoosterActiveCompleted, &LevelAnalytics::OnBoosterActiveCompleted);
  Listen(LevelEvents::OnShoot, &LevelAnalytics::OnShoot);
  Listen(LevelEvents::OnAddMoreMove, &LevelAnalytics::OnAddMoreMove);
  Listen(SpawnEnergyBooster::OnEnergyBoosterSpawned, &LevelAnalytics::OnActiveEnergyBooster);
}

// ---- The record

static int MovesLeft() { return RollixController::I->isLimitShoot ? RollixController::I->RemainShoot : -1; }

// The goal is looked at before the bonus: a ClearAll bonus level is still reported as ball, and
// only the remaining goals become coin or time.
static std::string TargetWord(TargetType type) {
  if (type == TargetType::ClearAll || type == TargetType::Boss || type == TargetType::Collect) return "ball";
  return RollixController::I->IsLevelBonus ? "coin" : "time";
}

// Only levels of the map and challenges are reported: neither matches nor what a designer tries.
static bool IsReported() {
  const bool isReportedMode = PuzzleState::PlayingMode == eMode::Normal || PuzzleState::PlayingMode == eMode::Challenge;
  return isReportedMode && !RollixController::I->IsPvp() && !TestPlay::On();
}

void LevelAnalytics::OnLevelLoaded() {
  // The old record then stays in Current and goes on counting, but CREnd asks IsReported as well
  // before it sends anything.
  if (!IsReported()) return;
  const RollixController& session = *RollixController::I;
  // The play count is asked for one below the stage: stage 12 gives index 11.
  const int index = session.LevelIndex - 1;
  LevelTrackingInfo info;
  info.mode = PuzzleState::PlayingMode;
  info.stage = session.LevelIndex;
  info.is_retry = !GameManager::IsFirstTryCurLevel;
  info.level_mode = session.targetType;
  info.coin_before = GameData::I->Coin();
  info.move_left = MovesLeft();
  info.play_attempts = LevelUnlockData::I->GetPlayCount(index);
  info.target_type = TargetWord(info.level_mode);
  info.isBonus = session.IsLevelBonus;
  const GunInfor* gun = GunConfig::I->GetGunInfor(GameData::I->GunIndex());
  if (gun) info.gunName = gun->gunName;
  const BallGroupInfor* balls = BallConfig::I->GetConfig(GameData::I->BallGroupIndex());
  if (balls) info.ballName = balls->ballName;
  // A whole new record replaces the last one, so time and moves start afresh. This stands before
  // the mode test because a challenge needs its record for CREnd, although its beginning is not
  // tracked.
  LevelTrackingInfo::Current = info;
  if (info.mode != eMode::Normal) return;
  // Advertisements for other games ask for this number.
  Preferences::SetInt("max_stage", std::max(Preferences::GetInt("max_stage"), info.stage));
  GameTracking::TrackingPlay(info, PrePlayPopup::IsWatchAds);
}

void LevelAnalytics::Update() {
  // Adds up frame times, leaving out the frames in which the session is not playing.
  if (RollixController::I->IsPlaying()) LevelTrackingInfo::Current.play_time += Clock::DeltaTime();
}

void LevelAnalytics::OnShoot() {
  LevelTrackingInfo::Current.move_used++;
  // Read anew instead of counted down, since the session keeps RemainShoot; without a limit on
  // shots it is -1.
  LevelTrackingInfo::Current.move_left = MovesLeft();
}

void LevelAnalytics::OnAddMoreMove() {
  LevelTrackingInfo::Current.move_left = MovesLeft();
  LevelTrackingInfo::Current.move_buy_outofmove_num++;
}

void LevelAnalytics::OnActiveBooster(BoosterType type, bool isBot) {
  if (isBot) return;
  // A bomb earned by matches is noted as a free booster and not as a used one; a bomb that was not
  // earned takes the other branch.
  const bool wasPaidByMatches = type == BoosterType::ColorBomb && LevelBoosters::I->bomb.IsBombEarned();
  if (wasPaidByMatches) LevelTrackingInfo::Current.OnFreeBooster(type);
  else OnActiveEnergyBooster(type);
}

void LevelAnalytics::OnActiveEnergyBooster(BoosterType type) {
  // The event of SpawnEnergyBooster comes here directly, and None is not counted.
  if (type != BoosterType::None) LevelTrackingInfo::Current.UseBooster(type);
}

void LevelAnalytics::OnBoosterActiveCompleted(bool isBot, BoosterType type, Vec3 position) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  // A type without a BoosterInfo has no step to report, and a bot's boosters are left out.
  if (info && !isBot) GameTracking::TrackingTutorialStep(info->firstUse);
}

// ---- The level ends

// How much of the goal is missing.
static std::string GetTargetLeft(TargetType type) {
  const RollixController& session = *RollixController::I;
  // ClearAll comes before the bonus test, so a bonus level with that goal still reports its balls;
  // any other goal there gives 0.
  if (type == TargetType::ClearAll) return std::to_string(session.GetAllBalls().size());
  if (session.IsLevelBonus) return "0";
  if (type == TargetType::Collect) return std::to_string(session.GetTextTargetCollectLeft());
  if (type == TargetType::Boss) return std::to_string(BossFight::HeartsLeft());
  if (type == TargetType::Living) return Text::Number(LevelClock::I->RemainLivingTime());
  return "0";
}

// Writes the end values into Current itself and returns a reference to it, so whoever needs them
// after the next level has loaded must copy them, as CREnd does.
const LevelTrackingInfo& LevelAnalytics::AtEnd() {
  LevelTrackingInfo::Current.target_left = GetTargetLeft(LevelTrackingInfo::Current.level_mode);
  LevelTrackingInfo::Current.reason = RollixController::I->LoseReason;
  LevelTrackingInfo::Current.fail_shot = RollixController::I->FailShotCount;
  return LevelTrackingInfo::Current;
}

void LevelAnalytics::OnWin() {
  // The star is set first, as both SetSkillUser and the copy in CREnd take it from Current.
  LevelTrackingInfo::Current.star = GameManager::I->GetStar();
  if (IsReported() && PuzzleState::PlayingMode == eMode::Normal) EvaluateUserManager::I->SetSkillUser(LevelTrackingInfo::Current);
  StartRoutine(CREnd("win"));
}

// The report waits for the next frame, but says how the level stands now.
Routine LevelAnalytics::CREnd(std::string result) {
  // A copy, because the next level could replace Current during the wait. IsReported is asked
  // before the wait for the same reason: the mode may have changed by the time the report goes
  // out.
  const LevelTrackingInfo info = AtEnd();
  const bool isReported = IsReported();
  co_await NextFrame();
  if (isReported) GameTracking::TrackingEnd(result, info);
}

// LevelAnalytics.cpp: counts what happens in a level, and reports it.
#include "levelscreens/result/LevelAnalytics.h"

#include "config/BoosterType.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "level/boosters/LevelBoosters.h"
#include "level/bosses/BossFight.h"
#include "level/config/BallConfig.h"
#include "level/ending/LevelClock.h"
#include "level/powers/SpawnEnergyBooster.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/start/PrePlayPopup.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "player/levels/LevelTries.h"
#include "player/levels/TestPlay.h"
#include "services/analytics/GameTracking.h"
#include "services/store/EvaluateUserManager.h"
#include "startup/GameManager.h"

// Keeps one shared record, LevelTrackingInfo::Current, from the loading of a level to its end.
// OnLevelLoaded decides whether the level is recorded and starts a fresh record; the handlers for
// shots, moves and boosters and the clock in Update then add to it. A win, a loss or an exit
// starts CREnd, which copies the record with the final state and reports the copy one frame later.
// `isRecording` guards the record in these steps, because without it they would change that of an
// earlier level.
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

static LevelTrackingInfo& Record() { return LevelTrackingInfo::Current; }

// -1 stands for a level without a limit of shots, so that it differs from 0, when the last shot is
// used up.
static int MovesLeft() { return RollixController::I->isLimitShoot ? RollixController::I->RemainShoot : -1; }

static bool IsReported() {
  const bool isReportedMode = PuzzleState::PlayingMode == eMode::Normal || PuzzleState::PlayingMode == eMode::Challenge;
  return isReportedMode && !RollixController::I->IsPvp() && !TestPlay::On();
}

static std::string TargetWord(TargetType type) {
  // These goals are decided before the bonus check, so a bonus level with the goal ClearAll still
  // gives "ball". With the goal Living, a bonus level gives "coin" and a plain one "time".
  if (type == TargetType::ClearAll || type == TargetType::Boss || type == TargetType::Collect) return "ball";
  return RollixController::I->IsLevelBonus ? "coin" : "time";
}

static LevelTrackingInfo NewRecord() {
  const RollixController& session = *RollixController::I;
  const GunInfor* gun = GunConfig::I->GetGunInfor(GameData::I->GunIndex());
  const BallGroupInfor* balls = BallConfig::I->GetConfig(GameData::I->BallGroupIndex());
  LevelTrackingInfo info;
  info.mode = PuzzleState::PlayingMode;
  info.stage = session.LevelIndex;
  info.is_retry = !GameManager::IsFirstTryCurLevel;
  info.level_mode = session.targetType;
  info.coin_before = GameData::I->Coin();
  info.move_left = MovesLeft();
  // LevelTries counts levels from 0: level 12 is asked for as 11.
  info.play_attempts = LevelTries::Number(session.LevelIndex - 1);
  info.target_type = TargetWord(info.level_mode);
  info.isBonus = session.IsLevelBonus;
  // The gun and the balls may be null; then their names keep the default of a new record.
  if (gun) info.gunName = gun->gunName;
  if (balls) info.ballName = balls->ballName;
  return info;
}

// Advertisements for other games ask for the highest level that the player has begun.
static void NoteHighestLevel(int level) {
  constexpr const char* KEY = "max_stage";
  // A replay of an earlier level doesn't lower the number: if 40 is stored and level 12 begins, 40
  // stays.
  Preferences::SetInt(KEY, std::max(Preferences::GetInt(KEY), level));
}

void LevelAnalytics::OnLevelLoaded() {
  // Set anew for each loaded level, before the record is touched. If it is false, the handlers
  // leave the old record alone.
  isRecording = IsReported();
  if (!isRecording) return;
  Record() = NewRecord();
  // A challenge is recorded and its end is reported, but it neither reports its start nor counts
  // for the highest level.
  if (Record().mode != eMode::Normal) return;
  NoteHighestLevel(Record().stage);
  GameTracking::TrackingPlay(Record(), PrePlayPopup::IsWatchAds);
}

// ---- What happens in the level

void LevelAnalytics::Update() {
  // Adds up the frames in which the session is playing, so `play_time` leaves out the time when it
  // isn't.
  if (isRecording && RollixController::I->IsPlaying()) Record().play_time += Clock::DeltaTime();
}

void LevelAnalytics::OnShoot() {
  if (!isRecording) return;
  Record().move_used++;
  // Read from the session again instead of counted down, so it stays -1 in a level without a
  // limit.
  Record().move_left = MovesLeft();
}

void LevelAnalytics::OnAddMoreMove() {
  if (!isRecording) return;
  Record().move_left = MovesLeft();
  // Counts the event, not the shots: one call that brings five shots adds 1.
  Record().move_buy_outofmove_num++;
}

void LevelAnalytics::OnActiveBooster(BoosterType type, bool isBot) {
  if (isBot) return;
  // A color bomb that was earned goes into the record as a free booster, while other boosters go
  // through CountBooster.
  const bool wasPaidByMatches = type == BoosterType::ColorBomb && LevelBoosters::I->bomb.IsBombEarned();
  if (!wasPaidByMatches) CountBooster(type);
  else if (isRecording) Record().OnFreeBooster(type);
}

void LevelAnalytics::CountBooster(BoosterType type) {
  // Energy boosters come straight here, without the check for a bot.
  if (isRecording && type != BoosterType::None) Record().UseBooster(type);
}

void LevelAnalytics::OnBoosterActiveCompleted(bool isBot, BoosterType type, Vec3) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  // Doesn't ask for `isRecording`: the tutorial step is also reported from levels without a
  // record.
  if (info && !isBot) GameTracking::TrackingTutorialStep(info->firstUse);
}

// ---- The level ends

// How much of the goal is missing.
static std::string GetTargetLeft(TargetType type) {
  const RollixController& session = *RollixController::I;
  // Comes before the bonus check, so a bonus level with this goal still reports its balls. Bonus
  // levels with other goals report "0".
  if (type == TargetType::ClearAll) return std::to_string(session.GetAllBalls().size());
  if (session.IsLevelBonus) return "0";
  switch (type) {
    case TargetType::Collect: return std::to_string(session.GetTextTargetCollectLeft());
    case TargetType::Boss: return std::to_string(BossFight::HeartsLeft());
    case TargetType::Living: return Text::Number(LevelClock::I->RemainLivingTime());
    default: return "0";
  }
}

LevelTrackingInfo LevelAnalytics::AtEnd() {
  // Works on a copy, so it can be called in the middle of a level without changing the running
  // record.
  LevelTrackingInfo info = Record();
  info.target_left = GetTargetLeft(info.level_mode);
  info.reason = RollixController::I->LoseReason;
  info.fail_shot = RollixController::I->FailShotCount;
  return info;
}

void LevelAnalytics::OnWin() {
  if (!isRecording) return;
  // The stars must be in the record before SetSkillUser reads it and before CREnd copies it.
  Record().star = GameManager::I->GetStar();
  if (Record().mode == eMode::Normal) EvaluateUserManager::I->SetSkillUser(Record());
  StartRoutine(CREnd("win"));
}

// The report waits for the next frame, but says how the level stands now.
Routine LevelAnalytics::CREnd(std::string result) {
  if (!isRecording) co_return;
  // The copy keeps the report apart from the shared record, which OnLevelLoaded may replace before
  // the next frame.
  const LevelTrackingInfo info = AtEnd();
  co_await NextFrame();
  GameTracking::TrackingEnd(result, info);
}

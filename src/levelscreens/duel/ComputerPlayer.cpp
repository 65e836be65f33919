// ComputerPlayer.cpp: the computer's turns in a match. All its choices belong to the course of the match, so they are drawn
// from Random::Session.
#include "levelscreens/duel/ComputerPlayer.h"

#include "config/BoosterType.h"
#include "engine/core/Random.h"
#include "level/boosters/LevelBoosters.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "levelscreens/duel/PvpThinkingTimeBar.h"
#include "levelscreens/hud/IngameMenu.h"

// Plays one turn of the computer: it pauses, waits until the gun may shoot, lets the boosters help
// the chain, and then looks for a shot. In the level bonus the shot goes to a coin, otherwise to
// what FindAim finds. Only a second fruitless look in a row leads to CheckShootMiss, which rolls
// the percent chances of the skill level. Shots are merely noted in GunPlayer and leave with its
// Update.
static bool HappensInPercent(int percent) { return Random::Session().Range(0, 100) < percent; }

void ComputerPlayer::End() {
  if (thinking) GamePoolManager::UI()->Despawn(thinking);
}

Routine ComputerPlayer::CRTakeTurn(Ref<Object> thinkingBar) {
  const BotLevelConfig& skill = boosters.botConfig;
  // Range leaves out its upper end, hence the + 1. With longestPause 2 and pace 1.5 the draw is 1
  // or 2, and the pause 1.5 or 3 seconds.
  const float pause = float(Random::Session().Range(1, skill.longestPause + 1)) * skill.pace;
  ShowThinking(thinkingBar, pause);
  co_await LevelSeconds(pause);
  co_await GunPlayer::CRWaitForLevel();
  boosters.HelpChain(player.gun);
  co_await NextFrame();
  co_await CRShoot();
}

void ComputerPlayer::ShowThinking(const Object* thinkingBar, float seconds) {
  const Vec3 aboveGun = player.gun->object->Position() + Vec3(0, 0.76f, 0);
  // Without the menu the bar has no parent. The turn goes on without it, since CRTakeTurn measures
  // the pause itself.
  if (!IngameMenu::I) return;
  thinking = GamePoolManager::UI()->Spawn(thinkingBar, IngameMenu::I->words->scoreTextContainer.Get());
  thinking->Get<PvpThinkingTimeBar>()->Init(aboveGun, seconds);
}

Routine ComputerPlayer::CRShoot() {
  constexpr size_t BALLS_FOR_MATCH = 2;  // The shot is the third one.
  if (Session()->IsLevelBonus) {
    player.ShootRandomCoin(player.FindCoins(), Random::Session());
    co_return;
  }
  const GunPlayer::Aim aim = player.FindAim(BALLS_FOR_MATCH);
  if (!aim.targets.empty()) {
    co_await player.CRShootAt(aim);
    co_return;
  }
  // A first fruitless look ends the turn without a shot, so the chain has time to change before
  // the computer shoots at random.
  player.CountFailure();
  if (player.HasFailedTwice()) co_await CheckShootMiss();
}

// ---- Nothing fits

ComputerPlayer::Angles ComputerPlayer::LookAround() const {
  constexpr int STEP = 5;
  constexpr float FAR = 30;
  const Vec3 place = player.gun->object->Position();
  Angles angles;
  // These are 360 / 5 = 72 rays, and each angle goes into one of the lists, so the two are never
  // both empty.
  for (int angle = 0; angle < 360; angle += STEP) {
    const bool hitsBall = bool(Physics::RayCast(place, GunPlayer::DirectionOf(angle), FAR, Session()->ballMask));
    (hitsBall ? angles.hitAngles : angles.emptyAngles).push_back(angle);
  }
  return angles;
}

// The computer shoots at any ball, uses a booster, or shoots where nothing is hit.
Routine ComputerPlayer::CheckShootMiss() {
  const BotLevelConfig& skill = boosters.botConfig;
  const Angles angles = LookAround();
  // The second chance counts only if the first branch was not taken. With triggerMiss 30,
  // triggerBombAndHammer 50 and a ball in reach, that gives 30% a random hit, 35% a booster and
  // 35% a blank.
  if (HappensInPercent(skill.triggerMiss) && !angles.hitAngles.empty()) player.Shoot(Random::Session().Pick(angles.hitAngles));
  else if (HappensInPercent(skill.triggerBombAndHammer)) co_await CRUseBombHammer(angles);
  else ShootIntoBlanks(angles);
}

Routine ComputerPlayer::CRUseBombHammer(Angles angles) {
  constexpr float SECONDS_OF_HAMMER = 2, SECONDS_TO_LOAD_BOMB = 0.8f, SECONDS_AFTER_BOMB = 1;
  const BoosterType help = boosters.DrawHelpForGun();
  if (help == BoosterType::Hammer) {
    boosters.UseHammer();
    co_await LevelSeconds(SECONDS_OF_HAMMER);
  } else if (help == BoosterType::ColorBomb) {
    LevelBoosters::I->BotUseBooster(BoosterType::ColorBomb, player.gun);
    co_await LevelSeconds(SECONDS_TO_LOAD_BOMB);
    // One of the lists has an entry, as LookAround fills them, so Pick has something to choose
    // from.
    player.Shoot(Random::Session().Pick(angles.hitAngles.empty() ? angles.emptyAngles : angles.hitAngles));
    co_await LevelSeconds(SECONDS_AFTER_BOMB);
  } else {
    ShootIntoBlanks(angles);
  }
}

void ComputerPlayer::ShootIntoBlanks(const Angles& angles) {
  player.ForgetFailures();
  Random& chance = Random::Session();
  // If all 72 rays hit a ball, any whole degree from 0 to 359 will do.
  player.Shoot(angles.emptyAngles.empty() ? chance.Range(0, 360) : chance.Pick(angles.emptyAngles));
}

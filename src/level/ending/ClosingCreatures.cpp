// ClosingCreatures.cpp: the gun shoots at the creatures of all chains, one after the other.
#include "level/ending/ClosingCreatures.h"

#include "engine/core/Random.h"
#include "engine/tweens/Tween.h"
#include "framework/util/GameHelper.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/ending/ClosingShots.h"
#include "level/ending/ClosingShow.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

Routine ClosingCreatures::CRBurstCreatures() {
  constexpr float FIRST_DELAY = 0.1f, SECONDS_TO_BUG = 0.1f, SECONDS_TO_NEXT_PATH = 0.15f, SECONDS_TO_LOOK = 0.81f;
  co_await Until([this] { return show.IsSkipped() || !SpecialAction::Any(); });
  if (show.IsSkipped()) co_return;
  for (const Ref<PathController>& path : session.curveControllers) session.StartRoutine(CRSweep(path));
  float delay = FIRST_DELAY;
  for (const Ref<PathController>& path : session.curveControllers) {
    const int eye = GetFirstEyeIndexOfConvertHeadAndTail(path);
    const bool hasBug = HasBug(path);
    // The last shot at a path ends the run of notes.
    const char* const LAST_SOUND = "endGameConvert_end";
    ShootAtCreature(path->dragonHead ? path->dragonHead->object : nullptr, eye, delay, hasBug ? "" : LAST_SOUND);
    if (hasBug) {
      co_await show.CRWait(SECONDS_TO_BUG);
      delay += SECONDS_TO_BUG;
      CoreGameSoundExt::PlaySoundOne("endGameConvert");
      ShootAtCreature(path->bugBall->object, eye + 1, delay, LAST_SOUND);
    }
    delay += SECONDS_TO_NEXT_PATH;
  }
  co_await show.CRWait(SECONDS_TO_LOOK);
}

// The balls that no power has burst go, too, from the tail on. They bring points but no coins, and the show doesn't wait for
// them.
Routine ClosingCreatures::CRSweep(Ref<PathController> path) {
  constexpr float USUAL_PAUSE = 0.05f, MOST_SECONDS = 1.6f;
  std::vector<Ref<BallController>> balls(path->ballList.rbegin(), path->ballList.rend());
  std::erase_if(balls, [](const Ref<BallController>& ball) { return !ball->ActiveInTree(); });
  const float pause = std::min(USUAL_PAUSE, MOST_SECONDS / float(std::max(balls.size(), size_t(1))));
  for (const Ref<BallController>& ball : balls) {
    if (show.IsSkipped()) co_return;  // The player has got the points for all of them.
    if (!ball || ball->IndexOnPath < 0) continue;
    CoreGameSoundExt::PlayRising("hit1");
    ball->RemoveProp();
    if (!ball->ball->isPower) session.Score += ScoreEarnConfig::I->CoinScore();
    ball->DestroyBall({.isForced = true, .isQuiet = true});
    co_await Seconds(pause);
  }
}

bool ClosingCreatures::HasBug(const PathController* path) const {
  return path->bugBall && path->bugBall->ActiveInTree() && path->bugBall->lastDistance >= session.ballHalfSize;
}

// The eye that shoots at the head, 0 or 1. The other one shoots at the bug, and their lines don't cross.
int ClosingCreatures::GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const {
  const BaseGun* gun = session.BaseGun;
  if (!gun->HasEyes() || !path->dragonHead || !HasBug(path)) return 0;
  const bool wouldCross = GameHelper::AreLinesIntersecting(path->dragonHead->object->Position(), gun->GetEye(0)->Position(),
                                                           path->bugBall->object->Position(), gun->GetEye(1)->Position());
  return wouldCross ? 1 : 0;
}

void ClosingCreatures::ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound) {
  if (!creature || !creature->ActiveInTree()) return;
  constexpr float SECONDS_OF_FLIGHT = 0.3f, SECONDS_TO_BURST = 0.2f;
  ClosingShots::ShootFromEye(session, eye, creature, delay, SECONDS_OF_FLIGHT, {});
  Tweens::DelayedCall(delay + SECONDS_OF_FLIGHT + SECONDS_TO_BURST, Do(&session, [this, kept = Ref<Object>(creature), sound] {
    if (!kept || !kept->ActiveInTree()) return;
    if (!sound.empty()) ClosingShots::EndRunOfNotesWith(sound);
    BurstIntoCoins(kept);
  })).SetTarget(session.object);
}

void ClosingCreatures::BurstIntoCoins(Object* creature) {
  constexpr float LEAST_COINS = 3, MOST_COINS = 6, RADIUS = 0.5f;
  const Vec3 place = creature->Position();
  if (const Ref<Object>& burst = RollixGlobalConfig::I->rollixFx.bossDie) GamePoolManager::SpawnFx(burst, place);
  creature->SetActive(false);
  const int coins = int(std::ceil(CoreGameRandom::Range(LEAST_COINS, MOST_COINS)));
  for (int i = 0; i < coins; i++) {
    const float angle = Random::Game().Range(0.0f, 2 * PI);
    const float radius = RADIUS * std::sqrt(Random::Game().Range(0.0f, 1.0f));  // The root spreads the coins evenly.
    session.Collect(BallStyle::Coin, BallStyle::Coin, place + Vec3(std::cos(angle), std::sin(angle), 0) * radius, false);
  }
}

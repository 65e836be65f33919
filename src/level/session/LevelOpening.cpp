// LevelOpening.cpp: what comes in before play begins, and when.
#include "level/session/LevelOpening.h"

#include "engine/tweens/Tween.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Runs two routines side by side: one starts the guns' animation, the other zooms the camera,
// loads the bosses and then hands over to CRStart, which waits for the rest and begins play.
// CheckStartPushDone stands apart from them and ends the push phase.
void LevelOpening::Begin() {
  session.StartRoutine(CRShowGun());
  session.StartRoutine(CRLoadLevel());
}

Routine LevelOpening::CRShowGun() {
  if (!isPlayedGunAnimStart) {
    isPlayedGunAnimStart = true;
    session.BaseGun->PlayStartAnimation();
    if (session.OpponentGun) session.OpponentGun->PlayStartAnimation();
  }
  co_await NextFrame();
}

Routine LevelOpening::CRLoadLevel() {
  constexpr float SECONDS_TO_BOSS = 0.5f;
  // The extra room shrinks to none: from 12 to a fitted size of 10, it goes from 2 to 0.
  const float room = session.startCamAnimSizeBegin - session.screen.FittedSize();
  session.screen.SetRoom(room);
  Tweens::Value(&session, room, 0, session.startCamZoomDuration, [this](float now) { session.screen.SetRoom(now); })
      .SetEase(session.startCamZoomEase)
      .SetTarget(session.object);
  co_await Seconds(SECONDS_TO_BOSS);
  LevelBuilder(session).LoadBoss();
  session.StartRoutine(CRStart());
}

// Play begins when all that belongs to the opening is over, one after the other.
Routine LevelOpening::CRStart() {
  co_await Until([this] { return !session.IsEnergyBoosterSpawning; });
  co_await Until([this] { return !session.isWaitBoss; });
  co_await Until([this] { return !session.IsCurvePushing(); });
  // These three must hold in the same frame, while the waits above are not looked at again.
  co_await Until([this] { return !session.isTutorialRunning() && !session.isGunRotating && !session.IsStopped(); });
  // The level may have ended during the waits.
  if (session.IsEnd()) co_return;
  session.Advance(eLevelPhase::Play);
  LevelEvents::OnReady();
}

void LevelOpening::CheckStartPushDone() {
  // Advancing leaves this phase, so further calls do nothing and the event comes once.
  if (session.Phase() != eLevelPhase::Push) return;
  if (std::ranges::any_of(session.curveControllers, [](const auto& path) { return path->IsStartPush(); })) return;
  session.Advance(eLevelPhase::Start);
  LevelEvents::OnStartPushDone();
}

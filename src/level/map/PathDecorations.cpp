// PathDecorations.cpp: how the light runs along its path, and where the dots are.
#include "level/map/PathDecorations.h"

#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/map/Gates.h"
#include "level/map/RollixCurve.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "startup/GameManager.h"

// StartLineTrail arms the light, and Update then drives it in each frame of the Light phase.
// RunBeginLineTrail first waits, then moves the light until beginDistance reaches the path's
// length. After that the hole opens, a last wait passes, and the level goes on to Waiting. The
// dots are laid in a single call and share no state with the light.
FIELDS_OF(LineTrail, path, beginLineTrailPrefab, delayStartTime, beginLineRunTime, holeAnimWait)
FIELDS_OF(StaticObjects, Optional(dot), offsetDotScale)

// Seconds of the opening that pass in this frame. Players who try a level again know the way, so the light hurries.
static float OpeningTime() {
  // This scales both waits and the run: the default 0.1 + 1.5 + 0.5 seconds shrink from 2.1 to
  // 0.35.
  constexpr float FASTER = 6;
  return RollixController::I->isRetry ? CoreGameTime::deltaTime() * FASTER : CoreGameTime::deltaTime();
}

void LineTrail::StartLineTrail(EndGate* gate) {
  endGate = gate;
  gate->Setup();
  // A light from an earlier start is used again; OnDisable forgets it, so the next start spawns a
  // new one.
  if (!beginLineTrail && beginLineTrailPrefab)
    beginLineTrail = GamePoolManager::FxPool()->Spawn(beginLineTrailPrefab.Get(), object);
  if (beginLineTrail) beginLineTrail->SetPosition(path->CalcPositionByDistance(0));
  waited = beginDistance = holeAnimTime = 0;
  curveEnd = path->curves.empty() ? 0 : path->curves[0]->curveLength;
  soundStarted = holeShown = false;
  started = true;
}

void LineTrail::Update() {
  RollixController* session = RollixController::I;
  if (session->Phase() != eLevelPhase::Light || session->isGunRotating || session->isPreview || !started) return;
  // The frame that passes the end still draws the light there, and the closing begins one frame
  // later. A path of length 0 goes straight to the closing.
  if (beginDistance < path->totalLength) return RunBeginLineTrail();
  // The wait below takes several frames, but the hole must open only once.
  if (!holeShown) {
    holeShown = true;
    CoreGameSoundExt::Stop("SoundLine01");
    endGate->TriggerStartDone();
    if (beginLineTrail)
      if (auto* particles = beginLineTrail->Get<ParticleSystem>()) particles->Stop();
  }
  holeAnimTime += OpeningTime();
  if (holeAnimTime < holeAnimWait) return;
  started = false;
  session->StartRoutine(session->CRShowGun());
  session->Advance(eLevelPhase::Waiting);
}

void LineTrail::RunBeginLineTrail() {
  waited += OpeningTime();
  if (waited <= delayStartTime) return;
  // The speed follows from the length, so long and short paths take equally long: 30 units in 1.5
  // seconds make 20 per second.
  beginDistance += path->totalLength / beginLineRunTime * OpeningTime();
  auto* particles = beginLineTrail ? beginLineTrail->Get<ParticleSystem>() : nullptr;
  // Between two curves the light jumps. Its trail stops for that, or it would streak across the gap.
  const bool jumps = beginDistance > curveEnd && beginDistance < path->totalLength;
  if (jumps) {
    // With curves of 10 and 5 units, a light at 10.3 is on the second one, so curveEnd moves from
    // 10 to 15.
    curveEnd += path->curves[size_t(path->GetCurveIndexOnDistance(beginDistance))]->curveLength;
    if (particles) particles->Stop();
  }
  if (beginLineTrail) beginLineTrail->SetPosition(path->CalcPositionByDistance(beginDistance));
  if (jumps && particles) particles->Play();
  if (soundStarted) return;
  soundStarted = true;
  CoreGameSoundExt::PlaySoundLoopOne("SoundLine01");
}

void StaticObjects::GenerateDots(PathController* path, float beginDistance) {
  auto* picture = dot ? dot->Get<SpriteRenderer>() : nullptr;
  float spacing = picture && picture->sprite ? picture->sprite->Bounds().width * offsetDotScale : 0;
  // Without a dot or its sprite the spacing is 0, and the loop below would never end.
  if (spacing <= 0.01f) return;
  for (float distance = beginDistance; distance < path->totalLength; distance += spacing)
    GamePoolManager::OtherPool()->Spawn(dot.Get(), path->CalcPositionByDistance(distance), path->GetAngleByDistance(distance),
                                        object);
}

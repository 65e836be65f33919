// TNTBombBall.cpp: the dynamite's fuse is laid, a flame runs along it, and the charges on it explode.
#include "level/boosters/TNTBombBall.h"

#include "engine/animation/Skeleton.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/LineRenderer.h"
#include "level/balls/BallStyle.h"
#include "level/boosters/BoosterLayer.h"
#include "level/boosters/TNTBombTrigger.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CameraShake.h"
#include "level/effects/CoreGameSound.h"
#include "level/map/Gates.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

FIELDS_OF(TNTBombBallActive, Optional(explosiveFx))
FIELDS_OF(TNTBombBall, trigger, charge, figure, linePrefab, moveSpeed)

// ---- A charge

void TNTBombBallActive::DestroyBall() {
  // Each charge sounds a little deeper than the one before, and the last one shakes the camera.
  constexpr float FIRST_PITCH = 1.1f, LAST_PITCH = 0.85f;
  constexpr float SECONDS_BETWEEN_SOUNDS = 0.05f;
  AudioSource* boom = CoreGameSound::I->PlaySoundOne("StreakBoom", SECONDS_BETWEEN_SOUNDS);
  if (boom) boom->SetPitch(Lerp(LAST_PITCH, FIRST_PITCH, remainingFuse));
  bool isLast = remainingFuse == 0;
  if (isLast) CameraShake::I->TriggerShake();
  if (explosiveFx) GamePoolManager::SpawnFx(explosiveFx, object->Position());
  if (fuse) fuse->RemoveCharge(this);
  GamePoolManager::BallPool()->Despawn(object);
}

// ---- The fuse is laid, or taken away

void TNTBombBall::CreateDrillLine(PathController* path) {
  const Ref<Object>& fuseTemplate = RollixGlobalConfig::I->rollixObject.TNTBombBall;
  if (!fuseTemplate) return;
  auto* fuse = GamePoolManager::OtherPool()->Spawn(fuseTemplate.Get())->Get<TNTBombBall>();
  path->tntList.push_back(fuse);
  fuse->Setup(path);
}

void TNTBombBall::RemovePlayersFirst(PathController* path) {
  auto found = std::ranges::find_if(path->tntList, [](const Ref<TNTBombBall>& fuse) { return !fuse->isBot; });
  if (found == path->tntList.end()) return;
  Ref<TNTBombBall> fuse = *found;
  path->tntList.erase(found);
  GamePoolManager::OtherPool()->Despawn(fuse->object);
}

void TNTBombBall::OnEnable() { Listen(LevelEvents::OnProcessBooster, &TNTBombBall::OnProcessBooster); }

void TNTBombBall::OnDisable() {
  clockStop = {};
  burning = {};
  if (!GamePoolManager::IsInstanceValid()) return;
  for (const Ref<TNTBombBallActive>& laid : charges)
    if (laid) GamePoolManager::BallPool()->Despawn(laid->object);
  charges.clear();
  ClearLines();
}

// An exploded charge goes back to its pool, and may lie on another fuse before this one is taken away.
void TNTBombBall::RemoveCharge(TNTBombBallActive* exploded) { std::erase(charges, Ref(exploded)); }

void TNTBombBall::ClearLines() {
  for (const Ref<LineRenderer>& line : lines)
    if (line) GamePoolManager::OtherPool()->Despawn(line->object);
  lines.clear();
}

void TNTBombBall::Setup(PathController* pathController) {
  path = pathController;
  isBot = path->isBotPath;
  if (auto* layer = Get<BoosterLayer>()) layer->isBot = isBot;
  clockStop = LevelStop(eStop::Clock);
  trigger->SetActive(false);
  figure->SetActive(true);
  if (path->endGate) object->SetPosition(Vec2(path->endGate->object->Position()));
  constexpr float PART_OF_PATH = 0.5f;
  LayFuse(path->totalLength * PART_OF_PATH);
}

// Begins at the hole, and goes back along the path for this length.
void TNTBombBall::LayFuse(float length) {
  constexpr float STEP = 0.1f;  // between the points of a line
  StartLine();
  int lastCurve = path->GetCurveIndexOnDistance(path->totalLength);
  for (int i = 0; i < int(length / STEP); i++) {
    float distance = path->totalLength - STEP * float(i);
    int curve = path->GetCurveIndexOnDistance(distance);
    if (curve != lastCurve) StartLine();
    lastCurve = curve;
    lines.back()->points.push_back(path->CalcPositionByDistance(distance));
  }
  const bool isAnythingToDestroy = !path->ballList.empty();
  if (!isAnythingToDestroy) return;  // The player sees just the line.
  LayCharges(path->totalLength - length, length);
  FadeEndsOfLastLine();
}

void TNTBombBall::StartLine() {
  LineRenderer* line = GamePoolManager::OtherPool()->Spawn(linePrefab, object);
  line->points.clear();  // Lines are used again, so this one may still have those of an earlier fuse.
  line->colors.clear();
  lines.push_back(line);
}

void TNTBombBall::FadeEndsOfLastLine() {
  constexpr float FADE_LENGTH = 0.5f;
  const std::vector<Vec2>& points = lines.back()->points;
  float length = 0;
  for (size_t i = 1; i < points.size(); i++) length += (points[i] - points[i - 1]).Length();

  // A line spreads its colors evenly. With so many of them, the outer ones lie about FADE_LENGTH from the next.
  std::vector<Color>& colors = lines.back()->colors;
  colors.assign(size_t(length / FADE_LENGTH) + 3, Color(1, 1, 1, 1));
  colors.front().a = 0;
  colors.back().a = 0;
}

// Spreads the charges evenly over this part of the path, one for every two balls.
void TNTBombBall::LayCharges(float start, float length) {
  constexpr float PORTAL_SIZE = 0.3f, BEHIND_PORTAL = 0.4f;
  int parts = int(length / (2 * Session()->ballSize));
  float fromStart = 0;
  for (int i = 1; i < parts; i++) {
    fromStart += length / float(parts);
    // A charge that would lie in a portal is moved behind it, and the later ones move on with it.
    for (float portal : path->portalDistance) {
      bool isInPortal = std::abs(portal - fromStart - start) < PORTAL_SIZE;
      if (!isInPortal) continue;
      fromStart = portal + BEHIND_PORTAL - start;
      break;
    }
    Vec3 place = path->CalcPositionByDistance(start + fromStart);
    TNTBombBallActive* laid = GamePoolManager::BallPool()->Spawn(charge, place, 0, object);
    // The flame comes from the hole, so it reaches the first charge of this loop last.
    int chargesAfterThis = i - 1, chargesAfterFirst = std::max(parts - 2, 1);
    laid->remainingFuse = float(chargesAfterThis) / float(chargesAfterFirst);
    laid->fuse = this;
    charges.push_back(laid);
  }
}

// ---- The fuse burns

void TNTBombBall::OnProcessBooster(BoosterType booster, bool isByBot) {
  const bool isLit = booster == BoosterType::TNT && isByBot == isBot;
  if (!isLit || burning) return;
  burning = LevelStop(eStop::Fuse);
  StartRoutine(CRProcessBooster());
}

Routine TNTBombBall::CRProcessBooster() {
  constexpr float SECONDS_UNTIL_FLAME = 0.15f, SECONDS_UNTIL_VERDICT = 0.5f;
  constexpr size_t FEWEST_POINTS = 3;  // that make a way for the flame
  RollixController* session = Session();
  trigger->SetActive(true);
  LevelEvents::OnUpdateLayer(false, isBot);  // The paths are no longer drawn over the dark layer of the booster.
  figure->Play("animation");
  std::vector<std::vector<Vec3>> ways;
  for (const Ref<LineRenderer>& line : lines) ways.emplace_back(line->points.begin(), line->points.end());
  ClearLines();
  co_await Seconds(SECONDS_UNTIL_FLAME);

  CoreGameSound::FromAfar(isBot)->PlaySound("StreakBoom");
  bool hasStruck = false;
  for (std::vector<Vec3>& way : ways) {
    if (way.size() < FEWEST_POINTS) continue;
    co_await trigger->Run(std::move(way), moveSpeed, isBot);
    hasStruck |= trigger->HasStruck();
    path->CloseUp(isBot);
  }

  trigger->SetActive(false);
  clockStop = {};
  if (hasStruck) LevelEvents::OnBoosterActiveCompleted(isBot, BoosterType::TNT, object->Position());
  figure->SetActive(false);
  co_await Seconds(SECONDS_UNTIL_VERDICT);

  std::erase(path->tntList, Ref(this));
  session->CheckResult(isBot);
  GamePoolManager::OtherPool()->Despawn(object);  // OnDisable ends the stop `burning`, for which DynamiteBooster waits.
}

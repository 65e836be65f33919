/*
 * Lays a fuse with charges along a path and later burns it from the hole inwards. Setup draws the
 * line in one piece per curve and spreads the charges; the fuse then waits until a booster is
 * processed for its side. CRProcessBooster copies the pieces as routes and sends the trigger along
 * them one after the other, and the trigger sets off charges and destroys balls as it touches
 * them. Fuse, lines and charges all come from pools, so OnDisable has to return the parts and drop
 * both level stops before the fuse is used again.
 */
#include "gameplay/balls/TNTBombBall.h"

#include "engine/animation/Skeleton.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/physics/Physics.h"
#include "engine/render/LineRenderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BoosterLayer.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(TNTBombTrigger, radius)
FIELDS_OF(TNTBombBallActive, Optional(explosiveFx))
FIELDS_OF(TNTBombBall, trigger, charge, figure, linePrefab, moveSpeed)

// ---- The flame

// Even a slow frame misses nothing: it looks around at every small step.
Tween TNTBombTrigger::Run(std::vector<Vec3> points, float speed, bool isBot) {
  // The list covers one run, and the flame makes one run for each piece of the line. The points
  // must not be empty, since the first one places the trigger.
  touched.clear();
  object->SetPosition(points.front());
  return Tweens::Path(object, std::move(points), speed)
      .SetSpeedBased()
      .SetEase(eEase::Linear)
      .SetFixedStep()
      .OnUpdate(Do(this, [=, this] { Touch(isBot); }));
}

void TNTBombTrigger::OnDisable() { Tweens::Kill(object); }

void TNTBombTrigger::Touch(bool isBot) {
  CoreGameSound::FromAfar opponent(isBot);
  for (Collider* each : Physics::OverlapCircle(object->Position(), radius, LayerMask(LAYER_BALL, LAYER_NO_VISIBLE))) {
    if (auto* charge = each->Get<TNTBombBallActive>()) charge->DestroyBall();
    auto* ball = each->Get<BallController>();
    // The circle overlaps the same ball in several steps, so without the list it would be
    // destroyed more than once.
    if (!ball || ball->fixedBallInfo.style == BallStyle::Stone || std::ranges::count(touched, Ref(ball))) continue;
    touched.push_back(ball);
    // Taken before the ball is destroyed, since the ball may not know its path afterwards.
    Ref<PathController> path = ball->PathController;
    ball->DestroyBall({.by = BallStyle::Bomb, .isBot = isBot});
    if (path) path->UpdateGroup();
  }
}

// One deeper than the other, and the last one is felt.
void TNTBombBallActive::DestroyBall() {
  constexpr float FIRST = 1.1f, LAST = 0.85f, BETWEEN = 0.05f;
  // The pitch falls along the fuse: 1.1 at the hole, 0.975 halfway and 0.85 at the last charge.
  if (AudioSource* boom = CoreGameSound::I->PlaySoundOne("StreakBoom", BETWEEN)) boom->SetPitch(Lerp(LAST, FIRST, left));
  // An exact comparison works here: SpawnLights gives the charge farthest from the hole 0 divided
  // by a whole number.
  if (left == 0) CameraShake::I->TriggerShake();
  if (explosiveFx) GamePoolManager::SpawnFx(explosiveFx, object->Position());
  GamePoolManager::BallPool()->Despawn(object);
}

// ---- The fuse

void TNTBombBall::CreateDrillLine(PathController* path) {
  const Ref<Object>& from = RollixGlobalConfig::I->rollixObject.TNTBombBall;
  if (!from) return;
  auto* fuse = GamePoolManager::OtherPool()->Spawn(from.Get())->Get<TNTBombBall>();
  path->tntList.push_back(fuse);
  fuse->Setup(path);
}

void TNTBombBall::RemovePlayersFirst(PathController* path) {
  auto own = std::ranges::find_if(path->tntList, [](const Ref<TNTBombBall>& fuse) { return !fuse->isBot; });
  if (own == path->tntList.end()) return;
  // Copied, because erasing makes the iterator invalid and the fuse is still needed for the pool.
  Ref<TNTBombBall> fuse = *own;
  path->tntList.erase(own);
  GamePoolManager::OtherPool()->Despawn(fuse->object);
}

void TNTBombBall::OnEnable() { Listen(LevelEvents::OnProcessBooster, &TNTBombBall::OnProcessBooster); }

void TNTBombBall::OnDisable() {
  // Both stops end here as well, for a fuse that is taken back before it has burnt out. A leftover
  // in burning would also keep the reused fuse from being lit.
  clock = {};
  burning = {};
  if (!GamePoolManager::IsInstanceValid()) return;
  for (const Ref<Object>& each : charges)
    if (each) GamePoolManager::BallPool()->Despawn(each);
  charges.clear();
  ClearLines();
}

void TNTBombBall::ClearLines() {
  for (const Ref<LineRenderer>& line : lines)
    if (line) GamePoolManager::OtherPool()->Despawn(line->object);
  lines.clear();
}

void TNTBombBall::Setup(PathController* pathController) {
  path = pathController;
  isBot = path->isBotPath;
  if (auto* layer = Get<BoosterLayer>()) layer->isBot = isBot;
  // Held from the laying of the fuse until its flame has run, or until it is disabled.
  clock = LevelStop(eStop::Clock);
  trigger->SetActive(false);
  figure->SetActive(true);
  if (path->endGate) object->SetPosition(Vec2(path->endGate->object->Position()));
  SetLineAndLight(path->totalLength * 0.5f);
}

void TNTBombBall::StartLine() {
  LineRenderer* line = GamePoolManager::OtherPool()->Spawn(linePrefab, object);
  // A line from the pool may still have the points and colors of its last use.
  line->points.clear();
  line->colors.clear();
  lines.push_back(line);
}

// From the hole back to where it ends.
void TNTBombBall::SetLineAndLight(float length) {
  constexpr float STEP = 0.1f;
  StartLine();
  int curve = path->GetCurveIndexOnDistance(path->totalLength);
  for (int i = 0; i < int(length / STEP); i++) {
    float distance = path->totalLength - STEP * float(i);
    // A new curve begins a new piece, so no piece leads from one curve into another. For a path of
    // 40, the points run from 40 down to about 20.
    if (std::exchange(curve, path->GetCurveIndexOnDistance(distance)) != path->GetCurveIndexOnDistance(distance)) StartLine();
    lines.back()->points.push_back(path->CalcPositionByDistance(distance));
  }
  if (path->ballList.empty()) return;
  SpawnLights(path->totalLength - length, length);
  FadeEnds();
}

void TNTBombBall::FadeEnds() {
  constexpr float FADE = 0.5f;
  std::vector<Vec2>& points = lines.back()->points;
  float length = 0;
  for (size_t i = 1; i < points.size(); i++) length += (points[i] - points[i - 1]).Length();
  std::vector<Color>& colors = lines.back()->colors;
  // At least three colors, so that even the shortest piece has a visible one between its clear
  // ends. A length of 5 gives 10 + 3 = 13.
  colors.assign(size_t(length / FADE) + 3, Color(1, 1, 1, 1));
  colors.front().a = colors.back().a = 0;
}

void TNTBombBall::SpawnLights(float start, float length) {
  constexpr float AT_PORTAL = 0.3f, BEHIND_IT = 0.4f;
  // One charge for every two balls' length, less one: a length of 6 with balls of 0.5 gives a
  // count of 6 and charges at 1 to 5. With a count below 2 there are none.
  int count = int(length / (2 * Session()->ballSize));
  float way = 0;
  for (int i = 1; i < count; i++) {
    way += length / float(count);
    for (float portal : path->portalDistance)
      if (std::abs(portal - way - start) < AT_PORTAL) {
        // A charge too near a portal moves past it, and the later ones keep their spacing from
        // there. With start 20, way 3 and a portal at 23.2, way becomes 3.6 and the next charge is
        // at 4.6.
        way = portal + BEHIND_IT - start;
        break;
      }
    TNTBombBallActive* laid = GamePoolManager::BallPool()->Spawn(charge, path->CalcPositionByDistance(start + way), 0, object);
    // Numbered from the middle of the path towards the hole. With a count of 6 the five charges
    // get 0, 0.25, 0.5, 0.75 and 1.
    laid->left = float(i - 1) / float(std::max(count - 2, 1));
    charges.push_back(laid->object);
  }
}

// ---- It burns

void TNTBombBall::OnProcessBooster(BoosterType, bool bySide) {
  // The stop doubles as the mark of a lit fuse, so a second event doesn't start the routine again.
  if (bySide != isBot || burning) return;
  burning = LevelStop(eStop::Fuse);
  StartRoutine(CRProcessBooster());
}

Routine TNTBombBall::CRProcessBooster() {
  RollixController* session = Session();
  trigger->SetActive(true);
  LevelEvents::OnUpdateLayer(false, isBot);
  figure->Play("animation");
  std::vector<std::vector<Vec3>> ways;
  // The points are copied before ClearLines gives the lines back to the pool. Their order, from
  // the hole to the middle, becomes the order of the flame.
  for (const Ref<LineRenderer>& line : lines) ways.emplace_back(line->points.begin(), line->points.end());
  ClearLines();
  co_await Seconds(0.15f);
  CoreGameSound::FromAfar(isBot)->PlaySound("StreakBoom");
  for (std::vector<Vec3>& way : ways) {
    if (way.size() < 3) continue;
    co_await trigger->Run(std::move(way), moveSpeed, isBot);
    // The chain closes up after each piece, before the flame enters the next curve.
    path->CloseUp(isBot);
  }
  trigger->SetActive(false);
  clock = {};
  LevelEvents::OnBoosterActiveCompleted(isBot, BoosterType::TNT, object->Position());
  figure->SetActive(false);
  co_await Seconds(0.5f);
  // Leaves the path's list before going back to the pool, so that RemovePlayersFirst can't pick a
  // fuse that is no longer in use.
  std::erase(path->tntList, Ref(this));
  session->CheckResult(isBot);
  GamePoolManager::OtherPool()->Despawn(object);
}

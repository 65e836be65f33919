/*
 * Runs a pooled ball holder from its first looks to its return to the pool. SetData dresses it
 * from a record and has to come before whatever touches the looks. Shoot starts a routine in which
 * Fly moves the holder piece by piece and HitTest follows each piece; a contact ends the flight or
 * leads to Insert, which hands the holder to a path. From then on FollowPath only turns the
 * distance kept there into layer and angle. DestroyBall decides what a blow does, and
 * DestroyHolder gives the parts back. The flight code shares isShootMoving: whatever ends a flight
 * clears it, and the loops stop by it.
 */
#include "gameplay/chain/BallController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"
#include "framework/util/GameHelper.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/ExtraProp.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/GapShot.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BallController, rootHolder, content, Optional(ShadowRenderer), moveSpeed, Optional(trailFxPrefab), trailActiveDelay)

namespace {
constexpr int FLYING_LAYER = 120;  // above every chain
constexpr int SNAPPING_LAYER = 2;  // above its neighbours

bool IsPowerShot(BallStyle style) { return style == BallStyle::Bomb || style == BallStyle::Arrow; }
bool IsPlain(BallStyle style) { return IsColor(style) || style == BallStyle::Discolour || style == BallStyle::Sprite; }
}  // namespace

// ---- A new life

void BallController::Awake() {
  ballCollider = Get<CircleCollider>();
  if (!ShadowRenderer) return;
  // The template's shadow is remembered once, because SetData restores its place and sprite on
  // each reuse.
  shadowOffset = ShadowRenderer->object->LocalPosition();
  shadowSprite = ShadowRenderer->sprite;
}

BallController* BallController::Spawn(Object* parent) {
  return GamePoolManager::BallPool()->Spawn(RollixGlobalConfig::I->rollixObject.ballHolder.Get(), parent)->Get<BallController>();
}

void BallController::SetData(::PathController* path, const FixedBallInfo& data, bool isChange) {
  // Only a new ball gets a new life number and forgets its chain state. A change of style skips
  // this, so index, distances and pending snap or push back survive.
  if (!isChange) {
    life++;
    IsSnapBack = IsPushBack = isSnapping = isApart = needCheckMatchWhenPushBack = needUpdateGroupWhenSnapBack = false;
    distance = targetDistance = room = 0;
    IndexOnPath = -1;
    gun = nullptr;
    isDestroyByBot = false;
  }
  // Tweens end before the scales are reset below; the swelling started by CRDestroy would
  // otherwise go on writing to a holder that is in use again.
  Tweens::Kill(object);
  Tweens::Kill(content);
  GiveBack(GamePoolManager::OtherPool(), propObject ? propObject->object : nullptr);  // first: it may hang on the looks
  GiveBack(GamePoolManager::BallPool(), mainObject);
  GiveBack(GamePoolManager::BallPool(), obstacle ? obstacle->object : nullptr);
  currentMoveSpeed = moveSpeed;
  content->SetLocalPosition({});
  content->SetLocalAngle(0);
  content->SetLocalScale(1.0f);
  destroyBy = nullptr;
  obstacle = nullptr;
  propObject = nullptr;
  propType = ExtraPropType::None;
  fixedBallInfo = data;
  isTargeted = inCheckList = isShootMoving = isEnding = false;
  // A distance of 0 differs from -1, so the next FollowPath does its work even for a ball at the
  // very start of the path.
  oldDistance = -1;
  SetCollider(true);
  PathController = path;
  object->physicsLayer = LAYER_BALL;
  object->SetLocalScale(1.0f);
  maskInteraction = eMaskInteraction::None;
  if (ShadowRenderer) ShadowRenderer->sprite = shadowSprite;

  Object* original = RollixGlobalConfig::I->BallTemplate(data.style);
  if (!original) throw std::runtime_error("there is no ball of the style " + NameOf(data.style));
  mainObject = GamePoolManager::BallPool()->Spawn(original, content.Get());
  mainObject->SetLocalPosition({});
  mainObject->SetLocalAngles(original->LocalAngles());
  mainObject->SetLocalScale(original->LocalScale());
  ball = mainObject->Get<BaseBall>();
  ball->SetData(this, path, fixedBallInfo);
  if (IsColor(fixedBallInfo.style)) SetObstacle();
  if (ShadowRenderer) {
    ShadowRenderer->SetActive(ball->hasShadow);
    ShadowRenderer->object->SetLocalPosition(shadowOffset);
  }
  DisableTrailEffect();
  // The lists are rebuilt once the new looks hang below the holder. The layer is then forced,
  // since its number may be the same as before while the renderers are new.
  ReGetRenderers();
  SetLayerName("Default");
  SetLayer(currentLayer, true, true);
}

void BallController::Dye(BallStyle color, bool isBot) {
  FixedBallInfo dyed = fixedBallInfo;
  // The count moves from the old clearStyle to the new one while the old is still in the copy. A
  // ball whose style is no colour keeps that style and changes only its clearStyle.
  LevelColors::I->CountBall(dyed.clearStyle, -1);
  LevelColors::I->CountBall(color, 1);
  dyed.clearStyle = color;
  if (IsColor(dyed.style)) dyed.style = color;
  SetData(PathController, dyed, true);
  PathController->CheckPushBackAround(IndexOnPath, isBot);
}

// What was taken back with the last level may be another ball's by now.
void BallController::GiveBack(Pool* pool, Object* part) {
  if (part && part->IsChildOf(object)) pool->Despawn(part);
}

void BallController::ReGetRenderers() {
  renders.clear();
  layered.clear();
  for (Renderer* renderer : object->GetAllInChildren<Renderer>(true)) {
    renderer->maskInteraction = maskInteraction;  // looks from the pool may still have another
    renders.push_back(renderer);
    auto* group = renderer->GetInParents<SortingGroup>();
    // A renderer inside an enabled sorting group of this ball is left out of the layered list, as
    // the group orders it. The group itself stays in and receives the layer for its members.
    // Groups above the holder don't count.
    bool isGrouped = group && group->Enabled() && group != renderer && group->object->IsChildOf(object);
    if (!isGrouped) layered.push_back(renderer);
  }
}

void BallController::UpdateRenderer() {
  ReGetRenderers();
  SetLayer(currentLayer, true, true);
}

void BallController::SetCollider(bool on) {
  if (ballCollider) ballCollider->SetEnabled(on);
}

// ---- Looks

void BallController::SetLayer(int layer, bool cache, bool force) {
  // Without force an unchanged number returns early. A call with cache off leaves currentLayer
  // alone, so going back to the remembered layer afterwards needs force.
  if (layer == currentLayer && !force) return;
  if (cache) currentLayer = layer;
  for (const Ref<Renderer>& renderer : layered)
    if (renderer) renderer->sortingOrder = layer;
}

void BallController::SetLayerName(std::string_view name) {
  for (const Ref<Renderer>& renderer : layered)
    if (renderer) renderer->SetSortingLayerName(name);
}

void BallController::SetMaskInteraction(eMaskInteraction interaction) {
  if (maskInteraction == interaction) return;
  maskInteraction = interaction;
  for (const Ref<Renderer>& renderer : renders)
    if (renderer) renderer->maskInteraction = interaction;
}

void BallController::HideObject() {
  if (!object->ActiveSelf()) return;
  SetActive(false);
  // The prop goes for good: ShowObject brings back the holder and its looks, not the prop.
  RemoveProp();
}

void BallController::ShowObject() {
  if (object->ActiveSelf()) return;
  SetActive(true);
  ball->Show();
}

void BallController::FollowPath() {
  // A ball that rests costs nothing here. One that is snapping goes on regardless, because its
  // angle depends on snappingTime as well as on the distance.
  if (std::abs(distance - oldDistance) < 1e-5f && !isSnapping) return;
  oldDistance = distance;
  SplineSample place = PathController->PlaceAt(distance);
  MoveDirect = place.tangent;
  SetLayer(PathController->CalcLayerAround(distance) + (isSnapping ? SNAPPING_LAYER : 0));
  // Balls that don't rotate leave here, after their direction and layer have been set.
  if (!ball->isRotate || ball->isStayEulerZero) return;
  float to = place.angle + float(ball->offsetAngle);
  // While it joins, the ball turns from the angle it had on impact to the one the path wants. With
  // hitAngle 30, a target of 50 and snappingTime 0.5 it stands at 40; the clamp keeps it from
  // turning past the target.
  content->SetLocalAngle(isSnapping ? hitAngle + DeltaAngle(hitAngle, to) * Clamp01(snappingTime) : to);
  if (mainObject && mainObject->ActiveInTree()) ball->UpdateRotate(distance);
}

// ---- What it is

bool BallController::IsFirstOfGroup() const {
  // A groupId from before the groups were last rebuilt may lie beyond the list; the answer is then
  // false.
  if (!PathController || groupId >= int(PathController->groups.size())) return false;
  return PathController->groups[size_t(groupId)].ballHolders.front().Get() == this;
}
bool BallController::IsLastOfGroup() const {
  if (!PathController || groupId >= int(PathController->groups.size())) return false;
  return PathController->groups[size_t(groupId)].ballHolders.back().Get() == this;
}
bool BallController::IsColorBall() const { return IsPlain(fixedBallInfo.style); }
// A joining shot starts with an insertDistance of 0, so the chain isn't torn open at once. With
// IsReplace the place was free already, and a full ball's size counts from the start.
float BallController::RoomAhead() const { return isSnapping && !IsReplace ? insertDistance : Session()->ballSize; }
bool BallController::IsHidden() const { return IndexOnPath >= 0 && PathController->IsHidden(distance, object->Position()); }

void BallController::SetObstacle() {
  Object* original = RollixGlobalConfig::I->ObstacleTemplate(fixedBallInfo.obstacle);
  if (!original) {
    // The record is corrected to match the missing cover, so a later Dye, which dresses the ball
    // from a copy of this record, doesn't look for it again.
    fixedBallInfo.obstacle = ExtraObstacleType::None;
    return;
  }
  Object* cover = GamePoolManager::BallPool()->Spawn(original, rootHolder.Get());
  cover->SetLocalScale(original->LocalScale());
  cover->SetLocalPosition({0, 0, -0.001f});
  obstacle = cover->Get<BaseObstacle>();
  obstacle->SetData(this);
  // The cover brings renderers of its own, which need the ball's mask and layer.
  UpdateRenderer();
}

void BallController::TryRemoveObstacle() {
  if (!obstacle) return;
  // The record is cleared along with the cover; otherwise the next SetData with it would put the
  // cover back on.
  fixedBallInfo.obstacle = ExtraObstacleType::None;
  GamePoolManager::BallPool()->Despawn(obstacle->object);
  obstacle = nullptr;
}

void BallController::AddProp(const ExtraPropInfo& info) {
  const Ref<Object>& original = RollixGlobalConfig::I->rollixObject.prop;
  // A ball carries one prop at most: a second is ignored, as is one for a holder that isn't
  // active.
  if (!original || propObject || !ActiveInTree()) return;
  propObject = GamePoolManager::OtherPool()->Spawn(original, object->Position())->Get<ExtraProp>();
  propType = info.type;
  propObject->Init(this, info);
}

void BallController::RemoveProp() {
  if (propObject) GamePoolManager::OtherPool()->Despawn(propObject->object);
  propObject = nullptr;
  propType = ExtraPropType::None;
}

// ---- Flight

const std::vector<Ref<BallController>>& BallController::InFlight() {
  // The list is cleaned only when asked for, and callers get the shared list itself, whose
  // contents change with the next call or shot.
  std::erase_if(shots, [](const Ref<BallController>& shot) { return !shot || !shot->isShootMoving; });
  return shots;
}

void BallController::Shoot(BaseGun* by, Vec3 direct) {
  InFlight();  // forgets what has landed
  shots.push_back(this);
  gun = by;
  MoveDirect = Vec2(direct).Normalized();
  object->SetParent(nullptr);
  // This has to be set before InFlight is asked again, which would drop the ball as landed, and
  // before the HitTest below, which clears it on contact.
  isShootMoving = true;
  ball->SetFrontFrame();
  ball->Shoot();
  SetLayer(FLYING_LAYER);
  ActiveTrailEffect();
  // A target right in front of the gun is met at once, without waiting a frame. The routine starts
  // only if the ball is still flying after that.
  HitTest();
  if (isShootMoving) StartRoutine(CRFly());
}

Routine BallController::CRFly() {
  while (isShootMoving) {
    co_await NextFrame();
    // The flag is tested again after the wait, since the flight may have ended meanwhile. While
    // the game is covered the loop goes on without moving the ball.
    if (isShootMoving && !RollixController::IsCovered()) Fly();
  }
}

void BallController::ActiveTrailEffect() {
  crActiveTrail.Stop();
  if (trailFxPrefab) crActiveTrail = StartRoutine(CRActiveTrail());
}

Routine BallController::CRActiveTrail() {
  co_await Seconds(trailActiveDelay);
  // The looks may have gone during the delay, and a second trail is never added to a running one.
  if (trailFx || !mainObject) co_return;
  Object* trail = GamePoolManager::FxPool()->Spawn(trailFxPrefab.Get(), mainObject.Get());
  trail->SetLocalPosition({});
  trailFx = trail->Get<ParticleSystem>();
  if (trailFx) trailFx->Play();
}

void BallController::DisableTrailEffect() {
  // Stopping the pending routine matters for short flights: a ball that lands within the delay
  // would otherwise get its trail in the chain.
  crActiveTrail.Stop();
  if (!trailFx) return;
  trailFx->Stop(true, true);
  if (GamePoolManager::IsInstanceValid()) GamePoolManager::FxPool()->Despawn(trailFx->object);
  trailFx = nullptr;
}

void BallController::OnDisable() {
  isShootMoving = false;  // its level may have been left
  DisableTrailEffect();
  flight = {};
}

void BallController::Fly() {
  RollixController* session = Session();
  if (BaseBoss::current && BaseBoss::KeepsWaiting(*this)) return;
  // At speed 20 and a frame of 0.02 seconds the step is 0.4 units, or 0.2 in a snow storm.
  float step = currentMoveSpeed * CoreGameTime::deltaTime() * (session->isSnowStorm ? 0.5f : 1.0f);
  // The distance is taken from the origin, so the field is a circle around it. A shot that leaves
  // it goes to the pool without DestroyBall, and counts as failed.
  if (object->Position().Length() > RollixGlobalConfig::I->gameRadius) {
    isShootMoving = false;
    DestroyHolder(true);
    session->FailShotCount++;
    if (fixedBallInfo.style == BallStyle::Arrow) session->CheckResult(isDestroyByBot);  // the gun leaves that to arrows
    return;
  }
  // Never farther than half a ball at once, so that nothing is flown through.
  while (step > 0 && isShootMoving) {
    // A step of 0.4 with a half size of 0.25 becomes pieces of 0.25 and 0.15, with a contact test
    // after each.
    float part = std::min(step, session->ballHalfSize);
    step -= part;
    object->SetPosition(object->Position() + MoveDirect * part);
    if (!HitTest()) return;
  }
}

// False when the ball has ended.
bool BallController::HitTest() {
  CoreGameSound::FromAfar opponent(isDestroyByBot);
  RollixController* session = Session();
  Vec2 position = object->Position();
  float radius = session->ballHalfSize;
  auto touched = [&](Vec2 place, uint32_t mask) {
    // The cast has length 0, so it finds what the circle overlaps at that place and nothing
    // farther on.
    std::vector<CastHit> hits = Physics::CircleCastAll(place, radius, MoveDirect, 0, mask);
    std::erase_if(hits,
                  [this](const CastHit& hit) { return hit.GetObject() == object || !RollixController::CanBeHit(hit.GetObject()); });
    return hits;
  };
  std::vector<CastHit> hits = touched(position, session->ballAndObstacleMask);
  if (!hits.empty()) {
    // Walls come before balls, so a shot touching both ends at the wall.
    if (HitWall(hits)) return false;
    // Once something is touched, a second look half a ball ahead prefers the balls in the line of
    // flight to those merely brushed at the side. If it finds none, the first contacts stand.
    std::vector<CastHit> nearer = touched(position + Vec2(MoveDirect) * radius, session->ballMask);
    if (!nearer.empty()) hits = std::move(nearer);
  }
  if (session->IsWin()) return true;
  // This runs after each piece of the flight, with or without a contact, so that gaps passed in
  // between are noticed.
  GapShot::Detect(*this);
  return HandleContacts(hits);
}

bool BallController::HitWall(const std::vector<CastHit>& hits) {
  for (const CastHit& hit : hits) {
    if (hit.GetObject()->physicsLayer != LAYER_OBSTACLE) continue;
    // Contact points farther off than a ball's size plus a small margin don't count, and the
    // search goes on with the next hit.
    if ((hit.point - Vec2(object->Position())).Length() > Session()->ballSize + 0.05f) continue;
    CoreGameSoundExt::PlaySound("ShootInWall");
    isShootMoving = false;
    if (IsPlain(fixedBallInfo.style)) ball->ShowDestroyFX();
    // Power shots go through DestroyBall so that they still take effect at the wall; for a bot the
    // blow is forced, which leaves that effect out. Others return to the pool directly.
    if (IsPowerShot(fixedBallInfo.style)) DestroyBall({.by = fixedBallInfo.style, .isForced = isDestroyByBot});
    else DestroyHolder(true);
    return true;
  }
  return false;
}

bool BallController::HandleContacts(const std::vector<CastHit>& hits) {
  RollixController* session = Session();
  BallStyle style = fixedBallInfo.style;
  // The first contact that means something decides, and the rest are ignored. Only hits on other
  // layers without a BallController let the loop go on.
  for (const CastHit& hit : hits) {
    auto* chainBall = hit.Get<BallController>();
    int layer = hit.GetObject()->physicsLayer;
    DisableTrailEffect();
    if (layer == LAYER_HEAD) {
      hit.GetObject()->GetInParents<DragonHead>()->pathController->SetStun();
      CoreGameSoundExt::PlaySound("HeadKnock");
      isShootMoving = false;
      DestroyBall({.origin = this, .isHit = true, .isBot = isDestroyByBot});
      return false;
    }
    if (IsPowerShot(style) && layer == LAYER_BALL) {
      isShootMoving = false;
      DestroyBall({.by = style, .origin = this, .isHit = true, .isBot = isDestroyByBot});
      return false;
    }
    if (layer == LAYER_BOSS) {
      if (auto* boss = hit.GetObject()->GetInParents<BaseBoss>()) boss->OnHit();
      // Place and bot flag are copied first, because the holder may be back in the pool before the
      // score is given.
      Vec3 place = object->Position();
      bool isBot = isDestroyByBot;
      isShootMoving = false;
      if (IsPowerShot(style)) DestroyBall({.by = style, .isForced = isDestroyByBot});
      else DestroyHolder(true);
      int score = ScoreEarnConfig::I->ShootOnBossScore();
      session->AddScoreWithText(isBot, score, place, ScoreTextType::number, ScoreTextType::number, 0);
      return false;
    }
    if (!chainBall) continue;
    if (chainBall->fixedBallInfo.style == BallStyle::Coin) {
      ::PathController* path = chainBall->PathController;
      isShootMoving = false;
      DestroyBall({.by = style, .isBot = isDestroyByBot});
      path->DestroyCoinsWith(chainBall);
      return false;
    }
    Insert(chainBall, hit.normal);
    // After Insert the shot may still be flying, as when it broke a GainBomb; the flight then
    // continues. Otherwise the answer is whether the holder is still active.
    return !isShootMoving ? object->ActiveSelf() : true;
  }
  return true;
}

// ---- Into the chain

void BallController::CountColor(int change) { LevelColors::I->CountBall(fixedBallInfo.style, change); }

static bool IsHitFromBehind(const BallController& hit, Vec2 normal) {
  Vec2 forward = hit.MoveDirect;
  float lengths = forward.Length() * normal.Length();
  // The clamp keeps rounding from pushing the cosine outside the range of acos, which would give
  // NaN. If either vector is practically zero the cosine is 1, the angle 0, and the hit counts as
  // from the front.
  double cosine = lengths < 1e-7f ? 1 : Clamp(Dot(forward, normal) / lengths, -1.0f, 1.0f);
  float angle = float(std::acos(cosine)) * RAD_TO_DEG;
  // For a forward of (1, 0), a normal of (-1, 0) gives 180 degrees and means behind. Exactly 90
  // still counts as the front.
  return angle > 90;
}

// Who taps twice mustn't part balls that are about to burst: the second shot joins them at their rear. None when it parts nothing.
static BallController* FindRearOfBurst(const BallController& shot, BallController* hit) {
  const PathController* path = hit->PathController;
  // A shot of the same colour parts nothing, so it stays where it hit.
  if (shot.fixedBallInfo.clearStyle == hit->fixedBallInfo.clearStyle) return nullptr;
  std::vector<BallController*> burst = path->GetBurst(hit);
  // Indices grow towards the rear. A shot behind ball 5 would come between 5 and 6; if the burst
  // is 4, 5 and 6, it is sent behind 6. If 6 isn't in the burst, nothing is parted.
  const BallController* beside = path->BallAt(hit->IndexOnPath + (shot.IsHitBack ? 1 : -1));
  if (std::ranges::find(burst, beside) == burst.end()) return nullptr;
  return std::ranges::max(burst, {}, &BallController::IndexOnPath);
}

// The place before or behind the ball that was hit, or its own one when that breaks. Its index in the chain.
static int TakePlace(BallController& shot, const BallController& hit, bool breaks) {
  RollixController* session = Session();
  shot.IsReplace = breaks;
  // A shot in front of ball 5 takes index 5 and a distance one ball farther on, and the hit ball
  // moves to 6. A shot behind it takes index 6 and starts at the same distance. One that breaks
  // the ball inherits both index and distance.
  shot.targetDistance = hit.targetDistance;
  shot.distance = hit.distance;
  int index = hit.IndexOnPath;
  if (!shot.IsHitBack) {
    if (breaks) return index;
    shot.targetDistance += session->ballSize;
    shot.distance += session->ballSize;
    return index;
  }
  if (breaks) session->ShotFailed = false;
  else index++;
  BallController *before = hit.PathController->BallAt(index - 1), *at = hit.PathController->BallAt(index);
  // More than two balls' sizes must be free behind the last of a group. With size 1, a front ball
  // at 10 and the next at 7.5, the gap of 2.5 is enough and the shot goes to 9.
  bool hasRoom = at && before && hit.IsLastOfGroup() && before->distance - at->distance > 2 * session->ballSize;
  if (!hasRoom) return index;
  shot.IsReplace = true;  // nobody has to make way behind the group
  if (!breaks) {
    shot.targetDistance = std::max(0.0f, before->targetDistance - session->ballSize);  // which may be on its way back to the start
    shot.distance = before->distance - session->ballSize;
  }
  return index;
}

// The shot may have stopped short of the ball that it has hit.
static void MoveUpTo(const BallController& hit, BallController& shot) {
  Vec3 place = shot.object->Position(), target = hit.object->Position();
  // At most ten steps of 0.1 are made, so a shot that would miss the centre can't run on. From
  // 0.75 straight ahead it takes three steps and stops at 0.45. MoveDirect must still be that of
  // the flight here; FollowPath replaces it later.
  for (int i = 0; i < 10 && (Vec2(place) - Vec2(target)).Length() > 0.5f; i++) place += shot.MoveDirect * 0.1f;
  shot.object->SetPosition(place);
}

void BallController::Insert(BallController* hit, Vec2 normal) {
  RollixController* session = Session();
  ::PathController* path = hit->PathController;
  bool isBot = isDestroyByBot;
  CoreGameSound::I->PlayRandom("hit");
  object->physicsLayer = LAYER_BALL;
  IsHitBack = IsHitFromBehind(*hit, normal);
  PathController = path;
  ball->pathController = path;
  SetMaskInteraction(eMaskInteraction::None);

  // Ice breaks only under a shot of its ball's own colour, other covers of this kind under any
  // shot.
  if (hit->obstacle && hit->obstacle->isBreakOnHit) {
    bool ice = hit->fixedBallInfo.obstacle == ExtraObstacleType::Ice;
    if (!ice || fixedBallInfo.clearStyle == hit->fixedBallInfo.clearStyle) hit->obstacle->DestroyObstacle();
  }
  // The hit ball may be exchanged here, so whether it breaks and which place is taken are worked
  // out only afterwards.
  if (BallController* rear = FindRearOfBurst(*this, hit)) {
    hit = rear;
    IsHitBack = true;
  }
  bool breaks = hit->ball->isDestroyOnHit;
  if (breaks) hit->destroyBy = this;
  if (hit->ball->destroyShootBall) {
    isShootMoving = false;
    // The hit ball goes first, since the blow names this shot as its origin and reads its record.
    hit->DestroyBall({.by = fixedBallInfo.style, .origin = this, .isHit = true, .isBot = isBot});
    if (IsColor(fixedBallInfo.style)) CountColor(1);
    DestroyBall({.by = fixedBallInfo.style, .isBot = isBot});
    return;
  }

  if (!isBot) session->ComboCount = 0;
  // Index and distance are read before the hit ball is destroyed and leaves the path. A ball with
  // health left is only damaged, so the shot takes a place beside it instead of its own.
  int index = TakePlace(*this, *hit, breaks && hit->ball->health == 0);
  IsPushBack = false;
  if (hit->IsPushBack) path->AddListPushBack(this);

  object->SetAngle(0);
  MoveUpTo(*hit, *this);
  if (breaks) {
    bool gainBomb = hit->fixedBallInfo.style == BallStyle::GainBomb;
    hit->DestroyBall({.by = fixedBallInfo.style, .origin = this, .isHit = true, .isBot = isBot, .isQuiet = true});
    if (gainBomb) {
      // It has to forget the path again, as it never entered it; isShootMoving is still set, so
      // Fly goes on.
      PathController = nullptr;
      ball->pathController = nullptr;
      return;  // it flies on
    }
  }

  path->InsertBall(this, index);
  // FollowPath turns the looks from this angle on, so it is read before the call below changes it.
  hitAngle = content->LocalAngle();
  snappingTime = insertDistance = 0;
  isShootMoving = false;
  isSnapping = true;
  if (hit->IsSnapBack) path->AddListSnapBack(this);  // it also returns with them
  SetCollider(true);
  SnapInStartPos = object->LocalPosition();
  path->UpdateGroup();
  if (IsColor(fixedBallInfo.style)) CountColor(1);
  FollowPath();
  // Listeners are told last, when the shot has its index, group and layer.
  OnInserted(this);
}

// ---- The end

void BallController::DestroyBall(const Blow& blow) {
  destroyBy = nullptr;  // should it survive, others may want it again
  // One ball ends only once: a blow that arrives during its swelling or flash has no effect.
  if (!object->ActiveSelf() || isEnding) return;
  CoreGameSound::FromAfar opponent(blow.isBot);
  RollixController* session = Session();
  isDestroyByBot = blow.isBot;
  // This is settled before RemoveBall takes the ball off its path, as it is needed again after
  // that.
  bool isOfChain = (PathController && IndexOnPath >= 0) || fixedBallInfo.style == BallStyle::Stone;  // stones leave it for the hole
  if (blow.isForced) {
    SetCollider(false);
    ball->DestroyColorBall();
  } else {
    // Health takes the blow first, then a cover; either way the ball stays in its chain. A covered
    // ball without health thus needs two blows, while a forced one skips both.
    if (ball->health > 0) return ball->DestroyBall(blow.by, blow.isHit);
    if (obstacle) {
      obstacle->DestroyObstacle();
      if (!blow.isQuiet) GameVibration::I->MatchVibration();
      return;
    }
    if (propObject) {
      CoreGameSoundExt::PlaySound("GetSpecialBall");
      propObject->ActiveProp(blow.origin, blow.by);
    }
    // A shot that bursts on something else is no catch; those of the closing show all pay.
    if (isOfChain || session->IsEnd())
      session->Collect(fixedBallInfo.style, fixedBallInfo.clearStyle, object->Position(), isDestroyByBot);
    SetCollider(false);
    ball->DestroyColorBall();
    FixedBallInfo cause;
    cause.style = blow.by;
    // Without an origin, a bare record with only the striking style tells the power what set it
    // off. The ball is still in its path here, as RemoveBall follows later.
    ball->ActiveSpecialBall(blow.origin ? blow.origin->fixedBallInfo : cause, blow.isHit);
  }
  isShootMoving = false;
  isEnding = true;
  if (PathController) PathController->RemoveBall(this);
  if (isOfChain && !session->IsEnd()) LevelEvents::OnDestroyBall(fixedBallInfo.style);
  object->SetParent(nullptr);
  // The session runs the routine, as the holder is given back to the pool within it.
  session->StartRoutine(CRDestroy(!blow.isQuiet, blow.delay));
}

Routine BallController::DelayDestroyBall(BallStyle by, float delay, bool isBot) {
  // Held in the routine, the action lasts through the wait and until the blow has fallen.
  SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(delay);
  DestroyBall({.by = by, .isBot = isBot});
}

// It swells before it bursts, and stays until its flash is drawn: the road is never bare between the two.
Routine BallController::CRDestroy(bool hasVibration, float delay) {
  constexpr float SWOLLEN = 1.2f;
  if (delay > 0) {
    Tweens::Scale(object, SWOLLEN, delay).SetEase(eEase::OutQuad);
    co_await Seconds(delay);
  }
  if (ShadowRenderer) ShadowRenderer->SetActive(false);
  ball->ShowDestroyFX();
  co_await NextFrame();
  DestroyHolder(hasVibration);
}

void BallController::DestroyHolder(bool hasVibration) {
  Pool* pool = GamePoolManager::BallPool();
  // Prop, cover and looks come from pools of their own, so they are handed back before the holder
  // and their references cleared; a second call can't return them twice.
  RemoveProp();
  isShootMoving = false;
  if (obstacle) pool->Despawn(obstacle->object);
  obstacle = nullptr;
  if (mainObject) pool->Despawn(mainObject);
  mainObject = nullptr;
  pool->Despawn(object);
  if (hasVibration && !Session()->IsEnd()) GameVibration::I->MatchVibration();
}

void BallController::Clear() {
  RemoveProp();
  if (ball) ball->DestroyColorBall();
  if (mainObject) GamePoolManager::BallPool()->Despawn(mainObject);
  mainObject = nullptr;
  // The holder itself stays, but without a ball: SetData has to dress it again before its next
  // use.
  ball = nullptr;
}

void BallController::NearBallMatch(bool isBack, BallController* agent, BallStyle shootBallType) {
  // Only a match of plain balls affects special neighbours.
  if (!IsPlain(agent->fixedBallInfo.style)) return;
  BallStyle color = agent->fixedBallInfo.clearStyle;
  if (fixedBallInfo.style == BallStyle::Crystall) {
    // A Crystall has a colour for each side: entry 0 answers to isBack, entry 1 to the other. A
    // side without an entry is never broken this way.
    size_t side = isBack ? 0 : 1;
    if (side >= fixedBallInfo.extraParams.size() || BallStyle(fixedBallInfo.extraParams[side]) != color) return;
  }
  if (fixedBallInfo.style == BallStyle::Diamonds && fixedBallInfo.clearStyle != color) return;
  DestroyBall({.by = shootBallType, .origin = agent, .isBot = agent->isDestroyByBot, .isQuiet = true});
}

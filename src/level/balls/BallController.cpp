// BallController.cpp: the life of a ball, from the pool and back, and its looks.
#include "level/balls/BallController.h"

#include <cassert>

#include "engine/physics/Collider.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/GameVibration.h"
#include "level/guns/BaseGun.h"
#include "level/powers/ExtraProp.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// A holder comes from the ball pool empty and gets its ball through SetData or ChangeData, which
// both run Become. Become gives the former ball's token, cover and looks back to the pools, resets
// the state, and then spawns new looks and, for a plain color, a cover. SetData also clears the
// place in the chain and raises `life`, while ChangeData leaves both as they are. While the ball
// is in a chain, FollowPath turns and layers it. DestroyHolder ends it by giving back the parts
// and then the holder itself.
FIELDS_OF(BallController, rootHolder, content, Optional(ShadowRenderer), moveSpeed, Optional(trailFxPrefab), trailActiveDelay)

// ---- A new ball

void BallController::Awake() {
  ballCollider = Get<CircleCollider>();
  if (!ShadowRenderer) return;
  // Noted once from the template, because SpawnLooks puts both back before each new ball.
  shadowOffset = ShadowRenderer->object->LocalPosition();
  shadowSprite = ShadowRenderer->sprite;
}

void BallController::OnDisable() {
  flight.End();  // The player may have left the level while the ball flew.
  flight.DisableTrailEffect();
  // A holder that goes back to the pool in mid-flight must not keep other boosters waiting.
  boosterStop = {};
}

BallController* BallController::Spawn(Object* parent) {
  return GamePoolManager::BallPool()->Spawn(RollixGlobalConfig::I->rollixObject.ballHolder.Get(), parent)->Get<BallController>();
}

void BallController::SetData(::PathController* path, const FixedBallInfo& data) {
  ForgetLastBall();
  Become(path, data);
}

void BallController::ForgetLastBall() {
  // A BallTarget compares this number with the one it noted, so raising it tells all targets that
  // their ball is gone, though the holder is the same object.
  life++;
  // Replaces only the ChainPlace part of this object with a fresh one. The fields of the ball
  // itself are reset in Become.
  static_cast<ChainPlace&>(*this) = {};
  gun = nullptr;
  isDestroyByBot = false;
}

// Since `life` and the chain place stay, a BallTarget that follows this ball still finds it
// afterwards.
void BallController::ChangeData(const FixedBallInfo& data) { Become(PathController, data); }

void BallController::Become(::PathController* path, const FixedBallInfo& data) {
  // A tween still running, such as the swelling to 1.2 in CRDestroy, would otherwise overwrite the
  // scale that is set below.
  Tweens::Kill(object);
  Tweens::Kill(content);
  // Must come before the new parts are spawned, since the fields for looks and cover hold one part
  // each, and SetObstacle asserts that no cover is left.
  GiveBackParts();
  flight.End();
  flight.currentMoveSpeed = moveSpeed;
  content->SetLocalPosition({});
  content->SetLocalAngle(0);
  content->SetLocalScale(1.0f);
  destroyBy = nullptr;
  fixedBallInfo = data;
  isTargeted = isEnding = false;
  // At any distance from 0 up this differs enough that the next FollowPath doesn't skip the ball
  // as standing still.
  oldDistance = -1;
  SetCollider(true);
  PathController = path;
  object->physicsLayer = LAYER_BALL;
  object->SetLocalScale(1.0f);
  // Has to come before UpdateRenderer, which hands the noted mask to all parts that it finds.
  renderers.ForgetMask();

  SpawnLooks(path);
  if (IsColor(fixedBallInfo.style)) SetObstacle();
  flight.DisableTrailEffect();
  UpdateRenderer();
  // Comes after UpdateRenderer, because the name only reaches renderers that are already in the
  // list.
  SetLayerName("Default");
}

void BallController::SpawnLooks(::PathController* path) {
  Object* original = RollixGlobalConfig::I->BallTemplate(fixedBallInfo.style);
  if (!original) throw std::runtime_error("there is no ball of the style " + NameOf(fixedBallInfo.style));
  // Set before the ball's own SetData, so that a shadow which the ball chooses there isn't
  // overwritten.
  if (ShadowRenderer) ShadowRenderer->sprite = shadowSprite;
  mainObject = GamePoolManager::BallPool()->Spawn(original, content.Get());
  // Looks from the pool may still be moved, turned or scaled by their last use, so all three are
  // set anew.
  mainObject->SetLocalPosition({});
  mainObject->SetLocalAngles(original->LocalAngles());
  mainObject->SetLocalScale(original->LocalScale());
  ball = mainObject->Get<BaseBall>();
  ball->SetData(this, path, fixedBallInfo);
  if (!ShadowRenderer) return;
  ShadowRenderer->SetActive(ball->hasShadow);
  ShadowRenderer->object->SetLocalPosition(shadowOffset);
}

void BallController::Shoot(BaseGun* by, Vec3 direct) {
  constexpr int ABOVE_ALL_CHAINS = 120;
  gun = by;
  MoveDirect = Vec2(direct).Normalized();
  object->SetParent(nullptr);
  ball->SetFrontFrame();
  ball->Shoot();
  SetLayer(ABOVE_ALL_CHAINS);
  flight.Begin();
}

void BallController::Dye(BallStyle color, bool isBot) {
  FixedBallInfo dyed = fixedBallInfo;
  // The tally goes by `clearStyle`, the color that counts, not by the style. When a Red ball (3)
  // turns Blue (2), Red loses one, Blue gains one, and both fields become 2. A special ball keeps
  // its style and changes only `clearStyle`.
  LevelColors::I->CountBall(dyed.clearStyle, -1);
  LevelColors::I->CountBall(color, 1);
  dyed.clearStyle = color;
  if (IsColor(dyed.style)) dyed.style = color;
  // The token stays. It may hang on the ball's looks, and those go back to their pool now.
  const Ref<ExtraProp> token = std::exchange(propObject, nullptr);
  if (token) token->object->SetParent(nullptr);
  // `propObject` is empty at this point, so RemoveProp inside Become finds no token to give back.
  ChangeData(dyed);
  if (token) token->ReturnToBall();
  // Comes last, when the ball already has its new color, for the neighbors are compared with it.
  // The ball must be in a chain, as the path is used without a test.
  PathController->CheckPushBackAround(IndexOnPath, isBot);
}

void BallController::ReGetRenderers() { renderers.FindAll(*object); }

void BallController::UpdateRenderer() {
  ReGetRenderers();
  renderers.Refresh();
}

void BallController::SetCollider(bool on) {
  if (ballCollider) ballCollider->SetEnabled(on);
}

// ---- Looks

void BallController::HideObject() {
  // A second call does nothing. The token is given back for good, so ShowObject brings the ball
  // back without it.
  if (!object->ActiveSelf()) return;
  SetActive(false);
  RemoveProp();
}

void BallController::ShowObject() {
  if (object->ActiveSelf()) return;
  SetActive(true);
  ball->Show();
}

void BallController::FollowPath() {
  constexpr float STANDS_STILL = 1e-5f;
  // A ball that hasn't moved needs no new angle or layer. One that snaps goes on even at rest,
  // because its layer is raised.
  if (std::abs(distance - oldDistance) < STANDS_STILL && !isSnapping()) return;
  oldDistance = distance;
  const SplineSample place = PathController->PlaceAt(distance);
  MoveDirect = place.tangent;
  constexpr int ABOVE_NEIGHBORS = 2;
  // If the path gives layer 10 here, a snapping ball gets 12 and is drawn over its neighbors.
  SetLayer(PathController->CalcLayerAround(distance) + (isSnapping() ? ABOVE_NEIGHBORS : 0));
  // Balls that don't turn leave here, but only after they have got their direction and layer.
  if (!ball->isRotate || ball->isStayEulerZero) return;
  float angle = place.angle + float(ball->offsetAngle);
  // A ball that joins turns from the angle of its flight to that of the path.
  if (joining) angle = joining->TurnTo(angle);
  content->SetLocalAngle(angle);
  if (mainObject && mainObject->ActiveInTree()) ball->UpdateRotate(distance);
}

// ---- What it is

BallController* BallController::OfChain(const Collider* collider) {
  auto* ball = collider->object->Get<BallController>();
  const bool isInChain = ball && ball->ActiveInTree() && ball->PathController && ball->IndexOnPath >= 0;
  return isInChain ? ball : nullptr;
}

// False without a path, or if the group number lies beyond the list. Otherwise it relies on a
// number of at least 0 and a group that holds a ball.
bool BallController::IsFirstOfGroup() const {
  if (!PathController || groupId >= int(PathController->groups.size())) return false;
  return PathController->groups[size_t(groupId)].ballHolders.front().Get() == this;
}
bool BallController::IsLastOfGroup() const {
  if (!PathController || groupId >= int(PathController->groups.size())) return false;
  return PathController->groups[size_t(groupId)].ballHolders.back().Get() == this;
}
// Goes by the style alone. A cover makes no difference here, unlike in IsNormalBall, and a special
// ball such as Diamonds doesn't count even if its `clearStyle` is a color.
bool BallController::IsColorBall() const {
  const BallStyle style = fixedBallInfo.style;
  return IsColor(style) || style == BallStyle::Discolour || style == BallStyle::Sprite;
}
bool BallController::IsStone() const { return fixedBallInfo.style == BallStyle::Stone; }
BallStyle BallController::ColorToward(eSide side) const {
  if (fixedBallInfo.style != BallStyle::Crystall) return fixedBallInfo.clearStyle;
  // With {3, 2} a crystal shows Red toward the head and Blue toward the rear. With {3} alone, the
  // rear gives None.
  const std::vector<int>& colors = fixedBallInfo.extraParams;  // one for each side, in the order of eSide
  const size_t index = size_t(side);
  return index < colors.size() ? BallStyle(colors[index]) : BallStyle::None;
}
// Only a shot that squeezes in between others starts with less room. One that replaces a ball
// takes over a full place at once.
float BallController::RoomAhead() const {
  const bool isGettingRoom = joining && !joining->IsReplace;
  return isGettingRoom ? joining->Room() : Session()->ballSize;
}
// The index is tested first, since a ball in a gun or in flight has no path to ask.
bool BallController::IsHidden() const { return IndexOnPath >= 0 && PathController->IsHidden(distance, object->Position()); }

void BallController::SetObstacle() {
  Object* original = RollixGlobalConfig::I->ObstacleTemplate(fixedBallInfo.obstacle);
  if (!original) {
    // The record then agrees with what is seen: no template, no cover.
    fixedBallInfo.obstacle = ExtraObstacleType::None;
    return;
  }
  Object* cover = GamePoolManager::BallPool()->Spawn(original, rootHolder.Get());
  cover->SetLocalScale(original->LocalScale());
  constexpr float IN_FRONT_OF_BALL = -0.001f;
  cover->SetLocalPosition({0, 0, IN_FRONT_OF_BALL});
  assert(!obstacle);  // Otherwise the former cover would never go back to its pool.
  obstacle = cover->Get<BaseObstacle>();
  obstacle->SetData(this);
  // A cover can also be set outside Become, so its renderers are added here and get the ball's
  // layer.
  UpdateRenderer();
}

void BallController::TryRemoveObstacle() {
  if (!obstacle) return;
  // The record must forget the cover too. Dye copies the record, and Become would otherwise spawn
  // the cover again.
  fixedBallInfo.obstacle = ExtraObstacleType::None;
  GiveBackCover();
}

void BallController::AddProp(const ExtraPropInfo& info) {
  const Ref<Object>& original = RollixGlobalConfig::I->rollixObject.prop;
  // A ball carries one token at most, so a second one is ignored, as is a token for a ball that
  // isn't active.
  if (!original || propObject || !ActiveInTree()) return;
  propObject = GamePoolManager::OtherPool()->Spawn(original, object->Position())->Get<ExtraProp>();
  propType = info.type;
  propObject->Init(this, info);
}

// ---- What hangs on it goes back to the pools

void BallController::RemoveProp() {
  if (propObject) GiveBack(GamePoolManager::OtherPool(), propObject->object);
  propObject = nullptr;
  propType = ExtraPropType::None;
}

// Unlike RemoveProp, this gives nothing back to a pool. It drops the references and collects the
// renderers again, so that those of a token no longer below the ball leave the list.
void BallController::OnPropLeft() {
  propObject = nullptr;
  propType = ExtraPropType::None;
  UpdateRenderer();
}

void BallController::GiveBackCover() {
  if (obstacle) GiveBack(GamePoolManager::BallPool(), obstacle->object);
  obstacle = nullptr;
}

void BallController::GiveBackLooks() {
  if (mainObject) GiveBack(GamePoolManager::BallPool(), mainObject);
  mainObject = nullptr;
}

void BallController::GiveBackParts() {
  RemoveProp();  // The token goes first, since it may hang on the looks.
  GiveBackCover();
  GiveBackLooks();
}

// The end of a level gives back all parts, and another ball may have them by now.
void BallController::GiveBack(Pool* pool, Object* part) {
  if (part->IsChildOf(object)) pool->Despawn(part);
}

// ---- The end

void BallController::DestroyHolder(bool hasVibration) {
  flight.End();
  // The parts go before the holder, or they would enter the pool still hanging on it.
  GiveBackParts();
  GamePoolManager::BallPool()->Despawn(object);
  if (hasVibration && !Session()->IsEnd()) GameVibration::I->MatchVibration();
}

void BallController::Clear() {
  RemoveProp();
  // The ball stands on the looks, so it must be told before they go. Afterwards `ball` is null,
  // and a second call changes nothing.
  if (ball) ball->DestroyColorBall();
  GiveBackLooks();
  ball = nullptr;
}

// ChainCreatures.cpp: how the head and the bug follow their chain, and what they look like then.
#include "level/chain/ChainCreatures.h"

#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "level/chain/PathController.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Moves the two creatures along their path and sets their looks. In each frame both step a stored
// distance toward a place on the path, then take position, angle and layer from it. The head also
// ducks, fades and blinks, all relative to the colors that it stores when it awakes. The bug picks
// its animation by whether it has moved and whether the chain is being pushed.
FIELDS_OF(DragonHead, Optional(animator), group, Optional(stars), offsetDistance)
FIELDS_OF(TailInfo, id, obj)
FIELDS_OF(BugBall, content, Optional(anim), group, Optional(normalFX), Optional(endGameFX), Optional(destroyFx), tails, offsetAngle)

// ---- DragonHead

void DragonHead::Awake() {
  pathController = GetInParents<PathController>();
  for (SpriteRenderer* renderer : object->GetAllInChildren<SpriteRenderer>(true)) renders.emplace_back(renderer, renderer->color);
}

void DragonHead::OnEnable() {
  // A fade that still runs would write over the colors that are put back here.
  Tweens::Kill(this);
  for (auto& [renderer, color] : renders) renderer->color = color;
  SetLayer(1);
}

void DragonHead::SetMask(eMaskInteraction to) {
  if (interaction == to) return;
  interaction = to;
  for (auto& [renderer, color] : renders) renderer->maskInteraction = to;
}

void DragonHead::Fade(bool isPale) {
  constexpr float PALE = 0.62f, SECONDS = 0.12f;
  Tweens::Kill(this);
  // The target comes from the stored alpha, not the present one, so repeated calls don't make the
  // head ever paler: 0.8 always fades to 0.496.
  for (auto& [renderer, color] : renders)
    if (renderer != stars) Tweens::Fade(renderer.Get(), isPale ? color.a * PALE : color.a, SECONDS).SetTarget(this);
}

void DragonHead::Blink(float seconds) {
  constexpr int TIMES = 4;
  Tweens::Kill(this);
  // Each loop takes a quarter of the time: 2 seconds give four swings of 0.5. They run between the
  // present alpha and the stored one, so only a head that is pale at the call is seen to blink.
  for (auto& [renderer, color] : renders)
    if (renderer != stars) Tweens::Fade(renderer.Get(), color.a, seconds / TIMES).SetLoops(TIMES, eLoopType::Yoyo).SetTarget(this);
}

// Both limits count per call, not per second. With `mostStepBack` 0.5, a head at 5 that should be
// at 3 gets to 4.5; one that should be at 8 gets there at once.
void DragonHead::Follow(float place, float mostStepBack) {
  constexpr float MOST_STEP_FORWARD = 20;
  const bool isTooFar = distance >= place;
  distance = StepToward(distance, place, isTooFar ? mostStepBack : MOST_STEP_FORWARD);

  constexpr float DRAWN_DOWNWARD = 90;  // degrees: what turns the picture of the head to the direction of the path
  object->SetPosition(pathController->PlaceOfBall(distance));
  object->SetAngle(pathController->GetAngleByDistance(distance) + DRAWN_DOWNWARD);
  // Comes before the scale is set, because it updates `size`.
  Duck(pathController->IsNearlyGone());
  // With balls of size 0.6, a head at 0.3 has half its size, and at 0 or less it can't be seen.
  const float partOutOfStart = Clamp01(distance / Session()->ballSize);  // It grows out of the start.
  object->SetLocalScale(partOutOfStart * size);
  SetLayer(pathController->CalcLayerAround(distance));
}

void DragonHead::Duck(bool shallDuck) {
  constexpr float SMALL = 0.7f, SIZE_PER_SECOND = 2;
  // Fade kills the running tweens, so it is called only when ducking begins or ends; in each frame
  // it would start anew and cut off a blink. A head that is still dazed stays pale after ducking.
  if (isDucked != shallDuck) {
    isDucked = shallDuck;
    Fade(shallDuck || pathController->head.isStunIgnore());
  }
  const float step = SIZE_PER_SECOND * CoreGameTime::deltaTime();
  size = Clamp(shallDuck ? size - step : size + step, SMALL, 1.0f);
}

void DragonHead::Play(std::string_view state) {
  const bool belongsToDaze = state == "Stun" || state == "Dazed" || state == "Fail";
  if (pathController->head.isStunIgnore() && !belongsToDaze) return;
  if (animator && animator->HasState(state)) animator->Play(state);
}

bool DragonHead::LetsShotsPass() const {
  return pathController->head.isStunIgnore() || isDucked || pathController->IsHidden(distance, object->Position());
}

void DragonHead::SetCollider(bool isOn) {
  auto* collider = Get<Collider>();
  if (collider && collider->Enabled() != isOn) collider->SetEnabled(isOn);
}

// ---- BugBall

void BugBall::SetTail(int indexTail) {
  // An id that no tail has hides all of them.
  for (const TailInfo& tail : tails) tail.obj->SetActive(tail.id == indexTail);
}

void BugBall::FollowTail(const PathController& path) {
  constexpr float USUAL_SPEED = 6, HURRIED_SPEED = 30;  // units a second
  const float distanceBefore = lastDistance;
  if (!path.ballList.empty()) {
    // One ball size behind the last ball. While that ball waits at 0, this is negative, and the
    // bug stays hidden.
    const float place = path.ballList.back()->distance - Session()->ballSize;
    const bool isHurried = path.IsPushing() || path.isPushingBack();
    lastDistance = StepToward(lastDistance, place, (isHurried ? HURRIED_SPEED : USUAL_SPEED) * CoreGameTime::deltaTime());
  }
  // The distance has been stepped before this check, so a hidden bug keeps up with its chain and
  // shows again at the right place.
  const bool isSeen = lastDistance > 0 && lastDistance < path.totalLength;
  SetActive(isSeen);
  if (!isSeen) return;
  object->SetPosition(path.PlaceOfBall(lastDistance));
  RotateContent(path.GetAngleByDistance(lastDistance));
  // Equal when the bug has reached its place, but also when the chain is empty or no game time has
  // passed.
  const bool isStanding = lastDistance == distanceBefore;
  if (isStanding) PlayAnim(0);
  else PlayAnim(path.IsPushing() ? HURRIED_SPEED : USUAL_SPEED);
  SetLayer(path.CalcLayerAround(lastDistance));
}

void BugBall::RotateContent(float angle) {
  content->SetAngle(angle + offsetAngle);
  // Keeps the direction of the path; `offsetAngle` only corrects the picture.
  MoveDirect = Direction(angle);
}

void BugBall::PlayAnim(float curveSpeed) {
  constexpr float LEAST_TO_RUN = 10;
  if (!anim) return;
  if (curveSpeed == 0) anim->Play("BallBug_Idle");
  else anim->Play(curveSpeed < LEAST_TO_RUN ? "BallBug_Walk" : "BallBug_Run");
}

void BugBall::SetFxNormal() {
  if (normalFX) normalFX->SetActive(true);
  if (endGameFX) endGameFX->SetActive(false);
}

void BugBall::SetFxEndGame() {
  // Without an effect for the end of the game, the normal one stays on in its place.
  if (normalFX) normalFX->SetActive(!endGameFX);
  if (endGameFX) endGameFX->SetActive(true);
}

void BugBall::ShowEndSmokeFx() {
  const Ref<Object>& fx = endGameFX ? endGameFX : normalFX;
  if (!fx) return;
  for (ParticleSystem* particles : fx->GetAllInChildren<ParticleSystem>(true)) particles->Play(eReach::Alone);
}

void BugBall::HideSmokeFx() {
  // Either effect may be running, since ShowEndSmokeFx falls back to the normal one.
  for (const Ref<Object>& fx : {normalFX, endGameFX})
    if (fx)
      for (ParticleSystem* particles : fx->GetAllInChildren<ParticleSystem>(true)) particles->Stop(eReach::Alone);
}

void BugBall::ShowDestroyFx() {
  if (destroyFx) GamePoolManager::FxPool()->Spawn(destroyFx.Get(), object->Position());
}

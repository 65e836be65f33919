/*
 * Shows the state of a chain through its two creatures: the head plays animations, fades and
 * ducks, and the bug turns, walks and switches its effects. The head stores the colors of its
 * sprites in Awake, and later fades are measured from these, not from what is on screen. Each
 * change of color first ends the head's running tweens, so that two never work on one sprite. The
 * path's `isStunIgnore` decides whether the head counts as dazed.
 */
#include "gameplay/chain/ChainCreatures.h"

#include "engine/animation/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"

FIELDS_OF(DragonHead, Optional(animator), group, Optional(stars), offsetDistance)
FIELDS_OF(TailInfo, id, obj)
FIELDS_OF(BugBall, content, Optional(anim), group, Optional(normalFX), Optional(endGameFX), Optional(destroyFx), tails, offsetAngle)

// ---- DragonHead

void DragonHead::Awake() {
  pathController = GetInParents<PathController>();
  for (SpriteRenderer* renderer : object->GetAllInChildren<SpriteRenderer>(true)) renders.emplace_back(renderer, renderer->color);
}

void DragonHead::OnEnable() {
  // A tween still running would overwrite the colors restored below.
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
  // Since the stored alpha is the base, repeated calls don't add up: an alpha of 0.5 always
  // becomes 0.31 when pale.
  Tweens::Kill(this);
  for (auto& [renderer, color] : renders)
    if (renderer != stars) Tweens::Fade(renderer.Get(), isPale ? color.a * PALE : color.a, SECONDS).SetTarget(this);
}

void DragonHead::Blink(float seconds) {
  constexpr int TIMES = 4;
  Tweens::Kill(this);
  // Four legs there and back fill the given time, 0.1 seconds each for 0.4. After an even number
  // the alpha is back where it began, so a pale head needs Fade afterwards.
  for (auto& [renderer, color] : renders)
    if (renderer != stars) Tweens::Fade(renderer.Get(), color.a, seconds / TIMES).SetLoops(TIMES, eLoopType::Yoyo).SetTarget(this);
}

void DragonHead::Duck(bool on) {
  constexpr float SMALL = 0.7f, SPEED = 2;
  // Fades only when ducking begins or ends. A head that is still dazed stays pale when it rises.
  if (std::exchange(isDucked, on) != on) Fade(on || pathController->isStunIgnore);
  float step = SPEED * CoreGameTime::deltaTime();
  size = Clamp(on ? size - step : size + step, SMALL, 1.0f);
}

void DragonHead::Play(std::string_view state) {
  // CRStun must clear `isStunIgnore` before it calls CalmHead, or "Idle" would be dropped here.
  bool isDazed = pathController->isStunIgnore && state != "Stun" && state != "Dazed" && state != "Fail";
  if (isDazed) return;
  if (animator && animator->HasState(state)) animator->Play(state);
}

bool DragonHead::LetsShotsPass() const {
  return pathController->isStunIgnore || isDucked || pathController->IsHidden(distance, object->Position());
}

void DragonHead::SetCollider(bool on) {
  if (auto* collider = Get<Collider>(); collider && collider->Enabled() != on) collider->SetEnabled(on);
}

// ---- BugBall

void BugBall::SetTail(int indexTail) {
  // If no tail has this id, all are hidden.
  for (const TailInfo& tail : tails) tail.obj->SetActive(tail.id == indexTail);
}

void BugBall::RotateContent(float angle) {
  // The offset turns only the picture; `MoveDirect` keeps the plain angle.
  content->SetAngle(angle + offsetAngle);
  MoveDirect = Direction(angle);
}

void BugBall::PlayAnim(float curveSpeed) {
  if (anim) anim->Play(curveSpeed == 0 ? "BallBug_Idle" : curveSpeed < 10 ? "BallBug_Walk" : "BallBug_Run");
}

void BugBall::SetFxNormal() {
  if (normalFX) normalFX->SetActive(true);
  if (endGameFX) endGameFX->SetActive(false);
}

void BugBall::SetFxEndGame() {
  // Without an effect for the end, the normal one stays on.
  if (normalFX) normalFX->SetActive(!endGameFX);
  if (endGameFX) endGameFX->SetActive(true);
}

void BugBall::ShowEndSmokeFx() {
  const Ref<Object>& fx = endGameFX ? endGameFX : normalFX;
  if (!fx) return;
  for (ParticleSystem* particles : fx->GetAllInChildren<ParticleSystem>(true)) particles->Play(false);
}

void BugBall::HideSmokeFx() {
  for (const Ref<Object>& fx : {normalFX, endGameFX})
    if (fx)
      for (ParticleSystem* particles : fx->GetAllInChildren<ParticleSystem>(true)) particles->Stop(false);
}

void BugBall::ShowDestroyFx() {
  if (destroyFx) GamePoolManager::FxPool()->Spawn(destroyFx.Get(), object->Position());
}

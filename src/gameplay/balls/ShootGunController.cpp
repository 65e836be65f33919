/*
 * Runs the player's or the opponent's gun: it loads balls, aims, shoots and shows where a shot
 * would end. Release checks whether a shot is allowed, and ShootBall then fires the bomb, else the
 * arrow, else the current colour ball. Loaded balls sit in two seats, and SetBallHolders must run
 * after each change of what is loaded, since it decides which ball sits where and which one is
 * hidden. A bomb goes before an arrow, which waits hidden until the bomb is shot.
 * AimArrowController measures the free way before the gun every frame and eases the aim line
 * toward that length.
 */
#include "gameplay/balls/ShootGunController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/physics/Physics.h"
#include "engine/render/TextRenderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/ColorBalls.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/LevelView.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "startup/GameManager.h"

FIELDS_OF(ShootGunController, Optional(baseGun), Optional(normal), Optional(player), Optional(bot), shootPos1, shootPos2,
          Optional(firstBallContainTransform), aimArrow, Optional(shockFx), Optional(infinityTextObject), Optional(remainBallText),
          shootBallStartDst, Optional(animator), Optional(ballChangeRenderer), rotateSpeed)
METHODS_OF(ShootGunController, EndRotateAnim)
FIELDS_OF(AimArrowController, arrowRender, Optional(dots), runSpeed, useLerp, lerpSpeedIn, lerpSpeedOut, defaultSize, checkDistance,
          updateLengthThreshold, isSpriteColor)

namespace {
constexpr float BETWEEN_SHOTS = 0.21f;   // seconds
constexpr float BEFORE_VERDICT = 0.75f;  // after a shot
constexpr int LOADED_LAYER = 6;
constexpr int BALL_SPRITES_REFERENCE = 270;
}  // namespace

// ---- Set up

void ShootGunController::OnEnable() { currentBall = nextBall = nullptr; }
void ShootGunController::OnDisable() {
  // Emptied first, so that DespawnArrowBall does not seat the current ball again in a gun that is
  // going away.
  currentBall = nullptr;
  if (arrowBall) DespawnArrowBall();
}

void ShootGunController::InitEmpty() {
  CachedStrikeCount = 1;
  // This must come before the pointers are cleared below, or the loaded arrow would not go back to
  // its pool.
  DespawnArrowBall();
  Tweens::Kill(object);
  canShoot = true;
  currentBall = nextBall = boosterBall = arrowBall = nullptr;
  if (shockFx) shockFx->SetActive(false);
  aimArrow->SetActive(true);
  aimArrow->ShowSprite();
  if (baseGun) {
    bool pvp = Session()->levelMode == LevelMode::Pvp;
    baseGun->sprite = pvp ? player : normal;
    baseGun->SetEnabled(pvp);
  }
  BaseGun::Init();
}

void ShootGunController::Init() {
  InitEmpty();
  RollixController* session = Session();
  currentBall = SpawnBallInGun();
  nextBall = SpawnBallInGun();
  SetBallHolders();
  ShowColors();
  if (remainBallText) {
    remainBallText->SetActive(session->isLimitShoot);
    remainBallText->text = std::to_string(session->RemainShoot);
  }
  if (infinityTextObject) infinityTextObject->SetActive(!session->isLimitShoot);
}

void ShootGunController::SetIsBot() {
  BaseGun::SetIsBot();
  if (baseGun) baseGun->sprite = bot;
}

BallController* ShootGunController::SpawnBallInGun() {
  BallController* ball = LevelColors::I->SpawnStartBall(this);
  DressForMatch(ball);
  return ball;
}

// Against a computer's player the balls may be a dragon's scales.
void ShootGunController::DressForMatch(BallController* ball) {
  if (Session()->levelConfig->towerMoveType != GunType::Pvp || !GameManager::I->useDragonBallInPvp) return;
  if (auto* normal = ball->mainObject->Get<NormalBall>()) normal->SetBallDragonInGun(ball->fixedBallInfo.clearStyle);
}

void ShootGunController::SetHolder(BallController* ball, Object* holder, float angle) {
  Tweens::Kill(ball->object);
  // The ball takes over the seat's place, turn and scale, so whatever an earlier tween left behind
  // is gone. Animations of the ball's object must therefore start after this call.
  ball->object->SetParent(holder, false);
  ball->object->SetLocalPosition({});
  ball->object->SetLocalAngle(0);
  ball->object->SetLocalScale(1.0f);
  ball->content->SetLocalAngle(angle);
  ball->SetLayer(LOADED_LAYER, true, true);
}

// A power takes the first seat, and the ball that follows it waits in the second one.
void ShootGunController::SetBallHolders() {
  // With a power loaded, the current ball moves to the second seat and the next ball is hidden,
  // since both would lie in the same place.
  bool isPower = arrowBall || boosterBall;
  if (nextBall) {
    SetHolder(nextBall, shootPos2, 90);
    nextBall->SetActive(!isPower);
  }
  if (!currentBall) return;
  SetHolder(currentBall, isPower ? shootPos2.Get() : FirstSeat(), 90);
  currentBall->SetActive(true);
  if (isPower) currentBall->ball->SetFrontFrame();
}

void ShootGunController::ShowColors() {
  if (currentBall && !boosterBall) aimArrow->UpdateColor(int(currentBall->fixedBallInfo.clearStyle));
  const auto& sprites = RollixGlobalConfig::I->ballChangeSprites;
  // Without a next ball the index is the size of the list, which fails the range check below, and
  // the old sprite stays.
  size_t next = nextBall ? size_t(nextBall->fixedBallInfo.clearStyle) : sprites.size();
  if (ballChangeRenderer && next < sprites.size()) ballChangeRenderer->sprite = sprites[next];
}

void ShootGunController::PlayGunAnim(std::string_view name, float speed) {
  if (!animator) return;
  animator->SetFloat("speed", speed);
  animator->Play(name, true);
}

void ShootGunController::PlayStartAnimation() {
  LevelEvents::OnGunAppear();
  // Without an animator no start animation plays, so the level must not wait for EndRotateAnim.
  Session()->isGunRotating = bool(animator);
  PlayGunAnim("GunCannon_Start", 1);
}

void ShootGunController::EndRotateAnim() { Session()->isGunRotating = false; }

void ShootGunController::Update() {
  if (baseGun) baseGun->object->SetAngle(0);  // it stands while the gun turns
  // Aim sets the counter to 2 and each Update takes one off, so the pose ends at the second Update
  // without a new Aim. With 1 it would end between two frames of steady aiming if Aim runs after
  // Update.
  if (aimFrames > 0 && --aimFrames == 0 && animator && animator->IsIn("Aim")) animator->Play("Idle");
  CheckShotColor();
  if (!currentBall || arrowBall || boosterBall || !Session()->CanShoot() || !currentBall->ball) return;
  currentBall->ball->UpdateRotate(currentBall->distance);
  int sprites = RollixGlobalConfig::I->BallSpriteCount();
  // The speed follows the number of sprites: with 270 it is rotateSpeed itself, with 135 half of
  // it.
  float speed = sprites > 0 ? rotateSpeed * float(sprites) / BALL_SPRITES_REFERENCE : rotateSpeed;
  currentBall->distance += speed * CoreGameTime::deltaTime();
}

// ---- Shooting

void ShootGunController::Aim(Vec3 position) {
  if (!canShoot) return;
  BaseGun::Aim(position);
  aimFrames = 2;
  if (animator && animator->IsIn("Idle") && animator->HasState("Aim")) animator->Play("Aim");
}

// `force` skips the checks of ammunition, of a curve that is pushing and of the time between
// shots. A shock, a bomb still on its way to the gun and a decided level stop a forced shot, too.
void ShootGunController::Release(Vec3 position, bool force) {
  RollixController* session = Session();
  if (!canShoot || isShock || Vec2(position - object->Position()).Length() < 0.01f) return;  // no direction
  if (!force) {
    int left = isBot ? session->OpponentRemainShoot : session->RemainShoot;
    if (!session->CanShoot() || session->IsCurvePushing() || (session->isLimitShoot && left < 1)) return;
    if (Clock::Time() - lastShootTime < BETWEEN_SHOTS - Clock::TOLERANCE) return;
  }
  // Nothing is left to hit. Another shot would only put off the verdict, for as long as somebody goes on tapping.
  if (session->IsDecided()) return session->CheckResult(isBot);
  // The verdict of the shot before is dropped, and ShootBall starts a new wait. With a shot every
  // 0.3 seconds, the verdict comes 0.75 seconds after the last one.
  session->StopCrCheckResult(isBot);
  if (session->IsWin()) return;
  PlayGunAnim("GunCannon_Shoot_01", 1);
  shootPosition = position;
  lastShootTime = Clock::Time();
  ShootBall();
  if (!isBot) LevelInput::OnDone(RecordEventType::Shoot, position);
}

void ShootGunController::ShootBall() {
  RollixController* session = Session();
  session->delayCheckLose = 0.3f;
  DecreaseShootRemain();
  // The stored count is used up by this one shot; the next one starts from 1 again unless
  // something raises it in between.
  StrikeCount = CachedStrikeCount;
  CachedStrikeCount = 1;
  Vec3 direction = shootPosition - object->Position();
  if (boosterBall) {
    ShootBomb(direction);
  } else if (arrowBall) {
    ShootArrowBall(direction);
    return;
  } else {
    ShootCurrentNormalBall(shootPosition);
  }
  // ShootBomb may just have put this gun away. Then the session already runs the wait, and an
  // inactive gun must not start a second one.
  if (ActiveInTree()) StartRoutine(CRCheckResult());
}

// Every shot begins there, however the gun breathes or wriggles now.
void ShootGunController::PutBeforeGun(BallController* ball) {
  ball->object->SetParent(nullptr);
  ball->object->SetPosition(object->Position() + Vec3(Direction(object->Angle() + 90) * shootBallStartDst));
}

void ShootGunController::ShootBomb(Vec3 direction) {
  BallController* bomb = boosterBall;
  // Emptied before the seats are set again below, so that the current ball returns to the first
  // seat.
  boosterBall = nullptr;
  bomb->isDestroyByBot = isBot;
  PutBeforeGun(bomb);
  bomb->flight = LevelStop(eStop::Boosters);
  if (!isBot) CoreGameSoundExt::Stop("PowerChimes");
  bomb->Shoot(this, direction);
  if (Session()->AlternateGun.Get() == this) {
    // The session runs the wait, because this gun is put away in the next step.
    Session()->StartRoutine(CRCheckResult());
    return LevelBoosters::I->PutBombGunAway();
  }
  // The arrow has been hidden behind the bomb. It comes back without an aim line, as it has none
  // of its own.
  if (arrowBall) {
    arrowBall->SetActive(true);
    aimArrow->HideSprite();
  } else if (currentBall) {
    SetBallHolders();
    ShowColors();
  }
}

Routine ShootGunController::CRCheckResult() {
  co_await Seconds(BEFORE_VERDICT);
  Session()->CheckResult(isBot);
}

void ShootGunController::PopIn(BallController* ball) {
  ball->object->SetLocalScale(0.0f);
  Tweens::Scale(ball->object, 1, 0.1f);
}

void ShootGunController::ShootCurrentNormalBall(Vec3 position) {
  Session()->ShotFailed = true;
  Vec3 direction = position - object->Position();
  CheckShootSound(direction);
  BallController* shot = currentBall;
  Tweens::Kill(shot->object);
  float angle = object->Angle();
  PutBeforeGun(shot);
  shot->object->SetLocalScale(1.0f);
  shot->object->SetAngle(0);
  // The turn moves from the gun to the content, so the ball does not jump at the shot. In a gun at
  // 30 degrees, in a seat without a turn of its own, the content stood at 30 + 90 = 120, and it
  // still does.
  shot->content->SetLocalAngle(angle + 90);
  shot->isDestroyByBot = isBot;
  // Until LoadNext has run, currentBall and nextBall are the same ball. Whatever the shot sets off
  // meanwhile finds a current ball, not the one in flight.
  currentBall = nextBall;
  shot->Shoot(this, direction);
  LoadNext();  // only now: what the shot will burst is no aim for the next one
}

// The caller must have moved nextBall to currentBall before, since nextBall is overwritten here.
// PopIn has to follow SetBallHolders, which stops tweens and sets the scale back to 1.
void ShootGunController::LoadNext() {
  nextBall = SpawnBallInGun();
  SetBallHolders();
  PopIn(currentBall);
  ShowColors();
}

void ShootGunController::CheckShootSound(Vec3 direction) {
  RollixController* session = Session();
  Vec2 way = Vec2(direction).Normalized();
  // The ray begins one ball size ahead of the first seat, in the direction of the shot.
  Vec2 from = Vec2(shootPos1->Position()) + way * session->ballSize;
  CastHit hit = session->FirstHit(from, way, 100);
  bool meets = hit && hit.GetObject()->physicsLayer != LAYER_OBSTACLE;  // bosses and heads are worth a shot, too
  CoreGameSound::FromAfar opponent(isBot);
  if (meets) CoreGameSound::I->PlayRandom("shootHit");
  else CoreGameSoundExt::PlaySound("shootMiss");
}

// ---- The loaded balls

// Around the face, not across it.
void ShootGunController::ComeFrom(Vec3 place, BallController* ball) {
  constexpr float SECONDS = 0.14f;
  // `place` is in the world, and the ball must already be in its new seat, as the path is in that
  // seat's space. From (0, -1) the way leads over (0.5, -0.5) to the middle; from (0, 1) it leads
  // over (-0.5, 0.5). Two balls that change places thus pass on different sides.
  Vec2 from = ball->object->Parent()->ToLocal(place), aside = Vec2(-from.y, from.x) * 0.5f;
  ball->object->SetLocalPosition(from);
  Tweens::PathLocal(ball->object, {from * 0.5f + aside, Vec3()}, SECONDS).SetEase(eEase::InOutSine);
}

void ShootGunController::SwapBall() {
  if (boosterBall || arrowBall || !currentBall || !nextBall) return;
  if (!isBot) LevelInput::OnDone(RecordEventType::Swap, {});
  CoreGameSound::FromAfar opponent(isBot);
  CoreGameSoundExt::PlaySound("swap");
  std::swap(currentBall, nextBall);
  // The names are already swapped, but the balls have not moved: nextBall is still in front. Both
  // places must be read before SetBallHolders moves them.
  Vec3 front = nextBall->object->Position(), back = currentBall->object->Position();
  SetBallHolders();
  ComeFrom(back, currentBall);
  ComeFrom(front, nextBall);
  if (!isShock) PlayGunAnim("GunCannon_Swap", 1);
  ShowColors();
  nextBall->ball->SetFrontFrame();
}

// What it holds stays, until that colour has gone from all chains.
void ShootGunController::CheckShotColor() {
  if (!Session()->CanShoot()) return;
  for (BallController* ball : {currentBall.Get(), nextBall.Get()})
    if (ball && ball->IsColorBall() && LevelColors::I->IsGone(ball->fixedBallInfo.style, this))
      Exchange(ball, LevelColors::I->GetRandomStartBallStyle(this));
}

// The ball in front bursts before everybody's eyes, and the new one grows in its place. The next one changes softly: nobody had a plan
// for it, and who looks at the chain shall not be called away.
void ShootGunController::Exchange(BallController* ball, BallStyle color) {
  constexpr float GROWS = 0.35f, CHANGES = 0.2f, SMALLER = 0.6f;
  // Read before GiveColor and SetBallHolders, which can change whether the ball is active.
  bool isSeen = ball->object->ActiveSelf(), isInFront = ball == currentBall;
  // The burst has to come before GiveColor, while the ball still has its old colour.
  if (isSeen && isInFront) ball->ball->ShowDestroyFX();
  GiveColor(ball, color);
  if (!isInFront) ball->ball->SetFrontFrame();
  SetBallHolders();
  if (!isSeen) return;
  // The content is scaled, not the object, whose scale SetHolder has just set to 1. In front it
  // grows from nothing and overshoots a little; the next ball swells from 0.6.
  ball->content->SetLocalScale(isInFront ? 0 : SMALLER);
  Tweens::Scale(ball->content, 1, isInFront ? GROWS : CHANGES).SetEase(isInFront ? eEase::OutBack : eEase::OutSine);
  if (!isInFront) return;
  CoreGameSound::FromAfar opponent(isBot);
  CoreGameSoundExt::PlaySound("swap");
}

void ShootGunController::GiveColor(BallController* ball, BallStyle color) {
  bool hidden = !ball->object->ActiveSelf();
  // A copy of the old data, so that everything but the two colour fields stays as it was.
  FixedBallInfo info = ball->fixedBallInfo;
  info.style = info.clearStyle = color;
  ball->SetData(nullptr, info);
  DressForMatch(ball);
  ball->object->physicsLayer = LAYER_SHOOTING_BALL;
  if (hidden) ball->SetActive(false);
  ShowColors();
}

BallController* ShootGunController::SpawnSpecialBall(BallStyle style) {
  BallController* ball = BallController::Spawn(object);
  FixedBallInfo info;
  info.style = info.clearStyle = style;
  ball->SetData(nullptr, info);
  ball->object->physicsLayer = LAYER_SHOOTING_BALL;
  return ball;
}

void ShootGunController::SpawnBombBooster() {
  if (boosterBall) return;
  CoreGameSound::FromAfar opponent(isBot);
  CoreGameSoundExt::PlaySound("PowerFull");
  if (!isBot) CoreGameSoundExt::PlaySoundLoopOne("PowerChimes");  // one loop for all: the opponent's would end the player's
  boosterBall = SpawnSpecialBall(BallStyle::Bomb);
  if (arrowBall) arrowBall->SetActive(false);
  else if (currentBall && isBot) currentBall->SetActive(false);
  // The bomb takes its seat now but stays hidden until the delivery animation calls `delivered`.
  // Until then canShoot is false, which blocks both Aim and Release.
  SetHolder(boosterBall, shootPos1, -90);
  boosterBall->isDestroyByBot = isBot;
  boosterBall->SetActive(false);
  canShoot = false;
  if (!isBot) MakeRoomForBomb();
  Action<> delivered = Do(this, [this] {
    // Set before the check, so that the gun is free again even if the bomb has gone meanwhile.
    // ShowAim below needs it, too.
    canShoot = true;
    if (!boosterBall) return;
    aimArrow->UpdateColor(COLOR_COUNT - 1);
    ShowAim();
    boosterBall->SetActive(true);
    SetBallHolders();
    boosterBall->isDestroyByBot = isBot;
    if (!isShock) PlayGunAnim("GunCannon_Swap", 1);
    if (Object* fx = RollixGlobalConfig::I->rollixFx.BombSpawnedFx)
      GamePoolManager::SpawnFx(fx, object->Position())->SetParent(object);
  });
  LevelView::Now().PlayAnimSpawnBombBooster(object, boosterBall->content->Angle(), isBot, delivered);
}

// At once, before everybody's eyes: until the bomb has landed there is nothing to aim with, and nothing to shoot.
void ShootGunController::MakeRoomForBomb() {
  aimArrow->HideSprite();
  if (arrowBall || !currentBall) return;
  // The place must be read before SetBallHolders moves the ball to the second seat. The bomb is
  // already loaded at this point, which is why the ball goes there.
  Vec3 mouth = currentBall->object->Position();
  SetBallHolders();
  ComeFrom(mouth, currentBall);
}

void ShootGunController::ActiveArrowBall() {
  bool loaded = arrowCount >= 1;
  // The count is filled up to 2, not added to: with one arrow left it becomes 2, not 3. The arrow
  // in the seat stays, and a new ball is spawned only when none was loaded.
  arrowCount = 2;
  if (!loaded) SpawnArrowBall();
}

void ShootGunController::SpawnArrowBall() {
  arrowBall = SpawnSpecialBall(BallStyle::Arrow);
  SetHolder(arrowBall, shootPos1, 0);
  if (boosterBall) arrowBall->SetActive(false);
  else aimArrow->HideSprite();
  SetBallHolders();
}

void ShootGunController::ShootArrowBall(Vec2 direction) {
  arrowCount--;
  BallController* arrow = arrowBall;
  arrow->isDestroyByBot = isBot;
  PutBeforeGun(arrow);
  arrow->Shoot(this, direction);
  arrowBall = nullptr;
  // Of two arrows, the first shot leaves a count of 1 and loads the second one. The second shot
  // leaves 0, and the current ball gets the first seat and its aim line back.
  if (arrowCount > 0) return SpawnArrowBall();
  SetBallHolders();
  aimArrow->ShowSprite();
  ShowColors();
}

void ShootGunController::DespawnArrowBall() {
  arrowCount = 0;
  if (!arrowBall) return;
  // The pool may be gone before the gun when everything is being torn down.
  if (GamePoolManager::IsInstanceValid()) GamePoolManager::BallPool()->Despawn(arrowBall->object);
  arrowBall = nullptr;
  if (currentBall) SetBallHolders();
  // This comes after arrowBall is emptied, because ShowAim shows no line while an arrow is the
  // next shot.
  ShowAim();
}

void ShootGunController::HideAim() { aimArrow->HideSprite(); }
// An arrow goes through everything: no line ends where it does.
void ShootGunController::ShowAim() {
  if (canShoot && !Session()->IsEnd() && (!arrowBall || boosterBall)) aimArrow->ShowSprite();
}

Routine ShootGunController::CRShocking() {
  if (animator) animator->Play("Stun", true);
  if (shockFx) shockFx->SetActive(true);
  aimArrow->SetActive(false);
  // Release refuses shots while this is set, even forced ones. Bombs delivered and balls swapped
  // meanwhile leave the stun animation alone.
  isShock = true;
  co_await Seconds(3);
  isShock = false;
  if (shockFx) shockFx->SetActive(false);
  aimArrow->SetActive(true);
  if (animator) animator->Play("Idle", true);
}

// ---- AimArrowController

void AimArrowController::ShowSprite() {
  arrowRender->SetActive(true);
  if (dots) dots->SetActive(true);
}
void AimArrowController::HideSprite() {
  arrowRender->SetActive(false);
  if (dots) dots->SetActive(false);
}

void AimArrowController::UpdateColor(int color) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  // An index outside the list takes the nearest entry: 7 in a list of six gives the last one. An
  // empty list has no such entry, so both branches below test for that first.
  auto entry = [color](const auto& list) { return list[size_t(Clamp(color, 0, int(list.size()) - 1))]; };
  if (isSpriteColor && !config.aimColors.empty()) {
    arrowRender->color = entry(config.aimColors);
    if (dots) dots->color = arrowRender->color.WithAlpha(0.9f);
  } else if (!config.aimColorSprites.empty()) {
    arrowRender->sprite = entry(config.aimColorSprites);
  }
}

void AimArrowController::Update() {
  RollixController* session = Session();
  Vec2 from = object->Position(), up = Direction(object->Angle() + 90);
  // It ends where a shot would.
  CastHit hit = session->FirstHit(from, up, checkDistance);
  float length = hit ? hit.distance + session->ballHalfSize : checkDistance;
  // The length as a multiple of the sprite's own size: with a default size of 2, a hit at 3 and
  // half a ball of 0.25, it is 3.25 / 2 = 1.625.
  float wanted = std::max(0.0f, length / defaultSize);
  // What has just matched swells before it bursts: only then the line of a gun at rest goes on behind it.
  constexpr float SWELLING = 0.12f;
  // The comparison needs the old targetScale, so it stands before the update. The way must have
  // grown by more than half a ball to start the pause.
  if ((wanted - targetScale) * defaultSize > session->ballHalfSize) rests = SWELLING;
  // Changes below the threshold are ignored, which keeps the line from trembling.
  if (std::abs(wanted - targetScale) >= updateLengthThreshold) targetScale = wanted;
  // The exchange stores the new angle and compares the old one with it. A gun that has turned
  // loses the pause at once, so its line follows without delay.
  rests = std::exchange(shownAngle, object->Angle()) == object->Angle() ? rests - CoreGameTime::deltaTime() : 0;
  bool grows = shownScale < targetScale;
  // The pause holds back growth alone; a line that has become too long shrinks right away.
  float step = grows && rests > 0 ? 0 : CoreGameTime::deltaTime() * (grows ? lerpSpeedOut : lerpSpeedIn);
  if (useLerp) shownScale = Lerp(shownScale, targetScale, Clamp01(step));
  else shownScale += Clamp(targetScale - shownScale, -step, step);
  if (!dots) {
    Vec3 scale = object->LocalScale();
    object->SetLocalScale({scale.x, shownScale, scale.z});
    return;
  }
  // The dotted line grows, whole dots run along it, and the arrow keeps its shape at its end.
  float reach = shownScale * defaultSize, dot = dots->sprite ? dots->sprite->Bounds().height : 1;
  // The offset starts again after one dot's height. The pattern looks the same there, so the dots
  // seem to run on without end.
  run = std::fmod(run + runSpeed * CoreGameTime::deltaTime(), dot);
  // Whole dots only, with 0.3 kept free before the arrow. With a reach of 3, dots of 0.5 and an
  // offset of 0.1, 2.6 / 0.5 gives five dots, 2.5 long. Their middle then lies at 0.1 + 1.25 =
  // 1.35.
  dots->size = {dots->size.x, dot * std::max(0.0f, std::floor((reach - 0.3f - run) / dot))};
  dots->object->SetLocalPosition({0, run + dots->size.y / 2, 0});
  arrowRender->object->SetLocalPosition({0, reach, 0});
}

// RocketBalls.cpp: how many rockets come, and where they start.
#include "level/powers/RocketBalls.h"

#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/powers/RocketBullet.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Turns a destroyed rocket ball into rockets. ActiveSpecialBall picks one of three outcomes by
// what hit the ball: two rockets, four rockets, or a ComboBoomerangRocket that flies to a target
// and splits into four there. All of them end in RocketBullet::Launch, and each holds a
// SpecialAction until its rockets are launched.
FIELDS_OF(GainRocketBall)
FIELDS_OF(ComboBoomerangRocket, root, bullet, curveX, curveY, duration)

// ---- GainRocketBall

void GainRocketBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  TurningBall::SetData(holder, path, data);
  SetTurn(float(Random::Session().Range(0, 360)));
}

void GainRocketBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("StreakRocket");
  RollixController* session = Session();
  // Owner, place and angle are read before LeaveChain, because the routines outlive the ball's
  // stay in the chain.
  const bool isBot = owner->isDestroyByBot;
  const Vec3 place = object->Position();
  const float angle = rotateTransform->Angle();
  if (isHit && origin.style == BallStyle::GainRocket) {
    session->StartRoutine(CRFourRockets(bullet, place, angle, isBot));
  } else if (isHit && origin.style == BallStyle::Thunder) {
    Object* combo = GamePoolManager::FxPool()->Spawn(RollixGlobalConfig::I->rollixObject.comboBoomerangRocket, place);
    combo->Get<ComboBoomerangRocket>()->SetData(place, float(Random::Session().Range(0, 360)), isBot);
  } else {
    // Also taken when isHit is false, whatever style the origin has.
    session->StartRoutine(CRTwoRockets(bullet, place, angle, isBot, isHit));
  }
  LeaveChain();
}

// The session runs these two routines, and they get all that they need: the ball itself is back in its pool meanwhile.
Routine GainRocketBall::CRTwoRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot, bool isHit) {
  constexpr float SECONDS_UNTIL_START = 0.2f;
  const SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(SECONDS_UNTIL_START);
  // At an angle of 30 the rockets get 30 and 210.
  for (float turn : {0.0f, 180.0f}) RocketBullet::Launch(bullet, place, angle + turn, isBot, isHit);
}

// The four rockets appear one after another, and start together.
Routine GainRocketBall::CRFourRockets(Ref<Object> bullet, Vec3 place, float angle, bool isBot) {
  constexpr float SECONDS_BETWEEN = 0.01f, SECONDS_TO_GROW = 0.1f, SECONDS_UNTIL_START = 0.27f;
  const SpecialAction acting = SpecialAction::Begin();
  std::vector<Ref<RocketBullet>> rockets;
  for (int i = 0; i < 4; i++) {
    co_await Seconds(SECONDS_BETWEEN);
    RocketBullet* rocket = RocketBullet::Launch(bullet, place, angle + 90 * float(i), isBot, false);
    // Launch sets a rocket flying at once, so it is paused in the same frame, before it can move
    // or touch a ball.
    rocket->Pause();
    rocket->object->SetLocalScale(0.0f);
    Tweens::Scale(rocket->object, 1, SECONDS_TO_GROW).SetEase(eEase::OutBack);
    rockets.push_back(rocket);
  }
  // The fourth rocket appears after about 0.04 seconds, so all start at about 0.31.
  co_await Seconds(SECONDS_UNTIL_START);
  for (const Ref<RocketBullet>& rocket : rockets) rocket->Active();
}

// ---- ComboBoomerangRocket

// The last ball that the level's goal asks for, or else the last one that can be seen.
BallController* ComboBoomerangRocket::FindTarget() const {
  const std::vector<BallController*> balls = Session()->GetAllShowingBalls();
  // The index is lowered after the test, so the loop runs from the last ball to 0 and skips an
  // empty list.
  for (size_t i = balls.size(); i-- > 0;)
    if (Session()->IsCollectDictHasTarget(balls[i]->fixedBallInfo.style, false)) return balls[i];
  return balls.empty() ? nullptr : balls.back();
}

void ComboBoomerangRocket::SetData(Vec3 pos, float angle, bool bot) {
  acting = SpecialAction::Begin();
  startPosition = pos;
  startAngle = angle;
  isBot = bot;
  elapsedTime = 0;
  root->SetLocalPosition({});
  BallController* chosen = FindTarget();
  target = chosen;
  // Without a ball to fly to, it splits where it stands. Explosive needs startAngle and isBot, so
  // they are set before.
  if (!chosen) Explosive();
}

void ComboBoomerangRocket::Update() {
  elapsedTime += CoreGameTime::deltaTime();
  // A duration of zero counts as a finished flight, which avoids a division by zero.
  const float part = duration > 0 ? elapsedTime / duration : 1;
  if (part >= 1) return Explosive();
  const Vec3 end = target.Place();
  Vec3 place = object->Position();
  // Each axis has its own curve, which bends the path: from (0, 0) to (4, 4), curve values of 0.5
  // and 0.25 give (2, 1). The end is read anew in each frame.
  place.x = Lerp(startPosition.x, end.x, Clamp01(curveX.Evaluate(part)));
  place.y = Lerp(startPosition.y, end.y, Clamp01(curveY.Evaluate(part)));
  object->SetPosition(place);
}

void ComboBoomerangRocket::Explosive() {
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakRocket");
  // The rockets start before this object goes back to its pool, so their own SpecialActions begin
  // before this one is given up.
  for (int i = 0; i < 4; i++) RocketBullet::Launch(bullet, object->Position(), startAngle + 90 * float(i), isBot, false);
  GamePoolManager::FxPool()->Despawn(object);
}

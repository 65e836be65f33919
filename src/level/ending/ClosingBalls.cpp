// ClosingBalls.cpp: turns balls into powers, and lets all powers burst.
#include "level/ending/ClosingBalls.h"

#include "config/BoosterConfig.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/effects/CameraShake.h"
#include "level/effects/CoreGameSound.h"
#include "level/effects/GameVibration.h"
#include "level/ending/ClosingScore.h"
#include "level/ending/ClosingShots.h"
#include "level/ending/ClosingShow.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelView.h"
#include "level/session/RollixController.h"

// Turns what the player has left into a last round of powers. It starts the countdown of shots and
// the payment for skill, which run as tweens beside it, then fires a random power at each chosen
// ball; the hit changes the ball later, in ConvertToPower. After a pause for the last shots to
// land, BurstPowers collects the powers anew from all balls, so those that were there before burst
// as well. A skip is looked for after each wait, and ends the routine before the next step.
Routine ClosingBalls::CRBurstBalls() {
  constexpr float SECONDS_BETWEEN_SHOTS = 0.1f, SECONDS_TO_LOOK = 1.5f, SECONDS_OF_BURSTS = 1;
  const std::vector<BoosterType> powers = ClosingScore::Powers(session);
  CountShotsDown();
  PayForSkill();
  if (powers.empty()) co_return;

  const std::vector<Ref<BallController>> balls = BallsToConvert();
  const int amount = ClosingScore::GetConvertAmount(int(balls.size()));
  if (amount > 0) CoreGameSoundExt::PlaySoundOne("endGameConvert");
  for (int i = 0; i < amount; i++) {
    const BallStyle power = BoosterTypeExtension::ToBallStyle(CoreGameRandom::CRandomItem(powers));
    ShootPowerAt(balls[size_t(i)], power, i);
    co_await show.CRWait(SECONDS_BETWEEN_SHOTS);
    if (show.IsSkipped()) co_return;
  }
  if (amount > 0) co_await show.CRWait(SECONDS_TO_LOOK);
  if (show.IsSkipped()) co_return;
  const bool isAnythingSeen = BurstPowers();
  if (amount > 0) ClosingShots::EndRunOfNotesWith("endGameConvert_explosion");
  if (isAnythingSeen) co_await show.CRWait(SECONDS_OF_BURSTS);
}

void ClosingBalls::CountShotsDown() {
  constexpr float SECONDS = 0.3f;
  Tweens::Value(&session, session.RemainShoot, 0, SECONDS, [this](int shotsLeft) {
    session.RemainShoot = shotsLeft;
    LevelEvents::OnRemainShootChanged();
  });
}

// The points run into the score, and the time on a boss's clock runs down with them.
void ClosingBalls::PayForSkill() {
  constexpr float SECONDS = 0.75f;
  const int points = ClosingScore::PointsOfSkill(session);
  if (points <= 0) return;
  const bool hasClock = session.levelConfig->levelTargetInfos[0].type == TargetType::Boss;
  // The tween gives the total due so far, and only what is new is added: at 200 and then 350 the
  // score gains 200 and then 150. So the sum comes out right at any frame rate, and points that
  // others add meanwhile are kept. A skip stops the payment where it stands.
  Tweens::Value(&session, 0, points, SECONDS, [this, points, hasClock, paid = 0](int due) mutable {
    if (show.IsSkipped()) return;
    session.Score += due - paid;
    paid = due;
    if (hasClock) LevelView::Now().ShowTimeLeft(float((points - due) / ClosingScore::POINTS_OF_SECOND));
  });
}

// Around the gun, one after the other.
std::vector<Ref<BallController>> ClosingBalls::BallsToConvert() const {
  std::vector<std::pair<float, Ref<BallController>>> ballsByAngle;
  const Vec2 gun = session.CurrentGun()->object->Position();
  for (BallController* ball : session.GetAllShowingBalls())
    if (ball->IsNormalBall()) ballsByAngle.emplace_back(AngleOf(Vec2(ball->object->Position()) - gun) - 90, ball);
  // Only the angles are compared, and balls at the same angle keep their order.
  std::ranges::stable_sort(ballsByAngle, {}, [](const auto& entry) { return entry.first; });
  std::vector<Ref<BallController>> balls;
  for (const auto& [angle, ball] : ballsByAngle) balls.push_back(ball);
  return balls;
}

void ClosingBalls::ShootPowerAt(BallController* ball, BallStyle power, int eye) {
  constexpr float SPEED = 15, DELAY = 0.1f;  // units a second; seconds
  const Vec2 way = ball->object->Position() - session.CurrentGun()->object->Position();
  // The flight lasts as long as the way demands: 7.5 units at speed 15 take 0.5 seconds, after the
  // delay.
  ClosingShots::ShootFromEye(session, eye, ball->object, DELAY, way.Length() / SPEED,
                             Do(&session, [this, kept = Ref<BallController>(ball), power] {
    // The ball may be gone by the time the shot lands.
    if (kept) ConvertToPower(kept, power);
  }));
}

// Until a power bursts it swells again and again, faster and higher each time.
static Routine CRThrob(BallController* ball) {
  constexpr float LEAST = 0.1f, MOST = 0.32f, SECONDS_TO_MOST = 1.2f;  // parts of the ball's size
  constexpr float FIRST_RATE = 1.5f, RATE_GAIN = 2;  // swellings a second, and how many more of them after each second
  for (float time = 0;; time += CoreGameTime::deltaTime()) {
    // The swellings so far are the sum of a rate that grows with time, not rate times time, which
    // would make the phase run too fast. After 1 second they are (1.5 + 1) * 1 = 2.5, after 2
    // seconds (1.5 + 2) * 2 = 7.
    const float swellings = (FIRST_RATE + RATE_GAIN * time / 2) * time;
    const float height = Lerp(LEAST, MOST, Clamp01(time / SECONDS_TO_MOST));
    // The cosine term runs from 0 to 1 and back, so the ball never becomes smaller than its own
    // size. At full strength it reaches 1.32.
    ball->content->SetLocalScale(1 + height * (0.5f - 0.5f * std::cos(2 * PI * swellings)));
    co_await NextFrame();
  }
}

void ClosingBalls::ConvertToPower(BallController* ball, BallStyle power) {
  constexpr float LARGE = 3, SECONDS_TO_SHRINK = 0.2f;
  if (ball->IndexOnPath < 0) return;  // Another power has burst it already.
  FixedBallInfo info;
  info.style = info.clearStyle = power;
  ball->ChangeData(info);
  // Read after the change of data and before the enlargement, since the tween has to come back to
  // this very scale.
  const Vec3 scale = ball->mainObject->LocalScale();
  ball->mainObject->SetLocalScale(scale * LARGE);
  Tweens::Scale(ball->mainObject, scale, SECONDS_TO_SHRINK).SetEase(eEase::InBack).OnComplete(Do(&session, [] {
    CameraShake::I->TriggerShake();
    GameVibration::I->MatchVibration();
  }));
  const bool isSeen = ball->ActiveInTree();  // It may have rolled back into its gate.
  if (isSeen) ball->StartRoutine(CRThrob(ball));
}

static Routine CRBurst(BallController* ball, float delay) {
  // Held from before the delay until the routine ends. ClosingCreatures waits until no
  // SpecialAction is left, and so doesn't start between two bursts.
  const SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(delay);
  if (!Session()->IsShowSkipped()) ball->DestroyBall({.by = BallStyle::None});
}

// Lets all powers burst, from one corner of the level on, and takes the tokens away. Returns true if there is anything to
// see.
bool ClosingBalls::BurstPowers() {
  constexpr float SECONDS_BETWEEN = 0.25f;
  const Vec2 corner = {100, 100};
  std::vector<BallController*> powers = session.GetAllBalls();
  std::erase_if(powers, [](const BallController* ball) { return !ball->ball->destroyOnPreWin; });
  std::ranges::stable_sort(powers, {},
                           [&](const BallController* ball) { return (Vec2(ball->object->Position()) - corner).Length(); });
  float delay = 0;
  for (BallController* ball : powers) {
    // Hidden powers are passed over without using up a delay: three visible ones burst at 0, 0.25
    // and 0.5 seconds, even with a hidden one among them.
    if (!ball->ActiveInTree()) continue;
    ball->StartRoutine(CRBurst(ball, delay));
    delay += SECONDS_BETWEEN;
  }

  bool isAnythingSeen = !powers.empty();
  for (BallController* ball : session.GetAllBalls()) {
    // Powers further along than one ball's size keep their token here. Those nearer to the start
    // of the path lose it like the other balls.
    const bool isBurstingPower = ball->ball->destroyOnPreWin && ball->distance > session.ballSize;
    if (isBurstingPower) continue;
    // Has to be asked before RemoveProp takes the token away.
    if (ball->propObject) isAnythingSeen = true;
    ball->RemoveProp();
  }
  return isAnythingSeen;
}

// PowerLesson.cpp: when a new power is explained, and how.
#include "level/powers/PowerLesson.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Label.h"
#include "framework/ui/StaysAt.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/guns/BaseGun.h"
#include "level/guns/CoreInputController.h"
#include "level/guns/ShotRays.h"
#include "level/powers/StreakStartLevel.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "player/levels/PuzzleData.h"
#include "startup/GameManager.h"

// Finds the ball whose power unlocks at this level, waits until a shot could reach it, and then
// holds the level while a panel explains it. ShowWhenInReach repeats FindNewPower and IsInReach
// until the moment is right, and hands the ball to Show. Show places the panel through PointAt,
// waits for a touch and reports the power as explained. Nothing is shown on a replay or after the
// first try.
BallController* PowerLesson::FindNewPower() {
  if (!GameManager::IsFirstTryCurLevel || LevelReplay::Now()) return nullptr;
  for (BoosterType type : AllPowers()) {
    const bool isNew = PuzzleData::I->GetBoosterUnlockLevel(type) == Session()->LevelIndex;
    if (!isNew) continue;
    for (BallController* ball : Session()->GetAllBalls())
      if (ball->fixedBallInfo.style == BoosterTypeExtension::ToBallStyle(type)) return ball;
  }
  return nullptr;
}

// Casts a ray from the gun just as far as the ball's center; whatever it meets first must be this
// ball, so a ball in front makes the answer false.
bool PowerLesson::IsInReach(const BallController* ball) {
  const Vec2 gun = Session()->CurrentGun()->object->Position();
  const Vec2 way = Vec2(ball->object->Position()) - gun;
  const CastHit hit = ShotRays::FirstHit(gun, way.Normalized(), way.Length());
  return hit && hit.Get<BallController>() == ball;
}

Routine PowerLesson::ShowWhenInReach(Ref<Object> panel) {
  constexpr float SECONDS_BETWEEN_LOOKS = 0.2f;
  Ref<BallController> power = FindNewPower();
  while (power) {
    const bool isGoodMoment = IsInReach(power) && Session()->CanShoot() && !Input::PointerHeld();
    if (isGoodMoment) break;
    co_await LevelSeconds(SECONDS_BETWEEN_LOOKS);
    // The ball may have burst during the wait, so it is looked up anew. Null ends the loop, and
    // the routine then ends without a lesson.
    power = FindNewPower();
  }
  if (!power) co_return;
  // Lives until Show has ended, so play is held for the whole lesson.
  const LevelStop level(eStop::Play);
  co_await Show(panel, power);
}

// A hole in the dark layer and a hand point at the ball, and a bubble explains it.
static void PointAt(Object& panel, Vec3 place, BoosterType type) {
  constexpr float HEIGHT_OF_TEXT = 2.4f;
  panel.SetActive(true);
  for (const char* part : {"hole", "hand"}) StaysAt::Set(panel.FindDeep(part), place);
  const bool isNearRightEdge = place.x > 1;  // There the hand points from the left, so that it can be seen.
  panel.FindDeep("hand")->SetLocalScale({isNearRightEdge ? -1.0f : 1.0f, 1, 1});
  const bool isBallAbove = place.y > 0;
  // The bubble goes to the other half of the screen: a ball at y = 3 puts it at -2.4, a ball at y
  // = -1 at 2.4.
  StaysAt::Set(panel.FindDeep("bubble"), {0, isBallAbove ? -HEIGHT_OF_TEXT : HEIGHT_OF_TEXT});
  const std::string& name = GameConfig::I->BoosterConfig->GetBoosterConfigItem(type)->Name;
  panel.FindDeep("text")->Get<Label>()->SetTerm(name + "Tutorial_Name");
}

Routine PowerLesson::Show(Ref<Object> panel, Ref<BallController> ball) {
  constexpr float SHORTEST_SECONDS = 0.5f;  // so that no player taps the lesson away by chance
  const LevelStop touches(eStop::Tutorial);
  const BoosterType type = BoosterTypeExtension::FromBallStyle(ball->fixedBallInfo.style);
  const Vec3 place = ball->object->Position();
  PointAt(*panel, place, type);
  co_await Seconds(SHORTEST_SECONDS);
  // A touch counts only while nothing covers the level.
  co_await Until([] { return !RollixController::IsCovered() && Input::PointerDown(); });
  panel->SetActive(false);
  StreakStartLevel::OnExplained(type);
  // If the touch lies on the ball, the player aims with it already.
  const float fromBall = (Vec2(CoreInputController::GetMousePosition()) - Vec2(place)).Length();
  // With a ballSize of 0.5, a touch less than 1 unit from the ball starts the aim.
  if (fromBall < 2 * Session()->ballSize) Session()->Get<CoreInputController>()->BeginAim();
}

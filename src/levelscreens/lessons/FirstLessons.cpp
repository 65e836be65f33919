// FirstLessons.cpp: an arrow shows the hole, and the player shoots for the first time.
#include "levelscreens/lessons/FirstLessons.h"

#include "framework/ui/StaysAt.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/guns/CoreInputController.h"
#include "level/map/Gates.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/lessons/NewItemPopup.h"
#include "levelscreens/lessons/TutorialController.h"

FIELDS_OF(Tutorial_LV1, arrow)
FIELDS_OF(Tutorial_LV2, hand)

// ---- Tutorial_LV1

void Tutorial_LV1::Awake() { Get<TutorialController>()->OnStepChanged.Add(this, &Tutorial_LV1::OnStepChanged); }

void Tutorial_LV1::PointAtHole() {
  if (Session()->curveControllers.empty() || !Session()->curveControllers[0]->endGate) return;
  EndGate* gate = Session()->curveControllers[0]->endGate;
  StaysAt::Set(arrow, gate->HolePosition());
  hole.Lift(gate->object);
}

void Tutorial_LV1::OnStepChanged() { hole.PutBack(); }

// ---- Tutorial_LV2

void Tutorial_LV2::Awake() {
  hand->SetActive(false);
  Get<TutorialController>()->OnStepChanged.Add(this, &Tutorial_LV2::OnStepChanged);
}

void Tutorial_LV2::OnStepChanged() {
  constexpr int STEP_OF_TARGET = 1, STEP_OF_SHOT = 2;  // as in the panel's clip
  const int step = Get<TutorialController>()->stepIndex;
  if (step == STEP_OF_TARGET) ShowTarget();
  if (step == STEP_OF_SHOT) Shoot();
}

void Tutorial_LV2::ShowTarget() {
  constexpr int FIRST_BALL = 3, SECOND_BALL = 4;  // their indices in the chain of this level
  if (Session()->curveControllers.empty()) return;
  for (int index : {FIRST_BALL, SECOND_BALL}) {
    BallController* ball = Session()->curveControllers[0]->BallAt(index);
    if (ball) ballList.push_back(ball);
  }
  if (ballList.empty()) return;
  for (const Ref<BallController>& ball : ballList) lifted.Lift(ball->object);
  lifted.Lift(Session()->BaseGun->object);
  StaysAt::Set(hand, ballList.back()->object->Position());
  hand->SetActive(true);
  Session()->BaseGun->Aim(hand->Position());
}

// The gun shoots when the popup has closed. If the player has tapped beside the balls, the shot hits them all the same.
void Tutorial_LV2::Shoot() {
  Vec3 target = CoreInputController::GetMousePosition();
  auto isTapped = [&](const Ref<BallController>& ball) {
    return (Vec2(ball->object->Position()) - Vec2(target)).Length() < Session()->ballHalfSize;
  };
  if (!ballList.empty() && std::ranges::none_of(ballList, isTapped)) target = ballList.back()->object->Position();
  auto* popup = GetInParents<NewItemPopup>();
  if (!popup) return;
  popup->callback = Do(Session(), [target] {
    Session()->BaseGun->Release(target, /*force*/ true);
    LevelEvents::OnShoot();
  });
  popup->Quit();
}

// TutorialController.cpp: a panel plays its clip step by step, with the player's own balls.
#include "gameplay/interface/TutorialController.h"

#include "collection/CollectionBallContentItem.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreInputController.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/NewItemPopup.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

// Runs an animated panel in steps. The clip halts itself through OnPauseTutorial, and the next
// press moves it to the next entry of its frame list and raises OnStepChanged. InitTutorial
// gathers the panel's pictures and a table of ball sprites, which LateUpdate then uses to swap
// what the clip shows. The two level panels subscribe to OnStepChanged on the same object: one
// lifts the end gate until the first step, the other marks balls on step 1 and shoots on step 2.
FIELDS_OF(TutorialController, localizeTerm, useSafeArea, Optional(anim), frame, ballItems, normalBallDestroyEffects,
          Optional(ground), Optional(way), Optional(row))
METHODS_OF(TutorialController, OnPauseTutorial, OnEndTutorial)
FIELDS_OF(Tutorial_LV1, arrow)
FIELDS_OF(Tutorial_LV2, hand)

// ---- TutorialController

void TutorialController::Awake() {
  if (!row) return;
  Object* next = Instantiate(row.Get(), row->Parent());
  next->name = "next";
  next->SetSiblingIndex(row->SiblingIndex() + 1);
  // The copy's balls join the list so that InitTutorial dresses both rows alike, which needs this
  // to have run first.
  for (CollectionBallContentItem* ball : next->GetAllInChildren<CollectionBallContentItem>(true)) ballItems.push_back(ball);
}

void TutorialController::InitTutorial() {
  for (const auto& ball : ballItems) ball->UpdateBallImage();
  for (const auto& effect : normalBallDestroyEffects) effect->UpdateMaterial();
  // Both lists are rebuilt from scratch, so a repeated call leaves no duplicates.
  pictures.clear();
  looks.clear();
  for (Image* picture : object->GetAllInChildren<Image>(true)) pictures.push_back(picture);
  for (int color = 0; color < COLOR_COUNT; color++) {
    const auto& chosen = RollixGlobalConfig::I->GetBallSprites(color);
    // A color without a chosen sprite gets no entry, so LateUpdate leaves its usual ball as it is.
    if (chosen.empty() || !chosen[0]) continue;
    looks.push_back({.usual = Resources::Load<Sprite>("Balls/Icon_" + NameOf(BallStyle(color))), .chosen = chosen[0]});
  }
  const auto level = Session() ? Session()->levelConfig : nullptr;
  if (!level || !ground || !way) return;
  const Res<Sprite> groundOfLevel = Resources::Load<Sprite>("MapBgs/" + level->customBg);
  const Res<Sprite> wayOfLevel = Resources::Load<Sprite>("MapLines/" + level->customLine);
  // The panel keeps its own picture wherever the level's sprite can't be loaded.
  if (groundOfLevel) ground->sprite = groundOfLevel;
  if (wayOfLevel) way->sprite = wayOfLevel;
}

void TutorialController::OnPauseTutorial() {
  anim->speed = 0;
  isPause = true;
}

void TutorialController::ContinueTutorial() {
  anim->speed = 1;
  isPause = false;
  // After the last entry the clip simply runs on from where it paused, and listeners hear of no
  // further step.
  if (stepIndex >= int(frame.size())) return;
  constexpr float FRAMES_A_SECOND = 60;
  const int nextFrame = frame[size_t(stepIndex)];
  // Counted before the event, so listeners read 1 after the first press. With frame = {90, 240},
  // that press jumps to 90 / 60 = 1.5 seconds.
  stepIndex++;
  anim->SetTime(float(nextFrame) / FRAMES_A_SECOND);
  OnStepChanged();
}

void TutorialController::Update() {
  if (isPause && Input::PointerDown()) ContinueTutorial();
}

// Clips show the usual balls. After each frame of a clip, these become the balls that the player has chosen.
void TutorialController::LateUpdate() {
  for (const Ref<Image>& picture : pictures) {
    if (!picture) continue;
    const auto look = std::ranges::find(looks, picture->sprite, &BallLook::usual);
    if (look != looks.end()) picture->SetSprite(look->chosen);
  }
}

// ---- Tutorial_LV1

void Tutorial_LV1::Awake() { Get<TutorialController>()->OnStepChanged.Add(this, &Tutorial_LV1::OnStepChanged); }

void Tutorial_LV1::OnStartPushDone() {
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
  // stepIndex has already been raised here, so 1 means the first press.
  const int step = Get<TutorialController>()->stepIndex;
  if (step == 1) ShowTarget();
  if (step == 2) Shoot();
}

void Tutorial_LV2::ShowTarget() {
  constexpr int FIRST_BALL = 3, SECOND_BALL = 4;  // their indices in the chain of this level
  if (Session()->curveControllers.empty()) return;
  for (int index : {FIRST_BALL, SECOND_BALL}) {
    BallController* ball = Session()->curveControllers[0]->BallAt(index);
    if (ball) ballList.push_back(ball);
  }
  // With neither ball in the chain, nothing is lifted and the hand stays hidden.
  if (ballList.empty()) return;
  for (const Ref<BallController>& ball : ballList) lifted.Lift(ball->object);
  lifted.Lift(Session()->BaseGun->object);
  // The last ball found gets the hand: index 4, or 3 if the chain has no ball 4. Shoot falls back
  // on the same one.
  StaysAt::Set(hand, ballList.back()->object->Position());
  hand->SetActive(true);
  Session()->BaseGun->Aim(hand->Position());
}

// The gun shoots when the popup has closed. If the player has tapped beside the balls, the shot hits them all the same.
void Tutorial_LV2::Shoot() {
  Vec3 target = CoreInputController::GetMousePosition();
  auto isTapped = [&](const Ref<BallController>& ball) {
    // Depth is ignored. With a half size of 0.4, a tap 0.3 from a ball's center keeps its own
    // point, while one 0.5 from both is moved to the last ball.
    return (Vec2(ball->object->Position()) - Vec2(target)).Length() < Session()->ballHalfSize;
  };
  if (!ballList.empty() && std::ranges::none_of(ballList, isTapped)) target = ballList.back()->object->Position();
  auto* popup = GetInParents<NewItemPopup>();
  if (!popup) return;
  // Set before Quit, so that it is in place when the popup closes. The target is copied because
  // this method has returned by the time of a later call.
  popup->callback = Do(Session(), [target] {
    Session()->BaseGun->Release(target, /*force*/ true);
    LevelEvents::OnShoot();
  });
  popup->Quit();
}

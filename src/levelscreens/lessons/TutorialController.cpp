// TutorialController.cpp: a panel plays its clip step by step, with the player's own balls.
#include "levelscreens/lessons/TutorialController.h"

#include "collection/CollectionBallContentItem.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "level/session/RollixController.h"

// Sets a lesson panel up and leads its clip through steps. InitTutorial collects the images and
// sprite pairs that LateUpdate works with. OnPauseTutorial holds the clip; ContinueTutorial,
// reached by a tap in Update or from outside, jumps to the next entry of frame and tells the
// listeners of OnStepChanged.
FIELDS_OF(TutorialController, localizeTerm, useSafeArea, Optional(anim), frame, ballItems, normalBallDestroyEffects,
          Optional(ground), Optional(way), Optional(row))
METHODS_OF(TutorialController, OnPauseTutorial, OnEndTutorial)

void TutorialController::Awake() {
  if (!row) return;
  Object* next = Instantiate(row.Get(), row->Parent());
  next->name = "next";
  next->SetSiblingIndex(row->SiblingIndex() + 1);
  // InitTutorial goes through ballItems, so the copied row's balls are updated along with the
  // others.
  for (CollectionBallContentItem* ball : next->GetAllInChildren<CollectionBallContentItem>(true)) ballItems.push_back(ball);
}

void TutorialController::InitTutorial() {
  for (const auto& ball : ballItems) ball->UpdateBallImage();
  for (const auto& effect : normalBallDestroyEffects) effect->UpdateMaterial();
  pictures.clear();
  looks.clear();
  for (Image* picture : object->GetAllInChildren<Image>(true)) pictures.push_back(picture);
  for (int color = 0; color < COLOR_COUNT; color++) {
    const auto& chosen = RollixGlobalConfig::I->GetBallSprites(color);
    // A color without a chosen sprite gets no pair, so LateUpdate leaves its usual picture in
    // place.
    if (chosen.empty() || !chosen[0]) continue;
    looks.push_back({.usual = Resources::Load<Sprite>("Balls/Icon_" + NameOf(BallStyle(color))), .chosen = chosen[0]});
  }
  const auto level = Session() ? Session()->levelConfig : nullptr;
  if (!level || !ground || !way) return;
  const Res<Sprite> groundOfLevel = Resources::Load<Sprite>("MapBgs/" + level->customBg);
  const Res<Sprite> wayOfLevel = Resources::Load<Sprite>("MapLines/" + level->customLine);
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
  // Past the last entry the clip just runs on from where it was paused, and no listener is told.
  if (stepIndex >= int(frame.size())) return;
  constexpr float FRAMES_A_SECOND = 60;
  const int nextFrame = frame[size_t(stepIndex)];
  // Raised before the listeners are told, so the first step reaches them as 1; Tutorial_LV2
  // compares with 1 and 2.
  stepIndex++;
  // An entry of 90 means 90 / 60 = 1.5 seconds into the clip.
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

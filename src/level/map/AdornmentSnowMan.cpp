// AdornmentSnowMan.cpp: how a snowman grows, and counts when it is full.
#include "level/map/AdornmentSnowMan.h"

#include "engine/animation/Skeleton.h"
#include "level/balls/BallStyle.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Keeps the snow that is counted apart from the size that is seen. A piece counts in AddSnow,
// while the picture changes only with the OnSubCollect event. Incomplete snowmen queue in the
// session's list, and the first of them gives the place that snow flies to. A full one leaves the
// queue at once, but is collected only when its last clip ends.
FIELDS_OF(AdornmentSnowMan, skeleton, Optional(hitFx))

void AdornmentSnowMan::Awake() { skeleton->onEnd.Add(this, &AdornmentSnowMan::OnAnimationEnd); }
void AdornmentSnowMan::OnEnable() { Listen(LevelEvents::OnSubCollect, &AdornmentSnowMan::OnSubCollect); }
// Gives up the hold on the verdict, also if the snowman is put away before its last clip has
// ended.
void AdornmentSnowMan::OnDisable() { finishing = {}; }

void AdornmentSnowMan::Setup(const AdornmentInfo& info) {
  isLive = true;
  BaseAdornment::Setup(info);
  animIndex = 1;
  snowCollected = 0;
  skeleton->Play("1");
  RollixController* session = RollixController::I;
  session->listCollectAdorments.push_back(this);
  if (session->listCollectAdorments.size() == 1) session->CollectPosition = object->Position();
}

AdornmentSnowMan* AdornmentSnowMan::FirstIncomplete() {
  const std::vector<Ref<AdornmentSnowMan>>& incomplete = RollixController::I->listCollectAdorments;
  return incomplete.empty() ? nullptr : incomplete.front().Get();
}

void AdornmentSnowMan::AddSnow() {
  snowCollected++;
  if (!CheckFull()) return;
  RollixController* session = RollixController::I;
  std::erase(session->listCollectAdorments, this);
  if (const AdornmentSnowMan* next = FirstIncomplete()) session->CollectPosition = next->object->Position();
}

void AdornmentSnowMan::OnSubCollect(AdornmentSnowMan* snowMan) {
  if (snowMan != this || !isLive) return;
  if (hitFx) GamePoolManager::SpawnFx(hitFx, object->Position());
  // The count may include pieces whose event is still to come. After three calls of AddSnow the
  // first event already shows size 1 + 3 / 3 = 2, and the next two change nothing. Size 5 needs 12
  // pieces.
  const int index = GetAnimIndexOnSnowCollected();
  if (index == animIndex) return;
  animIndex = index;
  if (CheckFull()) finishing = SpecialAction::Begin();
  skeleton->Play(std::to_string(index));
}

void AdornmentSnowMan::OnAnimationEnd() {
  // Clips of smaller sizes end here too and are ignored. Clearing isLive keeps a full snowman from
  // being collected twice.
  if (animIndex < FULL || !isLive) return;
  isLive = false;
  RollixController::I->Collect(BallStyle::SceneSnow, BallStyle::SceneSnow, object->Position(), false);
  LevelEvents::OnCollect();
  GamePoolManager::OtherPool()->Despawn(object);
}

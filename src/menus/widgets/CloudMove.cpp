/*
 * Drifts a cloud along x at a random speed that is drawn when it starts and kept across loops.
 * Awake must store the layout's place before OnEnable uses its height.
 */
#include "menus/widgets/CloudMove.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"

FIELDS_OF(CloudMove, cloudRectTransform, startPosition, endPosition, moveLoop, autoMove, minSpeed, maxSpeed)

void CloudMove::Awake() { defaultPosition = cloudRectTransform->AnchoredPosition(); }

void CloudMove::OnEnable() {
  // The first time the cloud begins where the layout has it, later anywhere on its way.
  if (!isFirstShow)
    cloudRectTransform->SetAnchoredPosition({Random::Engine().Range(startPosition.x, endPosition.x), defaultPosition.y});
  isFirstShow = false;
  if (autoMove) CloudeMove();
}

void CloudMove::CloudeMove() {
  currentSpeed = Random::Engine().Range(minSpeed, maxSpeed);
  inMove = true;
}

void CloudMove::Update() {
  if (!inMove) return;
  const Vec2 place = cloudRectTransform->AnchoredPosition() + Vec2(currentSpeed * Clock::DeltaTime(), 0);
  const bool hasArrived = place.x >= endPosition.x;
  // On arrival a looping cloud jumps to `startPosition`, height included. One that doesn't loop
  // takes this last step, which may lie slightly past the end, and then stops.
  cloudRectTransform->SetAnchoredPosition(hasArrived && moveLoop ? startPosition : place);
  if (hasArrived) inMove = moveLoop;
}

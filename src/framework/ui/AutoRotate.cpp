/*
 * Lowers the angle by speed times frame time, so the frame rate doesn't matter.
 */
#include "framework/ui/AutoRotate.h"

#include "engine/core/Clock.h"

FIELDS_OF(AutoRotate, Speed, UseUnScaledTime)

void AutoRotate::Update() {
  object->SetAngle(object->Angle() - Speed * (UseUnScaledTime ? Clock::RealDeltaTime() : Clock::DeltaTime()));
}

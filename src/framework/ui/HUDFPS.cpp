/*
 * Averages the frame rate between two readings. Update adds each running frame's rate to accum and
 * counts it in frames; the routine FPS, begun in Start once the label exists, shows accum /
 * frames, clears both and sleeps for frequency seconds.
 */
#include "framework/ui/HUDFPS.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"

FIELDS_OF(HUDFPS, updateColor, allowDrag, frequency, nbDecimal)

void HUDFPS::Start() {
  label = object->GetOrAdd<Label>();
  label->catchesTouches = allowDrag;
  StartRoutine(FPS());
}

void HUDFPS::Update() {
  // A frame in which game time stands still has no rate, and would divide by zero.
  if (Clock::DeltaTime() <= 0) return;
  // The time scale cancels out: at half speed and 60 real frames a second, DeltaTime is 1/120, and
  // 0.5 * 120 = 60.
  accum += Clock::TimeScale() / Clock::DeltaTime();
  frames++;
}

static Color ColorFor(float fps) {
  constexpr float SMOOTH = 30, SLOW = 10;
  const Color green(0, 1, 0), red(1, 0, 0), yellow(1, 235 / 255.0f, 4 / 255.0f);
  if (fps >= SMOOTH) return green;
  return fps > SLOW ? red : yellow;
}

Routine HUDFPS::FPS() {
  while (true) {
    float fps = frames ? accum / float(frames) : 0;
    label->SetText(Text::Number(fps, "F" + std::to_string(Clamp(nbDecimal, 0, 10))) + " FPS");
    if (updateColor) label->SetColor(ColorFor(fps));
    accum = 0;
    frames = 0;
    co_await Seconds(frequency);
  }
}

void HUDFPS::OnDrag(PointerEvent& event) {
  if (!allowDrag) return;
  // Both points are taken into the parent's space before subtracting, since the local position is
  // counted there and not in the pointer's units.
  Vec2 way = event.In(object->Parent()) - event.In(object->Parent(), event.position - event.delta);
  object->SetLocalPosition(object->LocalPosition() + Vec3(way));
}

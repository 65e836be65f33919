// FPSDisplay.cpp: shows how long frames take.
#include "tools/testing/FPSDisplay.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/screen/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

// Smooths the real time between frames, and writes it to the label as milliseconds and as frames
// per second.
FIELDS_OF(FPSDisplay, label, format)

void FPSDisplay::Start() { label->fontSize = float(Device::FrameSize().y * 2 / Size) / Canvas::Of(object)->ScaleFactor(); }

void FPSDisplay::Update() {
  constexpr float WEIGHT_OF_NEWEST = 0.1f;
  // An average of 0.020 and a new frame of 0.030 give 0.021.
  deltaTime += (Clock::RealDeltaTime() - deltaTime) * WEIGHT_OF_NEWEST;
  // An average of 0 can't be divided by.
  if (deltaTime > 0) label->SetText(Text::Format(format, deltaTime * 1000, 1 / deltaTime));
}

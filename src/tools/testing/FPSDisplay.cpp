// FPSDisplay.cpp: shows how long frames take.
#include "tools/testing/FPSDisplay.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/render/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

FIELDS_OF(FPSDisplay, label, format)

void FPSDisplay::Start() { label->fontSize = float(Device::FrameSize().y * 2 / Size) / Canvas::Of(object)->ScaleFactor(); }

void FPSDisplay::Update() {
  deltaTime += (Clock::RealDeltaTime() - deltaTime) * 0.1f;
  if (deltaTime > 0) label->SetText(Text::Format(format, deltaTime * 1000, 1 / deltaTime));
}

// ScreenShape.h: how large the screen is, and of which shape.
#pragma once
#include "engine/core/Math.h"

namespace SharedHelper {
Vec2 GetGameResolution();  // in pixels
bool isPortrait();
float ratioLandscape();  // width / height
float ratioPortrait();   // height / width
// The kind of device, judged by how many times longer the long side of the screen is than the short one.
bool isIpad();
bool isPhoneLarge();
bool isPadLarge();
bool isDeviceLarge();
}  // namespace SharedHelper

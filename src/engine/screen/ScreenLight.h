// ScreenLight.h: the player may look on for minutes without touching anything. As long as somebody keeps a ScreenLight, the
// screen doesn't go dark.
//
//   ScreenLight light = KeepScreenLight();  // in a routine: until it ends or is stopped
//   light = {};                             // lets go
#pragma once
#include <memory>

using ScreenLight = std::shared_ptr<void>;
ScreenLight KeepScreenLight();

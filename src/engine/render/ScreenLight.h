// ScreenLight.h: the screen doesn't go dark for as long as somebody keeps this, since the player looks on without touching anything.
//
//   ScreenLight light = KeepScreenLight();  // in a routine: until it ends or is stopped
//   light = {};                             // lets go
#pragma once
#include <memory>

using ScreenLight = std::shared_ptr<void>;
ScreenLight KeepScreenLight();

// AudioMix.h: what a device would play, for tools that measure it.
#pragma once
#include <vector>

namespace AudioMix {
constexpr int RATE = 44100;

// In place of a device, from now on. Call it before the first sound of a device is heard.
void Open();
// The next so many pairs of samples; 1 is full loudness.
void Take(std::vector<float>& to, int pairs);
}  // namespace AudioMix

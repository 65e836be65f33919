// AudioMix.h: gives tools the samples that a sound device would play, so that they can measure or record them.
#pragma once
#include <vector>

namespace AudioMix {
constexpr int RATE = 44100;  // pairs of samples a second: one for the left ear, one for the right

// From now on sounds go only here. Call it before the first sound is played.
void Open();
// Fills `to` with the next samples; 1 is full loudness.
void Take(std::vector<float>& to, int pairs);
}  // namespace AudioMix

// MixerBuffer.h: an effect, which the mixer plays as a whole. Its sound file is unpacked once, beside the game.
#pragma once
#include <atomic>
#include <cstdint>
#include <string>
#include <vector>

class MixerBuffer {
 public:
  // `bytes` are those of the sound file, and `rate` its samples a second.
  MixerBuffer(std::string bytes, int rate) : bytes(std::move(bytes)), rate(rate) {}
  ~MixerBuffer();
  MixerBuffer(const MixerBuffer&) = delete;

  // To be called once, on any thread.
  void Unpack();
  // By what the mixer knows it; 0 until it is unpacked. Only for the main thread.
  uint32_t Id();

 private:
  std::string bytes;  // until they are unpacked
  const int rate;
  std::atomic<bool> isUnpacked = false;
  std::vector<int16_t> samples;  // until the mixer has them
  uint32_t id = 0;
};

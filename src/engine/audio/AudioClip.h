// AudioClip.h: a sound that can be played: its samples, decoded once. Long ones are decoded beside the game.
#pragma once
#include <atomic>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Fields.h"

class AudioClip : public Resource {
 public:
  // Ogg Vorbis, WAV or FLAC; none and a log line when it is none of these.
  static Res<AudioClip> FromFile(const std::string& path);
  static Res<AudioClip> FromBytes(std::string bytes, const std::string& name = "");
  ~AudioClip() override;

  float Length() const { return length; }  // seconds
  bool Ready() const { return ready; }

  int channels = 1, rate = 44100;
  std::vector<int16_t> samples;   // read them only when Ready
  mutable uint32_t buffer = 0;    // the device's name for it

 private:
  void Decode(const std::string& bytes);
  float length = 0;
  std::atomic<bool> ready = false;
};

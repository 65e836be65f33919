// SoundStream.h: a long clip on its way to a source of the mixer, for SoundUnpacker.cpp. The source plays a queue of blocks,
// which reaches a second ahead.
#pragma once
#include <chrono>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/SoundReader.h"

class AudioClip;

// What is to be played. The clip's file is read later, beside the game.
struct StreamOrder {
  uint32_t number = 0;  // No other order has the same.
  uint32_t source = 0;  // of the mixer
  std::shared_ptr<AudioClip> clip;
  bool loop = false;
  double fromSeconds = 0;
};

class SoundStream {
 public:
  static constexpr std::chrono::milliseconds TIME_OF_BLOCK{100};

  // `bytes` are those of the clip's file.
  SoundStream(const StreamOrder& order, std::string bytes);
  // Leaves the source without buffers.
  ~SoundStream();

  uint32_t Source() const { return source; }
  // Adds one block to the queue. False if it is full, or if the clip has ended.
  bool AddBlock();

 private:
  void TakeBackPlayedBuffers();
  int64_t ReadBlock();

  const uint32_t source;
  const bool loop;
  const std::string bytes;
  SoundReader reader;
  std::vector<int16_t> block;
  std::vector<uint32_t> allBuffers, freeBuffers;  // the mixer's names
  bool hasEnded = false;
};

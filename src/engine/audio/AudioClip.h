// AudioClip.h: a sound that can be played: an effect, or a piece of music. AudioSource plays it.
#pragma once
#include <atomic>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Fields.h"

class AudioClip : public Resource {
 public:
  // Ogg Vorbis, WAV or FLAC. If it is none of these, there is no clip, but a line in the log.
  static Res<AudioClip> FromFile(const std::string& path);
  static Res<AudioClip> FromBytes(std::string bytes, const std::string& name = "");
  // For a clip that was read on a worker: Resources::Load with this name gives it once, and needn't read a file.
  static void Prepare(const std::string& name, const Res<AudioClip>& clip);
  ~AudioClip() override;

  float Length() const { return length; }  // in seconds

  // ---- For the files of this folder
  // Short clips, the effects, are unpacked as a whole, once they are first played. Longer ones, the
  // music, are unpacked while they play.
  bool IsShort() const;
  // As they stand in the file; empty if that can't be read any more.
  std::string FileBytes() const;
  // True for the first call only: the caller then has a short clip unpacked.
  bool MarkForUnpacking();
  // Unpacks a short clip, on any thread.
  void Unpack();
  // The mixer's name of the buffer that holds a short clip; 0 until it is unpacked.
  uint32_t Buffer();

 private:
  static Res<AudioClip> ReadHeader(std::string_view bytes, const std::string& name);

  std::string bytes;  // of a short clip, until it is unpacked
  std::string file;   // of a long one, which is read when it plays
  float length = 0;
  int rate = 44100;  // samples a second

  bool isMarkedForUnpacking = false;
  std::atomic<bool> isUnpacked = false;
  std::vector<int16_t> samples;  // until the mixer has them
  uint32_t buffer = 0;
};

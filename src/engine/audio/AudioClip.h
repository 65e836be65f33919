// AudioClip.h: a sound that can be played.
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
  // One that was read beside the game: it is there when Resources are asked for this name.
  static void Prepare(const std::string& name, const Res<AudioClip>& clip);
  ~AudioClip() override;

  float Length() const { return length; }  // seconds

 private:
  friend struct ClipAccess;
  static constexpr float SHORT = 5;  // seconds
  bool IsShort() const { return length <= SHORT; }
  static Res<AudioClip> Describe(std::string_view bytes, const std::string& name);  // without its bytes
  std::string Bytes() const;  // as in its file

  std::string bytes;
  std::string file;  // of a long one, in place of the bytes: it is read when it plays
  float length = 0;

  // What AudioDevice makes of it when it is first heard.
  enum eState : uint8_t { Packed, Unpacking, Ready };
  std::atomic<eState> state = Packed;
  std::vector<int16_t> samples;
  int rate = 44100;
  uint32_t buffer = 0;
};

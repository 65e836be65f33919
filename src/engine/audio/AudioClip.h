// AudioClip.h: a sound that can be played: an effect, or a piece of music. AudioSource plays it.
//
// Short clips, the effects, are unpacked as a whole, once they are first played. Longer ones, the music, are unpacked while
// they play.
#pragma once
#include "engine/types/Fields.h"

class MixerBuffer;

class AudioClip : public Resource {
 public:
  // Ogg Vorbis, WAV or FLAC. If it is none of these, there is no clip, but a line in the log.
  static Res<AudioClip> FromFile(const std::string& path);
  static Res<AudioClip> FromBytes(std::string bytes, const std::string& name = "");
  // For a clip that was read on a worker: Resources::Load with this name gives it once, and needn't read a file.
  static void Prepare(const std::string& name, const Res<AudioClip>& clip);

  float Length() const { return length; }  // in seconds
  bool IsShort() const;

  // ---- For PlayingSound.cpp and SoundUnpacker.cpp

  // By what the mixer knows a short clip; 0 until it is unpacked, which begins with the first call.
  uint32_t BufferId() const;
  // The sound file of a long clip; empty if it can't be read any more.
  std::string FileBytes() const;

 private:
  static Res<AudioClip> ReadHeader(std::string_view bytes, const std::string& name);
  void Keep(std::string_view bytes);

  float length = 0;
  int rate = 44100;                     // samples a second
  std::shared_ptr<MixerBuffer> buffer;  // of a short clip
  mutable bool isUnpackingOrdered = false;
  // Of a long one: its file, which is read when it plays, or the file's bytes if there is none.
  std::string file, bytes;
};

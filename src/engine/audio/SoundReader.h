// SoundReader.h: the samples of a sound file that lies in memory, always for two ears: a device plays mono sounds quieter.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class SoundReader {
 public:
  // Ogg Vorbis, WAV or FLAC. The bytes must outlive it.
  explicit SoundReader(std::string_view bytes);
  ~SoundReader();
  SoundReader(const SoundReader&) = delete;

  const std::string& Problem() const { return problem; }  // empty when it can be read
  int Rate() const { return rate; }
  int64_t Frames() const { return frames; }  // pairs of samples

  // How many pairs came; fewer at the end and where the file is damaged.
  int64_t Read(int16_t* to, int64_t count);
  void Seek(int64_t frame);

 private:
  friend struct SoundBytes;
  std::string_view bytes;
  int64_t place = 0;
  void* file = nullptr;
  std::string problem;
  int channels = 0, rate = 0;
  int64_t frames = 0;
};

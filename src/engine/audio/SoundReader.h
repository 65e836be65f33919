// SoundReader.h: reads the samples of a sound file that lies in memory. They always come in pairs, one for each ear: a mixer
// would play sounds with a single channel more quietly.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class SoundReader {
 public:
  // Ogg Vorbis, WAV or FLAC. The bytes must stay as long as the reader.
  explicit SoundReader(std::string_view bytes);
  ~SoundReader();
  SoundReader(const SoundReader&) = delete;

  // Why the file can't be read; empty if it can. With a problem, all that follows is of no use.
  const std::string& Problem() const { return problem; }
  int Rate() const { return rate; }  // pairs a second
  int64_t Frames() const { return frames; }  // pairs in the file

  // Gives how many pairs were read: fewer than `count` at the end, and where the file is damaged.
  int64_t Read(int16_t* to, int64_t count);
  void Seek(int64_t frame);

 private:
  friend struct SoundBytes;
  std::string_view bytes;
  int64_t place = 0;     // how far the library has read in `bytes`
  void* file = nullptr;  // the library's
  std::string problem;
  int channels = 0, rate = 0;
  int64_t frames = 0;
};

#include "engine/audio/SoundReader.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>

namespace {
constexpr int64_t LONGEST = 3600;  // seconds; a header that says more is damaged
}

// The library's view of the bytes.
struct SoundBytes {
  static SoundReader* Of(void* user) { return static_cast<SoundReader*>(user); }
  static sf_count_t Size(void* user) { return sf_count_t(Of(user)->bytes.size()); }
  static sf_count_t Tell(void* user) { return Of(user)->place; }
  static sf_count_t Seek(sf_count_t offset, int whence, void* user) {
    sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? Tell(user) : Size(user);
    return Of(user)->place = std::clamp<sf_count_t>(from + offset, 0, Size(user));
  }
  static sf_count_t Read(void* to, sf_count_t count, void* user) {
    count = std::clamp<sf_count_t>(count, 0, Size(user) - Tell(user));
    std::memcpy(to, Of(user)->bytes.data() + Tell(user), size_t(count));
    Of(user)->place += count;
    return count;
  }
  static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }
};

SoundReader::SoundReader(std::string_view bytes) : bytes(bytes) {
  SF_VIRTUAL_IO io{&SoundBytes::Size, &SoundBytes::Seek, &SoundBytes::Read, &SoundBytes::Write, &SoundBytes::Tell};
  SF_INFO info{};
  SNDFILE* sound = sf_open_virtual(&io, SFM_READ, &info, this);
  file = sound;
  if (!sound) problem = sf_strerror(nullptr);
  else if (info.channels < 1 || info.channels > 2) problem = "it is neither mono nor stereo";
  else if (info.frames <= 0 || info.samplerate <= 0 || info.frames / info.samplerate > LONGEST)
    problem = "it has no sensible length";
  if (!problem.empty()) return;
  channels = info.channels;
  rate = info.samplerate;
  frames = info.frames;
  // Ogg may decode a little above full loudness.
  sf_command(sound, SFC_SET_CLIPPING, nullptr, SF_TRUE);
}

SoundReader::~SoundReader() {
  if (file) sf_close(static_cast<SNDFILE*>(file));
}

int64_t SoundReader::Read(int16_t* to, int64_t count) {
  int16_t* start = channels == 2 ? to : to + count;  // mono is spread from the back half
  int64_t frames = std::max<int64_t>(0, sf_readf_short(static_cast<SNDFILE*>(file), start, count));
  for (int64_t i = 0; channels == 1 && i < frames; i++) to[2 * i] = to[2 * i + 1] = start[i];
  return frames;
}

void SoundReader::Seek(int64_t frame) { sf_seek(static_cast<SNDFILE*>(file), frame, SEEK_SET); }

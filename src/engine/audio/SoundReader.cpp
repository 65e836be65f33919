/*
 * Opens a sound file held in memory with libsndfile and hands out its samples as 16-bit pairs. The
 * library pulls the bytes through callbacks that share `place` as their position. The constructor
 * checks the header, and Read may only be called if that left `problem` empty. Mono is doubled on
 * the way out.
 */
#include "engine/audio/SoundReader.h"

#include <sndfile.h>

#include <algorithm>
#include <cassert>
#include <cstring>

// The library libsndfile reads through these functions, as if the bytes were a file.
struct SoundBytes {
  static SoundReader& ReaderOf(void* user) { return *static_cast<SoundReader*>(user); }
  static sf_count_t Size(void* user) { return sf_count_t(ReaderOf(user).bytes.size()); }
  static sf_count_t Tell(void* user) { return ReaderOf(user).place; }
  static sf_count_t Seek(sf_count_t offset, int from, void* user) {
    sf_count_t start = 0;
    if (from == SEEK_CUR) start = Tell(user);
    if (from == SEEK_END) start = Size(user);
    ReaderOf(user).place = std::clamp<sf_count_t>(start + offset, 0, Size(user));
    return Tell(user);
  }
  static sf_count_t Read(void* to, sf_count_t count, void* user) {
    // Seek keeps `place` between 0 and the size, so the upper bound can't be negative and the copy
    // stops where the bytes end.
    const sf_count_t available = std::clamp<sf_count_t>(count, 0, Size(user) - Tell(user));
    std::memcpy(to, ReaderOf(user).bytes.data() + Tell(user), size_t(available));
    ReaderOf(user).place += available;
    return available;
  }
  static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }
};

static std::string FindProblem(const SNDFILE* sound, const SF_INFO& info) {
  constexpr int64_t MOST_SECONDS = 3600;  // A header that says more is damaged.
  if (!sound) return sf_strerror(nullptr);
  if (info.channels < 1 || info.channels > 2) return "it is neither mono nor stereo";
  // The rate is tested before it divides. The quotient is rounded down, so at 44100 Hz up to
  // 158,804,099 frames pass.
  const bool hasLength = info.frames > 0 && info.samplerate > 0 && info.frames / info.samplerate <= MOST_SECONDS;
  return hasLength ? "" : "it has no sensible length";
}

SoundReader::SoundReader(std::string_view bytes) : bytes(bytes) {
  SF_VIRTUAL_IO functions{&SoundBytes::Size, &SoundBytes::Seek, &SoundBytes::Read, &SoundBytes::Write, &SoundBytes::Tell};
  SF_INFO info{};
  // The library keeps `this` for its callbacks, so the reader must stay at its address.
  SNDFILE* sound = sf_open_virtual(&functions, SFM_READ, &info, this);
  file = sound;
  problem = FindProblem(sound, info);
  // `file` may be open even so; the destructor closes it.
  if (!problem.empty()) return;
  channels = info.channels;
  rate = info.samplerate;
  frames = info.frames;
  sf_command(sound, SFC_SET_CLIPPING, nullptr, SF_TRUE);  // Ogg may come out a little above full loudness.
}

SoundReader::~SoundReader() {
  if (file) sf_close(static_cast<SNDFILE*>(file));
}

int64_t SoundReader::Read(int16_t* to, int64_t count) {
  assert(problem.empty());
  auto* sound = static_cast<SNDFILE*>(file);
  if (channels == 2) return std::max<int64_t>(0, sf_readf_short(sound, to, count));

  // Single samples are read into the back half, and from there each becomes a pair.
  int16_t* single = to + count;
  const int64_t read = std::max<int64_t>(0, sf_readf_short(sound, single, count));
  // Going forward overwrites no sample that is still to be read: with a `count` of 4 the single
  // ones lie at 4 to 7, and the last step reads 7 before it writes 6 and 7. So `to` needs room for
  // twice `count`.
  for (int64_t i = 0; i < read; i++) {
    const int16_t sample = single[i];
    to[2 * i] = sample;
    to[2 * i + 1] = sample;
  }
  return read;
}

void SoundReader::Seek(int64_t frame) { sf_seek(static_cast<SNDFILE*>(file), frame, SEEK_SET); }

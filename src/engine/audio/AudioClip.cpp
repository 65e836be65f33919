#include "engine/audio/AudioClip.h"

#include <sndfile.h>

#include <cstring>
#include <thread>

#include "engine/audio/AudioDevice.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"

namespace {
constexpr float SHORT = 5;  // seconds; up to this, decoding takes no noticeable time

struct Reader {
  const std::string* bytes;
  sf_count_t place = 0;
};
SF_VIRTUAL_IO MemoryFile() {
  SF_VIRTUAL_IO io{};
  io.get_filelen = [](void* user) { return sf_count_t(static_cast<Reader*>(user)->bytes->size()); };
  io.seek = [](sf_count_t offset, int whence, void* user) {
    auto* reader = static_cast<Reader*>(user);
    sf_count_t size = sf_count_t(reader->bytes->size());
    reader->place = whence == SEEK_SET ? offset : whence == SEEK_CUR ? reader->place + offset : size + offset;
    return reader->place;
  };
  io.read = [](void* to, sf_count_t count, void* user) {
    auto* reader = static_cast<Reader*>(user);
    sf_count_t left = sf_count_t(reader->bytes->size()) - reader->place;
    count = std::min(count, std::max<sf_count_t>(left, 0));
    std::memcpy(to, reader->bytes->data() + reader->place, size_t(count));
    reader->place += count;
    return count;
  };
  io.write = [](const void*, sf_count_t, void*) { return sf_count_t(0); };
  io.tell = [](void* user) { return static_cast<Reader*>(user)->place; };
  return io;
}
}  // namespace

Res<AudioClip> AudioClip::FromFile(const std::string& path) {
  std::optional<std::string> bytes = Files::Read(path);
  return bytes ? FromBytes(std::move(*bytes), path) : nullptr;
}

Res<AudioClip> AudioClip::FromBytes(std::string bytes, const std::string& name) {
  auto clip = std::make_shared<AudioClip>();
  clip->name = name;
  Reader reader{&bytes};
  SF_VIRTUAL_IO io = MemoryFile();
  SF_INFO info{};
  SNDFILE* file = sf_open_virtual(&io, SFM_READ, &info, &reader);
  if (!file || info.frames <= 0 || info.channels < 1 || info.channels > 2) {
    Log::Error("the sound \"" + name + "\" can't be read: " + sf_strerror(file));
    if (file) sf_close(file);
    return nullptr;
  }
  sf_close(file);
  clip->channels = info.channels;
  clip->rate = info.samplerate;
  clip->length = float(info.frames) / float(info.samplerate);
  if (clip->length <= SHORT) {
    clip->Decode(bytes);
  } else {
    std::thread([clip, bytes = std::move(bytes)] { clip->Decode(bytes); }).detach();
  }
  return clip;
}

void AudioClip::Decode(const std::string& bytes) {
  Reader reader{&bytes};
  SF_VIRTUAL_IO io = MemoryFile();
  SF_INFO info{};
  SNDFILE* file = sf_open_virtual(&io, SFM_READ, &info, &reader);
  // Ogg may decode a little above full loudness.
  sf_command(file, SFC_SET_CLIPPING, nullptr, SF_TRUE);
  samples.resize(size_t(info.frames) * size_t(info.channels));
  sf_count_t got = sf_readf_short(file, samples.data(), info.frames);
  samples.resize(size_t(std::max<sf_count_t>(got, 0)) * size_t(info.channels));
  sf_close(file);
  ready = true;
}

AudioClip::~AudioClip() { AudioDevice::Free(*this); }

static Resources::Loader<AudioClip> loader([](const std::string& name) {
  std::string path = Resources::PathOf(name, ".ogg");
  return path.empty() ? Res<AudioClip>() : AudioClip::FromFile(path);
});

#include "engine/audio/AudioClip.h"

#include <unordered_map>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/SoundReader.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"

Res<AudioClip> AudioClip::FromFile(const std::string& path) {
  std::optional<std::string> bytes = Files::Read(path);
  Res<AudioClip> clip = bytes ? FromBytes(std::move(*bytes), path) : nullptr;
  if (clip && !clip->IsShort()) {
    std::string().swap(clip->bytes);  // "= {}" would keep its memory
    clip->file = path;
  }
  return clip;
}

std::string AudioClip::Bytes() const { return file.empty() ? bytes : Files::Read(file).value_or(""); }

Res<AudioClip> AudioClip::FromBytes(std::string bytes, const std::string& name) {
  SoundReader reader(bytes);
  if (!reader.Problem().empty()) {
    Log::Error("the sound \"" + name + "\" can't be read: " + reader.Problem());
    return nullptr;
  }
  auto clip = std::make_shared<AudioClip>();
  clip->name = name;
  clip->rate = reader.Rate();
  clip->length = float(reader.Frames()) / float(reader.Rate());
  clip->bytes = std::move(bytes);
  return clip;
}

AudioClip::~AudioClip() { AudioDevice::Free(buffer); }

static std::unordered_map<std::string, Res<AudioClip>> prepared;
void AudioClip::Prepare(const std::string& name, const Res<AudioClip>& clip) { prepared[name] = clip; }

static Resources::Loader<AudioClip> loader([](const std::string& name) {
  if (auto ready = prepared.extract(name)) return ready.mapped();
  std::string path = Resources::PathOf(name, ".ogg");
  return path.empty() ? Res<AudioClip>() : AudioClip::FromFile(path);
});

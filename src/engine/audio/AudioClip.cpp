/*
 * Makes clips from sound files or from bytes in memory, and decides by length how the sound is
 * held. ReadHeader fills in rate and length first, since Keep and IsShort go by the length. A
 * short clip then gets a MixerBuffer with its own copy of the bytes; a long one keeps its path, or
 * its bytes if it came without a file.
 */
#include "engine/audio/AudioClip.h"

#include "engine/audio/AudioOutput.h"
#include "engine/audio/MixerBuffer.h"
#include "engine/audio/SoundReader.h"
#include "engine/audio/SoundUnpacker.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/files/FileView.h"
#include "engine/files/Files.h"

static std::unordered_map<std::string, Res<AudioClip>> preparedClips;  // by name

static Resources::Loader<AudioClip> audioClipLoader([](const std::string& name) {
  // Taken out of the map, not copied: a second load of the same name looks for the file.
  auto prepared = preparedClips.extract(name);
  if (prepared) return prepared.mapped();
  const std::string path = Resources::PathOf(name, ".ogg");
  return path.empty() ? Res<AudioClip>() : AudioClip::FromFile(path);
});

void AudioClip::Prepare(const std::string& name, const Res<AudioClip>& clip) { preparedClips[name] = clip; }

// ---- Reading

Res<AudioClip> AudioClip::FromFile(const std::string& path) {
  const FileView view(path);  // Of music only the header is read.
  if (!view.IsOpen()) {
    Log::Error("the sound \"" + path + "\" can't be read");
    return nullptr;
  }
  Res<AudioClip> clip = ReadHeader(view.Bytes(), path);
  if (!clip) return nullptr;
  // The view ends with this function, so a short clip copies the bytes, while a long one remembers
  // only where they are.
  if (clip->IsShort()) clip->Keep(view.Bytes());
  else clip->file = path;
  return clip;
}

Res<AudioClip> AudioClip::FromBytes(std::string bytes, const std::string& name) {
  Res<AudioClip> clip = ReadHeader(bytes, name);
  if (clip) clip->Keep(bytes);
  return clip;
}

Res<AudioClip> AudioClip::ReadHeader(std::string_view bytes, const std::string& name) {
  const SoundReader reader(bytes);
  if (!reader.Problem().empty()) {
    Log::Error("the sound \"" + name + "\" can't be read: " + reader.Problem());
    return nullptr;
  }
  auto clip = std::make_shared<AudioClip>();
  clip->name = name;
  clip->rate = reader.Rate();
  clip->length = float(reader.Frames()) / float(reader.Rate());
  return clip;
}

void AudioClip::Keep(std::string_view bytesOfFile) {
  if (IsShort()) buffer = std::make_shared<MixerBuffer>(std::string(bytesOfFile), rate);
  else bytes = bytesOfFile;
}

// ---- Playing

bool AudioClip::IsShort() const {
  constexpr float LONGEST = 5;  // seconds
  // At 44100 frames a second, 220500 frames are exactly 5 seconds and still short; one frame more
  // makes the clip long.
  return length <= LONGEST;
}

// Only for a short clip, while the mixer is open: a long one has no buffer. The flag keeps later
// calls from ordering the unpacking again while the id is still 0.
uint32_t AudioClip::BufferId() const {
  if (!isUnpackingOrdered) AudioOutput::Unpacker().Unpack(buffer);
  isUnpackingOrdered = true;
  return buffer->Id();
}

std::string AudioClip::FileBytes() const { return file.empty() ? bytes : Files::Read(file).value_or(""); }

#include "engine/audio/AudioClip.h"

#include <AL/al.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <unordered_map>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundReader.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"

namespace {
// A file as if it had been read. Only the parts that one looks at come from the disk: of music that is just the header.
class FileView {
 public:
  explicit FileView(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return;
    struct stat info{};
    if (fstat(file, &info) == 0 && info.st_size > 0) size = size_t(info.st_size);
    if (size > 0) start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    close(file);
  }
  ~FileView() {
    if (IsOpen()) munmap(start, size);
  }
  FileView(const FileView&) = delete;

  bool IsOpen() const { return start != MAP_FAILED; }
  std::string_view Bytes() const { return {static_cast<const char*>(start), size}; }

 private:
  void* start = MAP_FAILED;
  size_t size = 0;
};

std::unordered_map<std::string, Res<AudioClip>> preparedClips;

Resources::Loader<AudioClip> audioClipLoader([](const std::string& name) {
  auto prepared = preparedClips.extract(name);
  if (prepared) return prepared.mapped();
  const std::string path = Resources::PathOf(name, ".ogg");
  return path.empty() ? Res<AudioClip>() : AudioClip::FromFile(path);
});

// `= {}` would keep the memory.
template <class T>
void FreeMemoryOf(T& list) {
  T().swap(list);
}
}  // namespace

// ---- Reading

Res<AudioClip> AudioClip::FromFile(const std::string& path) {
  const FileView view(path);
  if (!view.IsOpen()) {
    Log::Error("the sound \"" + path + "\" can't be read");
    return nullptr;
  }
  Res<AudioClip> clip = ReadHeader(view.Bytes(), path);
  if (!clip) return nullptr;
  if (clip->IsShort()) clip->bytes = view.Bytes();
  else clip->file = path;
  return clip;
}

Res<AudioClip> AudioClip::FromBytes(std::string bytes, const std::string& name) {
  Res<AudioClip> clip = ReadHeader(bytes, name);
  if (clip) clip->bytes = std::move(bytes);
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

void AudioClip::Prepare(const std::string& name, const Res<AudioClip>& clip) { preparedClips[name] = clip; }

std::string AudioClip::FileBytes() const { return file.empty() ? bytes : Files::Read(file).value_or(""); }

// ---- Unpacking

bool AudioClip::IsShort() const {
  constexpr float LONGEST = 5;  // seconds
  return length <= LONGEST;
}

bool AudioClip::MarkForUnpacking() {
  const bool isFirst = !isMarkedForUnpacking;
  isMarkedForUnpacking = true;
  return isFirst;
}

void AudioClip::Unpack() {
  {
    SoundReader reader(bytes);
    samples.resize(size_t(reader.Frames()) * 2);
    const int64_t frames = reader.Read(samples.data(), reader.Frames());  // fewer if the file is damaged
    samples.resize(size_t(frames) * 2);
  }
  FreeMemoryOf(bytes);
  isUnpacked = true;
}

uint32_t AudioClip::Buffer() {
  if (buffer || !isUnpacked) return buffer;
  alGenBuffers(1, &buffer);
  alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), ALsizei(samples.size() * sizeof(int16_t)), rate);
  FreeMemoryOf(samples);
  return buffer;
}

AudioClip::~AudioClip() {
  if (buffer && AudioOutput::IsOpen()) alDeleteBuffers(1, &buffer);
}

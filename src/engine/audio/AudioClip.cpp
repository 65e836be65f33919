#include "engine/audio/AudioClip.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <unordered_map>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/SoundReader.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"

namespace {
// A file as if it had been read: only what one looks at comes from the disk.
class FileView {
 public:
  explicit FileView(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat about{};
    if (file >= 0 && fstat(file, &about) == 0 && about.st_size > 0) size = size_t(about.st_size);
    if (size > 0) start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    if (file >= 0) close(file);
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
}  // namespace

// Of music only the length is needed before it plays.
Res<AudioClip> AudioClip::FromFile(const std::string& path) {
  FileView file(path);
  if (!file.IsOpen()) {
    Log::Error("the sound \"" + path + "\" can't be read");
    return nullptr;
  }
  Res<AudioClip> clip = Describe(file.Bytes(), path);
  if (!clip) return nullptr;
  if (clip->IsShort()) clip->bytes = file.Bytes();
  else clip->file = path;
  return clip;
}

std::string AudioClip::Bytes() const { return file.empty() ? bytes : Files::Read(file).value_or(""); }

Res<AudioClip> AudioClip::FromBytes(std::string bytes, const std::string& name) {
  Res<AudioClip> clip = Describe(bytes, name);
  if (clip) clip->bytes = std::move(bytes);
  return clip;
}

Res<AudioClip> AudioClip::Describe(std::string_view bytes, const std::string& name) {
  SoundReader reader(bytes);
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

AudioClip::~AudioClip() { AudioDevice::Free(buffer); }

static std::unordered_map<std::string, Res<AudioClip>> prepared;
void AudioClip::Prepare(const std::string& name, const Res<AudioClip>& clip) { prepared[name] = clip; }

static Resources::Loader<AudioClip> loader([](const std::string& name) {
  if (auto ready = prepared.extract(name)) return ready.mapped();
  std::string path = Resources::PathOf(name, ".ogg");
  return path.empty() ? Res<AudioClip>() : AudioClip::FromFile(path);
});

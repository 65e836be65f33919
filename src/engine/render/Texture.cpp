#include "engine/render/Texture.h"

#include <GLES3/gl3.h>
#include <fcntl.h>
#include <lz4.h>
#include <malloc.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstring>
#include <mutex>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/data/Files.h"
#include "engine/render/Device.h"
#include "engine/render/DeviceSession.h"
#include "engine/render/Halve.h"
#include "engine/render/Pages.h"
#include "engine/render/Picture.h"
#include "engine/render/Stamps.h"

namespace {
// A file's bytes where the system has them, without a copy.
class MappedFile {
 public:
  explicit MappedFile(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return;
    struct stat info;
    if (fstat(file, &info) == 0 && info.st_size > 0) {
      void* place = mmap(nullptr, size_t(info.st_size), PROT_READ, MAP_PRIVATE | MAP_POPULATE, file, 0);
      if (place != MAP_FAILED) {
        data = static_cast<const uint8_t*>(place);
        size = size_t(info.st_size);
      }
    }
    close(file);
  }
  ~MappedFile() {
    if (data) munmap(const_cast<uint8_t*>(data), size);
  }
  const uint8_t* data = nullptr;
  size_t size = 0;
};

// Memory for a moment. The system gives it in large pieces, which takes a fraction of the time.
class Buffer {
 public:
  explicit Buffer(size_t bytes) : size(bytes) {
    void* place = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (place == MAP_FAILED) throw std::bad_alloc();
    data = static_cast<uint8_t*>(place);
    madvise(data, size, MADV_HUGEPAGE);
  }
  ~Buffer() { munmap(data, size); }
  uint8_t* data;
  const size_t size;
};

// Pages come one after another: the next one unpacks where an earlier one did, since new memory takes longer than unpacking.
class Buffers {
 public:
  std::unique_ptr<Buffer> Take(size_t bytes) {
    constexpr size_t PIECE = size_t(2) << 20;
    std::lock_guard guard(lock);
    auto fits = std::ranges::find_if(free, [bytes](const auto& buffer) { return buffer->size >= bytes; });
    if (fits == free.end()) return std::make_unique<Buffer>((bytes + PIECE - 1) / PIECE * PIECE);
    std::unique_ptr<Buffer> buffer = std::move(*fits);
    free.erase(fits);
    return buffer;
  }
  void GiveBack(std::unique_ptr<Buffer> buffer) {
    std::lock_guard guard(lock);
    if (buffer) free.push_back(std::move(buffer));
  }
  void Clear() {
    std::lock_guard guard(lock);
    free.clear();
  }

 private:
  std::mutex lock;
  std::vector<std::unique_ptr<Buffer>> free;
};
Buffers& TheBuffers() {
  static auto* buffers = new Buffers();  // workers may outlive everything else
  return *buffers;
}

// Those that the driver holds. Never destroyed: textures may go after everything else.
std::vector<const Texture*>& Held() {
  static auto* held = new std::vector<const Texture*>();
  return *held;
}

// What was let go is the system's again, not kept for later.
bool wasLetGo = false;

void FreeMemory() {
  constexpr size_t MOST = size_t(192) << 20;
  constexpr double UNUSED = 20;
  if (Engine::FrameCount() % 120 != 0) return;
  TheBuffers().Clear();
  Texture::LetGoUnused(MOST, UNUSED);
  if (std::exchange(wasLetGo, false)) Worker::Run([] { malloc_trim(0); });
}
Engine::Step freeMemory(ePhase::Destroy, &FreeMemory);

// Lowest row first, multiplied by alpha.
void Multiply(const uint8_t* rgba, int width, int height, uint8_t* to) {
  for (int y = 0; y < height; y++) {
    const uint8_t* from = rgba + size_t(height - 1 - y) * size_t(width) * 4;
    for (int x = 0; x < width; x++, from += 4, to += 4) {
      for (int i = 0; i < 3; i++) to[i] = uint8_t((from[i] * from[3] + 127) / 255);
      to[3] = from[3];
    }
  }
}

// Pages are read when they are wanted.
struct Page : Texture {
  std::shared_ptr<const std::string> blocks;  // of one that has just come: its file is still being written
  mutable int first = 0;                      // of its mips, which the driver has
};

// A page has `count` mips, the largest one first. On a screen with half as many pixels as the pictures are drawn for, or fewer, the
// largest one would never be seen: a quarter of the memory does.
int FirstSeen(int count) {
  constexpr float ENOUGH = 0.55f, WIDTH = 1080, HEIGHT = 1920;
  Int2 frame = Device::FrameSize();
  return count > 1 && float(frame.x) <= WIDTH * ENOUGH && float(frame.y) <= HEIGHT * ENOUGH ? 1 : 0;
}

// Which of its mip levels the driver has as the first one: 0 for all that is no page.
int FirstSent(const Texture* texture) {
  auto* page = dynamic_cast<const Page*>(texture);
  return page ? page->first : 0;
}

struct Mips {
  int width, height, first, count;
  int Width(int mip) const { return std::max(1, width >> mip); }
  int Height(int mip) const { return std::max(1, height >> mip); }
  size_t Bytes(int mip) const { return size_t(Width(mip)) * size_t(Height(mip)) * 4; }
  size_t Bytes() const {
    size_t sum = 0;
    for (int mip = first; mip < count; mip++) sum += Bytes(mip);
    return sum;
  }
};

// The wanted mips, the smallest one first. Downloaded pages are ASTC blocks of the whole size.
size_t Unpack(const std::string& file, const std::string* blocks, const Mips& mips, const Buffer& buffer) {
  MappedFile page(blocks ? "" : file);
  std::string_view bytes = blocks ? std::string_view(*blocks)
                                  : std::string_view(reinterpret_cast<const char*>(page.data), page.size);
  int most = int(mips.Bytes());
  if (!file.ends_with(".byte"))
    return size_t(std::max(
        0, LZ4_decompress_safe_partial(bytes.data(), reinterpret_cast<char*>(buffer.data), int(bytes.size()), most, most)));
  Picture picture;
  if (!picture.DecodeAstc(bytes, mips.width, mips.height)) return 0;
  std::vector<uint8_t> pixels(picture.rgba.size());
  Multiply(picture.rgba.data(), mips.width, mips.height, pixels.data());
  uint8_t* end = buffer.data + most;
  for (int mip = 0; mip < mips.count; mip++) {
    if (mip > 0) pixels = Halve(pixels.data(), mips.Width(mip - 1), mips.Height(mip - 1));
    if (mip >= mips.first) end = std::copy_backward(pixels.begin(), pixels.end(), end);
  }
  return size_t(most);
}

// A page on its way to the driver.
class Arrival {
 public:
  explicit Arrival(const Texture& page)
      : file(page.name),
        blocks(static_cast<const Page&>(page).blocks),
        mips{page.Width(), page.Height(), 0, MipCount(page.Width(), page.Height())} {
    mips.first = FirstSeen(mips.count);
  }

  ~Arrival() { TheBuffers().GiveBack(std::move(buffer)); }

  // By whoever comes first; the other one waits for it.
  void UnpackOnce() {
    if (begun.exchange(true)) return ready.wait(false);
    buffer = TheBuffers().Take(mips.Bytes());
    unpacked = Unpack(file, blocks.get(), mips, *buffer);
    ready = true;
    ready.notify_all();
  }
  bool IsUnpacked() const { return ready; }

  // Some rows; false when there are no more.
  bool SendPortion() {
    constexpr size_t PORTION = size_t(1) << 20;
    if (std::exchange(session, DeviceSession()) != DeviceSession()) Begin();
    if (mip < mips.first) return false;
    int w = mips.Width(mip), h = mips.Height(mip);
    int rows = std::min(h - row, std::max(1, int(PORTION / (size_t(w) * 4))));
    size_t bytes = size_t(w) * size_t(rows) * 4;
    if (sent + bytes > unpacked) {
      Log::Error("A picture page is missing or cut off: " + file);
      mip = -1;
      return false;
    }
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, mip - mips.first, 0, row, w, rows, GL_RGBA, GL_UNSIGNED_BYTE, buffer->data + sent);
    sent += bytes;
    row += rows;
    if (row == h) {
      mip--;
      row = 0;
    }
    return mip >= mips.first;
  }

  void StartAnew() {
    if (name && session == DeviceSession()) glDeleteTextures(1, &name);
    name = 0;
    session = -1;
  }

  GLuint Name() const { return name; }
  int FirstMip() const { return mips.first; }

 private:
  void Begin() {
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexStorage2D(GL_TEXTURE_2D, mips.count - mips.first, GL_RGBA8, mips.Width(mips.first), mips.Height(mips.first));
    mip = mips.count - 1;
    row = 0;
    sent = 0;
  }

  const std::string file;
  const std::shared_ptr<const std::string> blocks;
  Mips mips;
  std::atomic<bool> begun = false, ready = false;
  std::unique_ptr<Buffer> buffer;
  size_t unpacked = 0, sent = 0;
  GLuint name = 0;
  int session = -1, mip = 0, row = 0;
};

// What was asked for ahead. The worker holds the arrival alone: a texture ends with its driver's names, so on the main thread.
struct Fetched {
  Res<Texture> texture;
  std::shared_ptr<Arrival> arrival;
};
std::vector<Fetched>& Arrivals() {
  static auto* arrivals = new std::vector<Fetched>();
  return *arrivals;
}
auto FindArrival(const Texture* page) {
  return std::ranges::find_if(Arrivals(), [page](const Fetched& each) { return each.texture.Get() == page; });
}

// After the frame was drawn, as long as it doesn't delay the next one.
void SendPages() {
  using Stopwatch = std::chrono::steady_clock;  // the game's clocks stand still within a frame
  constexpr auto PATIENCE = std::chrono::milliseconds(3);
  if (Arrivals().empty() || !DeviceSession()) return;
  Stopwatch::time_point end = Stopwatch::now() + PATIENCE;
  for (const auto& [texture, arrival] : std::vector(Arrivals())) {
    if (!arrival->IsUnpacked()) continue;
    while (Stopwatch::now() < end)
      if (!arrival->SendPortion()) {
        texture->Use();
        break;
      }
  }
}
Engine::Step sendPages(ePhase::Destroy, &SendPages);
}  // namespace

void Pages::Fetch(const Res<Texture>& page) {
  if (!DeviceSession() || !dynamic_cast<const Page*>(page.Get()) || std::ranges::count(Held(), page.Get()) ||
      FindArrival(page.Get()) != Arrivals().end())
    return;
  auto arrival = std::make_shared<Arrival>(*page);
  Arrivals().push_back({page, arrival});
  Worker::Run([arrival] { arrival->UnpackOnce(); });
}
Res<Texture> Pages::FromBlocks(const std::string& file, std::string blocks, int width, int height) {
  Res<Texture> page = Texture::FromPage(file, width, height);
  static_cast<Page&>(const_cast<Texture&>(*page)).blocks = std::make_shared<const std::string>(std::move(blocks));
  return page;
}

void Pages::OnWritten(const Res<Texture>& page) { static_cast<Page&>(const_cast<Texture&>(*page)).blocks.reset(); }

bool Pages::Fetching() { return !Arrivals().empty(); }

Res<Texture> Texture::FromImage(std::string_view bytes, const std::string& name) {
  Picture picture;
  if (!picture.Decode(bytes)) {
    Log::Warning("Not a picture: " + name);
    return nullptr;
  }
  Res<Texture> texture = FromPixels(picture.rgba.data(), picture.width, picture.height);
  texture->name = name;
  return texture;
}

Res<Texture> Texture::FromFile(const std::string& path) { return FromImage(Files::Read(path).value_or(""), path); }

Res<Texture> Texture::FromPixels(const uint8_t* rgba, int width, int height) {
  auto texture = std::make_shared<Texture>();
  texture->width = width;
  texture->height = height;
  Mips mips{width, height, 0, MipCount(width, height)};
  texture->pixels.resize(mips.Bytes());
  uint8_t* to = texture->pixels.data();
  Multiply(rgba, width, height, to);
  for (int mip = 1; mip < mips.count; mip++) {
    std::vector<uint8_t> half = Halve(to, mips.Width(mip - 1), mips.Height(mip - 1));
    to += mips.Bytes(mip - 1);
    std::ranges::copy(half, to);
  }
  return texture;
}

Res<Texture> Texture::FromAstc(std::string_view blocks, int width, int height, const std::string& name) {
  Picture picture;
  if (!picture.DecodeAstc(blocks, width, height)) {
    Log::Warning("Not an ASTC picture of " + std::to_string(width) + " x " + std::to_string(height) + ": " + name);
    return nullptr;
  }
  Res<Texture> texture = FromPixels(picture.rgba.data(), width, height);
  texture->name = name;
  return texture;
}

Res<Texture> Texture::FromPage(const std::string& file, int width, int height) {
  std::shared_ptr<Texture> texture = std::make_shared<Page>();
  texture->name = file;
  texture->file = file;
  texture->width = width;
  texture->height = height;
  return texture;
}

Res<Texture> Texture::Target(int width, int height) {
  auto texture = std::make_shared<Texture>();
  texture->width = width;
  texture->height = height;
  texture->format = eFormat::Target;
  return texture;
}

Res<Texture> Texture::Distances(int width, int height) {
  auto texture = std::make_shared<Texture>();
  texture->width = width;
  texture->height = height;
  texture->format = eFormat::Distances;
  texture->pixels.resize(size_t(width) * height);
  return texture;
}

Res<Texture> Texture::DistancePage(const std::string& file, int width, int height) {
  auto texture = std::make_shared<Texture>();
  texture->name = texture->file = file;
  texture->width = width;
  texture->height = height;
  texture->format = eFormat::Distances;
  return texture;
}

// By the driver's names, which come back after a texture has gone.
static std::vector<uint64_t> stamps;
static void Renew(uint32_t name) {
  static uint64_t last = 0;
  if (name >= stamps.size()) stamps.resize(name + 1);
  stamps[name] = ++last;
}
uint64_t Stamps::Of(const Texture& texture) {
  uint32_t name = texture.Use();
  return name < stamps.size() ? stamps[name] : 0;
}
void Stamps::Renew(const Texture& texture) { ::Renew(texture.Use()); }

Texture::~Texture() { LetGo(); }

void Texture::LetGo() const {
  if (!glTexture) return;
  wasLetGo = true;
  std::erase(Held(), this);
  if (session == DeviceSession()) {
    glDeleteTextures(1, &glTexture);
    if (glFrame) glDeleteFramebuffers(1, &glFrame);
    if (glStencil) glDeleteRenderbuffers(1, &glStencil);
  }
  glTexture = glFrame = glStencil = 0;
}

void Texture::LetGoUnused(size_t most, double seconds) {
  size_t sum = 0;
  for (const Texture* texture : Held()) sum += texture->Bytes() >> (2 * FirstSent(texture));
  if (sum <= most) return;
  for (const Texture* texture : std::vector(Held())) {
    // What was drawn into a target is nowhere else.
    if (texture->format == eFormat::Target || Clock::RealTime() - texture->usedAt < seconds) continue;
    sum -= texture->Bytes() >> (2 * FirstSent(texture));
    texture->LetGo();
    if (sum <= most) return;
  }
}

void Texture::LetGoAll() {
  LetGoUnused(0, -1);
  for (const Fetched& each : Arrivals()) each.arrival->StartAnew();
}

void Texture::SetWrap(eWrap to) {
  if (wrap == to) return;
  wrap = to;
  if (!glTexture || session != DeviceSession()) return;
  glBindTexture(GL_TEXTURE_2D, glTexture);
  ApplyWrap();
  Renew(glTexture);
}

void Texture::ApplyWrap() const {
  GLint mode = wrap == eWrap::Repeat ? GL_REPEAT : wrap == eWrap::Mirror ? GL_MIRRORED_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, mode);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, mode);
}

uint32_t Texture::Use() const {
  usedAt = Clock::RealTime();
  int sent = FirstSent(this);
  bool isTooSmall = sent > 0 && FirstSeen(sent + 1) < sent;  // the window has grown
  if (glTexture && session == DeviceSession() && !isTooSmall) return glTexture;
  if (!Device::OpenHidden()) return 0;
  LetGo();
  session = DeviceSession();
  Upload();
  Renew(glTexture);
  Held().push_back(this);
  return glTexture;
}

void Texture::Upload() const {
  bool distances = format == eFormat::Distances;
  if (!file.empty() && !distances) {
    auto place = FindArrival(this);
    std::shared_ptr<Arrival> arrival = place != Arrivals().end() ? place->arrival : std::make_shared<Arrival>(*this);
    if (place != Arrivals().end()) Arrivals().erase(place);
    static_cast<const Page*>(this)->first = arrival->FirstMip();
    arrival->UnpackOnce();
    while (arrival->SendPortion()) {
    }
    glTexture = arrival->Name();
    glBindTexture(GL_TEXTURE_2D, glTexture);
    return ApplyWrap();
  }
  glGenTextures(1, &glTexture);
  glBindTexture(GL_TEXTURE_2D, glTexture);
  ApplyWrap();
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, format == eFormat::Colors ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
  if (format == eFormat::Target) return glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);

  int count = distances ? 1 : MipCount(width, height);
  std::unique_ptr<MappedFile> page;
  const uint8_t* from = pixels.data();
  if (!file.empty()) {
    page = std::make_unique<MappedFile>(file);
    from = page->data;
    if (page->size < size_t(width) * size_t(height)) return Log::Error("A picture page is missing or cut off: " + file);
  }
  glTexStorage2D(GL_TEXTURE_2D, count, distances ? GL_R8 : GL_RGBA8, width, height);
  for (int mip = 0; mip < count; mip++) {
    int w = std::max(1, width >> mip), h = std::max(1, height >> mip);
    glTexSubImage2D(GL_TEXTURE_2D, mip, 0, 0, w, h, distances ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, from);
    from += size_t(w) * size_t(h) * 4;
  }
  if (distances) {
    // Reads as white with the distance for alpha.
    for (GLenum color : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
      glTexParameteri(GL_TEXTURE_2D, color, GL_ONE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
  }
}

uint32_t Texture::UseAsTarget() const {
  if (!Use()) return 0;
  if (glFrame) return glFrame;
  glGenRenderbuffers(1, &glStencil);
  glBindRenderbuffer(GL_RENDERBUFFER, glStencil);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
  glGenFramebuffers(1, &glFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, glFrame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, glTexture, 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, glStencil);
  return glFrame;
}

void Texture::SetPart(Int2 place, Int2 size, const uint8_t* part) {
  size_t bytes = format == eFormat::Distances ? 1 : 4;
  if (!pixels.empty())
    for (int y = 0; y < size.y; y++)
      std::memcpy(&pixels[(size_t(place.y + y) * width + place.x) * bytes], part + size_t(y) * size.x * bytes,
                  size_t(size.x) * bytes);
  if (!glTexture || session != DeviceSession()) return;
  glBindTexture(GL_TEXTURE_2D, glTexture);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, place.x, place.y, size.x, size.y, bytes == 1 ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, part);
  Renew(glTexture);
}

std::vector<uint8_t> Texture::Read() const {
  if (!pixels.empty() && format == eFormat::Colors) return {pixels.begin(), pixels.begin() + long(width) * height * 4};
  if (auto* page = dynamic_cast<const Page*>(this)) {
    Mips mips{width, height, 0, MipCount(width, height)};
    Buffer buffer(mips.Bytes());
    size_t size = Unpack(file, page->blocks.get(), mips, buffer);
    return size < mips.Bytes() ? std::vector<uint8_t>()
                               : std::vector<uint8_t>(buffer.data + size - mips.Bytes(0), buffer.data + size);
  }
  if (format == eFormat::Distances || !Use()) return {};
  std::vector<uint8_t> read(size_t(width) * height * 4);
  // The stencil of UseAsTarget would be wasted on a plain picture.
  GLuint reader = glFrame;
  if (!reader) {
    glGenFramebuffers(1, &reader);
    glBindFramebuffer(GL_FRAMEBUFFER, reader);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, glTexture, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, reader);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
  if (reader != glFrame) glDeleteFramebuffers(1, &reader);
  return read;
}

std::string Texture::ToPng() const {
  std::vector<uint8_t> read = Read();
  if (read.empty()) return "";
  Picture picture;
  picture.width = width;
  picture.height = height;
  picture.rgba.resize(read.size());
  for (int y = 0; y < height; y++) {
    const uint8_t* from = &read[size_t(height - 1 - y) * width * 4];
    uint8_t* to = &picture.rgba[size_t(y) * width * 4];
    for (int x = 0; x < width; x++, from += 4, to += 4) {
      int alpha = from[3];
      for (int i = 0; i < 3; i++) to[i] = alpha ? uint8_t(std::min(255, (from[i] * 255 + alpha / 2) / alpha)) : 0;
      to[3] = from[3];
    }
  }
  return picture.EncodePng();
}

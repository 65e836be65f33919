// Pages.cpp: a page is unpacked by any thread, then sent by the main thread, which alone may speak with the graphics driver.
#include "engine/render/Pages.h"

#include <GLES3/gl3.h>
#include <lz4.h>

#include <atomic>
#include <chrono>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/render/Device.h"
#include "engine/render/DeviceSession.h"
#include "engine/render/Halve.h"
#include "engine/render/MipSizes.h"
#include "engine/render/PageMemory.h"
#include "engine/render/Picture.h"

namespace {
// ---- Unpacking

struct PageSource {
  std::string file;
  std::shared_ptr<const std::string> blocks;  // The file's bytes while it is still being written; else none.
  bool IsDownloaded() const { return file.ends_with(".byte"); }
};

// The driver needs the whole picture only where somebody sees so many pixels. On a screen with about half as many as the pictures
// are drawn for, or fewer, the next smaller size does, with a quarter of the memory.
bool IsWholeSizeNeeded() {
  constexpr float WIDTH_OF_ART = 1080, HEIGHT_OF_ART = 1920, ENOUGH = 0.55f;
  const Int2 frame = Device::FrameSize();
  return float(frame.x) > WIDTH_OF_ART * ENOUGH || float(frame.y) > HEIGHT_OF_ART * ENOUGH;
}

MipSizes WantedSizes(int width, int height) {
  const int count = MipCount(width, height);
  const bool canLeaveOutWhole = count > 1 && !IsWholeSizeNeeded();
  return {width, height, canLeaveOutWhole ? 1 : 0, count};
}

// Art of the game is packed with its smallest size first, so what isn't wanted needn't be unpacked. Gives the number of bytes.
size_t UnpackArt(std::string_view packed, const MipSizes& sizes, const PageBuffer& to) {
  const int wanted = int(sizes.Bytes());
  const int unpacked = LZ4_decompress_safe_partial(packed.data(), reinterpret_cast<char*>(to.Data()), int(packed.size()), wanted,
                                                   wanted);
  return size_t(std::max(0, unpacked));
}

// Downloaded pages hold only the whole picture, as ASTC blocks: the smaller sizes are made here.
size_t UnpackDownloaded(std::string_view blocks, const MipSizes& sizes, const PageBuffer& to) {
  Picture picture;
  if (!picture.DecodeAstc(blocks, sizes.width, sizes.height)) return 0;
  std::vector<uint8_t> pixels(picture.rgba.size());
  ConvertForDriver(picture.rgba.data(), sizes.width, sizes.height, pixels.data());
  uint8_t* end = to.Data() + sizes.Bytes();
  for (int size = 0; size < sizes.end; size++) {
    if (size > 0) pixels = Halve(pixels.data(), sizes.Width(size - 1), sizes.Height(size - 1));
    if (size >= sizes.first) end = std::copy_backward(pixels.begin(), pixels.end(), end);
  }
  return sizes.Bytes();
}

// Writes the wanted sizes into `to`, the smallest one first. Gives the number of bytes: fewer than wanted if the page is missing
// or cut off.
size_t Unpack(const PageSource& source, const MipSizes& sizes, const PageBuffer& to) {
  const MappedFile file(source.blocks ? "" : source.file);
  const std::string_view bytes = source.blocks ? std::string_view(*source.blocks)
                                               : std::string_view(reinterpret_cast<const char*>(file.Data()), file.Size());
  return source.IsDownloaded() ? UnpackDownloaded(bytes, sizes, to) : UnpackArt(bytes, sizes, to);
}

// ---- Sending

// A page on its way to the driver.
class Transfer {
 public:
  Transfer(PageSource source, int width, int height) : source(std::move(source)), sizes(WantedSizes(width, height)) {}
  ~Transfer() { PageBuffers::Shared().GiveBack(std::move(buffer)); }

  // Both a worker and the frame that draws the page call it: the first one unpacks, and the other one waits for it.
  void Unpack() {
    const bool isBegunByOther = isBegun.exchange(true);
    if (isBegunByOther) return isUnpacked.wait(false);
    buffer = PageBuffers::Shared().Take(sizes.Bytes());
    unpackedBytes = ::Unpack(source, sizes, *buffer);
    isUnpacked = true;
    isUnpacked.notify_all();
  }
  bool IsUnpacked() const { return isUnpacked; }

  // Sends some rows of the unpacked page. False when no more are left.
  bool SendPortion() {
    if (session != DeviceSession()) Begin();
    if (size < sizes.first) return false;
    constexpr size_t PORTION = size_t(1) << 20;  // in bytes
    const int rowsInPortion = std::max(1, int(PORTION / sizes.RowBytes(size)));
    const int rows = std::min(sizes.Height(size) - row, rowsInPortion);
    const size_t bytes = sizes.RowBytes(size) * size_t(rows);
    if (sentBytes + bytes > unpackedBytes) {
      Log::Error("A picture page is missing or cut off: " + source.file);
      size = NOTHING_LEFT;
      return false;
    }
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, size - sizes.first, 0, row, sizes.Width(size), rows, GL_RGBA, GL_UNSIGNED_BYTE,
                    buffer->Data() + sentBytes);
    sentBytes += bytes;
    row += rows;
    if (row == sizes.Height(size)) {
      size--;
      row = 0;
    }
    return size >= sizes.first;
  }

  // The next portion is the first one again.
  void StartAgain() {
    if (name && session == DeviceSession()) glDeleteTextures(1, &name);
    name = 0;
    session = NO_SESSION;
  }

  // The driver's name of the texture. Whoever takes it deletes it.
  GLuint Name() const { return name; }
  bool HasWholeSize() const { return sizes.first == 0; }

 private:
  static constexpr int NOTHING_LEFT = -1, NO_SESSION = -1;

  void Begin() {
    session = DeviceSession();
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexStorage2D(GL_TEXTURE_2D, sizes.end - sizes.first, GL_RGBA8, sizes.Width(sizes.first), sizes.Height(sizes.first));
    size = sizes.end - 1;
    row = 0;
    sentBytes = 0;
  }

  const PageSource source;
  const MipSizes sizes;

  std::atomic<bool> isBegun = false, isUnpacked = false;
  std::unique_ptr<PageBuffer> buffer;
  size_t unpackedBytes = 0;

  GLuint name = 0;
  int session = NO_SESSION;  // the graphics context that `name` belongs to
  int size = NOTHING_LEFT;  // which size is sent next; they go from the smallest one up
  int row = 0;  // of that size, likewise
  size_t sentBytes = 0;
};

class Page : public Texture {
 public:
  Page(PageSource from, int width, int height) : Texture(width, height, eFormat::Colors), source(std::move(from)) {
    name = source.file;
  }
  std::shared_ptr<Transfer> MakeTransfer() const { return std::make_shared<Transfer>(source, Width(), Height()); }
  void ForgetBlocks() { source.blocks.reset(); }

  std::vector<uint8_t> Read() const override {
    const MipSizes onlyWhole{Width(), Height(), 0, MipCount(Width(), Height())};
    const PageBuffer unpacked(onlyWhole.Bytes());
    const size_t size = Unpack(source, onlyWhole, unpacked);
    if (size < onlyWhole.Bytes()) return {};
    const uint8_t* end = unpacked.Data() + size;
    return {end - onlyWhole.Bytes(0), end};
  }

 protected:
  uint32_t SendToDriver() const override;
  size_t BytesInDriver() const override { return hasWholeSize ? Texture::BytesInDriver() : Texture::BytesInDriver() / 4; }
  // The window has grown since then.
  bool IsTooCoarse() const override { return !hasWholeSize && IsWholeSizeNeeded(); }

 private:
  PageSource source;
  mutable bool hasWholeSize = true;  // in the driver
};

// ---- Fetching ahead

// The worker gets only the transfer. If it also held the texture, it might be the last one to do so, and end it: a texture ends
// with its name in the driver, so that must happen on the main thread.
struct FetchedPage {
  Res<Texture> texture;
  std::shared_ptr<Transfer> transfer;
};

std::vector<FetchedPage>& FetchedPages() {
  static auto* fetched = new std::vector<FetchedPage>();  // never deleted: textures may end after everything else
  return *fetched;
}

auto FindFetched(const Texture* page) {
  return std::ranges::find_if(FetchedPages(), [page](const FetchedPage& each) { return each.texture.Get() == page; });
}

uint32_t Page::SendToDriver() const {
  std::shared_ptr<Transfer> transfer;
  auto fetched = FindFetched(this);
  if (fetched != FetchedPages().end()) {
    transfer = fetched->transfer;
    FetchedPages().erase(fetched);
  } else {
    transfer = MakeTransfer();
  }
  transfer->Unpack();
  while (transfer->SendPortion()) {
  }
  hasWholeSize = transfer->HasWholeSize();
  return transfer->Name();
}

// Each frame sends some pages after it was drawn, but not for so long that it delays the next one.
void SendFetchedPages() {
  using Stopwatch = std::chrono::steady_clock;  // The game's clocks stand still within a frame.
  constexpr auto TIME_IN_A_FRAME = std::chrono::milliseconds(3);
  if (FetchedPages().empty() || !DeviceSession()) return;
  const Stopwatch::time_point end = Stopwatch::now() + TIME_IN_A_FRAME;
  for (const auto& [texture, transfer] : std::vector(FetchedPages())) {
    if (!transfer->IsUnpacked()) continue;
    while (Stopwatch::now() < end) {
      if (transfer->SendPortion()) continue;
      texture->Use();  // takes it over, and removes it from the list
      break;
    }
  }
}
Engine::Step sendFetchedPages(ePhase::Destroy, &SendFetchedPages);

void FreeBuffers() {
  constexpr int FRAMES_BETWEEN = 120;
  if (Engine::FrameCount() % FRAMES_BETWEEN == 0) PageBuffers::Shared().Clear();
}
Engine::Step freeBuffers(ePhase::Destroy, &FreeBuffers);
}  // namespace

Res<Texture> Pages::FromFile(const std::string& file, int width, int height) {
  return Res<Texture>(std::make_shared<Page>(PageSource{file, nullptr}, width, height));
}

Res<Texture> Pages::FromBlocks(const std::string& file, std::string blocks, int width, int height) {
  PageSource source{file, std::make_shared<const std::string>(std::move(blocks))};
  return Res<Texture>(std::make_shared<Page>(std::move(source), width, height));
}

void Pages::OnWritten(const Res<Texture>& page) { static_cast<Page&>(*page).ForgetBlocks(); }

void Pages::Fetch(const Res<Texture>& texture) {
  auto* page = dynamic_cast<const Page*>(texture.Get());
  if (!page || !DeviceSession()) return;
  const bool isOnItsWay = FindFetched(page) != FetchedPages().end();
  if (page->IsInDriver() || isOnItsWay) return;
  std::shared_ptr<Transfer> transfer = page->MakeTransfer();
  FetchedPages().push_back({texture, transfer});
  Worker::Run([transfer] { transfer->Unpack(); });
}

bool Pages::Fetching() { return !FetchedPages().empty(); }

void Pages::SendAgain() {
  for (const FetchedPage& each : FetchedPages()) each.transfer->StartAgain();
}

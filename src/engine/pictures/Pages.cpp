// Pages.cpp: a page is unpacked by any thread (UnpackedPage), then sent by the main thread, which alone may speak with the
// graphics driver.
#include "engine/pictures/Pages.h"

#include <chrono>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/pictures/DriverTexture.h"
#include "engine/pictures/Halve.h"
#include "engine/pictures/UnpackedPage.h"
#include "engine/routines/Worker.h"
#include "engine/screen/Device.h"
#include "engine/screen/DeviceSession.h"

namespace {
// The driver needs the whole picture only where somebody sees so many pixels. On a screen with about half as many as the
// pictures are drawn for, or fewer, the next smaller size does, with a quarter of the memory.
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

// Sends an unpacked page to the driver, a portion at a time.
class PageSender {
 public:
  explicit PageSender(std::shared_ptr<UnpackedPage> page) : page(std::move(page)) {}
  ~PageSender() { StartAgain(); }
  PageSender(const PageSender&) = delete;

  const std::shared_ptr<UnpackedPage>& Unpacked() const { return page; }

  // Sends some rows. False when no more are left.
  bool SendPortion() {
    constexpr size_t PORTION = size_t(1) << 20;  // in bytes
    if (session != DeviceSession()) Begin();
    const MipSizes& sizes = page->Sizes();
    if (size < sizes.first) return false;
    const int rowsInPortion = std::max(1, int(PORTION / sizes.RowBytes(size)));
    const int rows = std::min(sizes.Height(size) - row, rowsInPortion);
    const size_t bytes = sizes.RowBytes(size) * size_t(rows);
    if (sentBytes + bytes > page->ByteCount()) {
      Log::Error("A picture page is missing or cut off: " + page->File());
      size = NOTHING_LEFT;
      return false;
    }
    DriverTexture::Use(texture);
    DriverTexture::SetRows(size - sizes.first, row, sizes.Width(size), rows, page->Data() + sentBytes);
    sentBytes += bytes;
    row += rows;
    const bool isSizeSent = row == sizes.Height(size);
    if (!isSizeSent) return true;
    size--;
    row = 0;
    return size >= sizes.first;
  }

  // Forgets what was sent: the next portion is the first one again.
  void StartAgain() {
    if (texture && session == DeviceSession()) DriverTexture::Delete(texture);
    texture = 0;
    session = NO_SESSION;
  }

  // The driver's name of the texture, which belongs to the caller from now on.
  uint32_t Take() { return std::exchange(texture, 0); }

 private:
  static constexpr int NOTHING_LEFT = -1, NO_SESSION = -1;

  void Begin() {
    session = DeviceSession();
    texture = DriverTexture::NewPicture(page->Sizes());
    size = page->Sizes().end - 1;
    row = 0;
    sentBytes = 0;
  }

  const std::shared_ptr<UnpackedPage> page;
  uint32_t texture = 0;  // the driver's name of it
  int session = NO_SESSION;  // the graphics context that has it
  int size = NOTHING_LEFT;  // which size is sent next, as in MipSizes; they go from the smallest one up
  int row = 0;  // of that size, likewise
  size_t sentBytes = 0;
};

using Stopwatch = std::chrono::steady_clock;  // The game's clocks stand still within a frame.

class Page : public Texture {
 public:
  Page(PageSource from, int width, int height) : Texture(width, height), source(std::move(from)) { name = source.file; }
  void ForgetBlocks() { source.blocks.reset(); }

  bool IsOnItsWay() const { return bool(sender); }
  void BeginToFetch() {
    sender = MakeSender();
    // The worker doesn't hold the texture itself, since it might then be the last one to do so, and end it: a texture ends
    // with its name in the driver, so that must happen on the main thread.
    Worker::Run([page = sender->Unpacked()] { page->Unpack(); });
  }
  // Goes on with sending, if the page is unpacked.
  void SendUntil(Stopwatch::time_point end) {
    while (IsOnItsWay() && sender->Unpacked()->IsReady() && Stopwatch::now() < end) {
      const bool isAllSent = !sender->SendPortion();
      if (isAllSent) Use();  // From now on it is a texture like others.
    }
  }
  void SendAgain() {
    if (sender) sender->StartAgain();
  }

  std::vector<uint8_t> Read() const override {
    UnpackedPage all(source, {Width(), Height(), 0, MipCount(Width(), Height())});
    all.Unpack();
    if (all.ByteCount() < all.Sizes().Bytes()) return {};
    const uint8_t* end = all.Data() + all.ByteCount();
    return {end - all.Sizes().Bytes(0), end};
  }
  size_t BytesInDriver() const override { return sent.Bytes(); }

 protected:
  uint32_t SendToDriver() const override {
    if (!sender) sender = MakeSender();
    sender->Unpacked()->Unpack();
    while (sender->SendPortion()) {
    }
    sent = sender->Unpacked()->Sizes();
    const uint32_t texture = sender->Take();
    sender.reset();
    return texture;
  }
  // The window has grown since then.
  bool IsTooCoarse() const override { return sent.first > 0 && IsWholeSizeNeeded(); }

 private:
  std::unique_ptr<PageSender> MakeSender() const {
    return std::make_unique<PageSender>(std::make_shared<UnpackedPage>(source, WantedSizes(Width(), Height())));
  }

  PageSource source;
  mutable std::unique_ptr<PageSender> sender;  // while the page is on its way to the driver
  mutable MipSizes sent{};  // which sizes the driver has
};

// The pages that are fetched ahead. They may have arrived or ended meanwhile.
std::vector<std::weak_ptr<Page>> fetchedPages;

void ForgetArrived() {
  std::erase_if(fetchedPages, [](const std::weak_ptr<Page>& each) {
    const std::shared_ptr<Page> page = each.lock();
    return !page || !page->IsOnItsWay();
  });
}

// Each frame sends some pages after it was drawn, but not for so long that it delays the next one.
void SendFetchedPages() {
  constexpr auto TIME_IN_A_FRAME = std::chrono::milliseconds(3);
  if (fetchedPages.empty() || !DeviceSession()) return;
  const Stopwatch::time_point end = Stopwatch::now() + TIME_IN_A_FRAME;
  for (const std::weak_ptr<Page>& each : fetchedPages)
    if (const std::shared_ptr<Page> page = each.lock()) page->SendUntil(end);
  ForgetArrived();
}
Engine::Step sendFetchedPages(ePhase::Destroy, &SendFetchedPages);

void FreeBuffers() {
  constexpr int FRAMES_BETWEEN = 120;
  if (Engine::FrameCount() % FRAMES_BETWEEN == 0) PageBuffers::Shared().Clear();
}
Engine::Step freeBuffers(ePhase::Destroy, &FreeBuffers);

// None if the texture is no page.
std::shared_ptr<Page> AsPage(const Res<Texture>& texture) { return std::dynamic_pointer_cast<Page>(texture.Shared()); }
}  // namespace

Res<Texture> Pages::FromFile(const std::string& file, int width, int height) {
  return Res<Texture>(std::make_shared<Page>(PageSource{file, nullptr}, width, height));
}

Res<Texture> Pages::FromBlocks(const std::string& file, std::string blocks, int width, int height) {
  PageSource source{file, std::make_shared<const std::string>(std::move(blocks))};
  return Res<Texture>(std::make_shared<Page>(std::move(source), width, height));
}

void Pages::OnWritten(const Res<Texture>& texture) {
  if (const std::shared_ptr<Page> page = AsPage(texture)) page->ForgetBlocks();
}

void Pages::Fetch(const Res<Texture>& texture) {
  const std::shared_ptr<Page> page = AsPage(texture);
  if (!page || !DeviceSession() || page->IsInDriver() || page->IsOnItsWay()) return;
  page->BeginToFetch();
  fetchedPages.push_back(page);
}

bool Pages::Fetching() {
  ForgetArrived();
  return !fetchedPages.empty();
}

void Pages::SendAgain() {
  for (const std::weak_ptr<Page>& each : fetchedPages)
    if (const std::shared_ptr<Page> page = each.lock()) page->SendAgain();
}

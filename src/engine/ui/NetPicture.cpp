#include "engine/ui/NetPicture.h"

#include <deque>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/data/Encoding.h"
#include "engine/files/Files.h"
#include "engine/files/OwnFiles.h"
#include "engine/net/Http.h"
#include "engine/pictures/Texture.h"
#include "engine/routines/Worker.h"
#include "engine/ui/Graphic.h"

namespace fs = std::filesystem;
namespace {
using WhenLoaded = Action<const Res<Sprite>&>;

// ---- In memory

struct LoadedPicture {
  std::string address;
  Res<Sprite> picture;
};
std::deque<LoadedPicture> inMemory;  // the newest one last

void KeepInMemory(const std::string& address, const Res<Sprite>& picture) {
  constexpr size_t MOST = 60;
  inMemory.push_back({address, picture});
  if (inMemory.size() > MOST) inMemory.pop_front();
}

// ---- On the device

constexpr const char* FOLDER = "Pictures/";
std::string Folder() { return Files::DataFolder() + FOLDER; }
std::string PathOf(const std::string& address) { return Folder() + std::to_string(Encoding::Sum(address)); }

// Older files are asked for again, or thrown away.
bool IsFresh(const fs::path& path) {
  constexpr auto MOST_AGE = std::chrono::hours(24 * 30);
  std::error_code error;
  const auto time = fs::last_write_time(path, error);
  return !error && fs::file_time_type::clock::now() - time < MOST_AGE;
}

void DeleteOldFiles() {
  std::error_code error;
  for (const fs::directory_entry& file : fs::directory_iterator(Folder(), error)) {
    const bool isOwn = OwnFiles::IsOwn(FOLDER + file.path().filename().string());
    if (isOwn && !IsFresh(file.path())) Files::Delete(file.path().string());
  }
}

// ---- On the way

// Brings one picture for all who want it, and ends itself then.
class Delivery : public Tracked {
 public:
  explicit Delivery(const std::string& address) : address(address) {}
  Task<> CRRun();

  const std::string address;
  std::vector<WhenLoaded> waiting;

 private:
  Task<Res<Texture>> CRDownload();
  std::optional<HttpReply> reply;
};
// Never deleted, since some may be on their way when the program ends.
std::vector<std::unique_ptr<Delivery>>& Deliveries() {
  static auto* deliveries = new std::vector<std::unique_ptr<Delivery>>();
  return *deliveries;
}

Task<Res<Texture>> Delivery::CRDownload() {
  constexpr size_t MOST_BYTES = size_t(8) << 20;
  HttpRequest request;
  request.address = address;
  request.timeout = 20;
  request.retries = 1;
  request.largest = MOST_BYTES;
  Http::Send(request, Do(this, [this](const HttpReply& answer) { reply = answer; }));
  co_await Until([this] { return reply.has_value(); });
  if (!reply->Ok()) {
    Log::Info("the picture " + address.substr(0, address.find('?')) + " can't be downloaded: " + reply->Outcome());
    co_return nullptr;
  }
  Res<Texture> picture = co_await OnWorker(&Texture::FromImage, reply->body, address);
  if (picture && Files::MakeFolder(Folder())) Files::WriteLater(PathOf(address), reply->body);
  co_return picture;
}

Task<> Delivery::CRRun() {
  co_await NextFrame();  // Whoever asks must not get the answer before Load has returned.
  const std::string path = PathOf(address);
  Res<Texture> texture;
  if (IsFresh(path)) texture = co_await OnWorker(&Texture::FromFile, path);
  if (!texture) texture = co_await CRDownload();
  Res<Sprite> picture;
  if (texture) {
    picture = Sprite::Create(texture);
    KeepInMemory(address, picture);
  }

  // Out of the list first: one of those who wait may ask for the same picture again.
  auto& deliveries = Deliveries();
  auto place = std::ranges::find_if(deliveries, [this](const auto& each) { return each.get() == this; });
  const std::unique_ptr<Delivery> self = std::move(*place);
  deliveries.erase(place);
  for (const WhenLoaded& done : self->waiting) done(picture);
}

// ---- Images that wait for a picture

struct Wish {
  Ref<Image> image;
  std::string address;
};
std::vector<Wish> wishes;

// False if the image has got another wish since, or none. The wish is then fulfilled.
bool TakeWish(const Image* image, const std::string& address) {
  const size_t taken = std::erase_if(wishes,
                                     [&](const Wish& each) { return each.image.Get() == image && each.address == address; });
  return taken > 0;
}
}  // namespace

void NetPicture::Load(const std::string& address, const WhenLoaded& done) {
  for (const LoadedPicture& each : inMemory)
    if (each.address == address) {
      const Res<Sprite> picture = each.picture;  // a copy, since `done` may load others
      return done(picture);
    }
  if (address.empty()) return done(nullptr);
  for (const auto& delivery : Deliveries())
    if (delivery->address == address) return delivery->waiting.push_back(done);

  static bool hasDeletedOldFiles = false;
  if (!hasDeletedOldFiles) DeleteOldFiles();
  hasDeletedOldFiles = true;
  Delivery& delivery = *Deliveries().emplace_back(std::make_unique<Delivery>(address));
  delivery.waiting.push_back(done);
  delivery.CRRun();
}

void NetPicture::Show(Image* image, const std::string& address) {
  std::erase_if(wishes, [&](const Wish& wish) { return !wish.image || wish.image == image; });
  if (address.empty()) return;
  wishes.push_back({image, address});
  Load(address, Do(image, [=](const Res<Sprite>& picture) {
    const bool isStillWanted = TakeWish(image, address);
    if (isStillWanted && picture) image->SetSprite(picture);
  }));
}

#include "engine/ui/NetPicture.h"

#include <deque>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "engine/render/Texture.h"
#include "engine/ui/Graphic.h"

namespace fs = std::filesystem;
namespace {
constexpr size_t MOST_IN_MEMORY = 60, LARGEST = size_t(8) << 20;
constexpr auto KEPT = std::chrono::hours(24 * 30);  // on the device: then it is asked for again, or thrown away

struct Shown {
  std::string address;
  Res<Sprite> picture;
};
std::deque<Shown> memory;  // the newest last

struct Wish {
  Ref<Image> image;
  std::string address;
};
std::vector<Wish> wishes;

std::string Folder() { return Files::DataFolder() + "Pictures/"; }

std::string PathOf(const std::string& address) { return Folder() + std::to_string(Encoding::Sum(address)); }

bool IsFresh(const fs::path& path) {
  std::error_code error;
  auto time = fs::last_write_time(path, error);
  return !error && fs::file_time_type::clock::now() - time < KEPT;
}

void DropOldFiles() {
  std::error_code error;
  for (const fs::directory_entry& file : fs::directory_iterator(Folder(), error))
    if (!IsFresh(file.path())) Files::Delete(file.path().string());
}

// One picture on its way, for all who want it.
class Fetch : public Tracked {
 public:
  std::string address;
  std::vector<Action<const Res<Sprite>&>> waiting;

  Task<> CRRun();

 private:
  std::optional<HttpReply> reply;
};
// Lives as long as the program: some may be on their way when it ends.
auto& running = *new std::vector<std::unique_ptr<Fetch>>();

Task<> Fetch::CRRun() {
  co_await NextFrame();  // nobody is answered before he has heard that it begins
  std::string path = PathOf(address);
  Res<Texture> picture;
  if (IsFresh(path)) picture = co_await OnWorker(&Texture::FromFile, path);
  if (!picture) {
    HttpRequest request;
    request.address = address;
    request.timeout = 20;
    request.retries = 1;
    request.largest = LARGEST;
    Http::Send(request, Do(this, [this](const HttpReply& answer) { reply = answer; }));
    co_await Until([this] { return reply.has_value(); });
    if (reply->Ok()) {
      picture = co_await OnWorker(&Texture::FromImage, reply->body, address);
      if (picture && Files::MakeFolder(Folder())) Files::WriteLater(path, reply->body);
    }
  }
  Res<Sprite> sprite;
  if (picture) {
    sprite = Sprite::Create(picture);
    memory.push_back({address, sprite});
    if (memory.size() > MOST_IN_MEMORY) memory.pop_front();
  }
  auto self = std::ranges::find_if(running, [this](const auto& fetch) { return fetch.get() == this; });
  std::unique_ptr<Fetch> ended = std::move(*self);
  running.erase(self);
  for (const auto& done : ended->waiting) done(sprite);
}
}  // namespace

void NetPicture::Load(const std::string& address, const Action<const Res<Sprite>&>& done) {
  for (const Shown& each : memory)
    if (each.address == address) return done(Res<Sprite>(each.picture));
  if (address.empty()) return done(nullptr);
  for (const auto& fetch : running)
    if (fetch->address == address) return fetch->waiting.push_back(done);
  static bool tidied = (DropOldFiles(), true);
  (void)tidied;
  running.push_back(std::make_unique<Fetch>());
  running.back()->address = address;
  running.back()->waiting.push_back(done);
  running.back()->CRRun();
}

void NetPicture::Show(Image* image, const std::string& address) {
  std::erase_if(wishes, [&](const Wish& wish) { return !wish.image || wish.image == image; });
  if (address.empty()) return;
  wishes.push_back({image, address});
  Load(address, Do(image, [=](const Res<Sprite>& picture) {
    auto wish = std::ranges::find_if(wishes, [&](const Wish& each) { return each.image == image && each.address == address; });
    if (wish == wishes.end()) return;
    wishes.erase(wish);
    if (picture) image->SetSprite(picture);
  }));
}

// CollectionCache.cpp: loads and downloads the pictures of cards.
#include "cards/CollectionCache.h"

#include "cards/CollectionManager.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/pictures/Texture.h"
#include "engine/routines/Worker.h"
#include "services/server/OnlineConfig.h"

FIELDS_OF(CollectionCache)

// The build lists the checksum of each picture that the server gives out.
struct PictureSum {
  FIELDS(PictureSum)
  std::string name, sum;
};
struct PictureSums : Resource {
  FIELDS(PictureSums)
  std::vector<PictureSum> Items;
};
FIELDS_OF(PictureSum, name, sum)
FIELDS_OF(PictureSums, Items)

// ---- Files

static std::string Folder() { return Files::DataFolder() + "Collection/"; }

// "601-4f0c….png" is a picture of card 601. The checksum tells which one, if the card was drawn anew. Games from before
// 2 January 2027 left it out.
static std::string FileOf(const CollectionCardData& card) {
  // Without the list, or if the picture isn't on it, the name is just the id, as in "601.png".
  const auto sums = Resources::Load<PictureSums>("DLC/CollectionTextures");
  std::string name = std::to_string(card.id);
  if (!sums) return name + ".png";
  const auto listed = std::ranges::find(sums->Items, card.imageName, &PictureSum::name);
  return (listed == sums->Items.end() ? name : name + "-" + listed->sum) + ".png";
}

void CollectionCache::Awake() {
  for (const std::string& file : Files::List(Folder())) {
    // Cuts "601-4f0c….png" at the first dash or dot, which leaves "601". Files whose name doesn't
    // begin with a number are skipped.
    const std::optional<int64_t> id = Text::ToInt(file.substr(0, file.find_first_of("-.")));
    if (id) files.Set(int(*id), file);
  }
}

bool CollectionCache::IsOnDevice(const CollectionCardData& card) const {
  const std::string* file = files.Find(card.id);
  // Compares the whole name, not just the id: a file with another checksum is an older drawing,
  // and counts as missing.
  return file && *file == FileOf(card);
}

void CollectionCache::ForgetFile(int id) {
  // The file is deleted before its entry is removed, since the name is read from that entry.
  if (const std::string* file = files.Find(id)) Files::Delete(Folder() + *file);
  files.Remove(id);
}

static std::string UrlOf(const CollectionCardData& card) {
  std::string folder = OnlineConfig::GetFolderURL(eOnlineFolderKey::COLLECTION);
  return folder + (folder.ends_with('/') ? "" : "/") + card.imageName + ".png";
}

// ---- Pictures

static Res<Sprite> ToSprite(const Res<Texture>& picture) { return picture ? Sprite::Create(picture) : nullptr; }

bool CollectionCache::HasIcon(const CollectionCardData& card) { return card.image || I->IsOnDevice(card); }

void CollectionCache::GetSpriteById(int id, const Action<const Res<Sprite>&>& callback, const CollectionCardData* cardData) {
  const CollectionCardData* card = CollectionSetCardConfig::I->cardDict.Find(id);
  if (card && card->image) return callback(card->image);
  const bool mustDownload = cardData && !IsOnDevice(*cardData);
  // If the download fails, an older picture may still be there.
  if (mustDownload) return void(DownloadSprite(*cardData, Do(this, [this, id, callback](bool) { GetSpriteById(id, callback); })));
  // Comes after the check for a download, since the picture in memory may be the old drawing.
  if (Res<Sprite> known = spriteDict.Get(id)) return callback(known);
  if (files.Contains(id)) GetSpriteFromCache(id, callback);
  else callback(nullptr);
}

// `callback` is taken by value, because this goes on after the caller has returned. The id must
// have an entry in `files`, which GetSpriteById checks.
Task<> CollectionCache::GetSpriteFromCache(int id, Action<const Res<Sprite>&> callback) {
  const std::string path = Folder() + files.At(id);
  const bool isThere = Files::Exists(path);
  Res<Texture> picture;
  if (isThere) picture = co_await OnWorker(&Texture::FromFile, path);
  Res<Sprite> sprite = ToSprite(picture);
  if (sprite) {
    spriteDict.Set(id, sprite);
  } else {
    Log::Warning(isThere ? Text::Format("Can't load card id {0} from cache!", id) : "The save file was deleted!");
    // Once a missing or unreadable file is forgotten, the next request with card data downloads
    // the picture again.
    ForgetFile(id);
  }
  callback(sprite);
}

Task<> CollectionCache::DownloadSprite(CollectionCardData card, Action<bool> onCompleted) {
  constexpr int TIMEOUT_SECONDS = 20;
  constexpr size_t LARGEST_BYTES = 8 * 1024 * 1024;
  const std::string url = UrlOf(card);
  // Shared between the handler of the answer and this waiting task, so that it lives as long as
  // either needs it.
  auto reply = std::make_shared<std::optional<HttpReply>>();
  HttpRequest request;
  request.address = url;
  request.timeout = TIMEOUT_SECONDS;
  request.largest = LARGEST_BYTES;
  Http::Send(request, Do(this, [reply](const HttpReply& answer) { *reply = answer; }));
  co_await Until([&reply] { return reply->has_value(); });
  Res<Texture> picture;
  if ((*reply)->Ok()) picture = co_await OnWorker(&Texture::FromImage, (*reply)->body, url);
  Res<Sprite> sprite = ToSprite(picture);
  const std::string file = FileOf(card);
  // Only a body that could be turned into a picture is written, so an error page never ends up as
  // a card's file.
  bool isKept = sprite && Files::MakeFolder(Folder());
  if (isKept) isKept = co_await OnWorker(&Files::Write, Folder() + file, (*reply)->body, std::string());
  if (isKept) {
    // The old file goes only after the new one is written, so a failure leaves the old picture in
    // place. If both have the same name, it has just been overwritten and must not be deleted.
    const bool isOtherPicture = files.Contains(card.id) && files.At(card.id) != file;
    if (isOtherPicture) ForgetFile(card.id);
    files.Set(card.id, file);
    spriteDict.Set(card.id, sprite);
  } else {
    Log::Warning(Text::Format("the picture of card {0} can't be had from {1}: {2}", card.id, url, (*reply)->Outcome()));
  }
  onCompleted(isKept);
}

void CollectionCache::DownloadSet(const CollectionSetData& set, const Action<bool>& onComplete) {
  // Must be asked before the next line, which makes the entry that IsOnItsWay looks for.
  const bool isFirstCall = !IsOnItsWay(set.id);
  waiting[set.id].push_back(onComplete);
  if (!isFirstCall) return;

  std::vector<CollectionCardData> missing;
  for (const CollectionCardData& card : set.Cards)
    if (!HasIcon(card)) missing.push_back(card);
  // Here the callback runs before DownloadSet returns.
  if (missing.empty()) return AnswerWaiting(set.id, true);

  struct Progress {
    size_t pending = 0;
    bool hasAll = true;
  };
  auto progress = std::make_shared<Progress>();
  // Set to the full number before any download starts, so that a quick answer can't end the count
  // early. With three missing pictures of which one fails, `pending` goes from 3 to 0, and
  // everybody waiting gets one answer: false.
  progress->pending = missing.size();
  const Action<bool> onOneEnded = Do(this, [this, progress, id = set.id](bool isLoaded) {
    if (!isLoaded) progress->hasAll = false;
    progress->pending--;
    if (progress->pending == 0) AnswerWaiting(id, progress->hasAll);
  });
  for (const CollectionCardData& card : missing) DownloadSprite(card, onOneEnded);
}

void CollectionCache::AnswerWaiting(int setId, bool hasAll) {
  const std::vector<Action<bool>> callbacks = waiting.Get(setId);
  waiting.Remove(setId);  // First, so that a callback may ask anew.
  for (const Action<bool>& callback : callbacks) callback(hasAll);
  OnSetAnswered(setId);
}

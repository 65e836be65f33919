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

ENUM_NAMES(DownloadStatus)
FIELDS_OF(CollectionCache)

static std::string PathOf(int id) { return Files::DataFolder() + "Collection/" + std::to_string(id) + ".png"; }

static std::string UrlOf(const CollectionCardData& card) {
  std::string folder = OnlineConfig::GetFolderURL(eOnlineFolderKey::COLLECTION);
  return folder + (folder.ends_with('/') ? "" : "/") + card.imageName + ".png";
}

static Res<Sprite> ToSprite(const Res<Texture>& picture) { return picture ? Sprite::Create(picture) : nullptr; }

bool CollectionCache::HasIcon(const CollectionCardData& card) {
  return card.image || CollectionManager::I->GetCardDownloadStatus(card.id) == DownloadStatus::Downloaded;
}

void CollectionCache::GetSpriteById(int id, const Action<const Res<Sprite>&>& callback, const CollectionCardData* cardData) {
  const CollectionCardData* card = CollectionSetCardConfig::I->cardDict.Find(id);
  if (card && card->image) return callback(card->image);
  if (Res<Sprite> known = spriteDict.Get(id)) return callback(known);
  if (CollectionManager::I->GetCardDownloadStatus(id) == DownloadStatus::Downloaded) {
    GetSpriteFromCache(id, callback);
  } else if (cardData) {
    DownloadSprite(id, UrlOf(*cardData),
                   Do(this, [this, id, callback](bool loaded) { callback(loaded ? spriteDict.Get(id) : nullptr); }));
  } else {
    callback(nullptr);
  }
}

Task<> CollectionCache::GetSpriteFromCache(int id, Action<const Res<Sprite>&> callback) {
  std::string path = PathOf(id);
  bool isThere = Files::Exists(path);
  Res<Texture> picture;
  if (isThere) picture = co_await OnWorker(&Texture::FromFile, path);
  Res<Sprite> sprite = ToSprite(picture);
  if (sprite) spriteDict.Set(id, sprite);
  else {
    Log::Warning(isThere ? Text::Format("Can't load card id {0} from cache!", id) : "The save file was deleted!");
    CollectionManager::I->SetCardDownloadStatus(id, DownloadStatus::None);
  }
  callback(sprite);
}

Task<> CollectionCache::DownloadSprite(int id, std::string url, Action<bool> onCompleted) {
  CollectionManager::I->SetCardDownloadStatus(id, DownloadStatus::Downloading);
  constexpr int TIMEOUT_SECONDS = 20;
  constexpr size_t LARGEST_BYTES = 8 * 1024 * 1024;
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
  bool isKept = sprite && Files::MakeFolder(Files::DataFolder() + "Collection");
  if (isKept) isKept = co_await OnWorker(&Files::Write, PathOf(id), (*reply)->body, std::string());
  if (isKept) {
    spriteDict.Set(id, sprite);
    CollectionManager::I->SetCardDownloadStatus(id, DownloadStatus::Downloaded);
  } else {
    Log::Warning(Text::Format("{0} A {1} {2}", (*reply)->error, id, url));
  }
  onCompleted(isKept);
}

void CollectionCache::DownloadSet(const CollectionSetData& set, const Action<bool>& onComplete) {
  const bool isFirstCall = !IsOnItsWay(set.id);
  waiting[set.id].push_back(onComplete);
  if (!isFirstCall) return;

  std::vector<CollectionCardData> missing;
  for (const CollectionCardData& card : set.Cards)
    if (!HasIcon(card)) missing.push_back(card);
  if (missing.empty()) return AnswerWaiting(set.id, true);

  struct Progress {
    size_t pending = 0;
    bool hasAll = true;
  };
  auto progress = std::make_shared<Progress>();
  progress->pending = missing.size();
  const Action<bool> onOneEnded = Do(this, [this, progress, id = set.id](bool isLoaded) {
    if (!isLoaded) progress->hasAll = false;
    progress->pending--;
    if (progress->pending == 0) AnswerWaiting(id, progress->hasAll);
  });
  for (const CollectionCardData& card : missing) DownloadSprite(card.id, UrlOf(card), onOneEnded);
}

void CollectionCache::AnswerWaiting(int setId, bool hasAll) {
  const std::vector<Action<bool>> callbacks = waiting.Get(setId);
  waiting.Remove(setId);  // First, so that a callback may ask anew.
  for (const Action<bool>& callback : callbacks) callback(hasAll);
  OnSetAnswered(setId);
}

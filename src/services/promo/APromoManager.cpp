// APromoManager.cpp: reads the list of advertised games, and downloads their films and pictures.
#include "services/promo/APromoManager.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/Encoding.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/OwnFiles.h"
#include "engine/files/Preferences.h"
#include "engine/net/Http.h"
#include "engine/routines/Worker.h"
#include "engine/ui/NetPicture.h"
#include "services/server/OnlineConfig.h"

FIELDS_OF(PromoData, game_name, location, max_stage, width, height, videoUrl, imageUrl, promoUrl)
FIELDS_OF(APromoManager)

static constexpr double ErrorWaitTime = 3;               // seconds after a download that has failed
static constexpr float FILM_TIMEOUT = 60;                // seconds
static constexpr size_t LARGEST_FILM = size_t(8) << 20;  // bytes
static constexpr const char* VideoFileExtension = ".mp4";
static constexpr const char* FOLDER = "PromoFilms/";

// A bare name such as "film.mp4" is looked up in the cross-promotion folder. Anything with a slash
// counts as a full address and must pass OnlineConfig::IsSafe. An empty result means that there is
// nothing to fetch.
std::string PromoData::AddressOf(const std::string& url) {
  if (url.empty()) return "";
  if (url.find('/') == std::string::npos)
    return OnlineConfig::GetFolderURL(eOnlineFolderKey::CROSS_PROMOTION) + Encoding::ForUrl(url);
  return OnlineConfig::IsSafe(url) ? url : "";
}

bool APromoManager::OnReceivePromoData(const std::string& json) {
  std::vector<PromoData> list;
  Guarded("promotions", [&] { Json::ReadItems(json, list, "array"); });
  // The old download must end before its list is replaced, or two routines would write hasPicture
  // in turn.
  downloadThread.Stop();
  allPromoData.clear();
  // The entries are shared with CRDownload: what it notes in them about films and pictures is what
  // ReadyFor sees later.
  for (const PromoData& entry : list)
    if (entry.IsValid()) allPromoData.push_back(std::make_shared<PromoData>(entry));
  // Without a valid entry CRDownload doesn't start, so old films aren't deleted either.
  if (allPromoData.empty()) return true;
  downloadThread = StartRoutine(CRDownload(allPromoData));
  EventOnDataChanged();
  return true;
}

// The name of the file in which the film is kept on the device. It depends only on the
// film's name, so a new film needs a new name.
static std::string FilmOf(const PromoData& entry) {
  // Without a slash, rfind gives npos, and npos + 1 is 0, so the whole name is kept.
  std::string name = entry.videoUrl.substr(entry.videoUrl.rfind('/') + 1);
  // Cuts at the first dot or question mark: "film.mp4?v=2" becomes "film". Without either, min
  // keeps the full length.
  name.resize(std::min(name.find_first_of(".?"), name.size()));
  // The hash is written as a signed number, so a file name may begin with a minus. Another way of
  // writing it would make films that are already on the device unknown.
  return std::to_string(int32_t(Encoding::Hash32(name))) + VideoFileExtension;
}

// Deletes films that are no longer in the list.
static void DropOldFilms(const std::vector<std::string>& listed) {
  const std::string folder = Files::DataFolder() + FOLDER;
  for (const std::string& file : Files::List(folder))
    if (OwnFiles::IsOwn(FOLDER + file) && !std::ranges::count(listed, file)) Files::Delete(folder + file);
}

// Games from before 2 January 2027 keep their films in the data folder itself. Somebody who plays with an older and a newer
// game may have the film twice.
static void TakeFromOldPlace(const std::string& film) {
  const std::string before = Files::DataFolder() + film;
  if (Files::Exists(before)) Files::Rename(before, Files::DataFolder() + FOLDER + film);
}

// Works through the entries one at a time. Each is announced as soon as it is complete, so a game
// can be shown while others still load.
Routine APromoManager::CRDownload(Entries entries) {
  Files::MakeFolder(Files::DataFolder() + FOLDER);
  for (const std::shared_ptr<PromoData>& entry : entries) {
    std::string film = PromoData::AddressOf(entry->videoUrl), picture = PromoData::AddressOf(entry->imageUrl);
    std::string file = Files::DataFolder() + FOLDER + FilmOf(*entry);
    // Must come before the check for the file, or a film from the old place would be downloaded
    // again.
    TakeFromOldPlace(FilmOf(*entry));
    if (!film.empty() && !Files::Exists(file)) co_await CRFetchFilm(film, file);
    // CRFetchFilm returns no result, so the file itself shows whether the film has come.
    if (!film.empty() && Files::Exists(file)) entry->VideoFileDownloaded = file;
    if (!picture.empty()) co_await CRFetchPicture(picture);
    // hasPicture still holds the result of the entry before if this one has no picture, hence the
    // first condition.
    entry->HasImage = !picture.empty() && hasPicture;
    if (entry->IsHere()) EventOnDataChanged();
  }
  std::vector<std::string> films;
  for (const std::shared_ptr<PromoData>& entry : entries) films.push_back(FilmOf(*entry));
  co_await OnWorker(&DropOldFilms, films);  // beside the game, because it waits for files that are being written
}

Routine APromoManager::CRFetchFilm(std::string address, std::string file) {
  co_await Until([] { return DeviceInfo::Online(); });
  HttpRequest request;
  request.address = address;
  request.file = file;
  request.timeout = FILM_TIMEOUT;
  request.largest = LARGEST_FILM;
  // Shared with the callback, which may still come after OnReceivePromoData has stopped this
  // routine.
  auto reply = std::make_shared<std::optional<HttpReply>>();
  Http::Send(request, Do(this, [reply](const HttpReply& answer) { *reply = answer; }));
  co_await Until([answer = reply.get()] { return answer->has_value(); });
  // The file decides, not the reply. A film that failed isn't tried again in this pass; the wait
  // below only delays the next download.
  if (Files::Exists(file)) co_return;
  Log::Info("the film " + address + " can't be downloaded: " + (*reply)->Outcome());
  co_await RealSeconds(ErrorWaitTime);
}

Routine APromoManager::CRFetchPicture(std::string address) {
  co_await Until([] { return DeviceInfo::Online(); });
  // Empty means no answer yet, false means that the picture failed to load.
  auto result = std::make_shared<std::optional<bool>>();
  NetPicture::Load(address, Do(this, [result](const Res<Sprite>& picture) { *result = bool(picture); }));
  co_await Until([answer = result.get()] { return answer->has_value(); });
  hasPicture = **result;
  if (!hasPicture) co_await RealSeconds(ErrorWaitTime);
}

APromoManager::Entries APromoManager::ReadyFor(const std::string& location) const {
  Entries ready;
  for (const std::shared_ptr<PromoData>& entry : allPromoData) {
    // Despite its name, max_stage is a lower bound: with 10, the entry is offered at a stored
    // level of 10 or 12, but not at 9.
    const bool isForPlayer = entry->location == location && entry->max_stage <= Preferences::GetInt(LEVEL_KEY);
    if (isForPlayer && entry->IsHere()) ready.push_back(entry);
  }
  return ready;
}

bool APromoManager::IsDataReady(const std::string& location) const { return !ReadyFor(location).empty(); }

// Picks at random among the entries that are ready, so two calls may give different games. Null if
// none is ready.
std::shared_ptr<const PromoData> APromoManager::GetPromoDataForLocation(const std::string& location) const {
  const Entries ready = ReadyFor(location);
  return ready.empty() ? nullptr : Random::Engine().Pick(ready);
}

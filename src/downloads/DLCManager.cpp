// DLCManager.cpp: knows which event needs which atlases, and sees to it that their pages are in memory.
#include "downloads/DLCManager.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/net/Http.h"
#include "engine/ui/NetPicture.h"
#include "framework/core/HandIn.h"
#include "level/config/BallConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "services/server/OnlineConfig.h"

// All atlases. The build has made this list.
struct AtlasList : Resource {
  FIELDS(AtlasList)
  std::vector<DLCAtlasInfo> Items;
};

FIELDS_OF(DCLDataSave, spriteDownloaded, atlasDownloaded)
FIELDS_OF(AtlasList, Items)
FIELDS_OF(DLCManager, eventAtlases, otherAtlases, atlasAutoDownloadConfigs, useAutoDownload, forceAutoDownload)

static const HandIn ballPictures = [] {
  // The ball code gets a function and needn't know this class. A request that comes before the
  // manager exists is dropped.
  BallConfig::fetchPictures = [](const std::string& atlasName) {
    if (DLCManager::I) DLCManager::I->CheckAndDownloadAtlas(atlasName, {}, {});
  };
};

static constexpr float PAGE_TIMEOUT = 60;  // seconds. The player may be waiting for the page.

static int64_t SizeOf(const std::vector<DLCAtlasInfo>& atlases) {
  int64_t size = 0;
  for (const DLCAtlasInfo& atlas : atlases) size += atlas.fileSize;
  return size;
}

// ---- Start

void DLCManager::Awake() {
  // Without the list, `known` is empty, and each configured name is then logged as not found.
  const auto list = Resources::Load<AtlasList>("DLC/Atlases");
  const std::vector<DLCAtlasInfo> known = list ? list->Items : std::vector<DLCAtlasInfo>();
  // Keeps the order of the names. An unknown name is logged and left out, so one wrong entry
  // doesn't cost the others.
  auto find = [&](const std::vector<std::string>& names) {
    std::vector<DLCAtlasInfo> found;
    for (const std::string& name : names) {
      const auto atlas = std::ranges::find(known, name, &DLCAtlasInfo::name);
      if (atlas == known.end()) Log::Error("Not found atlas " + name);
      else found.push_back(*atlas);
    }
    return found;
  };
  for (const auto& [eventType, names] : eventAtlases) dlcAtlasList.Set(eventType, {find(names)});
  // All other events get an empty entry, which means that they need no atlas.
  for (const EnumInfo::Member& kind : NamesOf(eDynamicEventType()).members)
    if (kind.value > 0) dlcAtlasList[eDynamicEventType(kind.value)];
  otherDlcAtlasList = find(otherAtlases);
  LoadData();
}

void DLCManager::LoadData() {
  pictures.FindFiles();
  BallConfig::I->ClearBallSpriteForDLC();
}

void DLCManager::SaveData() const { Preferences::SetText("DCLDataSave", Json::Write(dataSave)); }

void DLCManager::Start() {
  // The forced way downloads the listed events at the start, available or not. The other way waits
  // until an event becomes available.
  if (forceAutoDownload)
    for (eDynamicEventType eventType : atlasAutoDownloadConfigs) DownloadAtlas(eventType, {}, {}, {});
  else if (useAutoDownload) BaseDynamicEvent::OnAvailableChanged.Add(this, &DLCManager::OnAvailableChanged);
  // The atlases of otherAtlases belong to no setting above and are fetched in either case.
  CRFetchOthers();
}

void DLCManager::OnAvailableChanged(eDynamicEventType eventType, bool available) {
  if (available && std::ranges::count(atlasAutoDownloadConfigs, eventType)) DownloadAtlas(eventType, {}, {}, {});
}

Task<> DLCManager::CRFetchOthers() {
  // One after the other. The result isn't looked at, so an atlas that fails doesn't hold up those
  // behind it.
  for (size_t i = 0; i < otherDlcAtlasList.size(); i++) co_await CRGetAtlasTexture(otherDlcAtlasList[i], {});
}

// ---- What is on the device

std::vector<std::string> DLCManager::AtlasesOf(eDynamicEventType eventType) const {
  std::vector<std::string> names;
  if (const EventAtlasInfo* event = dlcAtlasList.Find(eventType))
    for (const DLCAtlasInfo& atlas : event->atlasInfo) names.push_back(atlas.name);
  return names;
}

// Replaces an event's name in braces by the first atlas that the event needs now. If MissionPass
// needs "Pass_Xmas", "{MissionPass}/Garland" becomes "Pass_Xmas/Garland": the brace ends at 12,
// the 11 letters from 1 on are the event, and the text from 13 on is kept. A path without braces
// comes back unchanged. If there is no such event or it needs no atlas, only the rest remains,
// here "/Garland".
std::string DLCManager::Resolve(const std::string& path) {
  constexpr bool IGNORE_CASE = true;
  const size_t end = path.find('}');
  if (!path.starts_with('{') || end == std::string::npos) return path;
  const auto eventType = Parse<eDynamicEventType>(path.substr(1, end - 1), IGNORE_CASE).value_or(eDynamicEventType::None);
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType);
  const std::vector<std::string> atlases = event ? event->Atlases() : std::vector<std::string>();
  return (atlases.empty() ? "" : atlases[0]) + path.substr(end + 1);
}

// An event may list atlases for several looks, but only those it names in Atlases() are needed
// now. If no event object is found, the whole list is returned, since nothing says which looks
// apply.
std::vector<DLCAtlasInfo> DLCManager::NeededBy(eDynamicEventType eventType) const {
  const EventAtlasInfo* all = dlcAtlasList.Find(eventType);
  const BaseDynamicEvent* event = all && !all->atlasInfo.empty() ? BaseDynamicEvent::Find(eventType) : nullptr;
  if (!event) return all ? all->atlasInfo : std::vector<DLCAtlasInfo>();
  std::vector<DLCAtlasInfo> needed;
  for (const std::string& name : event->Atlases())
    if (const DLCAtlasInfo* atlas = GetAtlasByName(name)) needed.push_back(*atlas);
  return needed;
}

bool DLCManager::IsDLCAtlasReady(eDynamicEventType eventType) const {
  // An event with an empty entry passes this test and is ready, because all_of is true for an
  // empty list. An event without an entry is not.
  if (eventType == eDynamicEventType::None || !dlcAtlasList.Contains(eventType)) return false;
  // Atlases that the server lacks count as ready. Otherwise an event would wait forever for a page
  // that can't come.
  return std::ranges::all_of(NeededBy(eventType),
                             [this](const DLCAtlasInfo& atlas) { return pictures.HasAtlas(atlas) || IsMissingOnServer(atlas); });
}

bool DLCManager::IsMissingOnServer(const DLCAtlasInfo& atlas) const {
  // One lacking page is enough, as the atlas can't become complete without it.
  return std::ranges::any_of(atlas.textures, [this](const DLCTextureInfo& page) { return missingPages.contains(page.md5); });
}

// Searches the atlases of events, not those of otherDlcAtlasList. The pointer leads into
// dlcAtlasList, so it holds only as long as that list isn't changed.
const DLCAtlasInfo* DLCManager::GetAtlasByName(const std::string& name) const {
  for (const auto& [eventType, event] : dlcAtlasList)
    for (const DLCAtlasInfo& atlas : event.atlasInfo)
      if (atlas.name == name) return &atlas;
  return nullptr;
}

bool DLCManager::CheckAtlasReady(const std::string& atlasName) {
  const DLCAtlasInfo* atlas = GetAtlasByName(atlasName);
  if (!atlas) Log::Error("Not found atlas " + atlasName);
  return atlas && CheckAtlasTexture(*atlas);
}

// One page is enough for a yes; CheckAtlasReady asks about the atlas as a whole.
bool DLCManager::IsDownloadAtlas(const std::string& atlasName) const { return pictures.IsAnyPageInMemory(atlasName); }

std::string DLCManager::GetAtlasDownloadSize(eDynamicEventType eventType) const {
  // Counts the needed atlases in full, even if some pages are on the device already.
  return CheckHasAtlasInList(eventType) ? GetSizeInMemory(SizeOf(NeededBy(eventType))) : "NA";
}

std::string DLCManager::GetSizeInMemory(int64_t bytesize) {
  static constexpr const char* UNITS[] = {"B", "KB", "MB", "GB", "TB"};
  double size = double(bytesize);
  size_t unit = 0;
  // 1,572,864 bytes become 1536 KB and then 1.5 MB. The second condition stops at TB, the last
  // unit, however large the number is.
  while (size >= 1024 && unit + 1 < std::size(UNITS)) {
    size /= 1024;
    unit++;
  }
  return Text::Format("{0:0.##} {1}", size, UNITS[unit]);
}

void DLCManager::ShowTotalSize() const {
  int64_t size = 0;
  for (const auto& [eventType, event] : dlcAtlasList) size += SizeOf(event.atlasInfo);
  Log::Info(GetSizeInMemory(size));
}

// For example "MissionPass_Xmas", or just "MissionPass" if the theme is empty.
std::string DLCManager::GetName(eDynamicEventType eventType, const std::string& theme) {
  return NameOf(eventType) + (theme.empty() ? "" : "_" + theme);
}

// ---- Pages

static HttpRequest RequestFor(const DLCAtlasInfo& atlas, const DLCTextureInfo& page) {
  HttpRequest request;
  request.address = OnlineConfig::GetFolderURL(eOnlineFolderKey::DLC);
  // The configured folder may be written with or without a slash at its end.
  if (!request.address.ends_with('/')) request.address += '/';
  request.address += "Atlas/" + atlas.name + "/" + page.md5 + ".byte";
  request.timeout = PAGE_TIMEOUT;
  request.largest = page.FileSize();
  return request;
}

// Writes into the log why a page didn't come. Without a network there is nothing that a developer could mend.
static void LogFailure(const HttpReply& answer, const std::string& address) {
  const bool isAnswered = answer.status > 0;
  if (!isAnswered) return;
  // A reply can be Ok and still be refused by FetchPage because its size is wrong; that is the
  // "not a page" here.
  const std::string reason = answer.Ok() ? "not a page" : std::to_string(answer.status) + " " + answer.error;
  Log::Warning("Download texture failed: " + reason + "\n" + address);
}

// All who ask for a page while it is on its way get the answer of the same download.
Task<bool> DLCManager::DownloadAtlasTexture(DLCAtlasInfo atlasInfo, size_t page, Action<float> progressCallback) {
  // The md5 is the key, so requests for the same page meet here. `page` must be an index into
  // `textures`.
  const std::string name = atlasInfo.textures[page].md5;
  Task<bool> download = downloads.Get(name);
  // Done is also true for a download that has ended, so a page that failed is fetched anew.
  // Whoever joins a running download gets its result, but the progress goes to the first caller
  // only.
  if (download.Done()) {
    download = FetchPage(atlasInfo, page, progressCallback);
    downloads.Set(name, download);
  }
  const bool isLoaded = co_await download;
  co_return isLoaded;
}

Task<bool> DLCManager::FetchPage(DLCAtlasInfo atlasInfo, size_t page, Action<float> progressCallback) {
  const DLCTextureInfo info = atlasInfo.textures[page];
  // Both names become parts of the address. A name that IsSafeName refuses ends the attempt before
  // anything is sent.
  if (!Files::IsSafeName(info.md5) || !Files::IsSafeName(atlasInfo.name)) co_return false;

  const HttpRequest request = RequestFor(atlasInfo, info);
  // The callback holds its own share of this, so the place for the answer exists as long as the
  // callback does, even if this task is gone by then.
  auto reply = std::make_shared<std::optional<HttpReply>>();
  Http::Send(request, Do(this, [reply](const HttpReply& answer) { *reply = answer; }), progressCallback);
  co_await Until([&reply] { return reply->has_value(); });
  const HttpReply& answer = **reply;
  // Also after a failure: the page is over, whatever came of it.
  progressCallback(1);

  constexpr int NOT_FOUND = 404;
  // Only a 404 says that the page doesn't exist. After a timeout or another error the page can be
  // asked for again.
  if (answer.status == NOT_FOUND) missingPages.insert(info.md5);
  // The size must match exactly, which turns away a page that was cut short and an error text sent
  // with a good status.
  const bool isPage = answer.Ok() && answer.body.size() == info.FileSize();
  if (!isPage) {
    LogFailure(answer, request.address);
    co_return false;
  }
  pictures.KeepPage(atlasInfo, page, answer.body);
  for (auto& [attempt, next] : attempts) next.pauseSeconds = NextAttempt::SHORTEST_PAUSE;  // The server works again.
  // A page may be downloaded more than once but is listed once. This changes only the memory;
  // SaveData writes the list.
  if (!std::ranges::count(dataSave.atlasDownloaded, info.md5)) dataSave.atlasDownloaded.push_back(info.md5);
  co_return true;
}

// ---- Atlases

Task<bool> DLCManager::CRGetAtlasTexture(DLCAtlasInfo atlasInfo, Action<float> progressCallback, size_t pageCount) {
  bool isComplete = true;
  // A pageCount of 0 means that the atlas is loaded by itself. CREventAtlasInfoTexture passes the
  // pages of all its atlases instead.
  const float total = float(pageCount > 0 ? pageCount : atlasInfo.textures.size());
  for (size_t i = 0; i < atlasInfo.textures.size(); i++) {
    // Pages that were saved earlier need no network, so after a broken download only the rest is
    // fetched.
    if (pictures.LoadAtlasTextureFromSave(atlasInfo, i)) continue;
    const float scale = float(i + 1) / total;
    Action<float> progress = Do(this, [=](float part) { progressCallback(scale * part); });
    const bool isLoaded = co_await DownloadAtlasTexture(atlasInfo, i, progress);
    // The loop goes on after a failure, so that the next attempt has fewer pages left.
    if (!isLoaded) isComplete = false;
  }
  co_return isComplete;
}

void DLCManager::DownloadAtlas(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed, Action<float> onProgress) {
  // If the event isn't in the list, nothing happens: neither onSuccess nor onFailed is called.
  if (CheckHasAtlasInList(eventType)) CREventAtlasInfoTexture(eventType, onSuccess, onFailed, onProgress);
}

Task<> DLCManager::CREventAtlasInfoTexture(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed,
                                           Action<float> onProgress) {
  // This is a copy, so the set of atlases stays the same during the download even if the event
  // changes its looks.
  std::vector<DLCAtlasInfo> atlases = NeededBy(eventType);
  size_t pageCount = 0;
  for (const DLCAtlasInfo& atlas : atlases) pageCount += atlas.textures.size();
  bool isComplete = true;
  for (size_t i = 0; i < atlases.size(); i++) {
    const bool isLoaded = co_await CRGetAtlasTexture(atlases[i], onProgress, pageCount);
    if (!isLoaded) isComplete = false;
  }
  // With a page that got a 404, isComplete is false, but IsDLCAtlasReady lets the atlas pass. That
  // is still a success; a lost connection is not.
  if (isComplete || IsDLCAtlasReady(eventType)) onSuccess();
  else onFailed();
  OnDownloadCompleted();
}

Task<> DLCManager::CheckAndDownloadAtlas(std::string atlasName, Action<> onLoaded, Action<> onLoadFailed) {
  const DLCAtlasInfo* atlas = GetAtlasByName(atlasName);
  if (!atlas) {
    Log::Error("Not found atlas " + atlasName);
    onLoadFailed();
    co_return;
  }
  // Here a page that the server lacks is a failure, unlike in CREventAtlasInfoTexture.
  const bool isLoaded = co_await CRGetAtlasTexture(*atlas, {});
  if (isLoaded) onLoaded();
  else onLoadFailed();
}

void DLCManager::TryAgainLater(const std::string& name, const Action<>& attempt) {
  constexpr double LONGEST_PAUSE_SECONDS = 600;
  // There is one entry for each name. A later caller replaces the attempt, even while a pause is
  // running, and CRTryAgain then makes the newest one.
  NextAttempt& next = attempts[name];
  next.attempt = attempt;
  // Another caller has tried meanwhile, and failed, too. That doesn't make the present pause longer.
  if (next.routine.Running()) return;
  next.routine = StartRoutine(CRTryAgain(name, next.pauseSeconds));
  // The longer pause is for the next failure; the routine above has taken the present value. After
  // 200 seconds come 400 and then 600, where it stays. FetchPage sets all pauses back when a page
  // arrives.
  next.pauseSeconds = std::min(2 * next.pauseSeconds, LONGEST_PAUSE_SECONDS);
}

Routine DLCManager::CRTryAgain(std::string name, double pauseSeconds) {
  co_await RealSeconds(pauseSeconds);
  // Waiting for the network here keeps the time offline from using up attempts and lengthening the
  // pauses.
  co_await Until(&DeviceInfo::Online);
  // A copy, because the attempt may call TryAgainLater, which overwrites the stored one while it
  // is still running.
  const Action<> attempt = attempts[name].attempt;
  attempts[name].routine = {};  // The attempt may fail at once, and then the next pause begins.
  attempt();
}

// ---- Pictures

bool DLCManager::CheckSprite(const std::string& key) {
  if (pictures.Find(key)) return true;
  // The part before the slash names the atlas: "Xmas2023/Garland" belongs to "Xmas2023". Without a
  // slash the whole key is taken.
  const DLCAtlasInfo* atlas = GetAtlasByName(key.substr(0, key.find('/')));
  // Find is asked again because a complete atlas may still have no picture of this name.
  return atlas && CheckAtlasTexture(*atlas) && pictures.Find(key);
}

void DLCManager::GetSprite(const std::string& key, const Action<const Res<Sprite>&>& onLoaded) {
  // If the picture isn't there, onLoaded isn't called and no download starts. CheckSprite must
  // come first, since Find alone doesn't look at the atlas.
  if (CheckSprite(key)) onLoaded(pictures.Find(key));
}

// For single files outside the atlases. The path below the DLC folder is also the key under which
// `pictures` gets the sprite.
void DLCManager::DownloadSprite(const std::string& filePath, Action<const Res<Sprite>&> onLoaded) {
  NetPicture::Load(OnlineConfig::GetFolderURL(eOnlineFolderKey::DLC) + filePath, Do(this, [=, this](const Res<Sprite>& sprite) {
    if (sprite && !std::ranges::count(dataSave.spriteDownloaded, filePath)) {
      dataSave.spriteDownloaded.push_back(filePath);
      pictures.Add(filePath, sprite);
    }
    // Is called after a failure, too, so the receiver must be ready for null.
    onLoaded(sprite);
  }));
}

// DLCManager.cpp: finds, downloads and reads the pages of atlases, and cuts the pictures out of them.
#include "downloads/DLCManager.h"

#include <cmath>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/net/Http.h"
#include "engine/render/Pages.h"
#include "engine/ui/NetPicture.h"
#include "framework/core/HandIn.h"
#include "gameplay/session/GameplayConfigs.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/eDynamicEventType.h"
#include "online/transport/OnlineConfig.h"

// The build has made these lists: one of all atlases, and for each atlas one of its pictures.
struct AtlasList : Resource {
  FIELDS(AtlasList)
  std::vector<DLCAtlasInfo> Items;
};
struct SpriteInfo {
  FIELDS(SpriteInfo)
  std::string key, textureName;  // The pictures of one ball share the key.
  int page = 0;
  Rect rect;
  Vec4 border;
};
struct SpriteList : Resource {
  FIELDS(SpriteList)
  std::vector<SpriteInfo> Items;
};

FIELDS_OF(DLCTextureInfo, md5, size)
FIELDS_OF(DLCAtlasInfo, name, fileSize, textures)
FIELDS_OF(DCLDataSave, spriteDownloaded, atlasDownloaded)
FIELDS_OF(AtlasList, Items)
FIELDS_OF(SpriteInfo, key, textureName, page, rect, border)
FIELDS_OF(SpriteList, Items)
FIELDS_OF(DLCManager, eventAtlases, otherAtlases, atlasAutoDownloadConfigs, useAutoDownload, forceAutoDownload)

static const HandIn ballPictures = [] {
  BallConfig::fetchPictures = [](const std::string& atlasName) {
    if (DLCManager::I) DLCManager::I->CheckAndDownloadAtlas(atlasName, {}, {});
  };
};

static constexpr float PIXELS_PER_UNIT = 100, BALL_PIXELS_PER_UNIT = 163;
static constexpr float PAGE_TIMEOUT = 60;  // seconds. The player may be waiting for the page.

static std::string SaveFolder() { return Files::DataFolder() + "DLC/"; }

// The size of a page's file. It consists of ASTC blocks, each of which holds 8 by 8 pixels in 16 bytes.
static size_t BytesOf(Int2 size) {
  constexpr int BLOCK_PIXELS = 8, BLOCK_BYTES = 16;
  const int columns = (size.x + BLOCK_PIXELS - 1) / BLOCK_PIXELS, rows = (size.y + BLOCK_PIXELS - 1) / BLOCK_PIXELS;
  return size_t(columns) * size_t(rows) * BLOCK_BYTES;
}

static int64_t SizeOf(const std::vector<DLCAtlasInfo>& atlases) {
  int64_t size = 0;
  for (const DLCAtlasInfo& atlas : atlases) size += atlas.fileSize;
  return size;
}

// ---- Start

void DLCManager::Awake() {
  const auto list = Resources::Load<AtlasList>("DLC/Atlases");
  const std::vector<DLCAtlasInfo> known = list ? list->Items : std::vector<DLCAtlasInfo>();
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
  Files::MakeFolder(SaveFolder());
  for (const std::string& file : Files::List(SaveFolder(), true)) {
    const size_t nameStart = file.rfind('/') + 1, nameEnd = file.rfind('.');
    fileAvailableList.Set(file.substr(nameStart, nameEnd - nameStart), SaveFolder() + file);
  }
  BallConfig::I->ClearBallSpriteForDLC();
}

void DLCManager::SaveData() const { Preferences::SetText("DCLDataSave", Json::Write(dataSave)); }

void DLCManager::Start() {
  if (forceAutoDownload)
    for (eDynamicEventType eventType : atlasAutoDownloadConfigs) DownloadAtlas(eventType, {}, {}, {});
  else if (useAutoDownload) BaseDynamicEvent::OnAvailableChanged.Add(this, &DLCManager::OnAvailableChanged);
  CRFetchOthers();
}

void DLCManager::OnAvailableChanged(eDynamicEventType eventType, bool available) {
  if (available && std::ranges::count(atlasAutoDownloadConfigs, eventType)) DownloadAtlas(eventType, {}, {}, {});
}

Task<> DLCManager::CRFetchOthers() {
  for (size_t i = 0; i < otherDlcAtlasList.size(); i++) co_await CRGetAtlasTexture(otherDlcAtlasList[i], {});
}

// ---- What is on the device

std::vector<std::string> DLCManager::AtlasesOf(eDynamicEventType eventType) const {
  std::vector<std::string> names;
  if (const EventAtlasInfo* event = dlcAtlasList.Find(eventType))
    for (const DLCAtlasInfo& atlas : event->atlasInfo) names.push_back(atlas.name);
  return names;
}

std::string DLCManager::Resolve(const std::string& path) {
  constexpr bool IGNORE_CASE = true;
  const size_t end = path.find('}');
  if (!path.starts_with('{') || end == std::string::npos) return path;
  const auto eventType = Parse<eDynamicEventType>(path.substr(1, end - 1), IGNORE_CASE).value_or(eDynamicEventType::None);
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType);
  const std::vector<std::string> atlases = event ? event->Atlases() : std::vector<std::string>();
  return (atlases.empty() ? "" : atlases[0]) + path.substr(end + 1);
}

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
  if (eventType == eDynamicEventType::None || !dlcAtlasList.Contains(eventType)) return false;
  auto isHere = [this](const DLCTextureInfo& page) {
    return fileAvailableList.Contains(page.md5) || atlasTextures.Contains(page.md5);
  };
  return std::ranges::all_of(NeededBy(eventType),
                             [&](const DLCAtlasInfo& atlas) { return std::ranges::all_of(atlas.textures, isHere); });
}

const DLCAtlasInfo* DLCManager::GetAtlasByName(const std::string& name) const {
  for (const auto& [eventType, event] : dlcAtlasList)
    for (const DLCAtlasInfo& atlas : event.atlasInfo)
      if (atlas.name == name) return &atlas;
  return nullptr;
}

bool DLCManager::CheckAtlasTexture(const DLCAtlasInfo& atlasInfo) {
  bool isComplete = true;
  for (size_t page = 0; page < atlasInfo.textures.size(); page++)
    if (!LoadAtlasTextureFromSave(atlasInfo, page)) isComplete = false;
  return isComplete;
}

bool DLCManager::CheckAtlasReady(const std::string& atlasName) {
  const DLCAtlasInfo* atlas = GetAtlasByName(atlasName);
  if (!atlas) Log::Error("Not found atlas " + atlasName);
  return atlas && CheckAtlasTexture(*atlas);
}

bool DLCManager::IsDownloadAtlas(const std::string& atlasName) const {
  return std::ranges::any_of(atlasTextures, [&](const auto& page) { return page.second.atlasName == atlasName; });
}

std::string DLCManager::GetAtlasDownloadSize(eDynamicEventType eventType) const {
  return CheckHasAtlasInList(eventType) ? GetSizeInMemory(SizeOf(NeededBy(eventType))) : "NA";
}

std::string DLCManager::GetSizeInMemory(int64_t bytesize) {
  static constexpr const char* UNITS[] = {"B", "KB", "MB", "GB", "TB"};
  double size = double(bytesize);
  size_t unit = 0;
  while (size >= 1024 && unit + 1 < std::size(UNITS)) {
    size /= 1024;
    unit++;
  }
  size = std::round(size * 100) / 100;  // two decimals
  const int64_t whole = int64_t(size);
  return Text::Format("{0}{1:#,#.##} {2}", whole, size - double(whole), UNITS[unit]);
}

void DLCManager::ShowTotalSize() const {
  int64_t size = 0;
  for (const auto& [eventType, event] : dlcAtlasList) size += SizeOf(event.atlasInfo);
  Log::Info(GetSizeInMemory(size));
}

std::string DLCManager::GetName(eDynamicEventType eventType, const std::string& theme) {
  return NameOf(eventType) + (theme.empty() ? "" : "_" + theme);
}

// ---- Pages

// Reads a page from the device. Returns false if it isn't there. A broken file is
// deleted, so that the page is downloaded again.
bool DLCManager::LoadAtlasTextureFromSave(const DLCAtlasInfo& atlasInfo, size_t page) {
  const DLCTextureInfo& info = atlasInfo.textures[page];
  if (atlasTextures.Contains(info.md5)) return true;
  const std::string* known = fileAvailableList.Find(info.md5);
  if (!known) return false;
  std::string path = *known;
  std::error_code missing;
  if (std::filesystem::file_size(path, missing) != BytesOf(info.size)) {
    Log::Warning("Load texture from save failed: " + path);
    fileAvailableList.Remove(info.md5);
    Files::Delete(path);
    return false;
  }
  Res<Texture> texture = Pages::FromFile(path, info.size.x, info.size.y);
  Pages::Fetch(texture);  // This unpacks it now, beside the game, and not when its first picture is shown.
  AddPage(atlasInfo, page, texture);
  return true;
}

static HttpRequest RequestFor(const DLCAtlasInfo& atlas, const DLCTextureInfo& page) {
  HttpRequest request;
  request.address = OnlineConfig::GetFolderURL(eOnlineFolderKey::DLC);
  if (!request.address.ends_with('/')) request.address += '/';
  request.address += "Atlas/" + atlas.name + "/" + page.md5 + ".byte";
  request.timeout = PAGE_TIMEOUT;
  request.largest = BytesOf(page.size);
  return request;
}

// Writes into the log why a page didn't come. Without a network there is nothing that a developer could mend.
static void LogFailure(const HttpReply& answer, const std::string& address) {
  const bool isAnswered = answer.status > 0;
  if (!isAnswered) return;
  const std::string reason = answer.Ok() ? "not a page" : std::to_string(answer.status) + " " + answer.error;
  Log::Warning("Download texture failed: " + reason + "\n" + address);
}

Task<bool> DLCManager::DownloadAtlasTexture(DLCAtlasInfo atlasInfo, size_t page, Action<float> progressCallback) {
  const DLCTextureInfo info = atlasInfo.textures[page];
  const bool isOnItsWay = std::ranges::count(downloading, info.md5) > 0;  // Another caller has asked for it.
  if (isOnItsWay) {
    co_await Until([this, &info] { return !std::ranges::count(downloading, info.md5); });
    co_return atlasTextures.Contains(info.md5);
  }
  if (!Files::IsSafeName(info.md5) || !Files::IsSafeName(atlasInfo.name)) co_return false;

  downloading.push_back(info.md5);
  const HttpRequest request = RequestFor(atlasInfo, info);
  auto reply = std::make_shared<std::optional<HttpReply>>();
  Http::Send(request, Do(this, [reply](const HttpReply& answer) { *reply = answer; }), progressCallback);
  std::optional<HttpReply>& answer = *reply;
  co_await Until([&answer] { return answer.has_value(); });
  progressCallback(1);
  std::erase(downloading, info.md5);

  const bool isPage = answer->Ok() && answer->body.size() == BytesOf(info.size);
  if (!isPage) {
    LogFailure(*answer, request.address);
    co_return false;
  }
  KeepPage(atlasInfo, page, answer->body);
  co_return true;
}

// Shows a downloaded page from now on, and writes it to the device beside the game.
void DLCManager::KeepPage(const DLCAtlasInfo& atlasInfo, size_t page, const std::string& blocks) {
  const DLCTextureInfo& info = atlasInfo.textures[page];
  const std::string path = SaveFolder() + info.md5 + ".byte", name = info.md5;
  Res<Texture> texture = Pages::FromBlocks(path, blocks, info.size.x, info.size.y);
  Pages::Fetch(texture);
  AddPage(atlasInfo, page, texture);
  if (!std::ranges::count(dataSave.atlasDownloaded, info.md5)) dataSave.atlasDownloaded.push_back(info.md5);
  Files::WriteLater(path, blocks, [self = Ref<DLCManager>(this), texture, name, path](bool isWritten) {
    if (!isWritten || !self) return;
    self->fileAvailableList.Set(name, path);
    Pages::OnWritten(texture);
  });
}

// Cuts the pictures out of a page. Those of a ball design go to BallConfig, where balls look for them.
void DLCManager::AddPage(const DLCAtlasInfo& atlasInfo, size_t page, const Res<Texture>& texture) {
  atlasTextures.Set(atlasInfo.textures[page].md5, {texture, atlasInfo.name});
  auto list = Resources::Load<SpriteList>("DLC/" + atlasInfo.name);
  if (!list) return Log::Error("Load atlas data failed!");
  auto balls = std::ranges::find(BallConfig::I->ballGroupInfors, atlasInfo.name, &BallGroupInfor::atlasName);
  bool isBallDesign = balls != BallConfig::I->ballGroupInfors.end();
  for (const SpriteInfo& each : list->Items) {
    if (each.page != int(page)) continue;
    Res<Sprite> sprite = Sprite::Create(texture, each.rect, {0.5f, 0.5f}, isBallDesign ? BALL_PIXELS_PER_UNIT : PIXELS_PER_UNIT,
                                        each.border);
    if (isBallDesign) balls->AddSpriteByBallSpritePath(each.key, each.textureName, sprite);
    else sprites.Set(each.key, sprite);
  }
}

// ---- Atlases

Task<bool> DLCManager::CRGetAtlasTexture(DLCAtlasInfo atlasInfo, Action<float> progressCallback, size_t pageCount) {
  bool isComplete = true;
  const float total = float(pageCount > 0 ? pageCount : atlasInfo.textures.size());
  for (size_t i = 0; i < atlasInfo.textures.size(); i++) {
    if (LoadAtlasTextureFromSave(atlasInfo, i)) continue;
    const float scale = float(i + 1) / total;
    Action<float> progress = Do(this, [=](float part) { progressCallback(scale * part); });
    const bool isLoaded = co_await DownloadAtlasTexture(atlasInfo, i, progress);
    if (!isLoaded) isComplete = false;
  }
  co_return isComplete;
}

void DLCManager::DownloadAtlas(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed, Action<float> onProgress) {
  if (CheckHasAtlasInList(eventType)) CREventAtlasInfoTexture(eventType, onSuccess, onFailed, onProgress);
}

Task<> DLCManager::CREventAtlasInfoTexture(eDynamicEventType eventType, Action<> onSuccess, Action<> onFailed,
                                           Action<float> onProgress) {
  std::vector<DLCAtlasInfo> atlases = NeededBy(eventType);
  size_t pageCount = 0;
  for (const DLCAtlasInfo& atlas : atlases) pageCount += atlas.textures.size();
  bool isComplete = true;
  for (size_t i = 0; i < atlases.size(); i++) {
    const bool isLoaded = co_await CRGetAtlasTexture(atlases[i], onProgress, pageCount);
    if (!isLoaded) isComplete = false;
  }
  if (isComplete) onSuccess();
  else onFailed();
  OnDownloadCompleted();
}

void DLCManager::CheckAndDownloadAtlas(const std::string& atlasName, Action<> onLoaded, Action<> onLoadFailed) {
  const DLCAtlasInfo* atlas = GetAtlasByName(atlasName);
  if (!atlas) {
    Log::Error("Not found atlas " + atlasName);
    return onLoadFailed();
  }
  if (CheckAtlasTexture(*atlas)) return onLoaded();
  CRCheckAndDownload(*atlas, onLoaded, onLoadFailed);
}

Task<> DLCManager::CRCheckAndDownload(DLCAtlasInfo atlasInfo, Action<> onLoaded, Action<> onLoadFailed) {
  bool loaded = co_await CRGetAtlasTexture(atlasInfo, {});
  if (loaded) onLoaded();
  else onLoadFailed();
}

// ---- Pictures

bool DLCManager::CheckSprite(const std::string& key) {
  if (sprites.Contains(key)) return true;
  const DLCAtlasInfo* atlas = GetAtlasByName(key.substr(0, key.find('/')));
  return atlas && CheckAtlasTexture(*atlas) && sprites.Contains(key);
}
void DLCManager::GetSprite(const std::string& key, const Action<const Res<Sprite>&>& onLoaded) {
  if (CheckSprite(key)) onLoaded(sprites.At(key));
}

void DLCManager::DownloadSprite(const std::string& filePath, Action<const Res<Sprite>&> onLoaded) {
  NetPicture::Load(OnlineConfig::GetFolderURL(eOnlineFolderKey::DLC) + filePath, Do(this, [=, this](const Res<Sprite>& sprite) {
    if (sprite && !std::ranges::count(dataSave.spriteDownloaded, filePath)) {
      dataSave.spriteDownloaded.push_back(filePath);
      sprites.Set(filePath, sprite);
    }
    onLoaded(sprite);
  }));
}

// OnlineConfig.cpp: looks addresses up, and tells which ones are safe to use.
#include "services/server/OnlineConfig.h"

#include <cassert>

#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/routines/Routine.h"

ENUM_NAMES(eOnlineGameName)
ENUM_NAMES(eOnlineDomainKey)
ENUM_NAMES(eOnlineGlobalDomainKey)
ENUM_NAMES(eOnlineFolderKey)
FIELDS_OF(OnlineURLGlobalConfigData, key, useHttps, url)
FIELDS_OF(OnlineURLConfigItem, key, android, ios, dev_android, dev_ios)
FIELDS_OF(OnlineURLConfigData, name, items)
FIELDS_OF(OnlineURLFolderItem, key, isGlobal, subFolder, fileName)
FIELDS_OF(OnlineURLFolderData, folderName, items)
FIELDS_OF(OnlineURLConfig, Name, GlobalDatas, Datas, FolderData)

using enum eOnlineDomainKey;

// The part "host:port" of an address, in lower case. The address may begin with its scheme, as "https://", or without.
static std::string HostOf(std::string_view url) {
  constexpr std::string_view SCHEME_END = "://";
  const size_t scheme = url.find(SCHEME_END);
  if (scheme != url.npos) url = url.substr(scheme + SCHEME_END.size());
  // This cut must come before the search for "@". In "theirs/@ours" the sign belongs to the path,
  // and searching first would give "ours".
  url = url.substr(0, url.find_first_of("/?#\\"));
  const size_t user = url.rfind('@');  // What stands before it is a user's name: "https://ours@theirs" leads to theirs.
  if (user != url.npos) url = url.substr(user + 1);
  return Text::Lower(url);
}
// The whole host must match, or be followed by a port. A mere beginning isn't enough, since
// "127.0.0.1.theirs" is another host.
static bool IsThisMachine(std::string_view url) {
  const std::string host = HostOf(url);
  return host == "127.0.0.1" || Text::StartsWith(host, "127.0.0.1:");
}
static std::string WithScheme(const std::string& host) { return (IsThisMachine(host) ? "http://" : "https://") + host; }

// Of several entries with the same key, the last one counts. The index is lowered after the
// comparison, so the loop ends properly at 0 and also with an empty list, although size_t can't be
// negative.
template <class Item, class K>
static const Item* FindLast(const std::vector<Item>& items, K key) {
  for (size_t i = items.size(); i-- > 0;)
    if (items[i].key == key) return &items[i];
  return nullptr;
}

// Looks only in the set of addresses that has this configuration's own name. The result is "" if
// that set or the key is missing.
std::string OnlineURLConfig::GetValue(eOnlineDomainKey domainKey, eOnlineServerType serverType) const {
  auto data = std::ranges::find(Datas, Name, &OnlineURLConfigData::name);
  const OnlineURLConfigItem* item = data == Datas.end() ? nullptr : FindLast(data->items, domainKey);
  if (!item) return "";
  return serverType == eOnlineServerType::Dev ? item->dev_android : item->android;
}
std::string OnlineURLConfig::GetURL(eOnlineDomainKey domainKey, eOnlineServerType serverType) const {
  return WithScheme(GetValue(domainKey, serverType));
}

// Here the first entry with the key counts, and the entry itself chooses the scheme. An unknown
// key gives "" without a scheme.
std::string OnlineURLConfig::GetGlobalURL(eOnlineGlobalDomainKey key) const {
  auto data = std::ranges::find(GlobalDatas, key, &OnlineURLGlobalConfigData::key);
  return data == GlobalDatas.end() ? "" : (data->useHttps ? "https://" : "http://") + data->url;
}

std::string OnlineURLConfig::GetFolderURL(eOnlineFolderKey folderKey) const {
  const OnlineURLFolderItem* item = FindLast(FolderData.items, folderKey);
  if (!item) return "";
  std::string url = WithScheme(GetValue(DLC_DOMAIN)) + "/" + FolderData.folderName + "/";
  // With the folders "F" and "S", the file "a" and the value "V", the path is "/F/V/S/a", or
  // "/F/S/a" for a global item.
  if (!item->isGlobal) url += GetValue(DLC_FOLDER_NAME) + "/";
  return url + item->subFolder + "/" + item->fileName;
}
std::string OnlineURLConfig::GetSubFolder(eOnlineFolderKey folderKey) const {
  const OnlineURLFolderItem* item = FindLast(FolderData.items, folderKey);
  return item ? item->subFolder : "";
}

// Host and port must both equal those of a configured domain. IsSafe has to come first: it refuses
// an empty host, which would otherwise match any domain that has no value.
bool OnlineConfig::IsURLForAPI(const std::string& url) {
  if (!IsSafe(url)) return false;
  const std::string host = HostOf(url);
  for (eOnlineDomainKey key : {DLC_DOMAIN, AUTHEN_DOMAIN, CHAT_DOMAIN, EVENT_DOMAIN, LIVEOPS_DOMAIN, TRACKING_DOMAIN,
                               GIFTCODE_DOMAIN, GAME_DOMAIN, STATUS_DOMAIN})
    if (HostOf(GetValue(key)) == host) return true;
  return false;
}

// The address must bring its own scheme; a bare host is refused. Plain http is accepted for this
// machine alone.
bool OnlineConfig::IsSafe(const std::string& url) {
  if (HostOf(url).empty()) return false;
  const bool isEncrypted = Text::StartsWith(url, "https://", true);
  const bool staysHere = Text::StartsWith(url, "http://", true) && IsThisMachine(url);
  return isEncrypted || staysHere;
}

// "?name={0}&path={1}" with "a" and "b" becomes "?name=a&path=b". Each argument is encoded, so
// that a "&" within a name doesn't begin a new parameter.
std::string OnlineConfig::FillPath(const std::string& api, const std::vector<std::string>& args) {
  std::string path = api;
  for (size_t i = 0; i < args.size(); i++) {
    const std::string placeholder = "{" + std::to_string(i) + "}";
    const size_t place = path.find(placeholder);
    assert(place != path.npos && "the path has no place for this argument");
    // In a build without asserts, an argument that has no place is left out.
    if (place != path.npos) path.replace(place, placeholder.size(), Encoding::ForUrl(args[i]));
  }
  assert(path.find('{') == path.npos && "the path needs more arguments");
  return path;
}

// OnlineConfig.h: the addresses of the game's servers. They stand in assets/Configs/OnlineURLConfig.json.
//
//   OnlineConfig::GetURL(eOnlineDomainKey::GAME_DOMAIN) + "/api/user"
//
// All servers are reached by https, except one on this computer (127.0.0.1), which is reached by plain http.
#pragma once
#include "framework/core/AssetConfig.h"

ENUM(eOnlineGameName, GameA, GameB, GameC)
ENUM(eOnlineDomainKey, GAME_NAME, PLATFORM, DLC_DOMAIN, DLC_FOLDER_NAME, AUTHEN_DOMAIN, CHAT_DOMAIN, EVENT_DOMAIN, LIVEOPS_DOMAIN,
     TRACKING_DOMAIN, GIFTCODE_DOMAIN, GAME_DOMAIN, STATUS_DOMAIN, FILE_MAN_DOMAIN, FILE_CONFIG_DOMAIN)
enum class eOnlineServerType : int { None, Dev, Release };
// The country lookups: the first one is ours, the second a public service with an address of its own.
ENUM(eOnlineGlobalDomainKey, CONVERT_IP, CONVERT_IP_2)
ENUM(eOnlineFolderKey, DLC, CONVERT_PRICE, COLLECTION, RECORD_DATA, CROSS_PROMOTION, CONFIG_SHOP, DATA_RESOURCE_EXPORT, MUSIC,
     LEVELS = 50, REMOTE_CONFIG)

struct OnlineURLGlobalConfigData {
  FIELDS(OnlineURLGlobalConfigData)
  eOnlineGlobalDomainKey key = eOnlineGlobalDomainKey::CONVERT_IP;
  bool useHttps = true;
  std::string url;
};
struct OnlineURLConfigItem {
  FIELDS(OnlineURLConfigItem)
  eOnlineDomainKey key = eOnlineDomainKey::GAME_NAME;
  std::string android, ios, dev_android, dev_ios;
};
struct OnlineURLConfigData {
  FIELDS(OnlineURLConfigData)
  eOnlineGameName name = eOnlineGameName::GameA;
  std::vector<OnlineURLConfigItem> items;
};
struct OnlineURLFolderItem {
  FIELDS(OnlineURLFolderItem)
  eOnlineFolderKey key = eOnlineFolderKey::DLC;
  bool isGlobal = false;  // The folder is shared by all games; else it lies in this game's own.
  std::string subFolder, fileName;
};
struct OnlineURLFolderData {
  FIELDS(OnlineURLFolderData)
  std::string folderName;
  std::vector<OnlineURLFolderItem> items;
};

// The table itself. If two entries have the same key, the later one counts. `eOnlineServerType::Dev` asks for the developers'
// server.
class OnlineURLConfig : public AssetConfig<OnlineURLConfig> {
  FIELDS(OnlineURLConfig)
  eOnlineGameName Name = eOnlineGameName::GameA;  // the game that this build is
  std::vector<OnlineURLGlobalConfigData> GlobalDatas;
  std::vector<OnlineURLConfigData> Datas;
  OnlineURLFolderData FolderData;

  std::string GetValue(eOnlineDomainKey domainKey, eOnlineServerType serverType = eOnlineServerType::None) const;
  std::string GetURL(eOnlineDomainKey domainKey, eOnlineServerType serverType = eOnlineServerType::None) const;
  std::string GetGlobalURL(eOnlineGlobalDomainKey key) const;
  std::string GetFolderURL(eOnlineFolderKey folderKey) const;
  std::string GetSubFolder(eOnlineFolderKey folderKey) const;
};

namespace OnlineConfig {
inline const OnlineURLConfig& Config() { return *OnlineURLConfig::I; }
inline std::string GetValue(eOnlineDomainKey domainKey, eOnlineServerType serverType = eOnlineServerType::None) {
  return Config().GetValue(domainKey, serverType);
}
inline std::string GetURL(eOnlineDomainKey domainKey, eOnlineServerType serverType = eOnlineServerType::None) {
  return Config().GetURL(domainKey, serverType);
}
inline std::string GetGlobalURL(eOnlineGlobalDomainKey key) { return Config().GetGlobalURL(key); }
// The address of a file. If the table names no file for this key, it is that of the folder.
inline std::string GetFolderURL(eOnlineFolderKey folderKey) { return Config().GetFolderURL(folderKey); }
inline std::string GetSubFolder(eOnlineFolderKey folderKey) { return Config().GetSubFolder(folderKey); }

// Does this address lead to one of the game's own servers?
bool IsURLForAPI(const std::string& url);
// May a request be sent there? Only by https, or to this computer.
bool IsSafe(const std::string& url);
// Puts the arguments into a path such as "/api/team/info?teamid={0}", and escapes them.
std::string FillPath(const std::string& api, const std::vector<std::string>& args);
}  // namespace OnlineConfig

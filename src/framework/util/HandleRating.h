// HandleRating.h: the game's page in the store of the device.
#pragma once
#include "engine/core/DeviceInfo.h"

namespace HandleRating {
inline std::string storeAddress = "https://store.example";  // set for each store that the game is sold in
inline bool LinkToStore(const std::string& appId = DeviceInfo::AppId()) {
  return DeviceInfo::OpenAddress(storeAddress + "/store/apps/details?id=" + appId);
}
}  // namespace HandleRating

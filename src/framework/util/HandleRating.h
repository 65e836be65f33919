// HandleRating.h: the game's page in the store of the device.
#pragma once
#include "engine/core/DeviceInfo.h"

namespace HandleRating {
inline std::string storeAddress;  // set for each store that the game is sold in: "https://…". Else nothing leads there
inline bool HasStore() { return !storeAddress.empty(); }
inline bool LinkToStore(const std::string& appId = DeviceInfo::AppId()) {
  return HasStore() && DeviceInfo::OpenAddress(storeAddress + "/store/apps/details?id=" + appId);
}
}  // namespace HandleRating

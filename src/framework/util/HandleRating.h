// HandleRating.h: leads to the game's page in the store of the device.
#pragma once
#include "engine/core/DeviceInfo.h"

namespace HandleRating {
inline std::string storeAddress;  // "https://…", set in builds for a store. Empty: there is no store.
inline bool HasStore() { return !storeAddress.empty(); }
inline bool LinkToStore(const std::string& appId = DeviceInfo::AppId()) {
  return HasStore() && DeviceInfo::OpenAddress(storeAddress + "/store/apps/details?id=" + appId);
}
}  // namespace HandleRating

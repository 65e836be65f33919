#include "online/transport/InternetChecker.h"

#include "engine/core/DeviceInfo.h"

FIELDS_OF(InternetChecker)

Routine InternetChecker::CRCheck() {
  while (true) {
    bool online = DeviceInfo::Online();
    if (std::exchange(internetStatus, online) != online) OnInternetStatusChanged(online);
    co_await RealSeconds(1);
  }
}

/*
 * Polls the network state once a second without end and raises an event only when it has changed.
 */
#include "online/transport/InternetChecker.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/net/Http.h"
#include "online/transport/OnlineConfig.h"

FIELDS_OF(InternetChecker)

Routine InternetChecker::CRCheck() {
  constexpr std::string_view HERE = "http://127.0.0.1:";
  if (std::string server = OnlineConfig::GetURL(eOnlineDomainKey::GAME_DOMAIN); server.starts_with(HERE))
    Http::SetPortHere(int(Text::ToInt(server.substr(HERE.size())).value_or(0)));
  while (true) {
    bool online = DeviceInfo::Online();
    // The new state is stored before the event, so listeners may read internetStatus. As it starts
    // as false, a first look that finds a network raises the event, too.
    if (std::exchange(internetStatus, online) != online) OnInternetStatusChanged(online);
    co_await RealSeconds(1);
  }
}

// InternetChecker.cpp: asks the device once a second.
#include "services/server/InternetChecker.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/net/Connection.h"
#include "services/server/OnlineConfig.h"

FIELDS_OF(InternetChecker)

// If the game plays on a server of this computer, that server counts as the network, also while there is no other one.
static void WatchServerHere() {
  constexpr std::string_view THIS_COMPUTER = "http://127.0.0.1:";
  const std::string server = OnlineConfig::GetURL(eOnlineDomainKey::GAME_DOMAIN);
  if (!server.starts_with(THIS_COMPUTER)) return;
  const std::string port = server.substr(THIS_COMPUTER.size());
  Connection::SetPortHere(int(Text::ToInt(port).value_or(0)));
}

void InternetChecker::Start() {
  WatchServerHere();
  StartRoutine(CRCheck());
}

Routine InternetChecker::CRCheck() {
  while (true) {
    const bool wasOnline = isOnline;
    isOnline = DeviceInfo::Online();
    if (isOnline != wasOnline) OnInternetStatusChanged(isOnline);
    co_await RealSeconds(1);
  }
}

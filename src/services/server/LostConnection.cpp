/*
 * Picks the text for a lost connection by whether the tunnel has a path.
 */
#include "services/server/LostConnection.h"

#include "engine/core/Text.h"
#include "engine/net/Tunnel.h"

std::string LostConnection::TermOf(const std::string& term) {
  const bool isServerOnOtherComputer = !Tunnel::Path().empty();
  // "NoNetworkContent_Name" becomes "NoNetworkContentShared_Name".
  return isServerOnOtherComputer ? Text::Replace(term, "_Name", "Shared_Name") : term;
}

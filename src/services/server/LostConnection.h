// LostConnection.h: what the player reads when there is no connection to the servers.
//
//   text->SetTerm(LostConnection::TermOf("NoNetworkContent_Name"));
#pragma once
#include <string>

namespace LostConnection {
// Usually the term itself. If the game plays on the server of another computer, the answer is the same term with "Shared" in its
// name. Its text adds what only those players have to know: ssh can't ask for a password while the game runs, so whoever has typed
// one must start the game again.
std::string TermOf(const std::string& term);
}  // namespace LostConnection

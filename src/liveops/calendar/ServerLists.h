// ServerLists.h: asks the server for its lists of events and live-ops. Which entries they have depends on the version of the
// game and on the player's country.
#pragma once
#include "engine/routines/Routine.h"
#include "services/server/OnlineConfig.h"

namespace ServerLists {
// The text of the answer, or "" if there is none. `path` has places for the version ({0}) and the country ({1}).
Task<std::string> Ask(eOnlineDomainKey domain, std::string path);
}  // namespace ServerLists

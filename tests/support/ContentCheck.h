// ContentCheck.h: checks all files that designers write: tables, the calendar, settings, levels and texts. The home server and
// the game read them as they would for a player, and mistakes that they would silently ignore are reported here.
//
//   for (const ContentFault& fault : CheckContent("server/content")) std::puts(fault.ToText().c_str());
#pragma once
#include "support/ContentFault.h"

// Returns all faults: first the errors, then the warnings, each sorted by file and line. `serverContent` is the folder of the
// server's files. The game's own files are read from its assets. Starts the game.
std::vector<ContentFault> CheckContent(const std::string& serverContent);

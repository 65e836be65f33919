// LevelCheck.h: checks all levels and patterns: those of the game, and on the server those of the daily challenge and
// of packs. It looks at them as players' games will, which know only the game's own patterns.
#pragma once
#include "support/ContentFault.h"

void CheckLevels(const std::string& content, std::vector<ContentFault>& faults);  // `content` is the folder of the server's files.

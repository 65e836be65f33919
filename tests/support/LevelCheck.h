// LevelCheck.h: checks all levels and patterns: those of the game, and those of the daily challenge on the server.
#pragma once
#include "support/ContentFault.h"

void CheckLevels(const std::string& content, std::vector<ContentFault>& faults);  // `content` is the folder of the server's files.

// LevelChanges.h: names the differences between two versions of a level in a few words, such as "the curve of path 1, the gun's
// angle". The tools show that after an undo or redo.
#pragma once
#include <string>

struct LevelConfig;

std::string NameChanges(const LevelConfig& before, const LevelConfig& after);

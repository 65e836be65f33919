// LevelChanges.h: what two versions of a level differ in, in a few words: "the curve of path 1, the gun's place".
#pragma once
#include <string>

struct LevelConfig;

std::string NameChanges(const LevelConfig& before, const LevelConfig& after);

// LevelList.h: changes the game's list of levels, which says for each level whose file it plays (LevelConfigList). Scripts and other
// editors change that list, too.
#pragma once
#include <string>

namespace LevelList {
void ReadAgain();  // Others may have added levels since this program started.
// From now on this level plays the file with its own number. Returns what went wrong, or nothing.
[[nodiscard]] std::string Add(int number);
}  // namespace LevelList

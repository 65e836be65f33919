// OwnFiles.h: the names of all files that the game writes into its data folder. The player may keep other files in the same
// folder. So whatever deletes files there, deletes only names of this list.
//
// Paths begin in the data folder, for example "Pictures/1234". A file that is still being written counts like the finished one.
#pragma once
#include <string>
#include <vector>

namespace OwnFiles {
bool IsOwn(const std::string& path);
// False for what stays on the device when players delete their data: it isn't their progress.
bool GoesWithProgress(const std::string& path);
// The paths of the game's files in a data folder.
std::vector<std::string> In(const std::string& dataFolder);

enum class eFolder {
  Empty,    // Nothing in it can get lost.
  Game,     // It holds preferences or a saved game.
  Foreign,  // It holds only files of somebody else, or is no folder.
};
// A folder that is missing, or that the game may not look into, counts as Empty.
eFolder KindOf(const std::string& dataFolder);
}  // namespace OwnFiles

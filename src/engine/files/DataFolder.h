// DataFolder.h: where the game keeps its own files. Files.h is what the game uses.
#pragma once
#include <string>

namespace DataFolder {
// Ends with "/". It is the folder that the system wants programs to use, unless Set has named another one.
const std::string& Path();
void Set(const std::string& folder);
// Prepares the folder for a game that starts. Returns false if it holds somebody else's files: then nothing in it has changed.
bool Take();
// Makes the folder if it isn't there. Only the user who plays may look into it. A folder that was there already keeps its
// rights.
void Make();
bool Holds(const std::string& path);
// Until the program ends or the folder is deleted, no second game can lock it. False when another one has done so.
bool Lock();
}  // namespace DataFolder

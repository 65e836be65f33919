// FileCopies.h: copies of the game's and of the server's files, so that scripts can change them, and never the originals.
#pragma once
#include <string>

namespace FileCopies {
void OpenLevels(bool isEmpty);  // Gives the level editor copies of the game's levels, or an empty folder.
void MakeContent(const std::string& folder);  // Copies the server's content into this folder.
void Write(const std::string& file, const std::string& text);  // Throws if that fails.
// Replaces a text in a file, as in "7/28@8 => 3/28@8".
void Edit(const std::string& file, const std::string& change);
}  // namespace FileCopies

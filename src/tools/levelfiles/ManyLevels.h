// ManyLevels.h: work on many level files of the editor's folder at once. Each function returns in words what it has done, and throws
// if a file fails. Levels without a file of their own are left out.
#pragma once
#include <map>
#include <string>
#include <vector>

namespace ManyLevels {
std::string CopyPatternsIn();  // Gives levels the balls of the patterns that they use.
std::string NumberThrough();  // Copies the levels of the folders 1, 2, 3 … into the folder itself.
std::string SetDifficulties(const std::map<int, int>& byLevel);  // By their numbers. Other levels keep theirs.
std::string TakeTargetsFrom(const std::string& folder);  // From the levels with the same numbers there.
std::string ConvertJsonFilesToTxt(const std::string& folder);  // Files that can't be converted stay, and don't end the work.
}  // namespace ManyLevels

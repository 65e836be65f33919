// SafeFile.h: replaces files in such a way that whatever happens meanwhile, either the old one or the new one is there, and
// whole. New bytes go to a file beside the old one, which takes its place when all of them are on the disk.
//
// Files.h is what the game uses. These functions can be called on any thread. They give the system's reason when they fail
// (errno), and 0 when they have worked.
#pragma once
#include <string>
#include <string_view>

namespace SafeFile {
// With `backup`, the old file is kept under that path, in place of the last backup.
[[nodiscard]] int Replace(const std::string& path, std::string_view bytes, const std::string& backup);

enum class eDisk {
  Wait,  // until the bytes are on the disk itself
  Later,  // The caller sees to that.
};
// Writes a file that must not exist yet. If it fails, there is none.
[[nodiscard]] int WriteNew(const std::string& path, std::string_view bytes, eDisk disk);

// ---- Files that are still being written

// A new path beside this one.
std::string Aside(const std::string& path);
bool IsUnfinished(const std::string& name);
// The path that the file gets when it is finished. A finished file has it already.
std::string Finished(const std::string& path);
// Deletes the game's unfinished files in its data folder, if their programs run no more, and those of this one. So it must not
// be writing any.
void DeleteLeftovers(const std::string& dataFolder);

// For tests: from now on writing fails, as on a full disk.
void FailWrites(bool fail);
bool MustFail();
}  // namespace SafeFile

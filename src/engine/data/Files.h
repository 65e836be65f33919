// Files.h: files that are never left half written, and the folder that belongs to the game alone.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Files {
// Where the game keeps what it writes, ending with "/". Others can't read it.
const std::string& DataFolder();
void SetDataFolder(const std::string& folder);
// False when another program has locked it already: two games would overwrite each other's files.
bool LockDataFolder();

// None and a log line when it can't be read.
std::optional<std::string> Read(const std::string& path);
// For the player's own files, which a new one must never replace unread: none only where there is no such file. Without the right to read
// it, or when its drive fails, the program ends at once, writes nothing, and says why in a window.
std::optional<std::string> ReadOrEnd(const std::string& path);
// Written beside the old file, checked, then put in its place: whatever happens, the old or the new one is whole.
// The old one can be kept under another name, in place of what was there; also that never leaves less than before.
bool Write(const std::string& path, std::string_view bytes, const std::string& backup = "");
// The same on another thread, in the order of the calls; `done` runs on the main thread. Whoever reads, writes or deletes
// the file meanwhile waits for it, and so does the end of the program.
void WriteLater(const std::string& path, std::string bytes, std::function<void(bool written)> done = {});
// For what must not be lost: all of these come before what WriteLater got, in an order of their own. Of two in a row for one file
// only the second is written. A file that is written so is never given to WriteLater.
void WriteSoon(const std::string& path, std::string bytes, std::function<void(bool written)> done = {},
               const std::string& backup = "");
// Waits until it is written. False when it could not be.
bool Finish(const std::string& path);
// Many files at once, much faster than one by one. None takes its place before all are written; `content` gives the bytes
// of each, or none to give up.
bool WriteMany(const std::vector<std::string>& paths, const std::function<std::optional<std::string>(size_t)>& content);

bool Exists(const std::string& path);
bool IsFolder(const std::string& path);
bool MakeFolder(const std::string& path);  // with those above it
bool Delete(const std::string& path);  // true also when there was none
bool Rename(const std::string& from, const std::string& to);
// Names in a folder, in order; with `below` all files in it and in its folders, as paths from it.
std::vector<std::string> List(const std::string& folder, bool below = false);
// Deletes everything inside a folder below DataFolder but what is called `kept`; links are deleted, not followed.
bool Empty(const std::string& folder, const std::string& kept = "");

// May a name from outside become the name of a file? One plain part, without tricks.
bool IsSafeName(std::string_view name);
// A new name beside a file that is about to be written. List leaves such files out; those that a killed program left
// behind are deleted at the next start.
std::string Aside(const std::string& path);

// For tests: from now on writes fail, as on a full disk.
void FailWrites(bool fail);
// For tests: other threads write nothing, as on a slow disk, until this is over or somebody waits for them.
void HoldWrites(bool hold);
bool WritesHeld();
}  // namespace Files

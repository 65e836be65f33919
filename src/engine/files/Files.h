// Files.h: reading and writing files, and the folder in which the game keeps its own.
//
//   Files::Write(Files::DataFolder() + "settings.json", text);
//
// No file is ever left half written, even if the device loses its power: new bytes go to a temporary file beside the old one,
// which takes its place when all of them are on the disk.
//
// A slow disk may take a second. Where the game must not wait, WriteLater and WriteSoon write on another thread. All functions
// here wait for files that are still being written, so callers always see the newest version.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Files {
// ---- The game's own folder

// Ends with "/". If the game has made this folder, only the user who plays may look into it.
const std::string& DataFolder();
void SetDataFolder(const std::string& folder);
// Prepares the folder for a game that starts. Returns false if it holds somebody else's files, and nothing of the game: then the
// game mustn't start, and nothing has changed.
[[nodiscard]] bool TakeDataFolder();
// Until the program ends or the folder is deleted, no second game can use it and overwrite its files. False when one has locked it.
[[nodiscard]] bool LockDataFolder();

// ---- Reading and writing

// Empty, with a line in the log, when the file can't be read.
[[nodiscard]] std::optional<std::string> Read(const std::string& path);
// For the player's own files, which a new one must never replace unread. Empty only when there is no such file. If the drive can't
// read the file, this returns "", as if the contents were lost: the caller sets the file aside, like any damaged one.
// The program ends at once if the game has no right to read the file, or if `otherCopy` is given and can't be read either. It
// then writes nothing, and says in a window why.
[[nodiscard]] std::optional<std::string> ReadOrEnd(const std::string& path, const std::string& otherCopy = "");
// Gives false when it fails; the old file is still there then. With `backup`, the old file is kept under that path, in place of
// the last backup.
[[nodiscard]] bool Write(const std::string& path, std::string_view bytes, const std::string& backup = "");
// The same on another thread, in the order of the calls. `done` is called on the main thread. If the program ends, it waits for
// the file first.
void WriteLater(const std::string& path, std::string bytes, std::function<void(bool written)> done = {});
// For what must not be lost: these files are written before all those of WriteLater. If the same file is given twice in a row,
// only the second version is written. Use only one of the two functions for a file.
void WriteSoon(const std::string& path, std::string bytes, std::function<void(bool written)> done = {},
               const std::string& backup = "");
// Waits until the file is written. False when its last version could not be.
bool Finish(const std::string& path);
// Writes many files much faster than one by one. `content` gives the bytes of the file with this index; an empty result gives up.
// Nothing is replaced before all of them are on the disk.
[[nodiscard]] bool WriteMany(const std::vector<std::string>& paths,
                             const std::function<std::optional<std::string>(size_t)>& content);

// ---- Files and folders

bool Exists(const std::string& path);
bool IsFolder(const std::string& path);
// Also makes the folders above it.
bool MakeFolder(const std::string& path);
// Gives true, too, when there was no such file.
bool Delete(const std::string& path);
bool Rename(const std::string& from, const std::string& to);
// The sorted names in a folder. With `below`, all files in it and in the folders below, as paths relative to it.
std::vector<std::string> List(const std::string& folder, bool below = false);
// A free name beside this one, for keeping a damaged file: "….damaged", or "….damaged-2" if there is one already.
std::string DamagedName(const std::string& path);
// Renames a damaged file so, and returns its new path. Nothing ever overwrites it there.
std::string SetAside(const std::string& path);
// Deletes all that was kept under such names.
void DeleteDamaged(const std::string& path);
// Deletes the player's progress and downloads in DataFolder, or only those in this folder of it. Whatever else is there stays: see
// OwnFiles.h.
bool DeleteOwn(const std::string& folder = "");

// True if a name that comes from outside can safely name a file: it is no path, and has no characters that systems treat
// specially.
bool IsSafeName(std::string_view name);
// A new path beside this one, for a file that is still being written. List leaves such files out. If the program is killed before
// the file is renamed, the next start deletes it, but only in the data folder.
std::string Aside(const std::string& path);

// ---- For tests

// From now on writing fails, as on a full disk.
void FailWrites(bool fail);
// Nothing is written on the other thread, as with a slow disk, until this is over or the game has to wait for a file.
void HoldWrites(bool hold);
bool WritesHeld();
}  // namespace Files

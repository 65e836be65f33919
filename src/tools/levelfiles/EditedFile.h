// EditedFile.h: a level or a pattern that a tool is changing, together with the file that it belongs to. It tells whether there are
// unsaved changes, saves them or gives them up, and undoes and redoes steps.
//
//   LevelConfig level;
//   EditedFile<LevelConfig> file{level};
//
//   std::string message = file.Opened(path);     // `level` has just been read from there.
//   file.Keep();                                 // Before each change of `level`.
//   if (file.Undo()) …                           // `level` is now as it was before the change.
//
// The steps themselves outlast this object, and other tools that open the same file share them: see Snapshots.h.
#pragma once
#include "tools/levelfiles/LevelFiles.h"
#include "tools/levelfiles/Snapshots.h"

template <class T>
class EditedFile {
 public:
  explicit EditedFile(T& record) : record(record) {}

  // The record has just been read, or begun anew, and belongs to this file from now on. If an earlier run of the program left
  // unsaved changes behind, Undo brings them back, and the returned text tells the designer so. Otherwise the text is empty.
  std::string Opened(const std::string& file) {
    path = file;
    savedText = Json::Write(record);
    return Steps().Rescue(record);
  }
  const std::string& Path() const { return path; }  // Empty before Opened.

  // ---- Unsaved changes
  bool IsChanged() const { return !path.empty() && Json::Write(record) != savedText; }
  // Keeps them on the disk, in case the program crashes. Call this after changes.
  void Guard() const { Steps().Guard(record, IsChanged()); }
  // Gives them up: the record is as in its file again. Undo still brings them back.
  void Forget() {
    Steps().Forget(record);
    record = Json::ReadNew<T>(savedText);
  }
  // Saves the record into this file. It may be another one than before, which takes over all steps. Returns what went wrong, or
  // nothing.
  [[nodiscard]] std::string SaveInto(const std::string& file) {
    const bool isAnotherFile = file != path;
    if (isAnotherFile) Snapshots::Of(file).Follow(Steps());
    const std::string failure = LevelFiles::Save(record, file);
    if (!failure.empty()) return failure;
    // The changes lie in the new file now. The old file needn't offer them after the next start.
    if (isAnotherFile && IsChanged()) Steps().Saved();
    path = file;
    savedText = Json::Write(record);
    return "";
  }

  // ---- Undo and redo
  void Keep() { Steps().Keep(record); }  // Call this before each change. It also ends what could be redone.
  // Both return false, and leave the record alone, if there is no such step.
  bool Undo() { return Steps().Undo(record); }
  bool Redo() { return Steps().Redo(record); }
  bool CanUndo() const { return Steps().CanUndo(); }
  bool CanRedo() const { return Steps().CanRedo(); }

 private:
  Snapshots& Steps() const { return Snapshots::Of(path); }
  T& record;
  std::string path;
  std::string savedText;  // The record as text, as it was read or saved.
};

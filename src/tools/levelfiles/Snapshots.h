// Snapshots.h: undo and redo for one file, which holds a level or a pattern. Each step is a copy of the whole record.
//
// All tools that change a file share its steps: the level editor can undo what the designer did on the map. Steps last as long as
// the program runs. In addition, changes that are not saved yet are kept on the disk ("guarded"). After a crash they are a step
// that the designer can go back to, until the file is saved, or left "without saving".
//
//   Snapshots& steps = Snapshots::Of(file);
//   steps.Keep(level);            // Before each change.
//   if (steps.Undo(level)) …      // `level` is now as it was before the change.
#pragma once
#include <string>
#include <vector>

#include "engine/data/Json.h"

class Snapshots {
 public:
  static Snapshots& Of(const std::string& file);
  static constexpr const char* LEFT = "It was left with changes that are not saved: Undo brings them back";
  static constexpr const char* LEFT_BEFORE =
      "It was left with changes that are not saved, and its file has changed since: Undo brings back all as it was left";

  // Call this before a change. It also ends what could be redone.
  template <class T>
  void Keep(const T& record) {
    KeepText(Json::Write(record));
  }
  // Both return false, and leave the record alone, if there is no such step.
  template <class T>
  bool Undo(T& record) {
    return Step(undoList, redoList, record);
  }
  template <class T>
  bool Redo(T& record) {
    return Step(redoList, undoList, record);
  }
  // Call this after each change: it keeps the record on the disk while `isChanged`, that is, while it differs from the file.
  // Without changes, those that an earlier run of the program left behind stay on the disk.
  template <class T>
  void Guard(const T& record, bool isChanged) {
    GuardText(isChanged ? Json::Write(record) : "");
  }
  // Call this when the file has been read. If an earlier run left unsaved changes behind, they become a step to go back to, and
  // the returned text tells the designer of them. Otherwise the text is empty.
  template <class T>
  std::string Rescue(const T& read) {
    return RescueText(Json::Write(read));
  }
  // The designer leaves these changes without saving them. They stay as a step to go back to while the program runs, but aren't
  // offered again after its next start.
  template <class T>
  void Forget(const T& record) {
    Keep(record);
    Saved();
  }
  // The record is in its file now: nothing has to be kept on the disk any more.
  void Saved();
  // Names of the files in this folder that have unsaved changes from an earlier run, or steps to go back to. Some may not exist
  // yet.
  static std::vector<std::string> LeftIn(const std::string& folder);
  // The record is being saved into another file, and takes its steps along.
  void Follow(const Snapshots& other) {
    undoList = other.undoList;
    redoList = other.redoList;
  }
  bool CanUndo() const { return !undoList.empty(); }
  bool CanRedo() const { return !redoList.empty(); }

 private:
  explicit Snapshots(const std::string& file);
  void KeepText(std::string now);
  void GuardText(const std::string& text);
  std::string RescueText(const std::string& now);
  template <class T>
  static bool Step(std::vector<std::string>& from, std::vector<std::string>& to, T& record) {
    std::string text = Json::Write(record);
    if (!Move(from, to, text)) return false;
    record = Json::ReadNew<T>(text);
    return true;
  }
  static bool Move(std::vector<std::string>& from, std::vector<std::string>& to, std::string& now);
  std::vector<std::string> undoList, redoList;
  std::string file;
  std::string guardFile;  // Where unsaved changes are kept on the disk,
  std::string guarded;    // and what this file holds now.
  std::string left;       // Unsaved changes that an earlier run of the program left behind.
};

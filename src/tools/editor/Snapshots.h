// Snapshots.h: the way back and forth through the changes of one file, a level or a pattern. Each step is the whole record.
//
// All tools that change a file share its steps: what was done on the map is a step in the level editor too. They last as long as
// the program runs. Changes that are not saved are also kept on the disk. After a crash they are a step back in the file, until the file
// is saved, or the designer leaves it "without saving".
//
//   Snapshots& steps = Snapshots::Of(file);
//   steps.Keep(level);            // before a change
//   if (steps.Undo(level)) …      // it is now the one from before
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

  template <class T>
  void Keep(const T& record) {
    KeepText(Json::Write(record));
  }
  // False when there is nothing to go back to, or forth.
  template <class T>
  bool Undo(T& record) {
    return Step(undoList, redoList, record);
  }
  template <class T>
  bool Redo(T& record) {
    return Step(redoList, undoList, record);
  }
  // Changes that are not in the file yet; without any, those that were left there before stay guarded.
  template <class T>
  void Guard(const T& record, bool isChanged) {
    GuardText(isChanged ? Json::Write(record) : "");
  }
  // The file was read. Changes that were left there are a step back now, and this tells of them.
  template <class T>
  std::string Rescue(const T& read) {
    return RescueText(Json::Write(read));
  }
  // The designer leaves these changes on purpose: they stay as a step back, and aren't offered again after the next start.
  template <class T>
  void Forget(const T& record) {
    Keep(record);
    Saved();
  }
  void Saved();
  // Names of the files in this folder that were left with changes or have a way back, whether or not they exist.
  static std::vector<std::string> LeftIn(const std::string& folder);
  // The record goes on in another file, and its way back with it.
  void Follow(const Snapshots& other) { undoList = other.undoList, redoList = other.redoList; }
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
  std::string guardFile, guarded;  // where unsaved changes are kept on the disk, and what lies there
  std::string left;  // unsaved changes of an earlier run
};

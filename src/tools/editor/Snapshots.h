// Snapshots.h: the way back and forth through the changes of one file, a level or a pattern. Each step is the whole record.
//
// All tools that change a file share its steps: what was done on the map is a step in the level editor too. They last as long as
// the program runs. Whoever puts a changed record away unsaved keeps it first, so that a step back brings it again.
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

  template <class T>
  void Keep(const T& record) { KeepText(Json::Write(record)); }
  // False when there is nothing to go back to, or forth.
  template <class T>
  bool Undo(T& record) { return Step(undoList, redoList, record); }
  template <class T>
  bool Redo(T& record) { return Step(redoList, undoList, record); }
  bool CanUndo() const { return !undoList.empty(); }
  bool CanRedo() const { return !redoList.empty(); }

 private:
  void KeepText(std::string now);
  template <class T>
  static bool Step(std::vector<std::string>& from, std::vector<std::string>& to, T& record) {
    std::string text = Json::Write(record);
    if (!Move(from, to, text)) return false;
    record = Json::ReadNew<T>(text);
    return true;
  }
  static bool Move(std::vector<std::string>& from, std::vector<std::string>& to, std::string& now);
  std::vector<std::string> undoList, redoList;
};

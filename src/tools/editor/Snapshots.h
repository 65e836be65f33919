// Snapshots.h: the way back and forth through the changes of a level. Each step is the whole record, and knows whose it was.
//
//   snapshots.Keep(level, index);           // before a change
//   if (snapshots.Undo(level, index)) …     // both are now those from before
#pragma once
#include <string>
#include <vector>

struct LevelConfig;

class Snapshots {
 public:
  void Keep(const LevelConfig& level, int levelIndex);
  // False when there is nothing to go back to, or forth.
  bool Undo(LevelConfig& level, int& levelIndex) { return Step(undoList, redoList, level, levelIndex); }
  bool Redo(LevelConfig& level, int& levelIndex) { return Step(redoList, undoList, level, levelIndex); }
  bool CanUndo() const { return !undoList.empty(); }
  bool CanRedo() const { return !redoList.empty(); }
  void Clear();

 private:
  struct Snapshot {
    std::string text;
    int levelIndex = 0;
    bool operator==(const Snapshot&) const = default;
  };
  static bool Step(std::vector<Snapshot>& from, std::vector<Snapshot>& to, LevelConfig& level, int& levelIndex);
  std::vector<Snapshot> undoList, redoList;
};

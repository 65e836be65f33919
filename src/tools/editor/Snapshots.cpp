#include "tools/editor/Snapshots.h"

#include "engine/data/Json.h"
#include "gameplay/session/LevelConfig.h"

void Snapshots::Keep(const LevelConfig& level, int levelIndex) {
  Snapshot now{Json::Write(level), levelIndex};
  redoList.clear();
  if (undoList.empty() || undoList.back() != now) undoList.push_back(std::move(now));
}

void Snapshots::Clear() {
  undoList.clear();
  redoList.clear();
}

// Steps that would change nothing are left out: what kept them has changed its mind.
bool Snapshots::Step(std::vector<Snapshot>& from, std::vector<Snapshot>& to, LevelConfig& level, int& levelIndex) {
  Snapshot now{Json::Write(level), levelIndex};
  while (!from.empty() && from.back() == now) from.pop_back();
  if (from.empty()) return false;
  to.push_back(std::move(now));
  level = Json::ReadNew<LevelConfig>(from.back().text);
  levelIndex = from.back().levelIndex;
  from.pop_back();
  return true;
}

#include "tools/editor/Snapshots.h"

#include <map>

Snapshots& Snapshots::Of(const std::string& file) {
  static std::map<std::string, Snapshots> all;
  return all[file];
}

void Snapshots::KeepText(std::string now) {
  redoList.clear();
  if (undoList.empty() || undoList.back() != now) undoList.push_back(std::move(now));
}

// Steps that would change nothing are left out: what kept them has changed its mind.
bool Snapshots::Move(std::vector<std::string>& from, std::vector<std::string>& to, std::string& now) {
  while (!from.empty() && from.back() == now) from.pop_back();
  if (from.empty()) return false;
  to.push_back(std::exchange(now, std::move(from.back())));
  from.pop_back();
  return true;
}

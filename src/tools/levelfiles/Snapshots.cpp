// Snapshots.cpp: keeps the steps for undo and redo, and copies of unsaved changes on the disk.
#include "tools/levelfiles/Snapshots.h"

#include <filesystem>
#include <map>

#include "engine/core/Text.h"
#include "engine/files/Files.h"

static std::map<std::string, Snapshots> all;  // By the file that they belong to.

Snapshots& Snapshots::Of(const std::string& file) {
  auto found = all.find(file);
  return found != all.end() ? found->second : all.emplace(file, Snapshots(file)).first->second;
}

static std::string GuardFolder() { return Files::DataFolder() + "Unsaved/"; }
static std::string GuardName(const std::string& file) { return Text::Replace(file, "/", "_"); }

Snapshots::Snapshots(const std::string& file) : file(file), guardFile(GuardFolder() + GuardName(file)) {}

std::vector<std::string> Snapshots::LeftIn(const std::string& folder) {
  std::string start = GuardName(folder + "/");
  std::vector<std::string> names;
  for (const std::string& name : Files::List(GuardFolder()))
    if (name.starts_with(start)) names.push_back(name.substr(start.size()));
  for (const auto& [file, steps] : all)
    if (steps.CanUndo() && file.starts_with(folder + "/")) names.push_back(file.substr(folder.size() + 1));
  return names;
}

void Snapshots::GuardText(const std::string& text) {
  const std::string& kept = text.empty() ? left : text;
  if (guarded == kept) return;
  const bool isDone = kept.empty() ? Files::Delete(guardFile) : Files::MakeFolder(GuardFolder()) && Files::Write(guardFile, kept);
  if (isDone) guarded = kept;
}

void Snapshots::Saved() {
  left.clear();
  guarded.clear();
  Files::Delete(guardFile);
}

std::string Snapshots::RescueText(const std::string& now) {
  left = Files::Exists(guardFile) ? Files::Read(guardFile).value_or("") : "";
  guarded = left;
  const bool isInFile = left == now;
  if (isInFile) Saved();
  if (left.empty()) return "";
  KeepText(left);
  std::error_code ignored;  // A new pattern has no file yet.
  const bool hasFileChangedSince = std::filesystem::last_write_time(file, ignored) >
                                   std::filesystem::last_write_time(guardFile, ignored);
  return hasFileChangedSince ? LEFT_BEFORE : LEFT;
}

void Snapshots::KeepText(std::string now) {
  redoList.clear();
  if (undoList.empty() || undoList.back() != now) undoList.push_back(std::move(now));
}

// Steps that would change nothing are skipped: a tool keeps a step before each change, and some changes then leave all as it was.
bool Snapshots::Move(std::vector<std::string>& from, std::vector<std::string>& to, std::string& now) {
  while (!from.empty() && from.back() == now) from.pop_back();
  if (from.empty()) return false;
  to.push_back(std::move(now));
  now = std::move(from.back());
  from.pop_back();
  return true;
}

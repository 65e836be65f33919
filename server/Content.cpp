/*
 * Gives out designers' JSON files and tables, reading a JSON file again only when its time of
 * change differs. A new state must pass the check registered for its bare file name before it
 * replaces the value in memory. So `Watch` has to come before a file's first read, or that state
 * stays unchecked until the file changes.
 */
#include "Content.h"

#include <algorithm>
#include <cstdio>

#include "EditedFile.h"
#include "Files.h"
#include "World.h"

namespace home {

namespace fs = std::filesystem;

void Content::Watch(const std::string& file, Check check) { checks[file] = std::move(check); }

const json& Content::Read(const std::string& file) { return ReadJson(world.options.content + "/" + file); }

const json& Content::ReadJson(const std::string& path) {
  File& file = files[path];
  std::error_code missing;
  const fs::file_time_type changed = fs::last_write_time(path, missing);
  // An earlier time counts as a change, too, so an older file that is put back is read.
  const bool isCurrent = file.isRead && changed == file.changed;
  if (missing || isCurrent) return file.value;
  // Noted before the reading, so a broken file is tried once for each change, not at every call.
  file.changed = changed;
  ReadAnew(file, path);
  file.isRead = true;
  return file.value;
}

void Content::ReadAnew(File& file, const std::string& path) {
  const std::string name = fs::path(path).filename(), written = ReadFile(path);
  try {
    EditedFile edited(name, written, [this](const Slip& slip) { Tell(slip); });
    auto check = checks.find(name);
    if (check != checks.end()) check->second(edited);
    file.value = std::move(edited.value);
    const bool hasFolder = world.options.store != ":memory:";
    if (hasFolder) WriteFile(KeptFile(name), file.value.dump());
  } catch (const std::exception& error) {
    // Only the first reading needs the kept state: later, `file.value` still holds the last good
    // one, since a failed check throws before the move.
    if (!file.isRead) file.value = json::parse(ReadFile(KeptFile(name)), nullptr, false);
    if (file.value.is_discarded()) file.value = json::object();
    const JsonText marks(written);  // says more plainly than the JSON library which mark is wrong
    Tell({name, std::max(1, marks.slipLine), marks.slip.empty() ? error.what() : marks.slip},
         file.value.empty() ? "; nobody gets what it holds" : "; the last good state stays");
  }
}

// With the store "server.db", teams.json is kept as "server.db.content/teams.json".
fs::path Content::KeptFile(const std::string& name) const { return world.options.store + ".content/" + name; }

void Content::Tell(const Slip& slip, const std::string& outcome) const {
  if (world.options.onSlip) world.options.onSlip(slip);
  else std::fprintf(stderr, "%s:%d: %s%s\n", slip.file.c_str(), slip.line, slip.problem.c_str(), outcome.c_str());
}

std::vector<Row> Content::Table(const std::string& name) const {
  return ReadTable(world.options.content + "/tables/" + name + ".csv");
}

}  // namespace home

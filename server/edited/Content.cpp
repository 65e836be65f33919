#include "edited/Content.h"

#include <algorithm>
#include <cstdio>

#include "World.h"
#include "edited/EditedFile.h"
#include "edited/Files.h"

namespace home {

namespace fs = std::filesystem;

void Content::Watch(const std::string& file, Check check) { checks[file] = std::move(check); }

const json& Content::Read(const std::string& file) { return ReadJson(world.options.content + "/" + file); }

const json& Content::ReadJson(const std::string& path) {
  File& file = files[path];
  const bool isLookedAt = file.look == look;
  if (isLookedAt) return file.value;
  file.look = look;
  std::error_code missing;
  const fs::file_time_type changed = fs::last_write_time(path, missing);
  const bool isCurrent = file.isRead && (missing || changed == file.changed);
  if (isCurrent) return file.value;

  const std::string name = fs::path(path).filename();
  file.changed = changed;
  if (missing) KeepLastState(file, {.file = name, .line = 1, .problem = "there is no such file"});
  else ReadAnew(file, name, ReadFile(path));
  file.isRead = true;
  return file.value;
}

void Content::ReadAnew(File& file, const std::string& name, const std::string& text) {
  try {
    EditedFile edited(name, text, [this](const Slip& slip) { Tell(slip); });
    auto check = checks.find(name);
    if (check != checks.end()) check->second(edited);
    file.value = std::move(edited.value);
    const bool hasFolder = world.options.store != ":memory:";
    const bool isKept = !hasFolder || WriteFile(KeptFile(name), file.value.dump());
    if (!isKept)
      std::fprintf(stderr, "%s can't be written: after a restart, a mistake in %s would cost more\n", KeptFile(name).c_str(),
                   name.c_str());
  } catch (const std::exception& error) {
    const JsonText marks(text);  // says more plainly than the JSON library which mark is wrong
    const std::string problem = marks.slip.empty() ? error.what() : marks.slip;
    KeepLastState(file, {.file = name, .line = std::max(1, marks.slipLine), .problem = problem});
  }
}

void Content::KeepLastState(File& file, const Slip& slip) {
  if (!file.isRead) {  // since the server's start; so the state is the one that was kept
    const json kept = json::parse(ReadFile(KeptFile(slip.file)), nullptr, false);
    if (!kept.is_discarded()) file.value = kept;
  }
  Tell(slip, file.value.empty() ? "; nobody gets what it holds" : "; the last good state stays");
}

fs::path Content::KeptFile(const std::string& name) const { return world.options.store + ".content/" + name; }

void Content::Tell(const Slip& slip, const std::string& outcome) const {
  if (world.options.onSlip) world.options.onSlip(slip);
  else std::fprintf(stderr, "%s:%d: %s%s\n", slip.file.c_str(), slip.line, slip.problem.c_str(), outcome.c_str());
}

std::vector<Row> Content::Table(const std::string& name) const {
  return ReadTable(world.options.content + "/tables/" + name + ".csv");
}

}  // namespace home

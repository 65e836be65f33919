#include "edited/Content.h"

#include <algorithm>
#include <cstdio>

#include "World.h"
#include "edited/EditedFile.h"
#include "edited/Files.h"

namespace home {

namespace fs = std::filesystem;

void Content::Watch(const std::string& file, Check check, std::vector<std::string> folders) {
  watched[file] = {std::move(check), std::move(folders)};
}

const json& Content::Read(const std::string& file) { return ReadJson(world.options.content + "/" + file); }

size_t Content::StateOf(const std::string& path, const std::string& name) const {
  size_t state = StateOfFile(path);
  const auto found = watched.find(name);
  if (found != watched.end())
    for (const std::string& folder : found->second.folders) state += StateOfFolder(world.options.content + "/" + folder);
  return state;
}

const json& Content::ReadJson(const std::string& path) {
  File& file = files[path];
  const bool isLookedAt = file.look == look;
  if (isLookedAt) return file.value;
  file.look = look;
  const std::string name = fs::path(path).filename();
  const size_t state = StateOf(path, name);
  const bool isCurrent = file.isRead && state == file.state;
  if (isCurrent) return file.value;

  if (!file.isRead) {  // since the server's start; so the last good state is the one that was kept
    const json kept = json::parse(ReadFile(KeptFile(name)), nullptr, false);
    if (!kept.is_discarded()) file.value = kept;
  }
  file.state = state;
  file.isRead = true;
  ReadAnew(file, name, path);
  return file.value;
}

void Content::ReadAnew(File& file, const std::string& name, const std::string& path) {
  const std::string text = ReadFile(path);
  const bool isThere = StateOfFile(path) != 0;
  try {
    Expect(isThere, "there is no such file");
    Take(file, name, text, [this](const Slip& slip) { Tell(slip, slip.isUsed ? "" : "; nobody gets it until that is mended"); });
  } catch (const std::exception& error) {
    const JsonText marks(text);  // says more plainly than the JSON library which mark is wrong
    const std::string problem = !isThere || marks.slip.empty() ? error.what() : marks.slip;
    KeepLastState(file, {.file = name, .line = std::max(1, marks.slipLine), .problem = problem});
    // The file's check may also look at a folder, such as the one with the tables of events. What has changed there reaches games all the
    // same: the check runs again, with the last good state of this file.
    const auto found = watched.find(name);
    const bool looksAtFolder = found != watched.end() && !found->second.folders.empty();
    if (looksAtFolder && !file.value.empty()) Take(file, name, file.value.dump(), [](const Slip&) {});
  }
}

// Takes over what this text holds, after its check. Throws if the text is no JSON, or if the file as a whole can't be used.
void Content::Take(File& file, const std::string& name, const std::string& text, const std::function<void(const Slip&)>& tell) {
  EditedFile edited(name, text, tell);
  edited.last = file.value;
  const auto found = watched.find(name);
  if (found != watched.end()) found->second.check(edited);
  file.value = std::move(edited.value);
  KeepCopy(name, file.value.dump());
}

void Content::KeepLastState(const File& file, const Slip& slip) const {
  Tell(slip, file.value.empty() ? "; nobody gets what it holds" : "; the last good state stays");
}

// ---- For the parts that check files

fs::path Content::KeptFile(const std::string& name) const { return world.options.store + ".content/" + name; }

void Content::KeepCopy(const std::string& name, const std::string& text) const {
  const bool hasFolder = world.options.store != ":memory:";
  const bool isKept = !hasFolder || WriteFile(KeptFile(name), text);
  if (!isKept)
    std::fprintf(stderr, "%s can't be written: after a restart, a mistake in %s would cost more\n", KeptFile(name).c_str(),
                 name.c_str());
}

void Content::Tell(const Slip& slip, const std::string& outcome) const {
  if (world.options.onSlip) world.options.onSlip(slip);
  else std::fprintf(stderr, "%s:%d: %s%s\n", slip.file.c_str(), slip.line, slip.problem.c_str(), outcome.c_str());
}

std::vector<Row> Content::Table(const std::string& name) const {
  const std::string* table = world.goodFiles.Find("tables/" + name + ".csv");
  return table ? ReadTable(*table) : std::vector<Row>();
}

}  // namespace home

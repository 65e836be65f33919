#include "edited/GoodFiles.h"

#include <algorithm>
#include <filesystem>

#include "World.h"
#include "edited/Files.h"

namespace home {

namespace fs = std::filesystem;

static bool IsFile(const fs::path& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

const std::string* GoodFiles::Find(const std::string& file) {
  const auto found = good.find(file);
  if (found != good.end()) return &found->second;
  // Nobody has asked since the server's start. Perhaps the file was good before.
  const fs::path kept = world.content.KeptFile(file);
  const bool isKept = IsSafePath("/" + file) && IsFile(kept);
  return isKept ? &good.emplace(file, ReadFile(kept)).first->second : nullptr;
}

// A file as the designer has saved it. The last good one if it is gone, and nothing if there is none either.
std::optional<std::string> GoodFiles::Read(const std::string& file) {
  const fs::path path = world.options.content + "/" + file;
  if (IsFile(path)) return ReadFile(path);
  const std::string* last = Find(file);
  return last ? std::optional(*last) : std::nullopt;
}

std::vector<Slip> GoodFiles::SlipsIn(const Group& group, const Texts& texts, eTexts kind) const {
  if (world.options.takesMistakes) return {};
  Texts own;
  for (const std::string& file : group.files) own.emplace(file, texts.at(file));
  return kind == eTexts::Edited && group.checkEdited ? group.checkEdited(own) : group.check(own);
}

bool GoodFiles::IsGood(const Group& group) {
  const bool areAllThere = std::ranges::all_of(group.files, [this](const std::string& file) { return Find(file); });
  return areAllThere && SlipsIn(group, good, eTexts::Good).empty();
}

// ---- What designers have changed

void GoodFiles::Update(const std::vector<Group>& groups) {
  std::vector<Group> complete;  // The calendar tells which files are missing.
  Texts edited;
  for (const Group& group : groups) {
    bool isComplete = true;
    for (const std::string& file : group.files) {
      if (edited.contains(file)) continue;
      if (std::optional<std::string> text = Read(file)) edited.emplace(file, std::move(*text));
      else isComplete = false;
    }
    if (isComplete) complete.push_back(group);
  }

  std::vector<Refused> slips;
  for (const Group& group : complete)
    for (const Slip& slip : SlipsIn(group, edited, eTexts::Edited)) slips.push_back({slip, edited.at(slip.file), IsGood(group)});
  if (!slips.empty())
    for (const std::string& file : FindHeld(complete, edited)) edited[file] = *Find(file);
  for (const Group& group : complete)
    if (slips.empty() || SlipsIn(group, edited, eTexts::Edited).empty())
      for (const std::string& file : group.files) Keep(file, edited.at(file));
  for (const auto& [file, text] : edited)
    if (!IsFile(world.options.content + "/" + file))
      slips.push_back({{.file = file, .line = 1, .problem = "there is no such file"}, text, true});
  for (const auto& [file, text] : edited)  // The same mistake may come again after it was mended.
    if (std::ranges::none_of(slips, [&file](const Refused& each) { return each.slip.file == file; })) refused.erase(file);
  for (const Refused& each : slips) Tell(each);
}

// The files that have to stay as they were. Each may be in several groups, and then holds back the others there, too.
std::set<std::string> GoodFiles::FindHeld(const std::vector<Group>& groups, const Texts& edited) {
  std::set<std::string> held;
  Texts texts = edited;
  for (bool hasGrown = true; hasGrown;) {
    hasGrown = false;
    for (const Group& group : groups) {
      // A group that was never good has nothing to go back to.
      if (SlipsIn(group, texts, eTexts::Edited).empty() || !IsGood(group)) continue;
      for (const std::string& file : group.files) {
        texts[file] = *Find(file);
        hasGrown |= held.insert(file).second;
      }
    }
  }
  return held;
}

void GoodFiles::Keep(const std::string& file, const std::string& text) {
  const std::string* last = Find(file);
  if (last && *last == text) return;
  good[file] = text;
  world.content.KeepCopy(file, text);
}

void GoodFiles::Tell(const Refused& each) {
  const bool isTold = std::exchange(refused[each.slip.file], each.text) == each.text;
  if (isTold) return;
  world.content.Tell(each.slip, each.hasGoodState ? "; the last good state stays" : "; nobody gets it until that is mended");
}

}  // namespace home

// LevelFiles.cpp: reads and writes levels and patterns for all tools, and notices what others have written into the same files.
#include "tools/levelfiles/LevelFiles.h"

#include <cstdlib>
#include <filesystem>
#include <map>

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "framework/core/HandIn.h"
#include "level/config/EditedLevel.h"
#include "level/config/LevelConfigList.h"
#include "level/config/LevelFacts.h"
#include "tools/levelfiles/EditorSettings.h"
#include "tools/levelfiles/LevelList.h"
#include "tools/levelfiles/Snapshots.h"

namespace {
// A file whose level or pattern is being changed, as the tools last read or wrote it.
struct OpenedFile {
  // The exact text, which IsFromOthers compares with the file as it is now.
  std::string text;
  std::string unread;  // Describes what this version can't read, so that a save would lose it. Empty if it can read everything.
};
// The keys are paths as the functions below build them, not resolved ones. The same file under
// another spelling would count as not opened.
std::map<std::string, OpenedFile> opened;  // By their paths.

// The build's folder of assets is a link to the sources. Paths are resolved, so that files are written among the sources.
std::string RealPath(const std::string& path) {
  // With an error code `canonical` doesn't throw. A path that doesn't exist comes back as it was
  // given.
  std::error_code error;
  std::string real = std::filesystem::canonical(path, error).string();
  return error ? path : real;
}

std::string GameFolder() { return RealPath(Resources::Folder() + "Levels/Normal"); }
std::string GamePatterns() { return Resources::Folder() + "Levels/LevelPatterns"; }
std::string FolderOf(const std::string& path) { return std::filesystem::path(path).parent_path().string(); }
std::string FileName(const std::string& path) { return std::filesystem::path(path).filename().string(); }
std::string DamagedPath(const std::string& path) { return path.substr(0, path.rfind('.')) + ".damaged"; }
// "7.txt" gives 6. A name that is no number gives -1.
int IndexOf(const std::string& path) { return int(Text::ToInt(std::filesystem::path(path).stem().string()).value_or(0)) - 1; }

// The file in this folder that a level plays: the one with its own number, or the one that the game's list names for it. In the
// game's folder the list decides.
std::string PlayedIn(const std::string& folder, int levelIndex) {
  // Suppose the list sends level 12 to file 3. The game's folder gives 3.txt, even if 12.txt
  // exists. A chosen folder gives 12.txt if it is there, else 3.txt if that is there. If both are
  // missing, the answer is 12.txt, the level's own number.
  const std::string listed = folder + "/" + LevelConfigList::I->GetLevelPath(levelIndex) + ".txt";
  if (RealPath(folder) == GameFolder()) return listed;
  const std::string own = Text::Format("{0}/{1}.txt", folder, levelIndex + 1);
  const bool isListedOneNeeded = !Files::Exists(own) && Files::Exists(listed);
  return isListedOneNeeded ? listed : own;
}

template <class T>
DesignFile::Content<T> OpenRecord(const std::string& path) {
  std::string bytes;
  DesignFile::Content<T> content = DesignFile::Read<T>(path, &bytes);
  // The old entry goes first. If the file turns out to be damaged, it stays unknown here, and
  // ReasonToAsk gives a reason before it is replaced.
  opened.erase(path);
  if (!content.record) return content;
  std::string unread = DesignFile::NameUnread(bytes, T::StaticType());
  if (!unread.empty()) content.problem = Text::Format("Not all of {0} can be read: {1}", FileName(path), unread);
  // The bytes are moved only now, since NameUnread and the message above still needed what is
  // moved here.
  opened[path] = {std::move(bytes), std::move(unread)};
  return content;
}

template <class T>
std::string WriteRecord(const std::string& path, const T& record) {
  // The version of others must be read before the write below replaces it. If it is damaged, there
  // is nothing to keep as a step.
  const std::optional<T> versionOfOthers = LevelFiles::IsFromOthers(path) ? DesignFile::Read<T>(path).record : std::nullopt;
  const std::optional<std::string> before = Files::Exists(path) ? Files::Read(path) : std::nullopt;
  // Looks at the file as it is now, not at what was noted when it was opened, since others may
  // have added fields in between.
  const bool losesSome = before && !DesignFile::NameUnread(*before, T::StaticType()).empty();
  std::string text = Json::Write(record) + "\n";
  if (!Files::Write(path, text, losesSome ? DamagedPath(path) : "")) return "Could not write " + path;
  // What was written becomes the known text, or the next save would take this one for the work of
  // others. It comes from a record of this version, so nothing in it is unread.
  opened[path] = {std::move(text), ""};
  if (versionOfOthers) Snapshots::Of(path).Keep(*versionOfOthers);
  return "";
}

// A test play reads the designer's files through these functions.
const HandIn files = [] { EditedLevel::source = {&EditorSettings::PlayLevelIndex, &LevelFiles::PathOf, &LevelFiles::ReadPattern}; };
}  // namespace

std::string LevelFiles::Folder() {
  const std::string folder = TypedFolder(EditorSettings::LevelFolder());
  // No chosen folder means the game's own.
  return folder.empty() ? GameFolder() : folder;
}

std::string LevelFiles::TypedFolder(std::string text) {
  const char* home = std::getenv("HOME");
  // Only "~" alone or before a slash is replaced: with HOME as /home/me, "~/a" becomes /home/me/a,
  // while "~a" stays. Without HOME the text stays, too.
  const bool isBelowHome = text == "~" || text.starts_with("~/");
  if (home && isBelowHome) text.replace(0, 1, home);
  while (text.size() > 1 && text.ends_with('/')) text.pop_back();
  // The loop stops at one character, so the root "/" survives.
  return text;
}

std::string LevelFiles::OwnPath(int levelIndex) { return Text::Format("{0}/{1}.txt", Folder(), levelIndex + 1); }
std::string LevelFiles::PathOf(int levelIndex) { return PlayedIn(Folder(), levelIndex); }

// Patterns lie in a folder inside that of the levels, or beside it, as those of the game do.
std::string LevelFiles::PatternFolder() {
  const std::string inside = Folder() + "/LevelPatterns";
  const std::string beside = FolderOf(Folder()) + "/LevelPatterns";
  // The folder inside wins if it exists, and also if neither exists, so new patterns are then made
  // there.
  return Files::IsFolder(inside) || !Files::IsFolder(beside) ? inside : beside;
}
std::string LevelFiles::PatternPath(int id) { return PatternFolder() + "/" + std::to_string(id) + ".txt"; }

// Comparing text is enough, since both paths start from the same Folder().
bool LevelFiles::OwnsFile(int levelIndex) { return PathOf(levelIndex) == OwnPath(levelIndex); }

std::string LevelFiles::DescribeSharedFile(int levelIndex) {
  return Text::Format("Level {0} plays the file of level {1} so far.", levelIndex + 1,
                      LevelConfigList::I->GetLevelPath(levelIndex));
}

// ---- The level or pattern that a tool is changing

DesignFile::Content<LevelConfig> LevelFiles::Open(int levelIndex) {
  opened.clear();
  return OpenRecord<LevelConfig>(PathOf(levelIndex));
}
// Unlike Open, this keeps the other entries, so the level stays known while its patterns are
// opened.
DesignFile::Content<PatternConfig> LevelFiles::OpenPattern(int id) { return OpenRecord<PatternConfig>(PatternPath(id)); }

bool LevelFiles::IsFromOthers(const std::string& path) {
  // A missing file holds nothing that could be lost. One that exists but was never opened here
  // counts as the work of others.
  if (!Files::Exists(path)) return false;
  auto known = opened.find(path);
  return known == opened.end() || Files::Read(path) != known->second.text;
}

std::string LevelFiles::ReasonToAsk(const std::string& path) {
  auto known = opened.find(path);
  // Changes by others come first; unread parts are mentioned only if the file is still as it was
  // opened.
  if (IsFromOthers(path)) {
    const bool wasOpenedHere = known != opened.end();
    const char* what = wasOpenedHere ? "Somebody has changed {0} since you opened it."
                                     : "{0} is there already, and holds something else.";
    return Text::Format(what, FileName(path));
  }
  if (known == opened.end() || known->second.unread.empty()) return "";
  return Text::Format(
      "Not all of {0} can be read, and a save leaves that out ({1}).\nThe file from before stays beside it, as {2}.",
      FileName(path), known->second.unread, FileName(DamagedPath(path)));
}

// The level is written before the list names its file. If the list named a file that is missing, players couldn't play the level.
std::string LevelFiles::Save(const LevelConfig& level, const std::string& path) {
  // A level needs a folder that exists, whereas the Save for patterns makes a missing one.
  if (!Files::IsFolder(FolderOf(path))) return "There is no folder " + FolderOf(path);
  std::string problem = WriteRecord(path, level);
  // Asks which file the level plays now that its own exists. In the game's folder the list may
  // still send level 12 to file 3, and then 12 gets its own entry. In a chosen folder the new file
  // already wins, so the list stays as it is.
  if (problem.empty() && PlayedIn(FolderOf(path), IndexOf(path)) != path) problem = LevelList::Add(IndexOf(path) + 1);
  // Marked as saved only after the file and, where needed, the list were written.
  if (problem.empty()) Snapshots::Of(path).Saved();
  return problem;
}
std::string LevelFiles::Save(const PatternConfig& pattern, const std::string& path) {
  if (!Files::MakeFolder(FolderOf(path))) return "There is no folder " + FolderOf(path);
  std::string problem = WriteRecord(path, pattern);
  if (problem.empty()) Snapshots::Of(path).Saved();
  return problem;
}

// ---- Reading alone

std::optional<LevelConfig> LevelFiles::Read(int levelIndex) { return DesignFile::Read<LevelConfig>(PathOf(levelIndex)).record; }
std::optional<PatternConfig> LevelFiles::ReadPattern(int id) {
  const std::string own = PatternPath(id);
  // Existence decides, not content: a damaged pattern in the designer's folder gives nothing, and
  // the game's pattern doesn't step in for it.
  return Files::Exists(own) ? DesignFile::Read<PatternConfig>(own).record : ReadGamePattern(id);
}
std::optional<PatternConfig> LevelFiles::ReadGamePattern(int id) {
  return DesignFile::Read<PatternConfig>(Text::Format("{0}/{1}.txt", GamePatterns(), id)).record;
}

std::string LevelFiles::Problem(int levelIndex) {
  const DesignFile::Content<LevelConfig> content = DesignFile::Read<LevelConfig>(PathOf(levelIndex));
  if (content.record) return Problem(*content.record);
  // No record and no problem together mean that the file is missing.
  return content.problem.empty() ? "it has no file" : content.problem;
}

std::string LevelFiles::FillPatterns(LevelConfig& level, const PatternReader& read) { return LevelPatterns::FillIn(level, read); }

// The game's bars cover the upper and the lower edge of the screen, so a gun can't be seen there.
static std::string ProblemOfGuns(const LevelConfig& level) {
  constexpr float BARS = 1;  // The height of each, in units of the world.
  // Half the visible size, measured from the middle, less one bar in height. With 5 by 9 seen, a
  // gun at y = 8 still passes, and one at 8.5 is reported.
  const Vec2 seen = LevelFacts::SeenOnPhone(level) - Vec2(0, BARS);
  for (const TowerInfo& gun : level.towerInfos) {
    const Vec3 place = gun.GetPosition();
    if (std::abs(place.x) <= seen.x && std::abs(place.y) <= seen.y) continue;
    return Text::Format(
        "phones don't show its gun at {0:0.0}, {1:0.0}, only what lies between -{2:0.0}, -{3:0.0} and {2:0.0}, {3:0.0}", place.x,
        place.y, seen.x, seen.y);
  }
  return "";
}

// The level is a copy, because FillPatterns writes balls into it. It must come first, so that the
// later checks see those balls. The first problem found is the one returned.
std::string LevelFiles::Problem(LevelConfig level, const PatternReader& read) {
  std::string problem = FillPatterns(level, read);
  if (problem.empty()) problem = level.Problem();
  if (problem.empty()) problem = ProblemOfGuns(level);
  return problem;
}

LevelConfig LevelFiles::New() { return Json::ReadNew<LevelConfig>(Resources::Read("Levels/New", ".txt")); }

// Keeps names such as "12.txt" and drops "notes.txt" and "7.damaged". Sorting numbers instead of
// names puts 2 before 10.
static std::vector<int> NumbersOf(const std::vector<std::string>& files) {
  std::vector<int> ids;
  for (const std::string& name : files)
    if (auto id = Text::ToInt(name.substr(0, name.rfind('.'))); id && name.ends_with(".txt")) ids.push_back(int(*id));
  std::ranges::sort(ids);
  return ids;
}

std::vector<int> LevelFiles::Numbers() { return NumbersOf(Files::List(Folder())); }
std::vector<int> LevelFiles::PatternIds() { return NumbersOf(Files::List(PatternFolder())); }
// These come from the snapshots, not from the folder's list of files, so a pattern that was never
// saved can be among them.
std::vector<int> LevelFiles::LeftPatternIds() { return NumbersOf(Snapshots::LeftIn(PatternFolder())); }

std::vector<PatternConfig> LevelFiles::Patterns() {
  std::vector<int> ids = PatternIds();
  // A number that both folders have is listed once, and ReadPattern then prefers the designer's
  // file.
  for (int id : NumbersOf(Files::List(GamePatterns())))
    if (!std::ranges::count(ids, id)) ids.push_back(id);
  std::ranges::sort(ids);
  std::vector<PatternConfig> patterns;
  for (int id : ids) {
    // A pattern that can't be read stays in the list as an empty one. The number comes from the
    // file's name, whatever the record says.
    patterns.push_back(ReadPattern(id).value_or(PatternConfig()));
    patterns.back().id = id;
  }
  return patterns;
}

// ---- Many levels

LevelFiles::BatchResult LevelFiles::RunBatch(const std::function<std::string()>& work) {
  try {
    // `isWhole` keeps its default of true. After an exception the levels replaced so far stay
    // changed; nothing is rolled back.
    return {work()};
  } catch (const std::exception& error) {
    Log::Warning(error.what());
    return {std::string("It ended early: ") + error.what(), false};
  }
}

LevelConfig LevelFiles::Load(const std::string& path) { return DesignFile::Load<LevelConfig>(path); }

bool LevelFiles::Replace(const std::string& path, const LevelConfig& level) {
  std::string replaced;
  LevelConfig before = DesignFile::Load<LevelConfig>(path, &replaced);
  std::string text = Json::Write(level);
  // Both sides are written anew by this version, so other spacing in the file is no change. Since
  // this comes before the check for unread parts, such a file stops the work only if its level
  // really changes.
  if (text == Json::Write(before)) return false;
  if (std::string unread = DesignFile::NameUnread(replaced, LevelConfig::StaticType()); !unread.empty())
    throw std::runtime_error(Text::Format("not all of {0} can be read, and a save would lose it ({1})", path, unread));
  // Has to be asked before the write, after which the file would differ from the opened text in
  // any case.
  const bool isAsOpened = !IsFromOthers(path);
  if (!Files::Write(path, text + "\n")) throw std::runtime_error("Could not write " + path);
  // If the tools knew the file as it was, they now know the new text, and a later save raises no
  // question. If others had changed it, the old entry stays, and so does the reason to ask.
  if (isAsOpened) opened[path] = {text + "\n", ""};
  // Kept only once the write has succeeded, so a failed one leaves no step behind.
  Snapshots::Of(path).Keep(before);
  return true;
}

void LevelFiles::Copy(const std::string& from, const std::string& to) {
  // Copies the text without reading it as a level, so fields that this version doesn't know
  // survive. No step to go back to is kept.
  std::optional<std::string> text = Files::Read(from);
  if (!text) throw std::runtime_error("Could not read " + from);
  if (!Files::Write(to, *text)) throw std::runtime_error("Could not write " + to);
}

std::string LevelFiles::CountInWords(int levels) { return std::to_string(levels) + (levels == 1 ? " level" : " levels"); }

std::vector<int> LevelFiles::OwnIndexesIn(LevelRange range) {
  std::vector<int> levels;
  // The range counts from 1 and includes both ends: 5,7 gives the indexes 4, 5 and 6. Existence is
  // checked as well, because PathOf names the level's own file even if there is none.
  for (int index = range.first - 1; index < range.last; index++)
    if (OwnsFile(index) && Files::Exists(PathOf(index))) levels.push_back(index);
  return levels;
}

int LevelFiles::ChangeEach(LevelRange range, const std::function<void(int levelIndex, LevelConfig& level)>& change) {
  int changed = 0;
  for (int index : OwnIndexesIn(range)) {
    // If a file fails, the exception leaves the loop: earlier levels stay changed, later ones are
    // untouched, and no count is returned.
    LevelConfig level = Load(OwnPath(index));
    change(index, level);
    if (Replace(OwnPath(index), level)) changed++;
  }
  return changed;
}

std::string LevelFiles::ProjectFolder() {
  // Resolves the link first, then goes up two folders: /p/assets/Levels gives /p.
  return std::filesystem::path(RealPath(Resources::Folder() + "Levels")).parent_path().parent_path().string();
}

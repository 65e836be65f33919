/*
 * Reads and writes the level and pattern files that the editor works on, and decides which file a
 * level number stands for. Opening a file records its bytes in `opened`; IsFromOthers compares
 * them with the disk to notice foreign changes, and a successful WriteRecord renews them. A single
 * save reports failure as text, while Load, Replace and Copy throw, and Work turns that into a
 * message. Paths depend on the chosen folder, the level list and what exists on disk, so they are
 * worked out anew on each call.
 */
#include "tools/editor/LevelFiles.h"

#include <filesystem>
#include <map>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/core/HandIn.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/LevelConfigList.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/Snapshots.h"

namespace {
// What the files of all that is being changed held when they were last read or written here.
struct OpenedFile {
  std::string text;
  std::string unread;  // in words: what a save would leave out of it
};
std::map<std::string, OpenedFile> opened;

// Assets are linked into the build: what is written there shall land among the sources.
std::string RealPath(const std::string& path) {
  // With an error code, canonical doesn't throw. It fails for a path that doesn't exist, which
  // then comes back unresolved.
  std::error_code error;
  std::string real = std::filesystem::canonical(path, error).string();
  return error ? path : real;
}

std::string GameFolder() { return RealPath(Resources::Folder() + "Levels/Normal"); }
std::string ListPath() { return RealPath(Resources::Folder() + "Configs/LevelConfigList.json"); }
std::string GamePatterns() { return Resources::Folder() + "Levels/LevelPatterns"; }
std::string FolderOf(const std::string& path) { return std::filesystem::path(path).parent_path().string(); }
std::string FileName(const std::string& path) { return std::filesystem::path(path).filename().string(); }
std::string DamagedPath(const std::string& path) { return path.substr(0, path.rfind('.')) + ".damaged"; }
// "12.txt" gives index 11; a name that is no number gives -1.
int IndexOf(const std::string& path) { return int(Text::ToInt(std::filesystem::path(path).stem().string()).value_or(0)) - 1; }

// What a level plays of those in a folder.
std::string PlayedIn(const std::string& folder, int levelIndex) {
  std::string own = Text::Format("{0}/{1}.txt", folder, levelIndex + 1);
  std::string listed = folder + "/" + LevelConfigList::I->GetLevelPath(levelIndex) + ".txt";
  // In the game's folder the list alone decides: if it names file 5 for level 12, then 5.txt is
  // played even if 12.txt exists. In another folder 12.txt wins if it exists, or if 5.txt doesn't.
  return RealPath(folder) != GameFolder() && (Files::Exists(own) || !Files::Exists(listed)) ? own : listed;
}

// Throws what there is to tell.
template <class T>
T ReadNew(const std::string& path, std::string* bytes = nullptr) {
  std::optional<std::string> text = Files::Read(path);
  T record;
  try {
    // Thrown inside the try, so that the handler below puts the path in front of this reason as
    // well.
    if (!text) throw JsonError("the system refuses it");
    if (!Json::Read(*text, record)) throw JsonError("it is empty");
  } catch (const JsonError& error) {
    throw std::runtime_error(path + " can't be read: " + error.what());
  }
  if (bytes) *bytes = std::move(*text);
  return record;
}

template <class T>
std::optional<T> ReadRecord(const std::string& path, std::string& problem, std::string* bytes = nullptr) {
  // A file that doesn't exist gives no record and an empty problem; one that can't be read gives
  // no record and a text. Callers tell the two cases apart by this.
  problem.clear();
  if (!Files::Exists(path)) return std::nullopt;
  try {
    return ReadNew<T>(path, bytes);
  } catch (const std::exception& error) {
    problem = error.what();
    Log::Warning(problem);
    return std::nullopt;
  }
}
template <class T>
std::optional<T> ReadRecord(const std::string& path) {
  std::string problem;
  return ReadRecord<T>(path, problem);
}

// What a save would leave out of a file, as the fields of a newer game: the first of it with its line. Empty when all can be read.
std::string NameUnread(const std::string& text, const TypeInfo& type) {
  std::vector<std::string> problems = Json::Check(text, type);  // as "12:5: LevelConfig has no field …"
  if (problems.empty()) return "";
  const std::string& first = problems[0];
  // From "12:5: LevelConfig has no field …" this takes line "12" and the words after the first ":
  // ". With three problems the result ends in ", and 2 more".
  std::string line = first.substr(0, first.find(':')), what = first.substr(first.find(": ") + 2);
  what = what.substr(0, what.find(". Is it in "));  // a question for programmers
  std::string more = problems.size() > 1 ? Text::Format(", and {0} more", problems.size() - 1) : "";
  return Text::Format("line {0}: {1}{2}", line, what, more);
}

template <class T>
std::optional<T> OpenRecord(const std::string& path, std::string& problem) {
  std::string bytes;
  std::optional<T> record = ReadRecord<T>(path, problem, &bytes);
  // Forgotten before the result is known: after a failed read, an existing file counts as somebody
  // else's, and IsFromOthers says so.
  opened.erase(path);
  if (!record) return record;
  std::string unread = NameUnread(bytes, T::StaticType());
  // Here a record and a problem come back together, so a caller can't take a problem to mean that
  // nothing was opened.
  if (!unread.empty()) problem = Text::Format("Not all of {0} can be read: {1}", FileName(path), unread);
  opened[path] = {std::move(bytes), std::move(unread)};
  return record;
}

template <class T>
std::string WriteRecord(const std::string& path, const T& record) {
  // The old record and bytes must be read before the write replaces them. Only foreign content
  // goes to the snapshots, and only once the write has succeeded.
  std::optional<T> replaced = LevelFiles::IsFromOthers(path) ? ReadRecord<T>(path) : std::nullopt;
  std::optional<std::string> before = Files::Exists(path) ? Files::Read(path) : std::nullopt;
  bool losesSome = before && !NameUnread(*before, T::StaticType()).empty();
  std::string text = Json::Write(record) + "\n";
  if (!Files::Write(path, text, losesSome ? DamagedPath(path) : "")) return "Could not write " + path;
  opened[path] = {std::move(text), ""};
  if (replaced) Snapshots::Of(path).Keep(*replaced);
  return "";
}

// From now on the game plays the level's own file. Another editor may have listed one since the start.
std::string AddToList(int number) {
  std::string path = ListPath();
  std::vector<LevelSortingInfor> order;
  try {
    // The list is read from disk and not taken from memory, so that entries added by another
    // editor survive this write.
    order = ReadNew<LevelConfigList>(path).levelSortingData;
  } catch (const std::exception& error) {
    return error.what();
  }
  // The search needs the list sorted by levelIndex, and inserting at the place found keeps it so:
  // 3 goes into 1, 2, 5 before the 5. The iterator is assigned again because an insert can move
  // the elements.
  auto entry = std::ranges::lower_bound(order, number, {}, &LevelSortingInfor::levelIndex);
  if (entry == order.end() || entry->levelIndex != number) entry = order.insert(entry, LevelSortingInfor());
  entry->levelIndex = entry->levelConfigIndex = number;
  // As make_levels.py writes it.
  std::string text = "{\n  \"levelSortingData\": [\n";
  // Two entries share a line: the first is indented and ends in a comma, the second ends in a
  // comma and a line break. The last one gets no comma, which JSON would refuse.
  for (size_t i = 0; i < order.size(); i++)
    text += std::string(i % 2 ? " " : "    ") + "{\"levelIndex\": " + std::to_string(order[i].levelIndex) +
            ", \"levelConfigIndex\": " + std::to_string(order[i].levelConfigIndex) + "}" +
            (i + 1 == order.size() ? "\n"
             : i % 2               ? ",\n"
                                   : ",");
  if (!Files::Write(path, text + "  ]\n}\n")) return "Could not write " + path;
  // Memory follows only after the write, so a failure leaves the list that the game uses as it
  // was.
  LevelConfigList::I->levelSortingData = std::move(order);
  return "";
}

// A test play reads them, too.
const HandIn files = [] { EditedLevel::source = {&LevelEditorUI::PlayLevelIndex, &LevelFiles::PathOf, &LevelFiles::ReadPattern}; };
}  // namespace

std::string LevelFiles::Folder() {
  // Slashes at the end are cut because paths are compared as text, as in OwnsFile; a lone "/"
  // stays. An empty setting means the game's own folder.
  std::string folder = LevelEditorUI::LevelFolder();
  while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
  return folder.empty() ? GameFolder() : folder;
}

std::string LevelFiles::OwnPath(int levelIndex) { return Text::Format("{0}/{1}.txt", Folder(), levelIndex + 1); }
std::string LevelFiles::PathOf(int levelIndex) { return PlayedIn(Folder(), levelIndex); }

std::string LevelFiles::PatternFolder() {
  std::string folder = Folder(), own = folder + "/LevelPatterns", beside = FolderOf(folder) + "/LevelPatterns";
  // The folder beside is taken only if it exists and the one inside doesn't. If neither exists,
  // the one inside is named, and saving a pattern creates it.
  return Files::IsFolder(own) || !Files::IsFolder(beside) ? own : beside;
}
std::string LevelFiles::PatternPath(int id) { return PatternFolder() + "/" + std::to_string(id) + ".txt"; }

bool LevelFiles::OwnsFile(int levelIndex) { return PathOf(levelIndex) == OwnPath(levelIndex); }

std::string LevelFiles::WhoseFile(int levelIndex) {
  return Text::Format("Level {0} plays the file of level {1} so far.", levelIndex + 1,
                      LevelConfigList::I->GetLevelPath(levelIndex));
}

void LevelFiles::ReadList() {
  // If the list is missing or can't be read, the one in memory stays.
  if (std::optional<LevelConfigList> list = ReadRecord<LevelConfigList>(ListPath()))
    LevelConfigList::I->levelSortingData = std::move(list->levelSortingData);
}

// ---- One that is changed

// There is only one at a time: what was known of the level before counts no longer.
std::optional<LevelConfig> LevelFiles::Open(int levelIndex, std::string& problem) {
  // This drops the patterns' entries too: their files count as foreign until they are opened
  // again.
  opened.clear();
  return OpenRecord<LevelConfig>(PathOf(levelIndex), problem);
}
std::optional<PatternConfig> LevelFiles::OpenPattern(int id, std::string& problem) {
  return OpenRecord<PatternConfig>(PatternPath(id), problem);
}

bool LevelFiles::IsFromOthers(const std::string& path) {
  if (!Files::Exists(path)) return false;
  auto known = opened.find(path);
  // The whole text is compared, so a change of spacing counts as well. A file that can't be read
  // now has no text and counts as changed.
  return known == opened.end() || Files::Read(path) != known->second.text;
}

std::string LevelFiles::Doubt(const std::string& path) {
  auto known = opened.find(path);
  if (IsFromOthers(path)) {
    const char* what = known != opened.end() ? "Somebody has changed {0} since you opened it."
                                             : "{0} is there already, and holds something else.";
    return Text::Format(what, FileName(path));
  }
  // An empty answer means that a save needs no question.
  if (known == opened.end() || known->second.unread.empty()) return "";
  return Text::Format(
      "Not all of {0} can be read, and a save leaves that out ({1}).\nThe file from before stays beside it, as {2}.",
      FileName(path), known->second.unread, FileName(DamagedPath(path)));
}

// The list comes last: one that names a missing file would take the level from players.
std::string LevelFiles::Save(const LevelConfig& level, const std::string& path) {
  if (!Files::IsFolder(FolderOf(path))) return "There is no folder " + FolderOf(path);
  std::string problem = WriteRecord(path, level);
  // Outside the game's folder the file just written exists, so PlayedIn finds it and the list
  // stays untouched. In the game's folder a level that played another one's file gets its own
  // entry here.
  if (problem.empty() && PlayedIn(FolderOf(path), IndexOf(path)) != path) problem = AddToList(IndexOf(path) + 1);
  if (problem.empty()) Snapshots::Of(path).Saved();
  return problem;
}
std::string LevelFiles::Save(const PatternConfig& pattern, const std::string& path) {
  // Unlike a level's folder, which must exist already, the one for patterns is made when needed.
  if (!Files::MakeFolder(FolderOf(path))) return "There is no folder " + FolderOf(path);
  std::string problem = WriteRecord(path, pattern);
  if (problem.empty()) Snapshots::Of(path).Saved();
  return problem;
}

// ---- Others

std::optional<LevelConfig> LevelFiles::Read(int levelIndex) { return ReadRecord<LevelConfig>(PathOf(levelIndex)); }
std::optional<PatternConfig> LevelFiles::ReadPattern(int id) {
  // A pattern in the chosen folder hides the game's pattern with the same id.
  std::string own = PatternPath(id);
  return ReadRecord<PatternConfig>(Files::Exists(own) ? own : Text::Format("{0}/{1}.txt", GamePatterns(), id));
}

std::string LevelFiles::Problem(int levelIndex) {
  std::string problem;
  std::optional<LevelConfig> level = ReadRecord<LevelConfig>(PathOf(levelIndex), problem);
  return level ? Problem(*level) : problem.empty() ? "it has no file" : problem;
}

// Patterns lie in files of their own, which the record knows nothing of: without their balls a path stays empty.
std::string LevelFiles::Problem(const LevelConfig& level) {
  if (std::string problem = level.Problem(); !problem.empty()) return problem;
  for (size_t i = 0; i < level.pathInfos.size(); i++)
    for (const PattenInfoItem& item : level.pathInfos[i].patternInfo.patternIds) {
      // Entries without weight, or with balls of their own, need no pattern file.
      if (item.weight <= 0 || !item.fixedBalls.empty()) continue;
      std::optional<PatternConfig> pattern = ReadPattern(item.patternId);
      if (pattern && !pattern->ballList.empty()) continue;
      return Text::Format("path {0} takes pattern {1}, which {2}", i + 1, item.patternId,
                          pattern ? "has no balls" : "is missing or can't be read");
    }
  return "";
}

LevelConfig LevelFiles::New() { return Json::ReadNew<LevelConfig>(Resources::Read("Levels/New", ".txt")); }

// Takes "7.txt" as 7 and skips "7.damaged" and "notes.txt". Sorting by number puts 9 before 10.
static std::vector<int> PatternIdsOf(const std::vector<std::string>& files) {
  std::vector<int> ids;
  for (const std::string& name : files)
    if (auto id = Text::ToInt(name.substr(0, name.rfind('.'))); id && name.ends_with(".txt")) ids.push_back(int(*id));
  std::ranges::sort(ids);
  return ids;
}

std::vector<int> LevelFiles::PatternIds() { return PatternIdsOf(Files::List(PatternFolder())); }
std::vector<int> LevelFiles::LeftPatternIds() { return PatternIdsOf(Snapshots::LeftIn(PatternFolder())); }

std::vector<PatternConfig> LevelFiles::Patterns() {
  std::vector<int> ids = PatternIds();
  for (int id : PatternIdsOf(Files::List(GamePatterns())))
    if (!std::ranges::count(ids, id)) ids.push_back(id);
  std::ranges::sort(ids);
  std::vector<PatternConfig> patterns;
  for (int id : ids) {
    // A pattern that can't be read stays in the result as a default one. The id is taken from the
    // file's name, whatever the record says.
    patterns.push_back(ReadPattern(id).value_or(PatternConfig()));
    patterns.back().id = id;
  }
  return patterns;
}

// ---- Many levels

LevelFiles::Done LevelFiles::Work(const std::function<std::string()>& work) {
  try {
    return {work()};
  } catch (const std::exception& error) {
    Log::Warning(error.what());
    // Files written before the exception stay written; nothing is rolled back.
    return {std::string("It ended early: ") + error.what(), false};
  }
}

LevelConfig LevelFiles::Load(const std::string& path) { return ReadNew<LevelConfig>(path); }

bool LevelFiles::Replace(const std::string& path, const LevelConfig& level) {
  std::string replaced;
  LevelConfig before = ReadNew<LevelConfig>(path, &replaced);
  std::string text = Json::Write(level);
  // Both sides are compared as this program writes them, so a file that differs only in layout is
  // left untouched.
  if (text == Json::Write(before)) return false;
  if (std::string unread = NameUnread(replaced, LevelConfig::StaticType()); !unread.empty())
    throw std::runtime_error(Text::Format("not all of {0} can be read, and a save would lose it ({1})", path, unread));
  // Asked before the write, which would change the answer. If the file was as the editor knew it,
  // the record is renewed, so that this write doesn't pass for somebody else's; otherwise the
  // earlier difference stays noticeable.
  bool wasOpened = !IsFromOthers(path);
  if (!Files::Write(path, text + "\n")) throw std::runtime_error("Could not write " + path);
  if (wasOpened) opened[path] = {text + "\n", ""};
  Snapshots::Of(path).Keep(before);
  return true;
}

void LevelFiles::Copy(const std::string& from, const std::string& to) {
  std::optional<std::string> text = Files::Read(from);
  if (!text) throw std::runtime_error("Could not read " + from);
  if (!Files::Write(to, *text)) throw std::runtime_error("Could not write " + to);
}

std::string LevelFiles::Counted(int levels) { return std::to_string(levels) + (levels == 1 ? " level" : " levels"); }

static constexpr Int2 ALL_LEVELS = {1, 300};

std::optional<Int2> LevelFiles::Range(const std::string& typed) {
  if (Text::Trim(typed).empty()) return ALL_LEVELS;
  std::vector<std::string> parts = Text::Split(typed, ',');
  // "5,7" gives 5 to 7, and "5" alone gives 5 to 300. "400" alone is refused, since its end would
  // lie before its start.
  auto first = Text::ToInt(Text::Trim(parts[0])), last = parts.size() > 1 ? Text::ToInt(Text::Trim(parts[1])) : ALL_LEVELS.y;
  if (parts.size() <= 2 && first && last && *first > 0 && *last >= *first && *last <= 10000) return Int2{int(*first), int(*last)};
  Log::Warning("\"" + typed + "\" is no range of levels");
  return std::nullopt;
}

std::string LevelFiles::Named(Int2 range) {
  return range == ALL_LEVELS ? "all levels up to " + std::to_string(range.y) : Text::Format("levels {0} to {1}", range.x, range.y);
}

std::vector<int> LevelFiles::In(Int2 range) {
  std::vector<int> levels;
  // Ranges count from 1 and indices from 0: 5 to 7 visits 4, 5 and 6. Levels that play another
  // one's file are skipped, so that no file is handled under a second number.
  for (int index = range.x - 1; index < range.y; index++)
    if (OwnsFile(index) && Files::Exists(PathOf(index))) levels.push_back(index);
  return levels;
}

std::string LevelFiles::ProjectFolder() {
  // The link is resolved before going up two folders; otherwise the parents would be those of the
  // build.
  return std::filesystem::path(RealPath(Resources::Folder() + "Levels")).parent_path().parent_path().string();
}

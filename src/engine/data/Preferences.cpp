// All preferences are in memory, and in the file "preferences" of the data folder. Its last version is kept as "_preferences".
//
// The file has a line for each preference: its type (i, f or t), key and value, with tabs between. The last line counts the
// others and holds a checksum, so that a damaged file is noticed.
#include "engine/data/Preferences.h"

#include <algorithm>
#include <map>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/PreferencesCopy.h"

namespace {
constexpr char INT = 'i', FLOAT = 'f', TEXT = 't';
struct Entry {
  char type;
  std::string value;
};
std::map<std::string, Entry> entries;  // by key
bool areRead = false;
bool haveChanged = false;  // since they were last written, or handed over for that
bool isWriting = false;    // on another thread
int lastWrite = 0;         // counts the writes; only the answer to the last one tells whether all is on the disk

std::string FilePath() { return Files::DataFolder() + "preferences"; }
std::string BackupPath() { return Files::DataFolder() + "_preferences"; }

// ---- The file's lines

// Line breaks, tabs and backslashes would end a line or a part of it.
std::string WithEscapes(std::string_view text) {
  std::string escaped;
  for (char c : text) {
    if (c == '\n') escaped += "\\n";
    else if (c == '\t') escaped += "\\t";
    else if (c == '\\') escaped += "\\\\";
    else escaped += c;
  }
  return escaped;
}

std::string WithoutEscapes(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); i++) {
    const bool isEscape = text[i] == '\\' && i + 1 < text.size();
    if (!isEscape) {
      plain += text[i];
      continue;
    }
    i++;
    if (text[i] == 'n') plain += '\n';
    else if (text[i] == 't') plain += '\t';
    else plain += text[i];
  }
  return plain;
}

std::string LineOf(const std::string& key, const Entry& entry) {
  return std::string(1, entry.type) + "\t" + WithEscapes(key) + "\t" + WithEscapes(entry.value) + "\n";
}

// Gives false when this is no such line.
bool ReadLine(const std::string& line) {
  const std::vector<std::string> parts = Text::Split(line, '\t');
  if (parts.size() != 3 || parts[0].size() != 1) return false;
  entries[WithoutEscapes(parts[1])] = {parts[0][0], WithoutEscapes(parts[2])};
  return true;
}

std::string LastLine(std::string_view linesBefore, size_t count) {
  return "end " + std::to_string(count) + " " + std::to_string(Encoding::Sum(linesBefore)) + "\n";
}
std::string LastLineWithoutSum(size_t count) { return "end " + std::to_string(count) + "\n"; }  // in older files

// Gives false when the file is damaged.
bool ReadAllLines(const std::string& text) {
  const std::vector<std::string> lines = Text::Split(text, '\n');  // the last part is empty, behind the last line break
  if (lines.size() < 2) return false;
  const size_t count = lines.size() - 2;
  const size_t startOfLast = text.size() - lines[count].size() - 1;
  const std::string last = text.substr(startOfLast);
  const bool isWhole = last == LastLine(text.substr(0, startOfLast), count) || last == LastLineWithoutSum(count);
  return isWhole && std::all_of(lines.begin(), lines.end() - 2, &ReadLine);
}

// ---- What is in memory

// Reads the file when the preferences are first needed. If it is damaged, its last version takes its place.
std::map<std::string, Entry>& Entries() {
  if (areRead) return entries;
  areRead = true;
  static struct AtEndOfProgram {
    ~AtEndOfProgram() { Preferences::Flush(); }
  } atEndOfProgram;
  for (const std::string& path : {FilePath(), BackupPath()}) {
    const std::optional<std::string> text = Files::ReadOrEnd(path);
    if (!text) continue;
    if (ReadAllLines(*text)) break;
    entries.clear();
    Log::Error("the preferences are damaged: \"" + path + "\" is kept as \"" + path + ".damaged\"");
    Files::Rename(path, path + ".damaged");
  }
  return entries;
}

void SetEntry(const std::string& key, char type, std::string value) {
  Entry& entry = Entries()[key];
  if (entry.type == type && entry.value == value) return;
  entry = {type, std::move(value)};
  haveChanged = true;
}

// Null when the key was never set, or with another type.
const Entry* FindEntry(const std::string& key, char type) {
  const auto found = Entries().find(key);
  const bool isThere = found != Entries().end() && found->second.type == type;
  return isThere ? &found->second : nullptr;
}

std::string AllLines() {
  std::string text;
  for (const auto& [key, entry] : Entries()) text += LineOf(key, entry);
  return text + LastLine(text, entries.size());
}

// ---- When changes are written

double nextTry = 0;  // Clock::RealTime
bool hasLastTryWorked = true;
void NoteTry(bool written) {
  constexpr double SECONDS_BETWEEN_WRITES = 1;      // a slider that is dragged must not write in every frame
  constexpr double SECONDS_AFTER_A_FAILURE = 30;    // a full disk won't have room so soon
  hasLastTryWorked = written;
  nextTry = Clock::RealTime() + (written ? SECONDS_BETWEEN_WRITES : SECONDS_AFTER_A_FAILURE);
}

void WriteChanges() {
  if (!haveChanged) return;
  // A game that the player has left may never come back, so its changes don't wait.
  const bool isUrgent = Engine::Left() && hasLastTryWorked;
  if (Clock::RealTime() < nextTry && !isUrgent) return;
  if (Engine::Left()) NoteTry(Preferences::Flush());
  else if (!isWriting) Preferences::FlushSoon();
}
Engine::Step writeChanges(ePhase::Destroy, &WriteChanges);
}  // namespace

void Preferences::FlushSoon() {
  if (!haveChanged) return;
  if (Engine::Left()) {
    Flush();
    return;
  }
  haveChanged = false;
  isWriting = true;
  lastWrite++;
  const auto done = [write = lastWrite](bool written) {
    if (write != lastWrite) return;
    isWriting = false;
    if (!written) haveChanged = true;
    NoteTry(written);
  };
  Files::WriteSoon(FilePath(), AllLines(), done, BackupPath());
}

bool Preferences::Flush() {
  if (isWriting) {
    isWriting = false;
    const bool written = Files::Finish(FilePath());
    if (!written) haveChanged = true;
  }
  if (!haveChanged) return true;
  lastWrite++;
  haveChanged = !Files::Write(FilePath(), AllLines(), BackupPath());
  return !haveChanged;
}

void Preferences::Reload() {
  entries.clear();
  areRead = false;
  haveChanged = false;
  isWriting = false;
  lastWrite++;
}

// ---- Single preferences

int Preferences::GetInt(const std::string& key, int missing) {
  const Entry* entry = FindEntry(key, INT);
  return entry ? int(Text::ToInt(entry->value).value_or(missing)) : missing;
}
float Preferences::GetFloat(const std::string& key, float missing) {
  const Entry* entry = FindEntry(key, FLOAT);
  return entry ? float(Text::ToFloat(entry->value).value_or(missing)) : missing;
}
std::string Preferences::GetText(const std::string& key, const std::string& missing) {
  const Entry* entry = FindEntry(key, TEXT);
  return entry ? entry->value : missing;
}
void Preferences::SetInt(const std::string& key, int value) { SetEntry(key, INT, std::to_string(value)); }
void Preferences::SetFloat(const std::string& key, float value) { SetEntry(key, FLOAT, Text::Number(value)); }
void Preferences::SetText(const std::string& key, const std::string& value) { SetEntry(key, TEXT, value); }
bool Preferences::Has(const std::string& key) { return Entries().contains(key); }
void Preferences::Delete(const std::string& key) {
  if (Entries().erase(key) > 0) haveChanged = true;
}
void Preferences::DeleteAll() {
  if (!Entries().empty()) haveChanged = true;
  entries.clear();
}

// ---- Copies of a part (PreferencesCopy.h)

static bool IsNamed(const std::vector<std::string>& names, const std::string& key) {
  return std::ranges::any_of(names, [&](const std::string& name) {
    const bool isBeginning = name.ends_with('_');
    return isBeginning ? key.starts_with(name) : key == name;
  });
}

std::string Preferences::Copy(const std::vector<std::string>& names) {
  std::string copy;
  for (const auto& [key, entry] : Entries())
    if (IsNamed(names, key)) copy += LineOf(key, entry);
  return copy;
}

void Preferences::Replace(const std::vector<std::string>& names, const std::string& copy) {
  std::erase_if(Entries(), [&](const auto& keyAndEntry) { return IsNamed(names, keyAndEntry.first); });
  for (const std::string& line : Text::Split(copy, '\n')) ReadLine(line);
  haveChanged = true;
}

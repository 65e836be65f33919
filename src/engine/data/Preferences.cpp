#include "engine/data/Preferences.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Files.h"
#include "engine/data/PreferencesCopy.h"

// One line an entry: kind (i, f or t), key and value; line ends, tabs and backslashes in texts are marked. The last line
// says how many there are and sums up the text, so that damage is noticed. The file before is kept as a backup.
namespace {
struct Entry {
  char kind;
  std::string value;
};
std::map<std::string, Entry> entries;
bool loaded = false, changed = false;
bool writing = false;  // on another thread
int writes = 0;        // so far: the last one tells whether all is written

std::string Path() { return Files::DataFolder() + "preferences"; }
std::string Backup() { return Files::DataFolder() + "_preferences"; }

std::string Marked(std::string_view text) {
  std::string marked;
  for (char c : text) {
    if (c == '\n') marked += "\\n";
    else if (c == '\t') marked += "\\t";
    else if (c == '\\') marked += "\\\\";
    else marked += c;
  }
  return marked;
}

std::string Unmarked(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); i++) {
    if (text[i] != '\\' || i + 1 == text.size()) plain += text[i];
    else if (char c = text[++i]; c == 'n') plain += '\n';
    else if (c == 't') plain += '\t';
    else plain += c;
  }
  return plain;
}

std::string Ending(std::string_view lines, size_t count) {
  return "end " + std::to_string(count) + " " + std::to_string(Encoding::Sum(lines)) + "\n";
}

std::string Line(const std::string& key, const Entry& entry) {
  return std::string(1, entry.kind) + "\t" + Marked(key) + "\t" + Marked(entry.value) + "\n";
}

bool ParseLine(const std::string& line) {
  std::vector<std::string> parts = Text::Split(line, '\t');
  if (parts.size() != 3 || parts[0].size() != 1) return false;
  entries[Unmarked(parts[1])] = {parts[0][0], Unmarked(parts[2])};
  return true;
}

bool Parse(const std::string& text) {
  std::vector<std::string> lines = Text::Split(text, '\n');
  if (lines.size() < 2) return false;
  size_t end = text.size() - lines[lines.size() - 2].size() - 1;
  // Older files have no sum.
  if (text.substr(end) != Ending(text.substr(0, end), lines.size() - 2) &&
      text.substr(end) != "end " + std::to_string(lines.size() - 2) + "\n")
    return false;
  return std::all_of(lines.begin(), lines.end() - 2, &ParseLine);
}

std::map<std::string, Entry>& Entries() {
  if (loaded) return entries;
  loaded = true;
  static struct AtEnd {
    ~AtEnd() { Preferences::Flush(); }
  } atEnd;
  for (const std::string& path : {Path(), Backup()}) {
    std::optional<std::string> text = Files::ReadOrEnd(path);
    if (!text) continue;
    if (Parse(*text)) break;
    entries.clear();
    Log::Error("the preferences are damaged: \"" + path + "\" is kept as \"" + path + ".damaged\"");
    Files::Rename(path, path + ".damaged");
  }
  return entries;
}

void Set(const std::string& key, char kind, std::string value) {
  Entry& entry = Entries()[key];
  if (entry.kind == kind && entry.value == value) return;
  entry = {kind, std::move(value)};
  changed = true;
}

const Entry* Find(const std::string& key, char kind) {
  auto found = Entries().find(key);
  return found == Entries().end() || found->second.kind != kind ? nullptr : &found->second;
}

std::string AllText() {
  std::string text;
  for (const auto& [key, entry] : Entries()) text += Line(key, entry);
  return text + Ending(text, entries.size());
}

double nextTry = 0;
bool lastTryWorked = true;
void Tried(bool written) {
  lastTryWorked = written;
  nextTry = Clock::RealTime() + (written ? 1 : 30);
}

// A slider that is dragged must not write at every frame, and a full disk is not tried again at once. But a game that is left may
// never come back.
void FlushChanges() {
  if (!changed || (Clock::RealTime() < nextTry && !(Engine::Left() && lastTryWorked))) return;
  if (Engine::Left()) Tried(Preferences::Flush());
  else if (!writing) Preferences::FlushSoon();
}
Engine::Step flush(ePhase::Destroy, &FlushChanges);
}  // namespace

int Preferences::GetInt(const std::string& key, int missing) {
  const Entry* entry = Find(key, 'i');
  return entry ? int(Text::ToInt(entry->value).value_or(missing)) : missing;
}
float Preferences::GetFloat(const std::string& key, float missing) {
  const Entry* entry = Find(key, 'f');
  return entry ? float(Text::ToFloat(entry->value).value_or(missing)) : missing;
}
std::string Preferences::GetText(const std::string& key, const std::string& missing) {
  const Entry* entry = Find(key, 't');
  return entry ? entry->value : missing;
}
void Preferences::SetInt(const std::string& key, int value) { Set(key, 'i', std::to_string(value)); }
void Preferences::SetFloat(const std::string& key, float value) { Set(key, 'f', Text::Number(value)); }
void Preferences::SetText(const std::string& key, const std::string& value) { Set(key, 't', value); }
bool Preferences::Has(const std::string& key) { return Entries().contains(key); }
void Preferences::Delete(const std::string& key) { changed |= Entries().erase(key) > 0; }
void Preferences::DeleteAll() {
  changed |= !Entries().empty();
  entries.clear();
}

static bool IsNamed(const std::vector<std::string>& names, const std::string& key) {
  return std::any_of(names.begin(), names.end(),
                     [&](const std::string& name) { return name.ends_with('_') ? key.starts_with(name) : key == name; });
}

std::string Preferences::Copy(const std::vector<std::string>& names) {
  std::string copy;
  for (const auto& [key, entry] : Entries())
    if (IsNamed(names, key)) copy += Line(key, entry);
  return copy;
}

void Preferences::Replace(const std::vector<std::string>& names, const std::string& copy) {
  std::erase_if(Entries(), [&](const auto& each) { return IsNamed(names, each.first); });
  for (const std::string& line : Text::Split(copy, '\n')) ParseLine(line);
  changed = true;
}

void Preferences::FlushSoon() {
  if (!changed) return;
  if (Engine::Left()) {
    Flush();
    return;
  }
  changed = false;
  writing = true;
  auto done = [write = ++writes](bool written) {
    if (write != writes) return;
    writing = false;
    changed |= !written;
    Tried(written);
  };
  Files::WriteSoon(Path(), AllText(), done, Backup());
}

// What is on its way needs only to arrive.
bool Preferences::Flush() {
  if (std::exchange(writing, false)) changed |= !Files::Finish(Path());
  if (!changed) return true;
  writes++;
  changed = !Files::Write(Path(), AllText(), Backup());
  return !changed;
}

void Preferences::Reload() {
  entries.clear();
  loaded = changed = writing = false;
  writes++;
}

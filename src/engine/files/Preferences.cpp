// All preferences are in memory, and in the file "preferences" of the data folder. Its last version is kept as
// "_preferences".
#include "engine/files/Preferences.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/AutoSavedFile.h"
#include "engine/files/Files.h"
#include "engine/files/PreferenceText.h"
#include "engine/files/PreferencesCopy.h"

namespace {
AutoSavedFile::Paths FilePaths() { return {Files::DataFolder() + "preferences", Files::DataFolder() + "_preferences"}; }

// If the file is damaged, its last version takes its place.
PreferenceMap ReadPreferences() {
  // The backup is tried only when the main file gives no whole text. If neither does, the map
  // starts empty.
  const AutoSavedFile::Paths paths = FilePaths();
  for (const std::string& path : {paths.file, paths.backup}) {
    const std::string& otherCopy = path == paths.file ? paths.backup : paths.file;
    const std::optional<std::string> text = Files::ReadOrEnd(path, otherCopy);
    if (!text) continue;
    if (std::optional<PreferenceMap> preferences = PreferenceText::ReadFile(*text)) return *preferences;
    Log::Error("the preferences are damaged: \"" + path + "\" is kept as \"" + Files::SetAside(path) + "\"");
  }
  return {};
}

std::optional<PreferenceMap> allPreferences;  // none until they are first needed

PreferenceMap& All() {
  // This object is made in the first call of All. If the globals of this file were ready by then,
  // it is destroyed before them, so Flush can still use them.
  static struct AtEndOfProgram {
    ~AtEndOfProgram() { Preferences::Flush(); }
  } atEndOfProgram;
  if (!allPreferences) allPreferences = ReadPreferences();
  return *allPreferences;
}

// The text is made from the whole map as it is when this function is called, so it holds all
// changes up to then.
AutoSavedFile file(&FilePaths, [] { return PreferenceText::WriteFile(All()); });
Engine::Step writeInTime(ePhase::Destroy, [] { file.WriteInTime(); });

// The type counts in the comparison, too: INT "1" in place of TEXT "1" is a change. Setting an
// equal preference again never gets to OnChange.
void Set(const std::string& key, const Preference& preference) {
  const auto [known, isNew] = All().try_emplace(key, preference);
  if (!isNew && known->second == preference) return;
  known->second = preference;
  file.OnChange();
}

// Null when the key was never set, or with another type.
const std::string* Find(const std::string& key, char type) {
  // The result points into the map, so it holds only until the key is deleted or the map is
  // dropped. The getters copy the value at once.
  const auto found = All().find(key);
  const bool isThere = found != All().end() && found->second.type == type;
  return isThere ? &found->second.value : nullptr;
}
}  // namespace

bool Preferences::Flush() { return file.Write(); }
void Preferences::FlushSoon() { file.WriteSoon(); }

// Changes that weren't written yet are lost with the map. The file is read again in the next call
// of All, not here.
void Preferences::Reload() {
  allPreferences.reset();
  file.Forget();
}

// ---- Single preferences

int Preferences::GetInt(const std::string& key, int missing) {
  // The fallback is also given when the stored text can't be read as a number.
  const std::string* value = Find(key, Preference::INT);
  return value ? int(Text::ToInt(*value).value_or(missing)) : missing;
}
float Preferences::GetFloat(const std::string& key, float missing) {
  const std::string* value = Find(key, Preference::FLOAT);
  return value ? float(Text::ToFloat(*value).value_or(missing)) : missing;
}
std::string Preferences::GetText(const std::string& key, const std::string& missing) {
  const std::string* value = Find(key, Preference::TEXT);
  return value ? *value : missing;
}
void Preferences::SetInt(const std::string& key, int value) { Set(key, {Preference::INT, std::to_string(value)}); }
void Preferences::SetFloat(const std::string& key, float value) { Set(key, {Preference::FLOAT, Text::Number(value)}); }
void Preferences::SetText(const std::string& key, const std::string& value) { Set(key, {Preference::TEXT, value}); }
bool Preferences::Has(const std::string& key) { return All().contains(key); }
void Preferences::Delete(const std::string& key) {
  if (All().erase(key) > 0) file.OnChange();
}
void Preferences::DeleteAll() {
  if (All().empty()) return;
  All().clear();
  file.OnChange();
}

// ---- Copies of a part (PreferencesCopy.h)

static bool IsNamed(const std::vector<std::string>& names, const std::string& key) {
  // With "level*", the keys "level" and "level3" match; with "level", only that key itself. A lone
  // "*" matches every key, and an empty list none.
  return std::ranges::any_of(names, [&](const std::string& name) {
    const bool isBeginning = name.ends_with('*');
    return isBeginning ? key.starts_with(name.substr(0, name.size() - 1)) : key == name;
  });
}

std::string Preferences::Copy(const std::vector<std::string>& names) {
  std::string copy;
  // These lines come without the last line of a file, so AddLines can read them, but ReadFile
  // would refuse them.
  for (const auto& [key, preference] : All())
    if (IsNamed(names, key)) copy += PreferenceText::LineOf(key, preference);
  return copy;
}

void Preferences::Replace(const std::vector<std::string>& names, const std::string& copy) {
  // Erasing first also removes named preferences that the copy lacks. Otherwise the old ones would
  // stay among the new.
  std::erase_if(All(), [&](const auto& keyAndPreference) { return IsNamed(names, keyAndPreference.first); });
  PreferenceText::AddLines(copy, All());
  file.OnChange();
}

/*
 * Turns a map of preferences into lines of text and back. WriteFile joins what LineOf gives and
 * ends with a line made from all of them; ReadFile makes that line anew and compares it before
 * AddLines takes the rest apart. Escaping keeps raw tabs and line breaks out of keys and values,
 * so that the text can be split at them.
 */
#include "engine/files/PreferenceText.h"

#include "engine/core/Text.h"
#include "engine/data/Encoding.h"

// ---- Lines

// Line breaks, tabs and backslashes would end a line or a part of it.
static std::string WithEscapes(std::string_view text) {
  std::string escaped;
  for (char c : text) {
    if (c == '\n') escaped += "\\n";
    else if (c == '\t') escaped += "\\t";
    else if (c == '\\') escaped += "\\\\";
    else escaped += c;
  }
  return escaped;
}

// Takes both characters of a pair at once, so two backslashes and an n become one backslash and an
// n, not a line break. A single backslash at the very end stays.
static std::string WithoutEscapes(std::string_view text) {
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

std::string PreferenceText::LineOf(const std::string& key, const Preference& preference) {
  return std::string(1, preference.type) + "\t" + WithEscapes(key) + "\t" + WithEscapes(preference.value) + "\n";
}

// A bad line is skipped while the good ones still go in, so the map may have changed even when
// this gives false. A key that is there already gets the new value.
bool PreferenceText::AddLines(const std::string& lines, PreferenceMap& preferences) {
  bool areAllGood = true;
  for (const std::string& line : Text::Split(lines, '\n')) {
    if (line.empty()) continue;  // behind the last line break
    const std::vector<std::string> parts = Text::Split(line, '\t');
    const bool isGood = parts.size() == 3 && parts[0].size() == 1;
    if (isGood) preferences[WithoutEscapes(parts[1])] = {parts[0][0], WithoutEscapes(parts[2])};
    else areAllGood = false;
  }
  return areAllGood;
}

// ---- The file

static std::string LastLine(std::string_view linesBefore) {
  const auto count = std::count(linesBefore.begin(), linesBefore.end(), '\n');
  return "end " + std::to_string(count) + " " + std::to_string(Encoding::Sum(linesBefore)) + "\n";
}
// In files of games from before 23 December 2026.
static std::string LastLineWithoutSum(std::string_view linesBefore) {
  return "end " + std::to_string(std::count(linesBefore.begin(), linesBefore.end(), '\n')) + "\n";
}

std::string PreferenceText::WriteFile(const PreferenceMap& preferences) {
  std::string lines;
  for (const auto& [key, preference] : preferences) lines += LineOf(key, preference);
  return lines + LastLine(lines);
}

std::optional<PreferenceMap> PreferenceText::ReadFile(const std::string& text) {
  if (!text.ends_with('\n')) return std::nullopt;
  // The search starts before the final line break and so finds the one that ends the line before.
  // If there is none, the last line is the whole text, as for an empty map.
  const size_t breakBeforeLast = text.size() > 1 ? text.rfind('\n', text.size() - 2) : text.npos;
  const size_t startOfLast = breakBeforeLast == text.npos ? 0 : breakBeforeLast + 1;
  const std::string lines = text.substr(0, startOfLast), last = text.substr(startOfLast);
  const bool isWhole = last == LastLine(lines) || last == LastLineWithoutSum(lines);
  PreferenceMap preferences;
  if (!isWhole || !AddLines(lines, preferences)) return std::nullopt;
  return preferences;
}

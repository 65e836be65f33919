#include "engine/data/Terms.h"

#include "engine/core/Log.h"
#include "engine/core/NumberMarks.h"
#include "engine/core/ReadingOrder.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"

Event<> Terms::OnLanguageChanged;

namespace {
const std::string FOLDER = "Texts/";
const std::string FIRST_LANGUAGE = "en";
std::string language = FIRST_LANGUAGE;
struct Language {
  bool read = false;
  Map<std::string, std::string> texts;
};
std::unordered_map<std::string, Language> languages;

// <code>.json and, for parts of the game with texts of their own, <code>/*.json.
const Map<std::string, std::string>& TextsOf(const std::string& code) {
  Language& found = languages[code];
  if (found.read) return found.texts;
  found.read = true;
  for (const std::string& name : Resources::Names(FOLDER + code, ".json")) {
    if (name != FOLDER + code && !name.starts_with(FOLDER + code + "/")) continue;
    Map<std::string, std::string> texts;
    try {
      Json::Read(Resources::Read(name, ".json"), texts);
    } catch (const JsonError& error) {
      Log::Error(name + ".json:" + error.what());
    }
    for (auto& [term, text] : texts) {
      if (found.texts.Contains(term)) Log::Warning(name + ".json: another file has the term \"" + term + "\" too");
      found.texts.Set(term, std::move(text));
    }
  }
  return found.texts;
}

const std::string* Find(std::string_view term) {
  std::string key(term);
  const std::string* text = TextsOf(language).Find(key);
  return text || language == FIRST_LANGUAGE ? text : TextsOf(FIRST_LANGUAGE).Find(key);
}

// "{[Count]} {[Count|shot|shots]}" has the first word for 1, the second for all else.
std::string_view WordFor(const std::string& count, std::string_view words) {
  size_t end = words.find('|');
  return count == "1" || end == std::string_view::npos ? words.substr(0, end) : words.substr(end + 1);
}

void FileChanged(std::string name, std::string extension) {
  if (!name.starts_with(FOLDER)) return;
  languages.clear();
  Terms::OnLanguageChanged();
}
const bool listening = (Resources::OnFileChanged.Add(&FileChanged), true);
}  // namespace

std::vector<std::string> Terms::Languages() {
  std::vector<std::string> codes;
  for (const std::string& name : Resources::Names(FOLDER, ".json"))
    if (name.find('/', FOLDER.size()) == std::string::npos) codes.push_back(name.substr(FOLDER.size()));
  return codes;
}

const std::string& Terms::Language() { return language; }

bool Terms::SetLanguage(std::string_view code) {
  if (code == language) return true;
  if (!Resources::Exists(FOLDER + std::string(code), ".json")) {
    Log::Warning("there are no texts in the language \"" + std::string(code) + "\"");
    return false;
  }
  language = code;
  const std::string* text = Find("NumberMarks");
  std::vector<char32_t> marks = Text::Characters(text ? *text : "");  // a narrow space takes three bytes
  if (marks.size() != 2) marks = {',', '.'};
  Text::SetNumberMarks(marks[0], marks[1]);
  OnLanguageChanged();
  return true;
}

bool Terms::Has(std::string_view term) { return Find(term) != nullptr; }

std::string Terms::Get(std::string_view term) {
  const std::string* text = Find(term);
  return text ? *text : std::string(term);
}

std::string Terms::Get(std::string_view term, const TermValues& values) { return Insert(Get(term), values); }

std::string Terms::Insert(std::string_view text, const TermValues& values) {
  std::string result;
  while (true) {
    size_t open = text.find("{[");
    size_t close = open == std::string_view::npos ? open : text.find("]}", open);
    if (close == std::string_view::npos) break;
    std::string_view mark = text.substr(open + 2, close - open - 2);
    std::string_view words = mark.substr(std::min(mark.find('|'), mark.size()));
    const std::string* value = values.Find(std::string(mark.substr(0, mark.size() - words.size())));
    result += text.substr(0, open);
    if (!value) result += text.substr(open, close + 2 - open);
    else if (words.empty()) result += ReadingOrder::Apart(*value);
    else result += WordFor(*value, words.substr(1));
    text.remove_prefix(close + 2);
  }
  return result += text;
}

std::vector<std::string> Terms::All() {
  std::vector<std::string> terms;
  for (const auto& [term, text] : TextsOf(language)) terms.push_back(term);
  return terms;
}

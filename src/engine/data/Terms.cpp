#include "engine/data/Terms.h"

#include "engine/core/Log.h"
#include "engine/core/NumberMarks.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/text/ReadingOrder.h"

Event<> Terms::OnLanguageChanged;

namespace {
const std::string FOLDER = "Texts/";
const std::string FALLBACK = "en";  // the language that has all texts
std::string currentLanguage = FALLBACK;

struct LanguageTexts {
  bool isRead = false;
  Map<std::string, std::string> texts;  // by term
};
std::unordered_map<std::string, LanguageTexts> languages;  // by code

void AddTexts(Map<std::string, std::string>& texts, const std::string& file) {
  Map<std::string, std::string> added;
  try {
    Json::Read(Resources::Read(file, ".json"), added);
  } catch (const JsonError& error) {
    Log::Error(file + ".json:" + error.what());
  }
  for (auto& [term, text] : added) {
    if (texts.Contains(term)) Log::Warning(file + ".json: another file has the term \"" + term + "\" too");
    texts.Set(term, std::move(text));
  }
}

// From Texts/<code>.json and Texts/<code>/*.json, which are read when they are first needed.
const Map<std::string, std::string>& TextsOf(const std::string& code) {
  LanguageTexts& language = languages[code];
  if (language.isRead) return language.texts;
  language.isRead = true;
  for (const std::string& file : Resources::Names(FOLDER + code, ".json")) {
    const bool isOfLanguage = file == FOLDER + code || file.starts_with(FOLDER + code + "/");
    if (isOfLanguage) AddTexts(language.texts, file);
  }
  return language.texts;
}

// Null when neither the player's language nor English has a text for it.
const std::string* FindText(std::string_view term) {
  const std::string key(term);
  const std::string* text = TextsOf(currentLanguage).Find(key);
  if (!text && currentLanguage != FALLBACK) text = TextsOf(FALLBACK).Find(key);
  return text;
}

// The right one of the words "shot|shots": the first for 1, the second for all other counts.
std::string_view WordFor(const std::string& count, std::string_view words) {
  const size_t between = words.find('|');
  if (count == "1" || between == words.npos) return words.substr(0, between);
  return words.substr(between + 1);
}

// The term "NumberMarks" holds the marks for thousands and decimals, as in ",.".
void ReadNumberMarks() {
  const std::string* text = FindText("NumberMarks");
  std::vector<char32_t> marks = Text::Characters(text ? *text : "");
  if (marks.size() != 2) marks = {',', '.'};
  Text::SetNumberMarks(marks[0], marks[1]);
}

void ReadChangedTexts(std::string name, std::string extension) {
  if (!name.starts_with(FOLDER)) return;
  languages.clear();
  ReadNumberMarks();
  Terms::OnLanguageChanged();
}
Resources::FileFollower followTexts(&ReadChangedTexts);
}  // namespace

std::vector<std::string> Terms::Languages() {
  std::vector<std::string> codes;
  for (const std::string& file : Resources::Names(FOLDER, ".json")) {
    const std::string code = file.substr(FOLDER.size());
    const bool isInSubfolder = code.find('/') != code.npos;
    if (!isInSubfolder) codes.push_back(code);
  }
  return codes;
}

const std::string& Terms::Language() { return currentLanguage; }

bool Terms::SetLanguage(std::string_view code) {
  if (code == currentLanguage) return true;
  if (!Resources::Exists(FOLDER + std::string(code), ".json")) {
    Log::Warning("there are no texts in the language \"" + std::string(code) + "\"");
    return false;
  }
  currentLanguage = code;
  ReadNumberMarks();
  OnLanguageChanged();
  return true;
}

bool Terms::Has(std::string_view term) { return FindText(term) != nullptr; }

std::string Terms::Get(std::string_view term) {
  const std::string* text = FindText(term);
  return text ? *text : std::string(term);
}

std::string Terms::Get(std::string_view term, const TermValues& values) { return Insert(Get(term), values); }

std::string Terms::Insert(std::string_view text, const TermValues& values) {
  std::string result;
  while (true) {
    const size_t open = text.find("{[");
    const size_t close = open == text.npos ? text.npos : text.find("]}", open);
    if (close == text.npos) break;
    const std::string_view place = text.substr(open, close + 2 - open);  // {[Count|shot|shots]}
    const std::string_view inside = place.substr(2, place.size() - 4);
    const size_t bar = inside.find('|');
    const std::string* value = values.Find(std::string(inside.substr(0, bar)));
    result += text.substr(0, open);
    if (!value) result += place;
    else if (bar != inside.npos) result += WordFor(*value, inside.substr(bar + 1));
    else result += ReadingOrder::Apart(*value);
    text.remove_prefix(close + 2);
  }
  result += text;
  return result;
}

std::vector<std::string> Terms::All() {
  std::vector<std::string> terms;
  for (const auto& [term, text] : TextsOf(currentLanguage)) terms.push_back(term);
  return terms;
}

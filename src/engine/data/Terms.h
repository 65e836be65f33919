// Terms.h: texts by language. A term is a key in assets/Texts/<language>/<folder of src>.json, the file of whoever uses it;
// "en" stands in for what others lack. <language>.json itself makes the language known.
//
//   Terms::Get("Level_Name", {{"LevelView", "12"}})       // "Level {[LevelView]}" in the file
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Map.h"

// Named parameters of a text. They are inserted once and literally: marks inside a value stay as they are.
using TermValues = Map<std::string, std::string>;

namespace Terms {
// Language codes that have a file, sorted.
std::vector<std::string> Languages();
const std::string& Language();
// Texts follow at once. False, with a log line, when there is no such language.
bool SetLanguage(std::string_view code);
extern Event<> OnLanguageChanged;

bool Has(std::string_view term);
// The term itself when it is missing.
std::string Get(std::string_view term);
std::string Get(std::string_view term, const TermValues& values);
// Replaces each {[Name]} that has a value.
std::string Insert(std::string_view text, const TermValues& values);
// All terms of the language, in the file's order.
std::vector<std::string> All();
}  // namespace Terms

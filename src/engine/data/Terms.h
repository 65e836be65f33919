// Terms.h: the texts that players read, in their language. Code and layouts name a text by its key, the term.
//
//   "Level_Name": "Level {[LevelView]}"                     // in assets/Texts/en/….json
//   Terms::Get("Level_Name", {{"LevelView", "12"}})         // "Level 12"
//
// Each folder of src/ has a file of its own in assets/Texts/<language>/. What a language lacks is shown in English.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Map.h"

// The values for the places {[Name]} of a text. A value may hold anything, even such a place: it is not read again.
using TermValues = Map<std::string, std::string>;

namespace Terms {
// The codes of all languages that have texts, such as "en", sorted.
std::vector<std::string> Languages();
const std::string& Language();
// Raises OnLanguageChanged, and all visible texts follow. False, with a line in the log, when there is no such language.
bool SetLanguage(std::string_view code);
extern Event<> OnLanguageChanged;

bool Has(std::string_view term);
// The term itself when there is no text for it.
std::string Get(std::string_view term);
std::string Get(std::string_view term, const TermValues& values);
// Puts values into a text. Places without a value stay as they are. A place can hold two words, of which the value chooses one:
// {[Count|shot|shots]} becomes "shot" if Count is 1, and "shots" otherwise.
std::string Insert(std::string_view text, const TermValues& values);
// All terms of the current language, in the order of the files.
std::vector<std::string> All();
}  // namespace Terms

// TextCheck.cpp: looks at each text, and compares the languages.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // A false alarm of GCC 12 in <regex>.
#include "support/TextCheck.h"

#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "edited/JsonText.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"

using json = nlohmann::json;

namespace {
// Collects the terms of all languages first and compares them afterwards, because a term can only
// be missed once all files are read.
class TextCheck : public FaultFinder {
 public:
  using FaultFinder::FaultFinder;

  void LookAtTexts() {
    std::map<std::string, std::map<std::string, Term>> all;  // by language
    for (const std::string& language : Terms::Languages())
      for (const std::string& name : Resources::Names("Texts/" + language + "/", ".json")) {
        std::string text = Resources::Read(name, ".json"), file = "assets/" + name + ".json";
        // The parser below keeps one value for each key without a word, so doubles have to be
        // found in the text itself.
        for (const auto& [term, line] : home::JsonText(text).doubles)
          Add(file, size_t(line), term + " stands twice; only this one counts");
        // The two flags let a broken file throw, and let comments in it pass.
        const json terms = json::parse(text, nullptr, true, true);
        for (const auto& [term, value] : terms.items()) {
          size_t line = LineOf(text, text.find("\"" + term + "\""));
          // A value that isn't a string counts as empty, and so is reported as having no words.
          std::string words = value.is_string() ? value.get<std::string>() : "";
          if (Text::Trim(words).empty()) Add(file, line, term + " has no words");
          // If the term is there already, emplace leaves the first entry as it is, so `known`
          // names the file that had it first.
          auto [known, isNew] = all[language].emplace(term, Term{file, line, ValuesIn(words)});
          if (!isNew) Add(file, line, term + " stands in " + known->second.file + ", too");
        }
      }
    // Visits each pair of languages in both directions. So a term that one language lacks is
    // reported at the place where another has it.
    for (const auto& [language, terms] : all)
      for (const auto& [term, text] : terms)
        for (const auto& [other, known] : all)
          if (other != language) {
            if (auto same = known.find(term); same != known.end()) LookAtValues(term, text, other, same->second);
            else Add(text.file, text.line, "\"" + other + "\" has no text " + term, true);
          }
  }

 private:
  // Where a term stands, and the names of the values that its words use.
  struct Term {
    std::string file;
    size_t line;
    std::set<std::string> values;
  };
  // "{[Count]} {[Count|shot|shots]}" has the value Count.
  static std::set<std::string> ValuesIn(const std::string& words) {
    // The group ends at the first "|" or "]", so "{[Count|shot|shots]}" gives Count. Compiled
    // once, as it is used for each text.
    static const std::regex VALUE(R"(\{\[([^|\]]*)[^\]]*\]\})");
    std::set<std::string> values;
    for (std::sregex_iterator found(words.begin(), words.end(), VALUE), end; found != end; ++found) values.insert((*found)[1]);
    return values;
  }
  // The game fills in the same values in all languages. If a translation has any other mark, players see the mark itself.
  void LookAtValues(const std::string& term, const Term& text, const std::string& language, const Term& other) {
    // Both sets are sorted, as set_difference needs. With {Num} here and {Count} there, extra is
    // {Num} and missing is {Count}; with {} here, only missing is filled.
    std::vector<std::string> extra, missing;
    std::ranges::set_difference(text.values, other.values, std::back_inserter(extra));
    std::ranges::set_difference(other.values, text.values, std::back_inserter(missing));
    // Values that only this text has are not lost: the call with the languages swapped finds them
    // as missing.
    if (missing.empty()) return;
    std::string wanted = "{[" + missing[0] + "]}";
    Add(text.file, text.line,
        term + (extra.empty()
                    ? " lacks " + wanted + ", which \"" + language + "\" has"
                    : " has {[" + extra[0] + "]}, and in \"" + language + "\" " + wanted + "; only one of them is filled in"),
        extra.empty());
  }
};
}  // namespace

void CheckTexts(std::vector<ContentFault>& faults) {
  TextCheck check(faults);
  check.LookAtTexts();
}

#include "chat/Talk.h"

#include <algorithm>
#include <map>

#include "chat/Moments.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

using json = nlohmann::json;

Lines FindLines(const json& lines, const std::string& mood, int64_t time) {
  Lines fitting;
  for (const json& line : lines) {
    const bool isInMood = line.value("mood", mood) == mood;
    const bool isTime = !line.contains("when") || IsNow(line["when"], time);
    if (isInMood && isTime) fitting.push_back(line);
  }
  return fitting;
}

// ---- Answers

// A text as words between blanks, without capitals, marks and accents: " i cant breathe ". So it is found however people
// write it.
static std::string ToWords(const std::string& text) {
  static const std::map<char32_t, const char*> SPELLED = {{U'ä', "ae"}, {U'ö', "oe"}, {U'ü', "ue"}, {U'ß', "ss"}, {U'?', " ? "},
                                                          {U'\'', ""},  {U'’', ""},   {U'‘', ""},   {U'`', ""},   {U'´', ""}};
  std::string words = " ";
  for (char32_t letter : Text::Characters(PlayerText::ToCompare(text))) {
    auto spelled = SPELLED.find(letter);
    if (spelled != SPELLED.end()) words += spelled->second;
    else Text::Append(words, Text::IsLetter(letter) || Text::IsDigit(letter) ? letter : U' ');
  }
  words += ' ';
  auto areBlanks = [](char one, char next) { return one == ' ' && next == ' '; };
  words.erase(std::unique(words.begin(), words.end(), areBlanks), words.end());
  return words;
}

// Whether one of the answer's phrases stands in a player's words. Those that belong to ordinary talk, which the answer lists
// as `but`, don't count.
static bool Fits(const json& answer, std::string words) {
  const json phrases = answer.value("to", json::array());
  if (phrases.empty()) return true;
  const bool isAlways = answer.value("always", false);
  if (isAlways && !words.ends_with("? ")) words += "? ";  // people in a hurry leave the question mark out
  for (const json& ordinary : answer.value("but", json::array())) words = Text::Replace(words, ToWords(ordinary), " / ");
  return std::ranges::any_of(phrases, [&](const json& phrase) { return words.find(ToWords(phrase)) != words.npos; });
}

Lines FindAnswers(const json& answers, const std::string& text) {
  const std::string words = ToWords(text);
  auto first = std::ranges::find_if(answers, [&](const json& answer) { return Fits(answer, words); });
  if (first == answers.end()) return {};
  const json phrases = first->value("to", json::array());
  Lines fitting;
  for (auto answer = first; answer != answers.end(); ++answer)
    if (answer->value("to", json::array()) == phrases) fitting.push_back(*answer);
  return fitting;
}

// ---- Messages

static std::string WithName(std::string text, const std::string& name) {
  const std::string placeholder = "{name}";
  const size_t place = text.find(placeholder);
  if (place != text.npos) text.replace(place, placeholder.size(), name);
  return text;
}

json ToBody(const json& line, const std::string& name) {
  json body = {{"msg", WithName(line.at("text"), name)}};
  for (const auto& [key, text] : line.items()) {
    const bool isTranslation = key.size() == 2 && key != "to" && text.is_string();
    if (isTranslation) body["translated"][key] = WithName(text, name);
  }
  return body;
}

}  // namespace home

/*
 * Turns the text of one script line into words, and single words into a number, a number of
 * seconds, a finger number or a place. TimeSpan reads its digits with Number, and Point leaves
 * what isn't a pair of numbers to Bed.
 */
#include "support/ScriptLine.h"

#include <sstream>

#include "engine/core/Text.h"
#include "support/Bed.h"

ScriptLine::Words ScriptLine::Split(const std::string& text) {
  Words words;
  std::istringstream stream(text);
  for (std::string word; stream >> word; words.push_back(word)) {
    // A quoted word may hold spaces: for "Buy it" the stream first gives the part up to the space,
    // and getline adds the rest up to the closing quote.
    if (word[0] != '"') continue;
    for (std::string more; (word.size() == 1 || word.back() != '"') && std::getline(stream, more, '"');) word += more + '"';
    word = word.substr(1, word.size() - 2);
  }
  return words;
}

double ScriptLine::Number(const std::string& text) {
  auto number = Text::ToFloat(Text::Replace(text, ",", ""));
  if (!number) throw BedError("\"" + text + "\" is no number");
  return *number;
}

double ScriptLine::TimeSpan(const std::string& text) {
  static const Map<char, double> units = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
  const double* unit = text.empty() ? nullptr : units.Find(text.back());
  if (!unit) throw BedError("\"" + text + "\" is no time: write +90s, +5m, +2h or +1d");
  // "+1d" gives 1 * 86400, and "-90m" gives -90 * 60 = -5400.
  return Number(text.substr(text[0] == '+', text.size() - 1 - (text[0] == '+'))) * *unit;
}

int ScriptLine::MouseButton(const std::string& name) {
  if (name != "right" && name != "middle") throw BedError("the mouse has a right and a middle button, not \"" + name + "\"");
  return name == "right" ? -1 : -2;
}

Vec2 ScriptLine::Point(const std::string& text, Vec2 before) {
  Vec2 point;
  if (text[0] == '+') return before + Point(text.substr(1));
  // Without a comma the text counts as a widget's path, even if it could be read as a point.
  return FromText(text, point) && text.find(',') != std::string::npos ? point : Bed::PlaceOf(text);
}

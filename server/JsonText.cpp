#include "JsonText.h"

#include <cctype>
#include <cstdint>

namespace home {

namespace {
struct Slip {
  int line;
  std::string text;
};

class Scanner {
 public:
  Scanner(const std::string& text, JsonText& found) : text(text), found(found) {}

  void Run() {
    if (text.starts_with("\xef\xbb\xbf")) at = 3;  // some editors begin with this mark
    Value("");
    if (Next()) Fail(line, "what begins with " + Here() + " stands behind the end; a bracket is closed too early");
  }

 private:
  [[noreturn]] static void Fail(int line, const std::string& text) { throw Slip{line, text}; }
  // The next letters, as they stand there.
  std::string Here() const { return text.substr(at, std::min<size_t>(text.find_first_of("\r\n", at) - at, 16)); }

  // To what counts; 0 at the end.
  char Next() {
    for (; at < text.size(); at++) {
      if (text[at] == '\n') line++;
      if (::isspace(uint8_t(text[at]))) continue;
      bool isLong = text.compare(at, 2, "/*") == 0;
      if (!isLong && text.compare(at, 2, "//") != 0) return text[at];
      size_t end = std::min(text.find(isLong ? "*/" : "\n", at + 2), text.size());
      for (; at < end; at++) line += text[at] == '\n';
      if (isLong) at++;
      else at--;  // the line's end is still to be counted
    }
    return 0;
  }

  std::string Quoted() {
    size_t first = ++at;
    for (; at < text.size() && text[at] != '"' && text[at] != '\n'; at++) at += text[at] == '\\';
    if (at >= text.size() || text[at] != '"') Fail(line, "a quote is missing in this line");
    return text.substr(first, at++ - first);
  }

  std::string Word() {
    size_t first = at;
    at = std::min(text.find_first_of(" \t\r\n,:{}[]\"", at), text.size());
    return text.substr(first, at - first);
  }

  void Value(const std::string& way) {
    char first = Next();
    if (first == '{' || first == '[') return Group(way, first);
    if (first == '"') return void(Quoted());
    std::string here = Here(), word = Word();
    if (word.empty()) Fail(line, first ? "a value is missing before " + here : "the file ends too early");
    bool isNumber = word.find_first_not_of("+-.0123456789eE") == word.npos && word.find_first_of("0123456789") != word.npos;
    if (!isNumber && word != "true" && word != "false" && word != "null")
      Fail(line, word + " is no number, and neither true nor false; a text stands in double quotes");
  }

  void Group(const std::string& way, char open) {
    char close = open == '{' ? '}' : ']';
    int begun = line, last = line;  // where it begins, and where its last value or comma stands
    bool hasComma = false;
    at++;
    for (int count = 0;; count++) {
      char next = Next();
      if (next == close && !hasComma) return void(at++);
      if (next == close) Fail(last, std::string("there is a comma too many before the ") + close);
      if (next == '}' || next == ']')
        Fail(line, std::string("there is a ") + next + " too many, or a " + close + " is missing for the " + open + " of line " +
                       std::to_string(begun));
      if (next == 0 || (open == '{' && (next == '{' || next == '[')))
        Fail(last, std::string("a ") + close + " is missing for the " + open + " of line " + std::to_string(begun));
      if (next == ',') Fail(line, "there is a comma too many");
      if (next == ';') Fail(line, "a comma is needed in place of the semicolon");
      if (count > 0 && !hasComma)
        Fail(last, line > last ? "a comma is missing at the end of this line"
                               : std::string("a comma") + (next == '"' ? "" : " or a quote") + " is missing before " + Here());
      std::string name = std::to_string(count);
      int start = line;
      if (open == '{') {
        if (count > 0 && ::isdigit(uint8_t(next))) Fail(line, "a decimal has a point, not a comma: before " + Word());
        if (next != '"') Fail(line, "the name " + Word() + " needs double quotes");
        name = Quoted();
        if (Next() != ':') Fail(start, "a colon is missing behind \"" + name + "\"");
        at++;
      }
      std::string entry = way.empty() ? name : way + "/" + name;
      if (!found.lines.insert_or_assign(entry, start).second) found.doubles.emplace_back(entry, start);
      Value(entry);
      last = line;
      hasComma = Next() == ',';
      if (hasComma) last = line, at++;
    }
  }

  const std::string& text;
  JsonText& found;
  size_t at = 0;
  int line = 1;
};
}  // namespace

JsonText::JsonText(const std::string& text) {
  try {
    Scanner(text, *this).Run();
  } catch (const Slip& found) {
    slipLine = found.line;
    slip = found.text;
  }
}

int JsonText::LineOf(const std::string& way) const {
  auto found = lines.find(way);
  return found == lines.end() ? 1 : found->second;
}

}  // namespace home

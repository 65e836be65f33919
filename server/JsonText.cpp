#include "JsonText.h"

#include <cctype>
#include <cstdint>

namespace home {

namespace {
struct Slip {
  int line;
  std::string text;
};

// Goes through a text from its beginning to its end, one function for each kind of value. `path` is the way to the value.
class Scanner {
 public:
  Scanner(const std::string& text, JsonText& found) : text(text), found(found) {}

  void Run() {
    constexpr std::string_view BYTE_ORDER_MARK = "\xef\xbb\xbf";  // which some editors put first
    if (text.starts_with(BYTE_ORDER_MARK)) at = BYTE_ORDER_MARK.size();
    Value("");
    if (Next()) Fail(line, "what begins with " + Here() + " stands behind the end; a bracket is closed too early");
  }

 private:
  [[noreturn]] static void Fail(int line, const std::string& text) { throw Slip{line, text}; }
  // The next few letters of this line, for a message.
  std::string Here() const {
    constexpr size_t FEW = 16;
    size_t lineEnd = text.find_first_of("\r\n", at);
    return text.substr(at, std::min(lineEnd - at, FEW));
  }

  // Goes on to the next letter that isn't blank or part of a remark, and gives it; 0 at the end of the text.
  char Next() {
    for (; at < text.size(); at++) {
      if (text[at] == '\n') line++;
      if (::isspace(uint8_t(text[at]))) continue;
      bool isLong = text.compare(at, 2, "/*") == 0;
      if (!isLong && text.compare(at, 2, "//") != 0) return text[at];
      size_t end = std::min(text.find(isLong ? "*/" : "\n", at + 2), text.size());
      for (; at < end; at++) line += text[at] == '\n';
      // The loop goes on by one letter itself. So it stands on the last letter of "*/", or just before the line's end, which
      // is still to be counted.
      if (isLong) at++;
      else at--;
    }
    return 0;
  }

  std::string Quoted() {
    at++;  // the opening quote
    size_t first = at;
    while (at < text.size() && text[at] != '"' && text[at] != '\n') at += text[at] == '\\' ? 2 : 1;
    if (at >= text.size() || text[at] != '"') Fail(line, "a quote is missing in this line");
    std::string quoted = text.substr(first, at - first);
    at++;  // the closing quote
    return quoted;
  }

  std::string Word() {
    size_t first = at;
    at = std::min(text.find_first_of(" \t\r\n,:{}[]\"", at), text.size());
    return text.substr(first, at - first);
  }

  void Value(const std::string& path) {
    char first = Next();
    if (first == '{' || first == '[') {
      Group(path, first);
      return;
    }
    if (first == '"') {
      Quoted();
      return;
    }
    std::string here = Here(), word = Word();
    if (word.empty()) Fail(line, first ? "a value is missing before " + here : "the file ends too early");
    bool isNumber = word.find_first_not_of("+-.0123456789eE") == word.npos && word.find_first_of("0123456789") != word.npos;
    if (!isNumber && word != "true" && word != "false" && word != "null")
      Fail(line, word + " is no number, and neither true nor false; a text stands in double quotes");
  }

  // A record or a list. Most of this finds out which mark a person has most likely forgotten.
  void Group(const std::string& path, char open) {
    char close = open == '{' ? '}' : ']';
    int begun = line, last = line;  // the lines where the group begins, and where its last value or comma stands
    bool hasComma = false;
    at++;
    for (int count = 0;; count++) {
      char next = Next();
      if (next == close && !hasComma) {
        at++;
        return;
      }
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
      std::string entry = path.empty() ? name : path + "/" + name;
      bool isNew = found.lines.insert_or_assign(entry, start).second;
      if (!isNew) found.doubles.emplace_back(entry, start);
      Value(entry);
      last = line;
      hasComma = Next() == ',';
      if (hasComma) {
        last = line;
        at++;
      }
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

int JsonText::LineOf(const std::string& path) const {
  auto found = lines.find(path);
  return found == lines.end() ? 1 : found->second;
}

}  // namespace home

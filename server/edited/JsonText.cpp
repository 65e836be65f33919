#include "edited/JsonText.h"

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <string_view>

#include "engine/core/Text.h"

namespace home {

namespace {
struct MarkError {
  int line;
  std::string problem;
};

// Goes through a text from its beginning to its end, one function for each kind of value. Throws a MarkError at the first
// wrong mark.
class Scanner {
 public:
  explicit Scanner(const std::string& text) : text(text) {}

  void Run() {
    constexpr std::string_view BYTE_ORDER_MARK = "\xef\xbb\xbf";  // which some editors put first
    if (text.starts_with(BYTE_ORDER_MARK)) at = BYTE_ORDER_MARK.size();
    ReadValue("");
    if (Next() != END) Fail(line, "what begins with " + Here() + " stands behind the end; a bracket is closed too early");
  }

  std::map<std::string, int> lines;                  // of entries, by path
  std::vector<std::pair<std::string, int>> doubles;  // names that stand in their record once more

 private:
  static constexpr char END = 0;

  [[noreturn]] static void Fail(int line, const std::string& problem) { throw MarkError{line, problem}; }
  // The next few letters of this line, for a message.
  std::string Here() const {
    constexpr size_t FEW = 16;
    const size_t lineEnd = text.find_first_of("\r\n", at);
    return text.substr(at, std::min(lineEnd - at, FEW));
  }

  // ---- Blanks and remarks

  bool IsAt(std::string_view mark) const { return text.compare(at, mark.size(), mark) == 0; }

  // Goes on to the next letter that isn't blank or part of a remark, and gives it.
  char Next() {
    while (at < text.size()) {
      if (IsAt("//")) {
        at = std::min(text.find('\n', at), text.size());
      } else if (IsAt("/*")) {
        SkipLongRemark();
      } else if (::isspace(uint8_t(text[at]))) {
        if (text[at] == '\n') line++;
        at++;
      } else {
        return text[at];
      }
    }
    return END;
  }

  void SkipLongRemark() {
    const size_t end = text.find("*/", at + 2);
    if (end == text.npos) Fail(line, "a */ is missing for the remark that begins in this line");
    line += int(std::count(text.begin() + long(at), text.begin() + long(end), '\n'));
    at = end + 2;
  }

  // ---- Values

  // A text in quotes, without them.
  std::string ReadQuoted() {
    at++;  // the opening quote
    const size_t first = at;
    while (at < text.size() && text[at] != '"' && text[at] != '\n') at += text[at] == '\\' ? 2 : 1;
    if (at >= text.size() || text[at] != '"') Fail(line, "a quote is missing in this line");
    const std::string quoted = text.substr(first, at - first);
    constexpr char32_t UNREADABLE = 0xFFFD;
    if (std::ranges::count(Text::Characters(quoted), UNREADABLE) > 0) Fail(line, "a letter can't be read; save the file as UTF-8");
    at++;  // the closing quote
    return quoted;
  }

  std::string ReadWord() {
    const size_t first = at;
    at = std::min(text.find_first_of(" \t\r\n,:{}[]\"", at), text.size());
    return text.substr(first, at - first);
  }

  // `path` is the way to the value.
  void ReadValue(const std::string& path) {
    const char first = Next();
    if (first == '{' || first == '[') {
      ReadGroup(path, first);
      return;
    }
    if (first == '"') {
      ReadQuoted();
      return;
    }
    const std::string here = Here(), word = ReadWord();
    if (word.empty()) Fail(line, first == END ? "the file ends too early" : "a value is missing before " + here);
    const bool isNumber = word.find_first_not_of("+-.0123456789eE") == word.npos && word.find_first_of("0123456789") != word.npos;
    if (!isNumber && word != "true" && word != "false" && word != "null")
      Fail(line, word + " is no number, and neither true nor false; a text stands in double quotes");
  }

  // ---- Records and lists

  // What has been read of one so far.
  struct Group {
    char open, close;       // its brackets
    int firstLine;          // where it begins
    int lastLine;           // where its last value or comma stands
    int count = 0;          // how many entries it has
    bool hasComma = false;  // behind the last entry
    bool IsRecord() const { return open == '{'; }
  };

  void ReadGroup(const std::string& path, char open) {
    Group group{.open = open, .close = open == '{' ? '}' : ']', .firstLine = line, .lastLine = line};
    at++;
    while (Next() != group.close || group.hasComma) {
      const bool isSeparated = group.count == 0 || group.hasComma;
      const bool mayBeginEntry = std::string_view(group.IsRecord() ? "}],;{[" : "}],;").find(Next()) == std::string_view::npos;
      if (!isSeparated || !mayBeginEntry || Next() == END) ExplainMark(Next(), group);

      const int start = line;
      const std::string name = group.IsRecord() ? ReadName(group) : std::to_string(group.count);
      const std::string entry = path.empty() ? name : path + "/" + name;
      const bool isNew = lines.insert_or_assign(entry, start).second;
      if (!isNew) doubles.emplace_back(entry, start);
      ReadValue(entry);

      group.count++;
      group.lastLine = line;
      group.hasComma = Next() == ',';
      if (group.hasComma) {
        group.lastLine = line;
        at++;
      }
    }
    at++;  // the closing bracket
  }

  // The name of a record's entry, and the colon behind it.
  std::string ReadName(const Group& group) {
    const int start = line;
    if (group.count > 0 && ::isdigit(uint8_t(Next()))) Fail(line, "a decimal has a point, not a comma: before " + ReadWord());
    if (Next() != '"') Fail(line, "the name " + ReadWord() + " needs double quotes");
    const std::string name = ReadQuoted();
    if (Next() != ':') Fail(start, "a colon is missing behind \"" + name + "\"");
    at++;
    return name;
  }

  // Finds out which mark a person has most likely forgotten, where `next` stands in place of another entry. The first that
  // fits is told, so the surest come first.
  [[noreturn]] void ExplainMark(char next, const Group& group) {
    const std::string ofGroup = std::string(" for the ") + group.open + " of line " + std::to_string(group.firstLine);
    if (next == group.close) Fail(group.lastLine, std::string("there is a comma too many before the ") + next);
    if (next == '}' || next == ']')
      Fail(line, std::string("there is a ") + next + " too many, or a " + group.close + " is missing" + ofGroup);
    const bool isNameless = group.IsRecord() && (next == '{' || next == '[');
    if (next == END || isNameless) Fail(group.lastLine, std::string("a ") + group.close + " is missing" + ofGroup);
    if (next == ',') Fail(line, "there is a comma too many");
    if (next == ';') Fail(line, "a comma is needed in place of the semicolon");
    if (line > group.lastLine) Fail(group.lastLine, "a comma is missing at the end of this line");
    Fail(group.lastLine, std::string("a comma") + (next == '"' ? "" : " or a quote") + " is missing before " + Here());
  }

  const std::string& text;
  size_t at = 0;
  int line = 1;
};
}  // namespace

JsonText::JsonText(const std::string& text) {
  Scanner scanner(text);
  try {
    scanner.Run();
  } catch (const MarkError& error) {
    slipLine = error.line;
    slip = error.problem;
  }
  lines = std::move(scanner.lines);
  doubles = std::move(scanner.doubles);
}

int JsonText::LineOf(const std::string& path) const {
  auto found = lines.find(path);
  return found == lines.end() ? 1 : found->second;
}

}  // namespace home

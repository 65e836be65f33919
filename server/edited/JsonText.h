// JsonText.h: JSON as people write it, with remarks, and often with a mark too few or too many. It tells which mark that is,
// and on which line each entry stands, so that a mistake can be named with its line.
//
//   JsonText text(written);
//   if (!text.slip.empty()) Tell(text.slipLine, text.slip);   // 12, "a comma is missing at the end of this line"
//   text.LineOf("lines/3/text")                               // 14
//
// It only looks at the marks. The values themselves are read by the JSON library.
#pragma once
#include <map>
#include <string>
#include <vector>

namespace home {

class JsonText {
 public:
  explicit JsonText(const std::string& text);

  // The first mark that is missing or too many; empty if the text can be read. `slipLine` is 0 then.
  std::string slip;
  int slipLine = 0;

  // The line of an entry; 1 if there is no such one. The path leads there from the top, by names and numbers.
  int LineOf(const std::string& path) const;

  // Names that stand in their record once more, as a path and a line. Only the last one counts.
  std::vector<std::pair<std::string, int>> doubles;

 private:
  std::map<std::string, int> lines;  // by path
};

}  // namespace home

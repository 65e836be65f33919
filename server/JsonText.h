// JsonText.h: JSON as people write it, with remarks: on which line each entry stands, and which mark is missing where.
//
//   JsonText text(written);
//   if (!text.slip.empty()) Tell(text.slipLine, text.slip);   // 12, "a comma is missing at the end of this line"
//   text.LineOf("lines/3/text")                               // 14
#pragma once
#include <map>
#include <string>
#include <vector>

namespace home {

struct JsonText {
  explicit JsonText(const std::string& text);
  int LineOf(const std::string& way) const;  // from the top, by names and numbers; 1 when nothing stands there

  int slipLine = 0;
  std::string slip;  // the first mark that is missing or too many; empty: it can be read
  std::map<std::string, int> lines;
  std::vector<std::pair<std::string, int>> doubles;  // names that stand once more in their record: only these count
};

}  // namespace home

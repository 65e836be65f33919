// SheetRows.h: the cells of a shared sheet, as spreadsheets export them. The home server reads its tables by this, too, so that both see
// the same: the game takes Tables.h.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace SheetRows {
using Row = std::vector<std::string>;

// One line. Doubled quotes stay as they are, and a comma at the end adds no cell.
inline Row SplitLine(std::string_view line) {
  Row cells;
  for (size_t at = 0; at < line.size();) {
    std::string_view cell;
    size_t end = at;
    // A cell in quotes reaches to the last one that closes it: pairs belong to it.
    if (line[at] == '"') {
      size_t next = at + 1, closed = std::string_view::npos;
      while (next < line.size()) {
        if (line[next] != '"') {
          next++;
        } else if (next + 1 < line.size() && line[next + 1] == '"') {
          if (next > at + 1) closed = next;  // it may also be the end
          next += 2;
        } else {
          if (next > at + 1) closed = next;
          break;
        }
      }
      if (closed != std::string_view::npos) {
        cell = line.substr(at + 1, closed - at - 1);
        end = closed + 1;
      }
    }
    if (end == at && line[at] != ',') {
      end = std::min(line.find(',', at), line.size());
      cell = line.substr(at, end - at);
    }
    cells.emplace_back(cell);
    at = end < line.size() && line[end] == ',' ? end + 1 : end;
  }
  return cells;
}

// A line break always ends the row.
inline std::vector<Row> Split(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some editors begin with this mark
  std::vector<Row> rows;
  for (size_t at = 0; at <= text.size();) {
    size_t end = std::min(text.find('\n', at), text.size());
    std::string line(text.substr(at, end - at));
    std::erase(line, '\r');
    for (std::string& cell : rows.emplace_back(SplitLine(line)))
      for (size_t pair = 0; (pair = cell.find("\"\"", pair)) != cell.npos; pair++) cell.erase(pair, 1);
    at = end + 1;
  }
  return rows;
}
}  // namespace SheetRows

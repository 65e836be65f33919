// SheetRows.h: splits tables that a shared sheet exports as CSV into rows and cells. The home server reads its tables by this,
// and the game by Tables.h, which calls it. So both see the same cells. That is why it needs nothing else of the engine.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace SheetRows {
using Row = std::vector<std::string>;

// For a cell that begins with a quote at `begin`, the place of the quote that ends it. Two quotes in a row belong to the cell.
// Only if no single quote follows, the last such pair ends it. npos when nothing ends the cell.
inline size_t FindClosingQuote(std::string_view line, size_t begin) {
  size_t lastPair = std::string_view::npos;
  for (size_t at = begin + 1; at < line.size(); at++) {
    if (line[at] != '"') continue;
    const bool isEmptySoFar = at == begin + 1;
    const bool isPair = at + 1 < line.size() && line[at + 1] == '"';
    if (!isPair) return isEmptySoFar ? lastPair : at;
    if (!isEmptySoFar) lastPair = at;
    at++;
  }
  return lastPair;
}

// One line. Quotes that are written twice stay so. A comma at the end adds no cell.
inline Row SplitLine(std::string_view line) {
  Row cells;
  for (size_t at = 0; at < line.size();) {
    const size_t closingQuote = line[at] == '"' ? FindClosingQuote(line, at) : std::string_view::npos;
    const bool isQuoted = closingQuote != std::string_view::npos;
    const size_t begin = isQuoted ? at + 1 : at;
    const size_t end = isQuoted ? closingQuote : std::min(line.find(',', at), line.size());
    cells.emplace_back(line.substr(begin, end - begin));

    at = isQuoted ? end + 1 : end;
    const bool isAtComma = at < line.size() && line[at] == ',';
    if (isAtComma) at++;
  }
  return cells;
}

// All lines of a table, with single quotes where the text has two. A line break always ends the row.
inline std::vector<Row> Split(std::string_view text) {
  constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";  // some editors put it before the text
  if (text.starts_with(BYTE_ORDER_MARK)) text.remove_prefix(BYTE_ORDER_MARK.size());
  std::vector<Row> rows;
  for (size_t at = 0; at <= text.size();) {
    const size_t end = std::min(text.find('\n', at), text.size());
    std::string line(text.substr(at, end - at));
    std::erase(line, '\r');
    Row cells = SplitLine(line);
    for (std::string& cell : cells)
      for (size_t pair = cell.find("\"\""); pair != cell.npos; pair = cell.find("\"\"", pair + 1)) cell.erase(pair, 1);
    rows.push_back(std::move(cells));
    at = end + 1;
  }
  return rows;
}
}  // namespace SheetRows

/*
 * Splits CSV text into a table in one pass over the characters and one over the lines. Lines
 * removes the quotes and ends a line at each carriage return outside them, Cells divides each
 * line, and Split gathers the cells into rows of equal width.
 */
#include "framework/util/SheetText.h"

#include "engine/core/Text.h"
#include "engine/data/Tables.h"

std::vector<std::string> SheetText::Lines(const std::string& text) {
  std::vector<std::string> lines(1);
  bool isQuoted = false;
  for (size_t i = 0; i < text.size(); i++) {
    const char letter = text[i];
    const bool isDoubleQuote = letter == '"' && i + 1 < text.size() && text[i + 1] == '"';
    // Only within quotes does a pair mean one quote; elsewhere "" opens and closes an empty text.
    if (isQuoted && isDoubleQuote) {
      lines.back() += '"';
      i++;  // The second quote belongs to the first one.
    } else if (letter == '"') {
      isQuoted = !isQuoted;
    } else if (letter == '\r' && !isQuoted) {
      lines.emplace_back();
    } else {
      lines.back() += letter;
    }
  }
  return lines;
}

std::vector<std::string> SheetText::Cells(const std::string& line) { return Tables::SplitLine(line); }

SheetText::Table SheetText::Split(const std::string& text) {
  Table table;
  size_t width = 0;
  for (const std::string& line : Lines(text)) {
    auto& row = table.emplace_back();
    for (const std::string& cell : Cells(line)) row.push_back(Text::Replace(cell, "\"\"", "\""));
    width = std::max(width, row.size());
  }
  // Cells added here have no value, unlike empty ones from the text.
  for (auto& row : table) row.resize(width);
  return table;
}

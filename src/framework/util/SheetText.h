// SheetText.h: splits the text of a designers' sheet into rows of cells.
//
// These sheets are read as they have always been, with some oddities: a carriage return ends a line, so that the line feed behind
// it stands at the beginning of the next line's first cell, and a comma separates cells even within quotes. For all other tables
// use engine/data/Tables.h.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace SheetText {
using Cell = std::optional<std::string>;  // Empty if the row is shorter than others.
using Table = std::vector<std::vector<Cell>>;

Table Split(const std::string& text);
std::vector<std::string> Lines(const std::string& text);
std::vector<std::string> Cells(const std::string& line);
}  // namespace SheetText

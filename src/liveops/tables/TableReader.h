// TableReader.h: reads a table of an event, as a spreadsheet exports it, into records whose type lists its fields.
//
// The first row names the fields, the second is for remarks, and the first row with an empty first cell ends the table.
// Entries of a list are joined by ";", pairs by "-". A cell that doesn't fit leaves its field at the default. TableCheck has
// refused tables with such cells before, except for kinds of rewards that only newer versions of the game know: they become
// None, which gives nothing.
#pragma once
#include <string_view>

struct ValueType;

namespace TableReader {
// Fills `rows`, a vector of the type `list`. Throws if a list or pair can't be read: a part of it would give something else
// than what the designer meant.
void Read(std::string_view csv, const ValueType& list, void* rows);
}  // namespace TableReader

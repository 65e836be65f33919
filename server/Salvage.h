// Salvage.h: takes over from a damaged database what can still be read.
//
// Its first page tells where all tables lie, and how long the file is. So a sound database leaves a copy of that page beside
// itself, for bad days.
#pragma once
#include <string>

struct sqlite3;

namespace home {

// Merges the journal, too, since it speaks of the file alone.
void KeepFirstPage(sqlite3* db, const std::string& copy);
// Every row of the file `old` that can be read comes into the table of the same name in `db`.
void Salvage(sqlite3* db, const std::string& old, const std::string& firstPage);

}  // namespace home

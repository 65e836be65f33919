// Salvage.h: takes over from a damaged database what can still be read.
#pragma once
#include <string>

struct sqlite3;

namespace home {

// Every row of the file `old` that can be read comes into the table of the same name in `db`.
void Salvage(sqlite3* db, const std::string& old);

}  // namespace home

// Schema.h: the tables of the server's database. What becomes of those that older servers have written stands in Older.h.
#pragma once

namespace home {

extern const char* const SCHEMA;  // makes those tables that aren't there yet

}  // namespace home

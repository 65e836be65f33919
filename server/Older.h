// Older.h: what older servers have written, taken over into today's tables: all of it in one transaction, or nothing.
// What takes a running server stands with its part: WriteMates in Teams.h, NoteFormer and KeepReached in TeamEvents.h.
#pragma once
#include <string>

namespace home {

class Database;
class Transaction;

// They knew the machine's users by their numbers, which only the computer can tell where those were given. `owner` runs this server.
void TakeOverOlder(Database& database, Transaction& change, const std::string& owner);

}  // namespace home

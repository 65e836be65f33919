// Older.h: takes what older servers have written over into today's tables. All of it happens in one transaction, or nothing.
//
// Some of it needs the running server, and stands with its part: WriteMates in Teams.h, NoteFormer and KeepReached in TeamEvents.h.
#pragma once
#include <string>

namespace home {

class Database;
class Transaction;

// `owner` is the login name of the user who runs this server. Older servers knew users by their numbers, and only the computer that
// gave these numbers can tell the names behind them.
void TakeOverOlder(Database& database, Transaction& change, const std::string& owner);

}  // namespace home

// Limits.h: what one person may do, on however many accounts: more than any family does, and less than would cost others anything.
// Where several play as one user of the machine, that user may do so many times as much.
//
//   if (!world.limits.Count(change, call.Person(), "team")) throw Refusal{TooEarly, "too many teams for a day"};
#pragma once
#include "Part.h"

namespace home {

class Limits : public Part {
 public:
  using Part::Part;
  // ---- 20 a day of each: "guest", "account", "turn" at one computer, "team", "help", "pack", "wrong code", "deletion". On a developer's server
  // any number.
  bool Count(Transaction& change, const std::string& person, const char* deed);  // one more; false when that is too much
  bool IsUsedUp(const std::string& person, const char* deed);
  void TakeBack(Transaction& change, const std::string& person, const char* deed);  // the last one

  // ---- 20 wrong secret words a day for each account that a person tries, however many play as this user of the machine. So whoever guesses
  // shuts out only those who share this user, and nobody else.
  bool MayTryWord(const std::string& person, const std::string& account);
  void CountWrongWord(Transaction& change, const std::string& person, const std::string& account);
  void ForgetWrongWords(Transaction& change, const std::string& account);  // of everybody

  // So many names to sign in with, in all: each has a copy of its progress, and the whole database is copied again and again.
  bool MayHaveNames(int64_t names) const;
  // Of the levels that he reports as won, so many can have been: one takes 20 seconds, and 300 are a day. Else he has invented them.
  int64_t CountLevels(Transaction& change, const std::string& person, int64_t levels);
  // One more payment for this pack; false after twelve in a sale.
  bool CountPayment(Transaction& change, const std::string& person, const std::string& pack, const std::string& sale);
  // One more message: 20 a minute, and all at once what he has written while he had no line.
  bool CountMessage(const std::string& person);

 private:
  int64_t TimesToday(const std::string& person, const std::string& deed);
  void CountOne(Transaction& change, const std::string& person, const std::string& deed);

  std::map<std::string, double> written;  // by person: until when his messages have taken up the time
};

}  // namespace home

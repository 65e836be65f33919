// Limits.h: how much one person may do, with however many accounts. Each limit is higher than what any family needs, and low
// enough to cost the others nothing.
//
//   if (!world.limits.Count(change, call.Person(), "team")) throw Refusal{TooEarly, "too many teams for a day"};
//
// A person is a user of the server's computer: see Request::Person. Where several people share one, the administrator says
// how many (Options::people), and that user may do so many times as much. A developer's server sets almost no limits.
#pragma once
#include "Part.h"

namespace home {

class Limits : public Part {
 public:
  using Part::Part;

  // ---- Deeds, each of which a person may do 20 times a day
  //
  // "guest" and "account" are made, "team" is founded or joined, "help" and "pack" are asked for, "wrong code" is typed,
  // "deletion" is that of a player's data, and "turn" is a sign-in where several players share one device.

  // Counts one more. False, and nothing is counted, if it would be too many.
  [[nodiscard]] bool Count(Transaction& change, const std::string& person, const char* deed);
  bool IsUsedUp(const std::string& person, const char* deed);
  // The last one doesn't count after all.
  void TakeBack(Transaction& change, const std::string& person, const char* deed);

  // ---- Other limits

  // Whether a person may try another secret word for an account. After 20 wrong ones, this person has to wait until
  // tomorrow, however many people it stands for. All others can still sign in to the account.
  bool MayTryWord(const std::string& person, const std::string& account);
  void CountWrongWord(Transaction& change, const std::string& person, const std::string& account);
  void ForgetWrongWords(Transaction& change, const std::string& person, const std::string& account);
  void ForgetWrongWordsOfAll(Transaction& change, const std::string& account);

  // Whether this user of the computer may make another account to sign in to. Each has a copy of its progress, and the whole
  // database is copied again and again. So there may be 50 in 30 days.
  bool MayMakeAccount(const std::string& user);

  // A game reports so many newly won levels. Gives how many of them count: a level takes at least 20 seconds, and nobody
  // wins more than 300 a day.
  [[nodiscard]] int64_t CountLevels(Transaction& change, const std::string& person, int64_t levels);

  // One more payment for a pack that brings something to the whole team. False after twelve of them in one sale.
  [[nodiscard]] bool CountPayment(Transaction& change, const std::string& person, const std::string& pack, const std::string& sale);

  // One more message. False after 20 in a minute, unless the person has been silent before: what somebody writes without a
  // connection arrives all at once.
  [[nodiscard]] bool CountMessage(const std::string& person);

 private:
  int64_t TimesToday(const std::string& person, const std::string& deed);
  void CountOne(Transaction& change, const std::string& person, const std::string& deed);

  std::map<std::string, double> busyUntil;  // by person: each message moves this time on by three seconds
};

}  // namespace home

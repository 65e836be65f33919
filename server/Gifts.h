// Gifts.h: a player's mail. A gift waits until he claims it; the same cause gives it once.
//
// His game knows a prize by its cause: whichever players one progress goes on for, it takes each prize once. What mates send has an id
// of its own, since a new server counts their requests anew.
#pragma once
#include "Part.h"

namespace home {

struct Gift {
  // Where the game shows it: after a season, in the mailbox, or at the league of teams.
  enum eSource : int {
    LocalRank = 1,
    GlobalRank = 2,
    TeamRank = 3,
    Help = 4,
    TeamGift = 7,
    Update = 9,
    Pass = 10,
    Mail = 11,
    League = 12
  };
  std::string cause;
  eSource source = Mail;
  json items = json::array();  // {addType 0 items, 1 seconds, 2 card pack; rewardType; amount}
  std::map<std::string, std::string> info;
};

class Gifts : public Part {
 public:
  using Part::Part;
  bool Give(Transaction& change, const std::string& player, const Gift& gift);  // false: he had it already
  // What his game knows it by, while he hasn't claimed it; empty otherwise.
  std::string Waiting(const std::string& player, const std::string& cause);
  bool Had(const std::string& player, const std::string& cause);
  // Whether somebody of this team has got a prize of this event since then.
  bool HasPaid(const std::string& team, const std::string& event, int64_t since);
  void ForgetSender(Transaction& change, const std::string& name);  // in everybody's mail
  int NotifyMark(const std::string& player);  // 1: a friend has written; 2: there is a new gift; 3: both

  json GetGifts(Transaction&, Call&);
  json DeleteGifts(Transaction&, Call&);
  json GiveVersionGift(Transaction&, Call&);

 private:
  void ClearOld(Transaction& change, const std::string& player);
};

}  // namespace home

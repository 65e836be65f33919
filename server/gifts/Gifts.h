// Gifts.h: a player's mail. A gift waits there until the player claims it.
//
//   world.gifts.Give(change, player, {"season-2026-12-global", Gift::GlobalRank, items, {{"rank", "3"}}});
//
// Each gift has a cause, and the same cause gives a player nothing twice. Games also know a gift by its cause. So one
// progress takes each prize only once, whichever player it goes on as. Only what a request for help brings, and the cards that
// come back when a request ends, are known by ids of their own: their causes count the requests of a room, and a new server
// counts them anew.
#pragma once
#include <map>

#include "Part.h"

namespace home {

struct Gift {
  // Why it comes. By this the game chooses where it shows the gift: after a season, in the mailbox, or at the league of
  // teams.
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
  json items = json::array();               // the goods: see Goods.h
  std::map<std::string, std::string> info;  // what the game shows with them, such as "sender" and "rank"
};

class Gifts : public Part {
 public:
  explicit Gifts(World& world);

  bool Give(Transaction& change, const std::string& player, const Gift& gift);  // false: the player has had it before
  // What the game knows a gift by that waits for the player. Empty if there is no such gift, or if it was claimed.
  std::string Waiting(const std::string& player, const std::string& cause);
  bool Had(const std::string& player, const std::string& cause);
  // Whether anybody of this team has got a prize of this event since a time.
  bool HasPaid(const std::string& team, const std::string& event, int64_t since);
  int NotifyMark(const std::string& player);  // 1: a friend has written; 2: there is a new gift; 3: both

  // A player `from` goes on as `to`. Each of them may have had the same prize. That of the progress that goes on counts:
  // what the other one has claimed is gone with it.
  enum class eGoesOn { From, To };
  void HandOn(Transaction& change, const std::string& from, const std::string& to, eGoesOn progress);
  void ForgetSender(Transaction& change, const std::string& name);  // takes a deleted player's name out of everybody's mail

 private:
  bool HasLeagueButton(const std::string& player);
  json GetGifts(Transaction&, Call&);
  json DeleteGifts(Transaction&, Call&);
  json GiveVersionGift(Transaction&, Call&);
  void CatchUp(Transaction& change, const std::string& player);
  void ClearOld(Transaction& change, const std::string& player);
};

}  // namespace home

// TeamChest.h: the event in which the members of a team fill one chest after the other. Each won level brings a point.
// Whoever has helped gets a gift for each chest that the team has filled.
#pragma once
#include "teams/TeamPoints.h"

namespace home {

class TeamChest : public Part {
 public:
  explicit TeamChest(World& world);

  // A player comes into a team, and gets only those chests that it fills from now on. Whoever has been there before in this
  // course gets all since that first time.
  void OnEnter(Transaction& change, const Courses& courses, const std::string& player, const std::string& team);
  // A player leaves a team, and may come back. Whoever was there before the chest began has a part in all of it.
  void OnLeave(Transaction& change, const Courses& courses, const std::string& player, const std::string& team);

  // Gives a player what is due for a course, as mail. Returns the ids of those gifts that wait for the player.
  json GiveGifts(Transaction& change, const std::string& player, const Course& course);
  // The same for the last course that is over. Games fetch gifts while a chest is on; this is for players who didn't look in
  // time.
  void PayLast(Transaction& change, const Courses& courses, const std::string& player);

  // Levels that a player wins without a network, as on a train, may be reported after the chest has ended. They count for
  // the chest that was on when the player's game last called, for a day after its end, unless somebody of the team has got a
  // prize of it since. True: they did.
  bool AddToLast(Transaction& change, const Courses& courses, const std::string& player, int64_t levels);

  // The answer for a game that shows the chest.
  json Show(Transaction& change, const std::string& player);

 private:
  void NoteArrival(Transaction& change, const std::string& player, const std::string& team, const Course& course, int total);
  json GetChest(Transaction&, Call&);
  json GetChestGift(Transaction&, Call&);
};

}  // namespace home

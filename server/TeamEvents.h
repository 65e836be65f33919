// TeamEvents.h: what the members of a team do together. They fill a chest, race against other teams in the league, and get
// something when one of them buys for all.
//
// Each newly won level brings a point for the chest and one for the league. When each of them is on stands in the calendar. The
// league goes on in rounds, mostly of a week.
#pragma once
#include "Calendar.h"
#include "Content.h"
#include "Players.h"

namespace home {

class TeamEvents : public Part {
 public:
  using Part::Part;

  // ---- Points

  // A player reports newly won levels. `infos` are a developer's own points for single events.
  void AddPoints(Transaction& change, const std::string& player, int64_t levels, const json& infos);

  // ---- Coming and going

  // A player who comes gets only those chests that the team fills from now on.
  void OnEnter(Transaction& change, const std::string& player, const std::string& team);
  // A player who leaves first gets what is due. The points stay with the team. If the player comes back in the same round, they
  // are the player's own again.
  void OnLeave(Transaction& change, const Player& member);
  // A player deletes all data: the teams keep the points, but not whose they were.
  void Forget(Transaction& change, const std::string& player);

  // ---- Prizes, as mail

  // The chests of the last event that is over. Games fetch them while it is on; this is for players who didn't look in time.
  void EndChests(Transaction& change, const std::string& player);
  // The prize for the team's place in the last round of the league in which the player has won a level.
  void EndRound(Transaction& change, const std::string& player);

  // A game reports that its player has bought something for the whole team. Each payment counts once, even if several devices
  // report it, and it may come weeks late. The server can't check a payment, so only a few of each pack count while an offer is
  // on.
  void ShareGift(Transaction& change, const Call& call, const json& report);

  // ---- Calls of games

  json GetChest(Transaction&, Call&);
  json GetChestGift(Transaction&, Call&);
  json GetRanking(Transaction&, Call&);

  // ---- What older servers wrote: see World's constructor

  void NoteFormer(Transaction& change);
  void KeepReached(Transaction& change);

 private:
  // One time that a chest is on, or one round of the league. While it is on, it is written down again whenever designers change
  // the calendar or the tables. Once it is over, its prizes go by what was written down last.
  struct Course {
    std::string id;  // begins with its own first day, so it stays when a designer moves the window
    std::string type, window;
    int64_t from = 0, to = 0;
    int round = 0;  // its number in the window
    json tables;    // their names, by key
    std::vector<Row> levels, rewards;  // what stands in these tables
    Row Reward(const std::string& level, int rank) const;  // empty if there is none
  };

  // How a team stands in the league. There are several levels; a team that has reached `finish` points begins the next round in
  // the `next` one.
  struct League {
    Team team;
    std::string level, next;
    int score = 0, finish = 0;
  };

  // How a member stands in the team.
  struct Place {
    Player player;
    int points = 0, rank = 0;
  };
  using Standings = std::vector<Place>;  // the best first

  // ---- Courses. Where a list can have one element at most, it is empty if there is none

  // By the calendar: the rounds so far of the window that is on at this time.
  std::vector<Course> Planned(const std::string& type, int64_t time);
  bool ReadTables(Course& course);  // false: they can't be used, and nothing changes
  void Note(Transaction& change, Course course);
  std::vector<Course> Noted(const std::vector<json>& rows);
  std::vector<Course> Rounds(const Course& last);  // all of the same window, up to this one
  // The one that is on. Brings what is written down up to date.
  std::vector<Course> Follow(Transaction& change, const std::string& type);
  Course Current(Transaction& change, const std::string& type);  // the same; refuses the call if none is on
  // The rounds so far of a window that isn't over. It may be paused now.
  std::vector<Course> Open(Transaction& change, const std::string& type);
  // The last one that is over, if the player has won a level in it.
  std::vector<Course> Owed(Transaction& change, const std::string& player, const std::string& type);

  // ---- Points

  int Points(const Player& player, const Course& course, int64_t time);
  int PointsOfFormer(const std::string& team, const Course& course);  // of players who have left the team
  int Total(const std::string& team, const Standings& standing, const Course& course);
  bool HasHelped(const std::string& player, const Course& course);
  void AddFormer(Transaction& change, const std::string& team, const Course& course, const std::string& player, int64_t points);
  // Levels that a player wins without a network, as on a train, may be reported after the chest has ended. They count for the
  // chest that was on when the player's game last called, for a day after its end, unless somebody of the team has got a prize
  // of it since. True: they did.
  bool AddToLastChest(Transaction& change, const std::string& player, int64_t levels);

  // ---- Standings

  // Where several people play in a team, they stand before its computed members: the places, and their prizes, are theirs.
  Standings Standing(const std::string& team, const Course& course, int64_t time);
  static json MemberRows(const Standings& standing);
  json GiveChests(Transaction& change, const std::string& player, const Course& course);  // gives the ids of those that still wait
  std::vector<League> Leagues(const Course& last);  // all teams, the best first

  // ---- Gifts for the whole team

  // The latest offer of this kind, or the one with this id.
  Running FindSale(const std::string& type, const std::string& window = "");
  json GoodsForMates(const Running& offer, const std::string& pack);  // empty if the offer has no such pack
};

}  // namespace home

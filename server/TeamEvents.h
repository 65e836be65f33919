// TeamEvents.h: what a team does together: the chest that its members fill, and the league, where teams race in weekly rounds. A
// newly won level counts one for both. And what one of them buys for all.
#pragma once
#include "Calendar.h"
#include "Content.h"
#include "Players.h"

namespace home {

class TeamEvents : public Part {
 public:
  using Part::Part;
  // ---- What older servers wrote, at the start
  void KeepReached(Transaction& change);
  void NoteFormer(Transaction& change);

  // Whoever comes gets the chests that fill from now on. Whoever leaves gets what he is owed; his points stay with the team, and are
  // his again when he comes back before the next round.
  void OnEnter(Transaction& change, const std::string& player, const std::string& team);
  void OnLeave(Transaction& change, const Player& member);
  void AddPoints(Transaction& change, const std::string& player, int64_t levels, const json& infos);
  // His team keeps his points, and he has none any more.
  void Forget(Transaction& change, const std::string& player);
  // Who has not looked since the last chests were filled finds their gifts in his mail, also when others have been filled since.
  void EndChests(Transaction& change, const std::string& player);
  // The prize of the last round in which he has won a level, by the team's place in its league.
  void EndRound(Transaction& change, const std::string& player);
  // Each payment counts once, whoever reports it; a pack that was paid in another way, once for a buyer in a window of the offer.
  // Payments may come weeks late. Nobody can prove them: a few of each pack count until the offer comes again.
  void ShareGift(Transaction& change, const Call& call, const json& report);

  json GetChest(Transaction&, Call&);
  json GetChestGift(Transaction&, Call&);
  json GetRanking(Transaction&, Call&);

 private:
  // A window of the chest, or a round of the league. While it runs its note follows the calendar and the tables. What it owes goes by
  // that note, whatever designers write later.
  struct Course {
    std::string id;  // of the scores, by its own first day: the league's window may move
    std::string type, window;
    int64_t from = 0, to = 0;
    int round = 0;
    json tables;  // their names, by key
    std::vector<Row> levels, rewards;
    Row Reward(const std::string& level, int rank) const;  // empty when there is none
  };
  struct League {
    Team team;
    std::string level, next;
    int score = 0, finish = 0;
  };
  struct Place {
    Player player;
    int points = 0, rank = 0;
  };
  using Standings = std::vector<Place>;

  std::vector<Course> Planned(const std::string& type, int64_t time);  // by the calendar: the rounds of the window then, so far
  bool ReadTables(Course& course);
  void Note(Transaction& change, Course course);
  std::vector<Course> Noted(const std::vector<json>& rows);
  std::vector<Course> Rounds(const Course& last);  // of its window, up to it
  // What runs now, or nothing; brings its note up to date.
  std::vector<Course> Follow(Transaction& change, const std::string& type);
  Course Current(Transaction& change, const std::string& type);  // refuses when nothing runs
  std::vector<Course> Open(Transaction& change,
                           const std::string& type);  // the rounds so far of what isn't over, also when it is paused
  // The last one that is over and in which he has won a level.
  std::vector<Course> Owed(Transaction& change, const std::string& player, const std::string& type);
  int Points(const Player& player, const Course& course, int64_t time);
  // What he has won on the train counts for the chest that ran as his game last called: on the day after its end, unless somebody of his
  // team has got something for it since.
  bool AddToLastChest(Transaction& change, const std::string& player, int64_t levels);
  Running FindSale(const std::string& type, const std::string& window = "");  // the latest one, unless it is named
  json GoodsForMates(const Running& offer, const std::string& pack);
  bool HasHelped(const std::string& player, const Course& course);
  int PointsOfFormer(const std::string& team, const Course& course);
  int Total(const std::string& team, const Standings& standing, const Course& course);
  // The best first. Where friends are, they stand before computed mates: the places and their prizes are theirs.
  Standings Standing(const std::string& team, const Course& course, int64_t time);
  static json MemberRows(const Standings& standing);
  void AddFormer(Transaction& change, const std::string& team, const Course& course, const std::string& whose, int64_t points);
  json GiveChests(Transaction& change, const std::string& player, const Course& course);
  std::vector<League> Leagues(const Course& last);
};

}  // namespace home

// TeamEvents.h: what a team does together: the chest that its members fill, and the league, where teams race in weekly rounds. A
// newly won level counts one for both. And what one of them buys for all.
#pragma once
#include "Calendar.h"
#include "Players.h"

namespace home {

class TeamEvents : public Part {
 public:
  using Part::Part;
  // ---- What older servers wrote, at the start
  void RenameRounds(Transaction& change);
  void KeepReached(Transaction& change);

  // Whoever comes gets the chests that fill from now on. Whoever leaves gets what he is owed; his points stay with the team, and are
  // his again when he comes back before the next round.
  void OnEnter(Transaction& change, const std::string& player, const std::string& team);
  void OnLeave(Transaction& change, const Player& member);
  void AddPoints(Transaction& change, const std::string& player, int64_t levels, const json& infos);
  void AddScore(Transaction& change, const std::string& who, const std::string& event, int64_t points);
  // Who has not looked since the last chests were filled finds their gifts in his mail, also when others have been filled since.
  void EndChests(Transaction& change, const std::string& player);
  // The prize of the last round in which he has won a level, by the team's place in its league.
  void EndRound(Transaction& change, const std::string& player);
  // Each payment counts once, whoever reports it; a pack that was paid in another way, once for a buyer in a window of the offer.
  // Payments may come weeks late. Nobody can prove them: a few of each pack count until the offer comes again.
  void ShareGift(Transaction& change, const Call& call, const json& report);

  json GetChest(Call&);
  json GetChestGift(Transaction&, Call&);
  json GetRanking(Call&);

 private:
  // The scores of a team event between two moments: its whole window, or one round.
  struct Course {
    std::string id;  // of the scores, by its own first day: the window may move
    int64_t from = 0, to = 0;
    int round = 0;
    Running event;
  };
  struct League {
    Team team;
    std::string level, next;
    int score = 0, finish = 0;
  };
  using Standings = std::vector<std::pair<Player, int>>;

  Course FindCourse(const std::string& type, int64_t time);  // refuses when none runs
  std::vector<Course> Rounds(const std::string& type, int64_t time);  // of the running event, so far
  int Points(const Player& player, const Course& course, int64_t time);
  Running FindSale(const std::string& type, const std::string& window = "");  // the latest one, unless it is named
  json GoodsForMates(const Running& offer, const std::string& pack);
  bool HasHelped(const std::string& player, const Course& course);
  int PointsOfFormer(const std::string& team, const Course& course);
  int Total(const std::string& team, const Standings& standing, const Course& course);
  Standings Standing(const std::string& team, const Course& course, int64_t time);  // the best first
  json GiveChests(Transaction& change, const std::string& player, const Course& course);
  std::vector<League> Leagues(int64_t time);
};

}  // namespace home

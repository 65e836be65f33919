// Players.h: everybody in the rankings, and the seasons. Some 500 players are computed from their number and the time: they grow
// as people do, and nothing of that is stored. The higher the number, the better they have been from the start.
#pragma once
#include "Teams.h"

namespace home {

// Somebody of the ranking, whether he plays or is computed.
struct Player {
  std::string id, name, country, team;
  int avatar = 0, frame = 0, stars = 0, level = 0, league = 0, help = 0;
  int64_t joined = 0;  // his team
  double pace = 1;     // of a computed player: some three levels a day
  bool leads = false, computed = false;
};

class Players : public Part {
 public:
  static constexpr int TEAMS_OPEN = 20;  // from this level on one may be in a team

  using Part::Part;
  // What everybody had reached at that time.
  std::vector<Player> Everybody(int64_t time);
  static int FirstLevel(int number);         // where a computed player began
  // What he has reached by then, and the levels that he wins in a time. These also count for his team.
  int LevelOf(const Player& computed, int64_t time) const;
  static int Won(const Player& computed, int64_t from, int64_t to);
  static std::string Month(int64_t time, int later = 0);  // a season, as "2026-12"; so many months later
  static int LeagueOf(int level) { return std::min(4, level / 100); }  // of a computed player
  static int NumberOf(const std::string& computed);  // by his id
  void CountHelp(Transaction& change, const std::string& helper);  // for this week
  std::string NameOf(const std::string& player);
  // How others see a player who wants to be called so. Where somebody else has had that name for longer, a number follows it, as with
  // computed players: nobody is taken for a classmate.
  std::string NameFor(const std::string& player, const std::string& wished);
  void OnNamesChanged() { areNamesCompared = false; }  // of who plays
  int AvatarOf(const std::string& player);
  // The best first; of one country when it is named.
  std::vector<Player> Ranking(int64_t time, const std::string& country = "");
  std::vector<Team> TeamRanking(int64_t time);

  // Levels that he has never had before count for the team, also those that were won offline.
  void SaveScore(Transaction& change, const Call& call, int totalStar, int levelMax, const json& infos = json::array());
  int BestLevel(const std::string& player);  // ever, whichever progress goes on
  // His progress goes on as another player's, who may have come further with another one: its levels were won before, and count as had
  // once he comes with as many.
  void HandOnBest(Transaction& change, const std::string& from, const std::string& to);
  // A player whom nobody plays any more, since an account's player has taken her place: her name, scores and mail are gone.
  void Forget(Transaction& change, const std::string& player);
  // The caller deletes her data: besides all that, whatever others could still read of her is gone, also from the database's copy.
  void Delete(Transaction& change, const Call& call);
  // The prizes of the last month in which the player has played, once that month is over, however late she comes back.
  void EndSeason(Transaction& change, const std::string& player);
  // Once after a season's end the team hears who of it was among the first ten.
  void TellRanks(Transaction& change, const std::string& room, const std::vector<Player>& members);

  json GetSeason(Call&);
  json GetGlobalRanking(Call&);
  json GetLocalRanking(Call&);
  json GetHallOfFame(Call&);
  json PostScore(Transaction&, Call&);
  json GetLevelScores(Call&);

 private:
  int Brought(const std::string& player);
  int StarScore(int level) const;
  int EditionOf(int level) const;
  json RealScores(const std::string& player, int level);
  static json PlayerRow(const Player& player, int rank, const std::vector<Team>& teams);
  static json TeamRow(const Team& team, int rank);
  json RankingReply(Call& call, int64_t time, const std::string& country);
  Player Computed(int number) const;  // who he is
  std::string ComputedName(int number) const;
  struct Name {
    std::string text;
    bool isPlayers = false;  // somebody who plays is called so, too
  };
  const std::vector<Name>& Names() const;

  mutable std::vector<Name> names;  // of the computed players
  // Names of who plays, in the form in which they are compared, and who has had each of them the longest.
  mutable std::map<std::string, std::string> holders;
  mutable bool areNamesCompared = false;
};

}  // namespace home

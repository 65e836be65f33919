// Players.h: everybody who stands in the rankings, and the seasons, which are months.
//
// Beside the people who play there are 500 computed players. What one of them has reached is worked out from the player's
// number and the time, so nothing of it is stored. They get on as people do. The higher the number, the better the player was
// from the start.
#pragma once
#include "Teams.h"

namespace home {

// Somebody who stands in the rankings.
struct Player {
  std::string id, name, country, team;
  int avatar = 0, frame = 0, stars = 0, level = 0, league = 0;
  int help = 0;         // how often the player has helped teammates this week
  int64_t joined = 0;   // when the player came into the team
  double pace = 1;      // of a computed player: 1 is some three levels a day
  bool leads = false;   // the team
  bool computed = false;
};

class Players : public Part {
 public:
  static constexpr int TEAMS_OPEN = 20;  // from this level on, a player may be in a team

  using Part::Part;

  // ---- Who there is

  std::vector<Player> Everybody(int64_t time);  // with what each had reached at that time
  std::vector<Player> Ranking(int64_t time, const std::string& country = "");  // the best first; of one country, or of all
  std::vector<Team> TeamRanking(int64_t time);
  std::string NameOf(const std::string& player);
  // The name under which others see a player who wants to be called so. If somebody else has had this name for longer, a number
  // follows it, so that nobody is taken for a classmate.
  std::string NameFor(const std::string& player, const std::string& wished);
  int AvatarOf(const std::string& player);
  void MaskNames(Transaction& change);  // of players and teams who got theirs before a word in them was blocked
  void OnNamesChanged() { areNamesCompared = false; }  // call it when a player has got another name
  static std::string Month(int64_t time, int later = 0);  // as "2026-12"; so many months later

  // ---- Computed players

  static int NumberOf(const std::string& computed);  // by the id
  static int FirstLevel(int number);                 // the level that a player had at the server's first start
  int LevelOf(const Player& computed, int64_t time) const;
  static int Won(const Player& computed, int64_t from, int64_t to);  // so many levels, which also count for the team
  static int LeagueOf(int level) { return std::min(4, level / 100); }

  // ---- People who play

  // Takes what a game reports: all stars, and the highest level won. Newly won levels count for the team, also if the player
  // was offline. `infos` are a developer's own points for the team's events.
  void SaveScore(Transaction& change, const Call& call, int totalStar, int levelMax, const json& infos = json::array());
  int BestLevel(const std::string& player);  // ever; an older progress that goes on may be lower
  // A player `from` goes on as `to`, who may have come further with another progress. Its levels were won before. So they don't
  // count anew when the player comes to them again.
  void HandOnBest(Transaction& change, const std::string& from, const std::string& to);
  void CountHelp(Transaction& change, const std::string& helper);

  // A player whom nobody plays any more, since an account's player has taken the place: name, scores and mail are gone.
  void Forget(Transaction& change, const std::string& player);
  // The caller deletes all personal data. Besides what `Forget` does, everything that others could still read of the player
  // goes, also from the database's copy.
  void Delete(Transaction& change, const Call& call);

  // ---- The end of a season

  // Gives a player the prizes of the last month in which the player was there, once that month is over, however long ago it was.
  void EndSeason(Transaction& change, const std::string& player);
  // Once after each month, a team hears who of its members was among the first ten.
  void TellRanks(Transaction& change, const std::string& room, const std::vector<Player>& members);

  // ---- Calls of games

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

  Player Computed(int number) const;  // everything about a computed player that doesn't change with time
  std::string ComputedName(int number) const;
  struct Name {
    std::string text;
    bool isTaken = false;  // by somebody who plays
  };
  const std::vector<Name>& Names() const;

  mutable std::vector<Name> names;  // for computed players
  // The names of the people who play, in the form in which they are compared, with the player who has had each of them the longest.
  mutable std::map<std::string, std::string> holders;
  mutable bool areNamesCompared = false;  // `holders` is up to date, and so is Name::isTaken
};

}  // namespace home

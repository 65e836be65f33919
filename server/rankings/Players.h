// Players.h: the people who play, with their scores; and everybody who stands in the rankings, together with the computed
// players.
#pragma once
#include "Part.h"
#include "rankings/Player.h"

namespace home {

class Players : public Part {
 public:
  explicit Players(World& world);

  // People and neighbours, with what each had reached at that time. Of a month that is over, the database knows only what
  // people had reached at its end.
  std::vector<Player> Everybody(int64_t time);
  std::string NameOf(const std::string& player);  // also of a neighbour; "Rollix" for somebody who is gone
  int AvatarOf(const std::string& player);

  std::string Add(Transaction& change);  // somebody new; gives the id

  // ---- Scores

  // Takes what a game reports: all stars, and the highest level won. Newly won levels count for the team, also if the player
  // was offline. `infos` are a developer's own points for the team's events.
  void SaveScore(Transaction& change, const Call& call, int totalStar, int levelMax, const json& infos = json::array());
  int BestLevel(const std::string& player);  // ever; an older progress that goes on may be lower
  // A player `from` goes on as `to`, who may have come further with another progress. Its levels were won before. So they
  // don't count anew when the player comes to them again.
  void HandOnBest(Transaction& change, const std::string& from, const std::string& to);
  void CountHelp(Transaction& change, const std::string& helper);

  // A player whom nobody plays any more, since an account's player has taken the place: name, scores and mail are gone.
  void Forget(Transaction& change, const std::string& player);

 private:
  int BroughtLevel(const std::string& player);
  json PostScore(Transaction&, Call&);
};

}  // namespace home

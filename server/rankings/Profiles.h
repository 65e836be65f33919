// Profiles.h: what others see of a player: name, country, picture and score.
#pragma once
#include "Part.h"

namespace home {

class Profiles : public Part {
 public:
  explicit Profiles(World& world);

  // Takes what a game tells of its player. It tells the same again and again: values that are already known change nothing,
  // and need no new copy of the database.
  void Save(Transaction& change, const Call& call, const json& profile);
  // What a game hears when it has told a profile or a score: whether there is news for its player, and how others see the name.
  json News(const std::string& player);

 private:
  json GetProfile(Transaction&, Call&);
  json PostProfile(Transaction&, Call&);
  json GetCountry(Transaction&, Call&);
};

}  // namespace home

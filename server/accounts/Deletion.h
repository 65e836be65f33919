// Deletion.h: deletes everything that the server knows of a player.
#pragma once
#include "Part.h"

namespace home {

class Deletion : public Part {
 public:
  explicit Deletion(World& world);

 private:
  json DeleteSelf(Transaction&, Call&);
  json DeletePlayer(Transaction&, Call&);
  void DeleteAccount(Transaction& change, const std::string& account);
  void DeleteCallersPlayer(Transaction& change, const Call& call);
};

}  // namespace home

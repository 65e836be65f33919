// PlayerNames.h: sees to it that no two people have the same name, so that nobody is taken for a classmate. Names are the same if
// they look alike, in whatever letters they are written.
#pragma once
#include <map>

#include "Part.h"

namespace home {

class PlayerNames : public Part {
 public:
  using Part::Part;

  // The name under which others see a player who wants to be called so. If somebody else has had this name for longer, a
  // number follows it.
  std::string NameFor(const std::string& player, const std::string& wished);
  bool IsTaken(const std::string& name);               // by somebody who plays, or by the game itself
  std::string PlayerCalled(const std::string& name);  // by others; "" if nobody is

  void OnChanged(Transaction& change);                            // call it when a player has got another name
  int Edition() const { return edition; }  // differs after each such change

  void MaskOld(Transaction& change);  // names of players and teams in which a word has been blocked since

 private:
  using Holders = std::map<std::string, std::string>;
  const Holders& GetHolders();
  std::vector<std::string> HoldersOf(const std::string& name);
  void Forget();

  Holders holders;  // by look: the player who has had such a name for the longest
  bool isRead = false;
  int edition = 0;
};

}  // namespace home

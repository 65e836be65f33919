// MateTalk.h: what the computed members of a team say by themselves. They chat, tell of their levels, and ask for help.
#pragma once
#include "Part.h"
#include "chat/Company.h"

namespace home {

class MateTalk : public Part {
 public:
  explicit MateTalk(World& world);

  // Writes down all that they would have said since the last time.
  void CatchUp(Transaction& change, const Company& company);

 private:
  struct Slot;
  void Do(Transaction& change, const Company& company, const Slot& slot);
  void SayLine(Transaction& change, const std::string& room, const Player& mate, const Slot& slot);
  void TellLevel(Transaction& change, const std::string& room, const Player& mate, int64_t time);
  void AskForHelp(Transaction& change, const Company& company, const Player& mate, const Slot& slot);
};

}  // namespace home

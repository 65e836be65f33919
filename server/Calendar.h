// Calendar.h: the events and offers of each day, as events.json plans them.
#pragma once
#include "Part.h"

namespace home {

std::string DateId(int64_t time);  // "20261228"

struct Running {
  std::string id;  // of this window; empty when none runs
  int64_t from = 0, to = 0;
  json line;       // of events.json
};

struct Window;

class Calendar : public Part {
 public:
  using Part::Part;
  Running Find(const std::string& type, int64_t time) const;
  // Before `Find` tells what runs now: the line may have been edited since the last call, and it is still the same event.
  void Note(Transaction& change, const std::string& type);
  // Throws what is wrong with a line.
  void Check(const json& line, const json& gates) const;
  // Days on which it isn't on, since a line above has them.
  struct Clash {
    std::string problem;  // none when this is empty
    bool isOnElse = false;
  };
  Clash FindClash(const json& line, const json& others) const;

  json GetEvents(Transaction&, Call&);
  json GetLiveOps(Call&);

 private:
  json Dressed(json info, int64_t time) const;
  // The windows of a line that games hear of.
  std::vector<Window> Follow(Transaction& change, const json& line, const json& lines, int64_t ahead = 0);
  std::string NameOf(const json& line, const Window& window) const;
};

}  // namespace home

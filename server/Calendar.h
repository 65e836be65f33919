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

class Calendar : public Part {
 public:
  using Part::Part;
  Running Find(const std::string& type, int64_t time) const;
  // Throws what is wrong with a line.
  void Check(const json& line, const json& gates) const;
  // Days on which it isn't on, since a line above has them.
  struct Clash {
    std::string problem;  // none when this is empty
    bool isOnElse = false;
  };
  Clash FindClash(const json& line, const json& others) const;

  json GetEvents(Call&);
  json GetLiveOps(Call&);

 private:
  json Dressed(json info, int64_t time) const;
};

}  // namespace home

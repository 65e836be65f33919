// Calendar.h: which events and offers are on, as designers plan them in content/events.json. docs/calendar.md explains that
// file to them.
//
// Each line of the file describes an event that comes again and again. One time that it is on is called a window, and has an id
// of its own: by this id, games know whether an event is still the same one.
#pragma once
#include "Part.h"

namespace home {

std::string DateId(int64_t time);  // "20261228"

// One window of an event.
struct Running {
  std::string id;            // empty: no such event is on
  int64_t from = 0, to = 0;  // its first and its last second
  json line;                 // of events.json
};

struct Window;

class Calendar : public Part {
 public:
  using Part::Part;

  // The window of this kind of event that is on at a time.
  Running Find(const std::string& type, int64_t time) const;
  // Writes down which windows have begun. Call it before `Find` if a new window must not be taken for another event: a designer
  // may have changed the line since the last call, and the event that had begun is still the same one.
  void Note(Transaction& change, const std::string& type);

  // ---- For designers' mistakes

  // Throws what is wrong with a line. `gates` are the levels from which on players have each kind of event.
  void Check(const json& line, const json& gates) const;

  // Two events of one kind can't be on at the same time: the one whose line stands higher in the file wins.
  struct Clash {
    std::string problem;    // on which days the event is missing for that reason; empty: on none
    bool isOnElse = false;  // the event has other days on which it is on
  };
  Clash FindClash(const json& line, const json& others) const;

  // ---- Calls of games

  json GetEvents(Transaction&, Call&);
  json GetLiveOps(Call&);

 private:
  json Dressed(json info, int64_t time) const;
  std::vector<Window> Follow(Transaction& change, const json& line, const json& lines, int64_t ahead = 0);
  std::string NameOf(const json& line, const Window& window) const;
};

}  // namespace home

// Calls.h: the calls that games make, and the functions that answer them. Each part of the server adds its own calls as it
// is made:
//
//   TeamCalls::TeamCalls(World& world) : Part(world) {
//     world.calls.Add("POST", "/api/team/join", this, &TeamCalls::Join);
//   }
//
//   json TeamCalls::Join(Transaction& change, Call& call) {
//     change.Run(…);                        // is kept only if the function returns
//     return {{"data", …}};                 // the server adds {"statusCode": 0}
//   }
#pragma once
#include <string>
#include <vector>

#include "calls/Call.h"

namespace home {

class Transaction;

class Calls {
 public:
  enum class eCallers {
    Players,   // who are logged in
    LoggedIn,  // also before it is settled as which player the game goes on
    Anybody
  };

  struct Entry {
    std::string method, path;
    eCallers callers;
    std::function<json(Transaction&, Call&)> answer;
  };

  // `part` must live as long as this object, as all parts of the world do.
  template <class Part>
  void Add(const char* method, const char* path, Part* part, json (Part::*function)(Transaction&, Call&),
           eCallers callers = eCallers::Players) {
    auto answer = [part, function](Transaction& change, Call& call) { return (part->*function)(change, call); };
    entries.push_back({method, path, callers, answer});
  }

  const Entry* Find(const std::string& method, const std::string& path) const {  // null if nobody answers this call
    for (const Entry& each : entries)
      if (each.method == method && each.path == path) return &each;
    return nullptr;
  }

 private:
  std::vector<Entry> entries;
};

}  // namespace home

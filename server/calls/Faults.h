// Faults.h: lets calls to the home server go wrong, for tests.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "calls/Call.h"

namespace home {

// What goes wrong with a call.
struct Fault {
  int times = 1;        // with so many calls
  double delay = 0;     // seconds before the answer
  int http = 0;         // answers with this HTTP status, and does nothing
  int status = 0;       // answers with this statusCode, and does nothing
  std::string body;     // answers with this text, and does nothing
  bool silent = false;  // does everything, but the answer is lost

  // The answer of a server that does nothing; none if it does everything all the same.
  std::optional<Reply> Answer() const {
    const bool doesNothing = http != 0 || status != 0 || !body.empty();
    if (!doesNothing) return {};
    Reply reply;
    if (http != 0) reply.http = http;
    if (!body.empty()) reply.body = body;
    else if (status != 0) reply.body = json{{"statusCode", status}, {"message", ""}}.dump();
    return reply;
  }
};

class Faults {
 public:
  // For the next calls whose path begins so.
  void Add(const std::string& path, const Fault& fault) { waiting.push_back({path, fault}); }

  std::optional<Fault> Take(const std::string& path) {
    for (size_t i = 0; i < waiting.size(); i++) {
      if (!path.starts_with(waiting[i].path)) continue;
      const Fault fault = waiting[i].fault;
      waiting[i].fault.times--;
      if (waiting[i].fault.times <= 0) waiting.erase(waiting.begin() + long(i));
      return fault;
    }
    return {};
  }

 private:
  struct Waiting {
    std::string path;
    Fault fault;
  };
  std::vector<Waiting> waiting;
};

}  // namespace home

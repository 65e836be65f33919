// LateTables.h: lines of the calendar whose tables can't be had now, and how long to wait before the next attempt. The game
// isn't told when the network lets answers through again, for example after the log-in page of a hotel. So it asks again by
// itself, with longer and longer pauses.
#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

class LateTables {
 public:
  void Add(const std::string& line) { lines.push_back(line); }
  // The tables of this line are here. True if they were late.
  bool Remove(const std::string& line) { return std::erase(lines, line) > 0; }
  void Clear() { lines.clear(); }
  bool IsEmpty() const { return lines.empty(); }

  // Seconds until the next attempt. Each pause is twice as long as the last one.
  int64_t TakePause() {
    const int64_t now = pause;
    pause = std::min(pause * 2, LONGEST_PAUSE);
    return now;
  }
  void BeginWithShortPause() { pause = SHORTEST_PAUSE; }

 private:
  static constexpr int64_t SHORTEST_PAUSE = 15, LONGEST_PAUSE = 600;
  std::vector<std::string> lines;
  int64_t pause = SHORTEST_PAUSE;
};

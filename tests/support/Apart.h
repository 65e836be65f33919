// Apart.h: runs something in a process of its own, beside this one: the game fills a whole process, and is only once the same.
#pragma once
#include <functional>
#include <string>
#include <utility>

class Apart {
 public:
  explicit Apart(const std::function<std::string()>& run);
  Apart(Apart&& other) noexcept : process(std::exchange(other.process, 0)), pipe(std::exchange(other.pipe, -1)) {}
  ~Apart();

  // In such a process: gives this and ends it on the spot, as a phone kills a game.
  [[noreturn]] static void EndNow(const std::string& answer);

  // What it gave; waits for it. Throws what it threw, or when it has ended in any other way.
  std::string Result();

 private:
  int process = 0, pipe = -1;
};

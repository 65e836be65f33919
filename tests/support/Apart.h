// Apart.h: runs a function in a new process. Tests start the game this way, since it can't be started twice in one process: much
// of its state lasts until the process ends.
#pragma once
#include <functional>
#include <string>
#include <utility>

class Apart {
 public:
  explicit Apart(const std::function<std::string()>& run);
  Apart(Apart&& other) noexcept : process(std::exchange(other.process, 0)), pipe(std::exchange(other.pipe, -1)) {}
  ~Apart();

  // Call this in the new process. It ends the process at once, as a phone kills a game, and `answer` becomes the result.
  [[noreturn]] static void EndNow(const std::string& answer);

  // Waits for the end of the new process, and returns what the function returned. Throws if the function threw, or if the
  // process crashed.
  std::string Result();

 private:
  int process = 0, pipe = -1;
};

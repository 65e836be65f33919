// Apart.cpp: starts a new process for a function, and passes its result back through a pipe.
#include "support/Apart.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <iostream>

#include "support/Bed.h"

namespace {
int way = -1;  // In the new process: the pipe to the one that waits for it.

void Send(std::string_view answer) {
  while (!answer.empty()) {
    ssize_t part = write(way, answer.data(), answer.size());
    if (part <= 0) return;
    answer.remove_prefix(size_t(part));
  }
}

// Has a game run in this process before? It leaves threads behind. A new process gets a copy of the memory, but not of these
// threads, and the next game would wait for them forever.
bool HasThreads() { return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}) > 1; }
}  // namespace

void Apart::EndNow(const std::string& answer) {
  std::cout.flush();
  Send("=" + answer);
  _exit(0);
}

Apart::Apart(const std::function<std::string()>& run) {
  if (HasThreads()) throw BedError("a game has run in this process: run this test alone, as ctest does");
  int ends[2];
  std::cout.flush();
  if (::pipe(ends) != 0 || (process = fork()) < 0) throw BedError("can't start a process");
  if (process > 0) {
    close(ends[1]);
    pipe = ends[0];
    return;
  }
  close(ends[0]);
  way = ends[1];
  std::string answer;
  try {
    answer = "=" + run();
  } catch (const std::exception& error) {
    answer = std::string("!") + error.what();
  }
  Send(answer);
  std::exit(0);
}

Apart::~Apart() {
  if (pipe >= 0) close(pipe);
  if (process > 0) waitpid(process, nullptr, 0);
}

std::string Apart::Result() {
  std::string answer;
  char part[4096];
  for (ssize_t got; (got = read(pipe, part, sizeof(part))) > 0;) answer.append(part, size_t(got));
  int status = 0;
  waitpid(std::exchange(process, 0), &status, 0);
  if (answer.empty() || status != 0) throw BedError("the other process has failed");
  if (answer[0] == '!') throw BedError(answer.substr(1));
  return answer.substr(1);
}

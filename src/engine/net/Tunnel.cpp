#include "engine/net/Tunnel.h"

#include <fstream>

static std::string socketPath;

void Tunnel::Use(const std::string& path) { socketPath = path; }
const std::string& Tunnel::Path() { return socketPath; }

// The system lists all sockets of this kind with their flags, and their path at the end of the line.
bool Tunnel::IsOpen() {
  constexpr const char* LISTENS = " 00010000 ";
  std::ifstream sockets("/proc/net/unix");
  for (std::string line; std::getline(sockets, line);) {
    const bool isOurs = line.ends_with(" " + socketPath);
    if (isOurs && line.find(LISTENS) != line.npos) return true;
  }
  return false;
}

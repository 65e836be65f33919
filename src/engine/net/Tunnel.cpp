#include "engine/net/Tunnel.h"

#include <fstream>

static std::string socketPath;

void Tunnel::Use(const std::string& path) { socketPath = path; }
const std::string& Tunnel::Path() { return socketPath; }

bool Tunnel::IsOpen() {
  constexpr const char* LISTENS = " 00010000 ";
  std::ifstream sockets("/proc/net/unix");
  for (std::string line; std::getline(sockets, line);)
    if (line.ends_with(" " + socketPath) && line.find(LISTENS) != line.npos) return true;
  return false;
}

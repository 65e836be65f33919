// Tunnel.h: the game's server may stand on another computer. A socket in a folder then leads there, as ssh opens it.
#pragma once
#include <string>

namespace Tunnel {
// All that is asked of 127.0.0.1 goes this way from now on, and no other. Before the first request.
void Use(const std::string& path);
const std::string& Path();  // empty: the server is this computer's own
// Does somebody hold its other end? The file outlives him. Nothing is sent to find out.
bool IsOpen();
}  // namespace Tunnel

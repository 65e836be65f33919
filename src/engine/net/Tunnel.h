// Tunnel.h: lets the game reach a server that runs on another computer, by way of ssh.
//
// The player starts ssh so that it opens a socket file on this computer. The game then sends everything that is meant for
// 127.0.0.1 into that socket, and it arrives at the other computer's 127.0.0.1.
#pragma once
#include <string>

namespace Tunnel {
// Sets the path of the socket file, before the first request. An empty path means that the server is on this computer.
void Use(const std::string& path);
const std::string& Path();
// True while ssh holds the other end. The file alone doesn't tell, since it stays when ssh has ended. Nothing is sent to find
// out.
bool IsOpen();
}  // namespace Tunnel

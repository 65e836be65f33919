// Connection.h: whether the device has a network. Nothing is sent to find out, so the server may still be out of reach.
#pragma once

namespace Connection {
// Quick enough for every frame.
bool IsThere();
// The port of the game's server, if that runs on this very machine; otherwise 0. Such a server can be reached without a
// network.
void SetPortHere(int port);
}  // namespace Connection

// Caller.h: whose program is at the other end of a connection within this machine.
#pragma once
#include <cstdint>
#include <string>

// The machine's user; -1 when he can't be told. The caller's address and port, and the port that he has called.
int64_t UserOfCaller(const std::string& address, int port, int called);
// Whose program answers at this port of 127.0.0.1; -1 when none does.
int64_t UserOfServer(int port);
// Ends all connections to this port of the user who has the most: then there is room for others.
void EndCallsOfBusiest(int called);

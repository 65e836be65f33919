// Caller.h: whose program is at the other end of a connection within this machine.
#pragma once
#include <cstdint>
#include <string>

// By what name this user of the machine logs in: numbers are given anew on the next computer. One who is no longer known has his number
// behind a "#".
std::string LoginOf(int64_t user);
// The caller's login name, by his address and port, and the port that he has called; empty when he can't be told.
std::string LoginOfCaller(const std::string& address, int port, int called);
// Which user's program answers at this port of 127.0.0.1; -1 when none does.
int64_t UserOfServer(int port);
// Ends all connections to this port of the user who has the most: then there is room for others.
void EndCallsOfBusiest(int called);

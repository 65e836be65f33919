// Caller.h: which user of this computer is at the other end of a connection. The kernel knows that for each connection
// within the computer, so no caller can pretend to be somebody else. Players on other computers come through ssh, whose
// program here runs as the user who has logged in.
#pragma once
#include <cstdint>
#include <string>

// A user's login name, by the user's number. Names are what the server writes down, since another computer gives other
// numbers. A user whom the computer no longer knows is called "#" and the number; the name is empty if the computer can't
// tell just now.
std::string LoginOf(int64_t user);

// The login name of the user whose program has called `ownPort` from this address and port; empty if it can't be told.
std::string LoginOfCaller(const std::string& address, int port, int ownPort);

// The number of the user whose program waits for calls at this port of 127.0.0.1; -1 if there is none.
int64_t UserOfServer(int port);

// Ends all connections to `ownPort` of the user who has the most of them, so that there is room for others.
void EndCallsOfBusiest(int ownPort);

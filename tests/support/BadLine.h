// BadLine.h: imitates a bad network between the game and the home server. Single answers come late, come broken, or don't come at
// all.
//
//   BadLine::Spoil("POST /userData", "lost");
//   network = TestServer::NetworkTo([&](const HomeServer::Request& request) { return BadLine::Pass(request, ask); });
#pragma once
#include <functional>
#include <string>

#include "HomeServer.h"

namespace BadLine {
// Spoils the next answer, or all from now on, to requests whose first line ("POST /path?query") contains `request`. The command
// `answer` in drive.cpp lists what `how` can be.
void Spoil(const std::string& request, const std::string& how, double value = 0, bool isAlways = false);
HomeServer::Reply Pass(const HomeServer::Request& request, const std::function<HomeServer::Reply(const HomeServer::Request&)>& ask);
// Which answers are still to be spoiled, as text. The next start of the game is another process, and reads it there.
std::string ToText();
void FromText(const std::string& text);
}  // namespace BadLine

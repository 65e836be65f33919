// BadLine.h: a bad network between the game and the home server: single answers come late, broken or not at all.
//
//   BadLine::Spoil("POST /userData", "lost");
//   network = TestServer::NetworkTo([&](const HomeServer::Request& request) { return BadLine::Pass(request, ask); });
#pragma once
#include <functional>
#include <string>

#include "HomeServer.h"

namespace BadLine {
// Answers to requests whose "POST /path?query" holds this, the next one or from now on. See `answer` in drive.cpp.
void Spoil(const std::string& request, const std::string& how, double value = 0, bool isAlways = false);
HomeServer::Reply Pass(const HomeServer::Request& request, const std::function<HomeServer::Reply(const HomeServer::Request&)>& ask);
// What is still to come, for the next start of the game.
std::string ToText();
void FromText(const std::string& text);
}  // namespace BadLine

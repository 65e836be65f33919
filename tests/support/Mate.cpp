// Mate.cpp: sends the requests that another player's game would send.
#include "support/Mate.h"

#include <nlohmann/json.hpp>

#include "HomeServer.h"

using json = nlohmann::json;

Mate::Mate(HomeServer& server, const std::string& name, const std::string& ofTeam) : server(server), team(ofTeam) {
  json created = json::parse(Call("POST", "/user-guest/create", "{}"))["data"];
  token = created["accessToken"];
  Call("POST", "/api/user/postUser", json{{"username", name}, {"levelMax", 40}}.dump());
  if (team.empty())
    team = json::parse(Call("POST", "/api/team/create", json{{"name", name + " and Co"}, {"type", 1}}.dump()))["data"]["teamid"];
  else Call("POST", "/api/team/join", json{{"teamid", team}}.dump());
  json access = json::parse(Call("GET", "/api/gametoken", "{}"));
  if (!access.contains("userid"))
    throw std::runtime_error(name + " got no place in the team: it is full, private or asks for more");
  id = access["userid"];
  socket = "/socket.io/?EIO=4&transport=polling";
  socket += "&sid=" + json::parse(Call("GET", socket, "").substr(1))["sid"].get<std::string>();
  Emit("join", json{{"roomId", team}, {"accessToken", access["accessToken"]}}.dump());
}

std::string Mate::Call(const std::string& method, const std::string& path, const std::string& body) {
  return server.Handle({method, path, body, token, ""}).body;
}
void Mate::Emit(const std::string& event, const std::string& record) {
  Call("POST", socket, "42/chat,[\"" + event + "\"," + record + "]");
}

void Mate::Say(const std::string& text) { Emit("chat", json{{"type", 1}, {"msg", json{{"msg", text}}.dump()}}.dump()); }
void Mate::AskForHelp() { Emit("chat", json{{"type", 3}, {"msg", "{}"}}.dump()); }

void Mate::Remove(const std::string& player) { Call("POST", "/api/team/kick", json{{"userid", player}}.dump()); }
void Mate::AskOfTeam(int requiredLevel) {
  Call("PUT", "/api/team/myTeam", json{{"type", 1}, {"requiredLevel", requiredLevel}}.dump());
}

void Mate::CloseTeam() { Call("PUT", "/api/team/myTeam", json{{"type", 2}}.dump()); }

void Mate::Listen() {
  std::string packets = Call("GET", socket, "");
  heard += packets;
  for (size_t begin = 0; begin <= packets.size();) {
    size_t end = std::min(packets.find('\x1e', begin), packets.size());
    std::string packet = packets.substr(begin, end - begin);
    begin = end + 1;
    if (!packet.starts_with("42/chat,[\"news\"")) continue;
    json message = json::parse(packet.substr(8))[1];
    bool isRequest = message["type"] == 3 || message["type"] == 5;
    if (isRequest && message["userId"] != id) lastRequest = message["id"];
  }
}
bool Mate::Heard(const std::string& text) {
  Listen();
  return heard.find(text) != std::string::npos;
}
void Mate::HelpLastRequest() {
  Listen();
  Emit("activehelp", json{{"msgId", lastRequest}}.dump());
}

// Mate.cpp: sends the requests that another player's game would send.
#include "support/Mate.h"

#include <nlohmann/json.hpp>
#include <sstream>

#include "HomeServer.h"
#include "engine/data/Encoding.h"

using json = nlohmann::json;

// The first call goes out without a token. The token must be stored before the second one, which
// Call sends with it.
Mate::Mate(HomeServer& server, const std::string& name) : server(&server), name(name) {
  const json created = Call("POST", "/user-guest/create", json::object())["data"];
  token = created["accessToken"];
  account = created["user"]["id"];
  key = created["user"]["token"];
  Call("POST", "/api/user/postUser", {{"username", name}, {"levelMax", 40}});
}

// `login` is the account, the key and the team.
Mate Mate::Again(HomeServer& server, const std::string& name, const std::string& login) {
  Mate mate;
  mate.server = &server;
  mate.name = name;
  // A mate without a team leaves the third word out, and `team` stays empty.
  std::istringstream(login) >> mate.account >> mate.key >> mate.team;
  const std::string nonce = mate.Call("GET", "/user-guest/nonce?id=" + mate.account, json::object())["nonce"];
  // Proves that the mate has the key without sending it: the server gets only the hash of the key
  // and its nonce.
  const json proof = {{"id", mate.account}, {"sig", Encoding::Md5(mate.key + nonce)}};
  mate.token = mate.Call("POST", "/user-guest/authenticate", proof)["data"]["accessToken"];
  // `socket` is still empty, so the first Listen enters the chat.
  return mate;
}

// Hands the request directly to the server object, without a network, and returns the whole
// answer. A statusCode other than 0 becomes an exception.
json Mate::Call(const std::string& method, const std::string& path, const json& body) {
  const json answer = json::parse(server->Handle({method, path, body.dump(), token, ""}).body);
  if (answer["statusCode"] == 0) return answer;
  throw std::runtime_error("the server refuses " + name + "'s " + path + ": " + answer["message"].get<std::string>());
}

// ---- Teams

void Mate::Found(const std::string& teamName) {
  // Names the present team as the one to leave. The new one gets into `team` through EnterChat,
  // which takes it from the server's answer.
  Call("POST", "/api/team/create", {{"name", teamName}, {"type", 1}, {"leave", team}});
  EnterChat(ePage::None);
}

void Mate::Join(const std::string& other) {
  Call("POST", "/api/team/join", {{"teamid", other}, {"leave", team}});
  EnterChat(ePage::None);
}

void Mate::Remove(const std::string& player) { Call("POST", "/api/team/kick", {{"userid", player}}); }

void Mate::AskOfTeam(int requiredLevel) { Call("PUT", "/api/team/myTeam", {{"type", 1}, {"requiredLevel", requiredLevel}}); }

// Type 2 closes the team. Found and AskOfTeam send 1.
void Mate::CloseTeam() { Call("PUT", "/api/team/myTeam", {{"type", 2}}); }

// ---- The chat

void Mate::EnterChat(ePage page) {
  const json access = Call("GET", "/api/gametoken", json::object());
  id = access["userid"];
  team = access["roomId"];
  socket = "/socket.io/?EIO=4&transport=polling";
  // The greeting is an Engine.IO packet: one digit for its type, then JSON. So the JSON begins at
  // position 1.
  const std::string greeting = server->Handle({"GET", socket, "", token, ""}).body;
  socket += "&sid=" + json::parse(greeting.substr(1))["sid"].get<std::string>();
  // `socket` must be set by now: Emit calls Listen, which would enter the chat again if it were
  // empty.
  Emit("join", {{"roomId", team},
                {"accessToken", access["accessToken"]},
                {"option", page == ePage::Latest ? 1 : 0},
                {"limit", 50},
                {"offset", -1}});
}

void Mate::Emit(const std::string& event, const json& record) {
  Listen();  // Also enters the chat again where the server has forgotten a mate who was silent for long.
  // 4 is a message of Engine.IO, 2 an event of Socket.IO, and "/chat" the namespace.
  server->Handle({"POST", socket, "42/chat," + json{event, record}.dump(), token, ""});
  // Fetches the answer to the event, so that a refusal throws here and not in some later call.
  Listen();
}

void Mate::Listen() {
  if (socket.empty()) return EnterChat(ePage::Latest);  // After a restart.
  const HomeServer::Reply reply = server->Handle({"GET", socket, "", token, ""});
  // The server doesn't know this session any more. The new one asks for the latest messages, to
  // catch up on what was missed.
  const bool isForgotten = reply.http == 400;
  if (isForgotten) return EnterChat(ePage::Latest);
  // Keeps the raw packets, so Heard searches their JSON text, including names of fields.
  heard += reply.body;
  // One reply can hold several packets with the character 1E between them. For the last one, `end`
  // is the size of the reply, so `begin` passes it and the loop ends. An empty reply gives one
  // empty packet, which Hear ignores.
  for (size_t begin = 0; begin <= reply.body.size();) {
    const size_t end = std::min(reply.body.find('\x1e', begin), reply.body.size());
    Hear(reply.body.substr(begin, end - begin));
    begin = end + 1;
  }
}

// The server tells what others write as "news", and answers each event with one of the same name.
void Mate::Hear(const std::string& packet) {
  constexpr std::string_view EVENT = "42/chat,";
  if (!packet.starts_with(EVENT)) return;
  const json event = json::parse(packet.substr(EVENT.size()));
  const std::string what = event[0];
  const json& told = event[1];
  if (what == "news") return Note(told);
  // The test for an object comes first because `value` throws on other kinds of JSON.
  const bool isRefused = told.is_object() && told.value("statusCode", 0) != 0;
  if (isRefused)
    throw std::runtime_error("the chat refuses " + name + "'s \"" + what + "\": " + told["message"].get<std::string>());
  // The answer to "join" may bring older messages, which are noted like news.
  if (what != "join" || !told["info"].contains("msgs")) return;
  for (const json& message : told["info"]["msgs"]) Note(message);
}

// Remembers the last request by somebody else. Type 3 is what AskForHelp sends. The mate's own
// requests don't count, as it can't be the one to answer them.
void Mate::Note(const json& message) {
  const bool isRequest = message["type"] == 3 || message["type"] == 5;
  if (isRequest && message["userId"] != id) lastRequest = message["id"];
}

// `msg` is a text that holds JSON itself, so the inner record is dumped first.
void Mate::Say(const std::string& text) { Emit("chat", {{"type", 1}, {"msg", json{{"msg", text}}.dump()}}); }
void Mate::AskForHelp() { Emit("chat", {{"type", 3}, {"msg", "{}"}}); }

bool Mate::Heard(const std::string& text) {
  Listen();
  return heard.find(text) != std::string::npos;
}
void Mate::HelpLastRequest() {
  // Catches up first, so that a request that has just been made counts. If none was heard,
  // `lastRequest` is still 0.
  Listen();
  Emit("activehelp", {{"msgId", lastRequest}});
}
